namespace Bramblemane.Game;

/// <summary>How a character goes along a spline.</summary>
public enum SplineMovementType
{
    Once,

    /// <summary>To and fro until it is stopped.</summary>
    PingPong,

    /// <summary>From the start again and again until it is stopped.</summary>
    Loop,

    /// <summary>Once, from the end to the start.</summary>
    Reverse,
}

/// <summary>What the kinds of movement mean.</summary>
public static class SplineMovements
{
    public static bool IsEndless(this SplineMovementType type) => type is SplineMovementType.PingPong or SplineMovementType.Loop;

    /// <summary>The place on the spline, from 0 to 1, after so many times the time of one way.</summary>
    public static float PlaceAfter(this SplineMovementType type, float periods) => type switch
    {
        SplineMovementType.Once => Math.Clamp(periods, 0, 1),
        SplineMovementType.PingPong => 1 - MathF.Abs((periods % 2) - 1),
        SplineMovementType.Loop => periods % 1,
        SplineMovementType.Reverse => 1 - Math.Clamp(periods, 0, 1),
        _ => 0,
    };
}
