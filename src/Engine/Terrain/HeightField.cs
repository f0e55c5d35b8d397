using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>
/// The ground's height on a square grid, in world units. Each cell is two triangles that share the edge from its
/// right near corner to its left far one; whoever draws, hits or walks on the ground uses the same two.
/// </summary>
public sealed class HeightField
{
    /// <param name="origin">The x and z of the first point.</param>
    /// <param name="cellSize">The distance between two neighbouring points.</param>
    /// <param name="columns">The number of points along x.</param>
    /// <param name="heights">Row after row, each along x, the rows going forward along z.</param>
    public HeightField(Vector2 origin, float cellSize, int columns, float[] heights)
    {
        if (cellSize <= 0 || columns < 2 || heights.Length < columns * 2 || heights.Length % columns != 0)
        {
            throw new ArgumentException($"{heights.Length} heights in rows of {columns}, {cellSize} apart, make no ground.");
        }

        Origin = origin;
        CellSize = cellSize;
        Columns = columns;
        Rows = heights.Length / columns;
        Heights = heights;
        Lowest = heights.Min();
        Highest = heights.Max();
    }

    public Vector2 Origin { get; }

    public float CellSize { get; }

    public int Columns { get; }

    public int Rows { get; }

    public float[] Heights { get; }

    public float Lowest { get; }

    public float Highest { get; }

    /// <summary>The x and z of the last point.</summary>
    public Vector2 End => Origin + (new Vector2(Columns - 1, Rows - 1) * CellSize);

    public float this[int column, int row] => Heights[(row * Columns) + column];

    /// <summary>Samples <paramref name="height"/> at every point of a new field.</summary>
    public static HeightField Sample(Vector2 origin, float cellSize, int columns, int rows, Func<float, float, float> height)
    {
        var heights = new float[columns * rows];
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                heights[(row * columns) + column] = height(origin.X + (column * cellSize), origin.Y + (row * cellSize));
            }
        }

        return new HeightField(origin, cellSize, columns, heights);
    }

    /// <summary>The points between two corners, as a field of its own.</summary>
    public HeightField Part(Vector2 min, Vector2 max)
    {
        var first = Vector2.Clamp((min - Origin) / CellSize, Vector2.Zero, new Vector2(Columns - 2, Rows - 2));
        var last = Vector2.Clamp((max - Origin) / CellSize, first + Vector2.One, new Vector2(Columns - 1, Rows - 1));
        var (column, row) = ((int)first.X, (int)first.Y);
        var (columns, rows) = ((int)last.X - column + 1, (int)last.Y - row + 1);
        var heights = new float[columns * rows];
        for (var copied = 0; copied < rows; copied++)
        {
            Heights.AsSpan(((row + copied) * Columns) + column, columns).CopyTo(heights.AsSpan(copied * columns));
        }

        return new HeightField(Origin + (new Vector2(column, row) * CellSize), CellSize, columns, heights);
    }

    public bool Contains(float x, float z) => x >= Origin.X && z >= Origin.Y && x <= End.X && z <= End.Y;

    /// <summary>The height of the ground there; beyond the border that of the nearest border point.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float HeightAt(float x, float z)
    {
        var (height, slope, across, along) = TriangleAt(x, z);
        return height + (slope.X * across) + (slope.Y * along);
    }

    public Vector3 NormalAt(float x, float z)
    {
        var slope = SlopeAt(x, z);
        return Vector3.Normalize(new Vector3(-slope.X, 1, -slope.Y));
    }

    /// <summary>How much the ground rises per unit along x and along z.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector2 SlopeAt(float x, float z) => TriangleAt(x, z).Slope / CellSize;

    /// <summary>A corner's height, the rise per cell, and how many cells the point lies from that corner.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private (float Height, Vector2 Slope, float Across, float Along) TriangleAt(float x, float z)
    {
        var across = Math.Clamp((x - Origin.X) / CellSize, 0, Columns - 1);
        var along = Math.Clamp((z - Origin.Y) / CellSize, 0, Rows - 1);
        var column = Math.Min((int)across, Columns - 2);
        var row = Math.Min((int)along, Rows - 2);
        across -= column;
        along -= row;
        var near = (row * Columns) + column;
        var far = near + Columns;
        return across + along <= 1
            ? (Heights[near], new Vector2(Heights[near + 1] - Heights[near], Heights[far] - Heights[near]), across, along)
            : (Heights[far + 1], new Vector2(Heights[far + 1] - Heights[far], Heights[far + 1] - Heights[near + 1]), across - 1, along - 1);
    }
}
