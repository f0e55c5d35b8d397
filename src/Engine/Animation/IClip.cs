namespace Bramblemane.Engine;

/// <summary>A movement that can be played, whatever it moves.</summary>
public interface IClip
{
    string Name { get; }

    float Seconds { get; }

    bool IsLoop { get; }

    /// <summary>In the order of their times.</summary>
    IReadOnlyList<ClipEvent> Events { get; }
}
