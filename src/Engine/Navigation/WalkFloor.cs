using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>
/// One level of a tile: the cells on which somebody can stand. Tiles have a second floor where a bridge or a storey lies
/// above the ground. Cells are numbered over the whole world, a quarter of a metre each.
/// </summary>
internal sealed class WalkFloor
{
    public const int TileBits = 6;
    public const int TileCells = 1 << TileBits;
    public const int CellCount = TileCells * TileCells;
    public const float CellSize = 0.25f;
    public const float TileSize = TileCells * CellSize;

    /// <summary>Feet step up or down this much from cell to cell.</summary>
    public const float Climb = 0.35f;

    /// <summary>Distances to edges and obstacles are kept in this many parts of a metre.</summary>
    public const int UnitsPerMetre = 32;

    public WalkFloor(WalkTile tile, int sizes)
    {
        Tile = tile;
        Rectangles = new ushort[sizes][];
        for (var size = 0; size < sizes; size++)
        {
            Rectangles[size] = new ushort[CellCount];
        }
    }

    public WalkTile Tile { get; }

    public float[] Heights { get; } = new float[CellCount];

    /// <summary>The number of each cell's area counted from 1; 0 where there is no floor.</summary>
    public byte[] Areas { get; } = new byte[CellCount];

    /// <summary>How far the end of the floor is.</summary>
    public sbyte[] ToEdge { get; } = new sbyte[CellCount];

    /// <summary>How far the nearest end of the floor or obstacle is: who is wider than that cannot stand here.</summary>
    public sbyte[] Room { get; } = new sbyte[CellCount];

    /// <summary>For each size of walker the number, counted from 1, of the rectangle a cell belongs to.</summary>
    public ushort[][] Rectangles { get; }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static int IndexOf(int x, int z) => ((z & (TileCells - 1)) << TileBits) | (x & (TileCells - 1));

    public static int CellOf(float place) => (int)MathF.Floor(place / CellSize);

    public static Vector2 CenterOf(int x, int z) => new((x + 0.5f) * CellSize, (z + 0.5f) * CellSize);

    /// <summary>True when a walker of this size and with these areas may stand on the cell.</summary>
    public bool IsOpen(int index, int size, int areas) =>
        Rectangles[size][index] != 0 && (areas & ((1 << Areas[index]) >> 1)) != 0;
}

/// <summary>A square piece of the world of 64 by 64 cells, the unit that obstacles make anew.</summary>
internal sealed class WalkTile(int x, int z)
{
    public int X { get; } = x;

    public int Z { get; } = z;

    public int FirstCellX => X << WalkFloor.TileBits;

    public int FirstCellZ => Z << WalkFloor.TileBits;

    public WalkFloor[] Floors { get; set; } = [];

    /// <summary>One for each size of walker.</summary>
    public RectangleSet[] Sets { get; set; } = [];

    public Dictionary<object, Footprint> Obstacles { get; } = [];
}

/// <summary>A cell on one floor; without a floor it is nowhere.</summary>
internal readonly record struct WalkSpot(WalkFloor? Floor, int X, int Z)
{
    public bool IsNowhere => Floor is null;

    public int Index => WalkFloor.IndexOf(X, Z);
}
