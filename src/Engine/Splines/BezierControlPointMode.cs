namespace Bramblemane.Engine;

/// <summary>How the two control points around an anchor depend on each other.</summary>
public enum BezierControlPointMode
{
    Free,

    /// <summary>They lie on one line through the anchor.</summary>
    Aligned,

    /// <summary>They lie on one line, equally far from the anchor.</summary>
    Mirrored,
}
