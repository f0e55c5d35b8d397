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
