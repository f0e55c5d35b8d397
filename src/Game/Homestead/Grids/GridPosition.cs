namespace Bramblemane.Game;

/// <summary>A cell of a grid, or a size in cells. X runs along the world's x, Y along its z.</summary>
public record struct GridPosition([property: Authored] int X, [property: Authored] int Y)
{
    public static GridPosition operator +(GridPosition first, GridPosition second) => new(first.X + second.X, first.Y + second.Y);

    /// <summary>Every cell of a rectangle of this size, counted from its corner.</summary>
    public readonly IEnumerable<GridPosition> Cells()
    {
        var depth = Y;
        return Enumerable.Range(0, X * Y).Select(index => new GridPosition(index / depth, index % depth));
    }

    public override readonly string ToString() => $"({X}, {Y})";
}
