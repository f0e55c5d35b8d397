using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>
/// Where one can walk, and how much room there is. Small cells hold the exact shape; the rectangles cut from them keep
/// the search for a path short.
/// </summary>
internal sealed class NavigationMesh
{
    /// <summary>Half the width of people, and of horses.</summary>
    public static readonly float[] Sizes = [0.3f, 0.7f];

    /// <summary>The free height that a walker needs below a floor.</summary>
    public const float Headroom = 1.9f;

    /// <summary>Distances to obstacles are only measured up to here.</summary>
    private const float Reach = 1.3f;

    private readonly WalkTile?[] _tiles;
    private readonly int _firstTileX;
    private readonly int _firstTileZ;
    private readonly int _columns;
    private readonly int _rows;
    private readonly Dictionary<object, Footprint> _obstacles = [];
    private readonly HashSet<WalkTile> _changed = [];
    private readonly bool[] _hasParts = new bool[Sizes.Length];
    private readonly Stack<(RectangleSet Set, int Index)> _open = new();

    /// <param name="tiles">Row after row; null where nothing can be walked on.</param>
    public NavigationMesh(WalkTile?[] tiles, int firstTileX, int firstTileZ, int columns)
    {
        _tiles = tiles;
        _firstTileX = firstTileX;
        _firstTileZ = firstTileZ;
        _columns = columns;
        _rows = tiles.Length / columns;
        foreach (var tile in tiles)
        {
            if (tile is not null)
            {
                tile.Sets = [.. Sizes.Select(_ => new RectangleSet())];
                _changed.Add(tile);
            }
        }
    }

    /// <summary>Goes up whenever the mesh changes, so that walkers look at their way again.</summary>
    public int Version { get; private set; }

    public IEnumerable<WalkTile> Tiles => _tiles.OfType<WalkTile>();

    /// <summary>The smallest size that a walker of this radius fits into.</summary>
    public static int SizeFor(float radius)
    {
        var size = Array.FindIndex(Sizes, wide => radius <= wide);
        return size < 0 ? Sizes.Length - 1 : size;
    }

    /// <summary>For a mesh that takes the place of another: walkers must notice.</summary>
    public void ContinueFrom(int version) => Version = version;

    public void PutObstacle(object owner, in Footprint footprint)
    {
        if (_obstacles.TryGetValue(owner, out var present) && present == footprint)
        {
            return;
        }

        RemoveObstacle(owner);
        _obstacles.Add(owner, footprint);
        foreach (var tile in TilesAround(footprint))
        {
            tile.Obstacles.Add(owner, footprint);
            _changed.Add(tile);
        }
    }

    public void RemoveObstacle(object owner)
    {
        if (!_obstacles.Remove(owner, out var footprint))
        {
            return;
        }

        foreach (var tile in TilesAround(footprint))
        {
            tile.Obstacles.Remove(owner);
            _changed.Add(tile);
        }
    }

    /// <summary>Works all changes of obstacles into the mesh; afterwards it is the same as one built from scratch.</summary>
    public void Commit()
    {
        if (_changed.Count == 0)
        {
            return;
        }

        ForEach(_changed, Cut);
        var joined = new HashSet<WalkTile>(_changed);
        foreach (var tile in _changed)
        {
            foreach (var (x, z) in ((int, int)[])[(-1, 0), (1, 0), (0, -1), (0, 1)])
            {
                if (TileAt(tile.X + x, tile.Z + z) is { } neighbour)
                {
                    joined.Add(neighbour);
                }
            }
        }

        ForEach(joined, tile =>
        {
            for (var size = 0; size < Sizes.Length; size++)
            {
                tile.Sets[size].Join(this, size);
            }
        });
        _changed.Clear();
        Array.Clear(_hasParts);
        Version++;
    }

    public WalkTile? TileAt(int x, int z)
    {
        x -= _firstTileX;
        z -= _firstTileZ;
        return (uint)x < (uint)_columns && (uint)z < (uint)_rows ? _tiles[(z * _columns) + x] : null;
    }

    /// <summary>The floor onto which one steps from a cell into the next one, or null for a wall, a drop or nothing.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public WalkFloor? Neighbour(WalkFloor floor, int x, int z, int nextX, int nextZ)
    {
        var index = WalkFloor.IndexOf(nextX, nextZ);
        var isSameTile = ((x ^ nextX) | (z ^ nextZ)) >> WalkFloor.TileBits == 0;
        return isSameTile && floor.Areas[index] != 0
            && MathF.Abs(floor.Heights[index] - floor.Heights[WalkFloor.IndexOf(x, z)]) <= WalkFloor.Climb
            ? floor
            : NeighbourOnOtherFloor(floor, x, z, nextX, nextZ);
    }

    /// <summary>The cell under a point for walkers of a size; its floor may lie up to <paramref name="tolerance"/> above or below.</summary>
    public WalkSpot SpotAt(Vector3 point, int size, float tolerance = 1)
    {
        var (x, z) = (WalkFloor.CellOf(point.X), WalkFloor.CellOf(point.Z));
        WalkFloor? nearest = null;
        if (TileAt(x >> WalkFloor.TileBits, z >> WalkFloor.TileBits) is { } tile)
        {
            var index = WalkFloor.IndexOf(x, z);
            foreach (var floor in tile.Floors)
            {
                var away = MathF.Abs(floor.Heights[index] - point.Y);
                if (floor.Rectangles[size][index] != 0 && away <= tolerance)
                {
                    (nearest, tolerance) = (floor, away);
                }
            }
        }

        return new WalkSpot(nearest, x, z);
    }

    /// <summary>The walkable point nearest to <paramref name="point"/>; <paramref name="part"/> 0 stands for any part.</summary>
    public bool TryFindNearest(Vector3 point, float within, int size, int areas, out Vector3 nearest, int part = 0)
    {
        nearest = point;
        var best = within * within;
        var isFound = false;

        // Over the mesh, what lies below leaves little that could be nearer.
        if (SpotAt(point, size, within) is { IsNowhere: false } below)
        {
            var rectangle = below.Floor!.Rectangles[size][below.Index] - 1;
            isFound = IsNearer(below.Floor.Tile.Sets[size][rectangle], point, areas, part, ref best, ref nearest);
            within = MathF.Sqrt(best);
        }

        var (startX, endX) = TilesWithin(point.X, within, _firstTileX, _columns);
        var (startZ, endZ) = TilesWithin(point.Z, within, _firstTileZ, _rows);
        for (var z = startZ; z <= endZ; z++)
        {
            for (var x = startX; x <= endX; x++)
            {
                isFound |= TileAt(x, z) is { } tile && TryFindNearer(tile.Sets[size], point, areas, part, ref best, ref nearest);
            }
        }

        return isFound;
    }

    /// <summary>The floor's height there: the plane through the cell's middle that its neighbours suggest.</summary>
    public static float HeightAt(WalkFloor floor, float x, float z)
    {
        var (cellX, cellZ) = (WalkFloor.CellOf(x), WalkFloor.CellOf(z));
        var (column, row) = (cellX & (WalkFloor.TileCells - 1), cellZ & (WalkFloor.TileCells - 1));
        var index = WalkFloor.IndexOf(cellX, cellZ);
        return floor.Heights[index]
            + Rise(floor, index, 1, column, (x / WalkFloor.CellSize) - cellX - 0.5f)
            + Rise(floor, index, WalkFloor.TileCells, row, (z / WalkFloor.CellSize) - cellZ - 0.5f);
    }

    /// <summary>
    /// Walks straight from a cell towards a point. True when the way is free; else <paramref name="stop"/> is just before
    /// the first cell one cannot enter. <paramref name="last"/> is the cell where the walk ends in either case.
    /// </summary>
    public bool TryWalkStraight(WalkSpot from, Vector2 start, Vector2 end, int size, int areas, out WalkSpot last, out Vector2 stop)
    {
        var (x, z, floor) = (from.X, from.Z, from.Floor!);
        var way = end - start;
        var (stepX, stepZ) = (way.X > 0 ? 1 : -1, way.Y > 0 ? 1 : -1);

        // Shares of the way at which the next column and the next row begin.
        var perColumn = MathF.Abs(way.X) < 1e-9f ? 1e30f : WalkFloor.CellSize / MathF.Abs(way.X);
        var perRow = MathF.Abs(way.Y) < 1e-9f ? 1e30f : WalkFloor.CellSize / MathF.Abs(way.Y);
        var toColumn = MathF.Abs(way.X) < 1e-9f ? 1e30f : (((x + (way.X > 0 ? 1 : 0)) * WalkFloor.CellSize) - start.X) / way.X;
        var toRow = MathF.Abs(way.Y) < 1e-9f ? 1e30f : (((z + (way.Y > 0 ? 1 : 0)) * WalkFloor.CellSize) - start.Y) / way.Y;
        while (true)
        {
            var (nextX, nextZ) = (x, z);
            float share;
            if (toColumn < toRow)
            {
                (share, nextX) = (toColumn, x + stepX);
                toColumn += perColumn;
            }
            else
            {
                (share, nextZ) = (toRow, z + stepZ);
                toRow += perRow;
            }

            if (share > 1)
            {
                last = new WalkSpot(floor, x, z);
                stop = end;
                return true;
            }

            var next = Neighbour(floor, x, z, nextX, nextZ);
            if (next is null || !next.IsOpen(WalkFloor.IndexOf(nextX, nextZ), size, areas))
            {
                last = new WalkSpot(floor, x, z);
                stop = StayWithin(x, z, start + (way * MathF.Max(0, share - (1e-3f / MathF.Max(1e-6f, way.Length())))));
                return false;
            }

            (x, z, floor) = (nextX, nextZ, next);
        }
    }

    /// <summary>The room at a point in metres, and the direction in which it grows; no direction where it is even.</summary>
    public float RoomAt(WalkSpot spot, Vector2 point, out Vector2 away)
    {
        var here = spot.Floor!.Room[spot.Index];
        float Room(int x, int z)
        {
            var neighbour = Neighbour(spot.Floor, spot.X, spot.Z, spot.X + x, spot.Z + z);
            return neighbour is null ? Math.Min(here - 8, -4) : neighbour.Room[WalkFloor.IndexOf(spot.X + x, spot.Z + z)];
        }

        var (nearLeft, near, nearRight) = (Room(-1, -1), Room(0, -1), Room(1, -1));
        var (left, right) = (Room(-1, 0), Room(1, 0));
        var (farLeft, far, farRight) = (Room(-1, 1), Room(0, 1), Room(1, 1));
        var growth = new Vector2(
            nearRight + (2 * right) + farRight - nearLeft - (2 * left) - farLeft,
            farLeft + (2 * far) + farRight - nearLeft - (2 * near) - nearRight) / (8 * WalkFloor.CellSize * WalkFloor.UnitsPerMetre);
        var length = growth.Length();
        away = length > 0.2f ? growth / length : Vector2.Zero;
        return (here / (float)WalkFloor.UnitsPerMetre) + Vector2.Dot(growth, point - WalkFloor.CenterOf(spot.X, spot.Z));
    }

    /// <summary>Numbers the parts of the mesh that hang together; needed once after each change.</summary>
    public void FindParts(int size)
    {
        if (_hasParts[size])
        {
            return;
        }

        _hasParts[size] = true;
        foreach (var tile in Tiles)
        {
            var set = tile.Sets[size];
            for (var index = 0; index < set.Count; index++)
            {
                set[index].Part = 0;
            }
        }

        var part = 0;
        foreach (var tile in Tiles)
        {
            var set = tile.Sets[size];
            for (var index = 0; index < set.Count; index++)
            {
                if (set[index].Part == 0)
                {
                    Spread(set, index, ++part);
                }
            }
        }
    }

    private static bool TryFindNearer(RectangleSet set, Vector3 point, int areas, int part, ref float best, ref Vector3 nearest)
    {
        var isFound = false;
        for (var index = 0; index < set.Count; index++)
        {
            isFound |= IsNearer(set[index], point, areas, part, ref best, ref nearest);
        }

        return isFound;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static bool IsNearer(in WalkRectangle rectangle, Vector3 point, int areas, int part, ref float best, ref Vector3 nearest)
    {
        // A point on the very border of a rectangle could round into the next cell.
        const float Inset = 0.002f;
        var x = Math.Clamp(point.X, (rectangle.StartX * WalkFloor.CellSize) + Inset, (rectangle.EndX * WalkFloor.CellSize) - Inset);
        var z = Math.Clamp(point.Z, (rectangle.StartZ * WalkFloor.CellSize) + Inset, (rectangle.EndZ * WalkFloor.CellSize) - Inset);
        var away = ((x - point.X) * (x - point.X)) + ((z - point.Z) * (z - point.Z));
        if (away >= best || (areas & rectangle.Area) == 0 || (part != 0 && rectangle.Part != part))
        {
            return false;
        }

        var y = HeightAt(rectangle.Floor, x, z);
        away += (y - point.Y) * (y - point.Y);
        if (away >= best)
        {
            return false;
        }

        (best, nearest) = (away, new Vector3(x, y, z));
        return true;
    }

    /// <summary>The first and last tile of the mesh within reach along one axis.</summary>
    private static (int Start, int End) TilesWithin(float place, float reach, int firstTile, int count)
    {
        var start = MathF.Floor((place - reach) / WalkFloor.TileSize);
        var end = MathF.Floor((place + reach) / WalkFloor.TileSize);
        return ((int)MathF.Max(start, firstTile), (int)MathF.Min(end, firstTile + count - 1));
    }

    private WalkFloor? NeighbourOnOtherFloor(WalkFloor floor, int x, int z, int nextX, int nextZ)
    {
        WalkFloor? nearest = null;
        if (TileAt(nextX >> WalkFloor.TileBits, nextZ >> WalkFloor.TileBits) is { } tile)
        {
            var height = floor.Heights[WalkFloor.IndexOf(x, z)];
            var index = WalkFloor.IndexOf(nextX, nextZ);
            var least = WalkFloor.Climb;
            foreach (var candidate in tile.Floors)
            {
                var step = MathF.Abs(candidate.Heights[index] - height);
                if (candidate.Areas[index] != 0 && step <= least)
                {
                    (nearest, least) = (candidate, step);
                }
            }
        }

        return nearest;
    }

    private static float Rise(WalkFloor floor, int index, int stride, int place, float share)
    {
        var direction = share > 0 ? 1 : -1;
        if (place + direction is < 0 or >= WalkFloor.TileCells)
        {
            direction = -direction;
        }

        var neighbour = index + (stride * direction);
        var rise = (floor.Heights[neighbour] - floor.Heights[index]) * direction;
        return floor.Areas[neighbour] == 0 || MathF.Abs(rise) > WalkFloor.Climb ? 0 : rise * share;
    }

    private static Vector2 StayWithin(int x, int z, Vector2 point)
    {
        const float Inset = 1e-4f;
        var corner = new Vector2(x, z) * WalkFloor.CellSize;
        return Vector2.Clamp(point, corner + new Vector2(Inset), corner + new Vector2(WalkFloor.CellSize - Inset));
    }

    /// <summary>A few tiles are done before other threads would have begun.</summary>
    private static void ForEach(HashSet<WalkTile> tiles, Action<WalkTile> work)
    {
        if (tiles.Count > 16)
        {
            Parallel.ForEach(tiles, work);
            return;
        }

        foreach (var tile in tiles)
        {
            work(tile);
        }
    }

    private void Spread(RectangleSet start, int startIndex, int part)
    {
        start[startIndex].Part = part;
        _open.Push((start, startIndex));
        while (_open.TryPop(out var reached))
        {
            foreach (ref readonly var link in reached.Set.LinksOf(reached.Set[reached.Index]))
            {
                ref var neighbour = ref link.Set[link.Index];
                if (neighbour.Part == 0)
                {
                    neighbour.Part = part;
                    _open.Push((link.Set, link.Index));
                }
            }
        }
    }

    private IEnumerable<WalkTile> TilesAround(Footprint obstacle)
    {
        var reach = obstacle.Reach + Reach;
        var (startX, endX) = TilesWithin(obstacle.Center.X, reach, _firstTileX, _columns);
        var (startZ, endZ) = TilesWithin(obstacle.Center.Y, reach, _firstTileZ, _rows);
        for (var z = startZ; z <= endZ; z++)
        {
            for (var x = startX; x <= endX; x++)
            {
                if (TileAt(x, z) is { } tile)
                {
                    yield return tile;
                }
            }
        }
    }

    /// <summary>Measures the room around the tile's obstacles and cuts what is left into rectangles.</summary>
    private static void Cut(WalkTile tile)
    {
        foreach (var floor in tile.Floors)
        {
            Array.Copy(floor.ToEdge, floor.Room, WalkFloor.CellCount);
            foreach (var obstacle in tile.Obstacles.Values)
            {
                Narrow(floor, obstacle);
            }
        }

        for (var size = 0; size < Sizes.Length; size++)
        {
            tile.Sets[size].Cut(tile, size, (int)MathF.Ceiling(Sizes[size] * WalkFloor.UnitsPerMetre));
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Narrow(WalkFloor floor, in Footprint obstacle)
    {
        var tile = floor.Tile;
        var reach = obstacle.Reach + Reach;
        var startX = Math.Max(0, WalkFloor.CellOf(obstacle.Center.X - reach) - tile.FirstCellX);
        var startZ = Math.Max(0, WalkFloor.CellOf(obstacle.Center.Y - reach) - tile.FirstCellZ);
        var endX = Math.Min(WalkFloor.TileCells - 1, WalkFloor.CellOf(obstacle.Center.X + reach) - tile.FirstCellX);
        var endZ = Math.Min(WalkFloor.TileCells - 1, WalkFloor.CellOf(obstacle.Center.Y + reach) - tile.FirstCellZ);
        for (var z = startZ; z <= endZ; z++)
        {
            for (var x = startX; x <= endX; x++)
            {
                var index = WalkFloor.IndexOf(x, z);
                var height = floor.Heights[index];
                if (floor.Areas[index] == 0 || obstacle.Highest < height + WalkFloor.Climb || obstacle.Lowest > height + Headroom)
                {
                    continue;
                }

                var away = obstacle.DistanceTo(WalkFloor.CenterOf(tile.FirstCellX + x, tile.FirstCellZ + z)) * WalkFloor.UnitsPerMetre;
                if (away < floor.Room[index])
                {
                    floor.Room[index] = (sbyte)MathF.Max(-127, away);
                }
            }
        }
    }
}
