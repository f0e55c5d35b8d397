namespace Bramblemane.Game;

/// <summary>Which way is up on a map.</summary>
public enum LevelMapAlignment
{
    /// <summary>North.</summary>
    Horizontal,

    /// <summary>West.</summary>
    Vertical,

    /// <summary>South.</summary>
    HorizontalFlipped,

    /// <summary>East.</summary>
    VerticalFlipped,
}
