using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Where content lies in a rectangle that is larger.</summary>
public enum Alignment
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}

public static class AlignmentShares
{
    /// <summary>The share of the free room on the left (x) and above (y) the content.</summary>
    public static Vector2 Shares(this Alignment alignment) => new((int)alignment % 3 / 2f, (int)alignment / 3 / 2f);
}
