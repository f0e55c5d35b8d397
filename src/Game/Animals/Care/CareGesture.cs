namespace Bramblemane.Game;

/// <summary>What the rider's hand does during an act of care, whatever animal it touches.</summary>
public sealed class CareGesture
{
    /// <summary>From reaching out to having let go.</summary>
    public float Seconds = 3;

    public float SecondsPerStroke = 1;

    /// <summary>How far the wrist stays from the coat.</summary>
    public float Gap = 0.05f;

    /// <summary>Held against the coat, its upper side in the palm.</summary>
    public Template? Tool;

    /// <summary>Appears where a stroke begins.</summary>
    public Template? StrokeEffect;

    /// <summary>The second in which a treat is gone from the hand.</summary>
    public float TreatIsTakenAt = 1;
}
