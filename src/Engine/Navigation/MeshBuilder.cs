/*
 * Turns grounds and solid shapes into a tiled mesh of cells that can be walked on. Build first
 * fills the tiles in parallel: for each cell centre FindLayers lists the solid things on that
 * vertical line, and FindFloors keeps the tops that are level enough and have headroom, with the
 * area that AreaAt gives them. Only when all tiles are in the mesh does MeasureEdges write each
 * cell's distance to the nearest edge, because that distance runs across tile borders. In every
 * Vector2 here, Y holds the world's Z.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>A ground, as the mesh is built from it.</summary>
internal readonly record struct WalkGround(HeightField Heights, float LowestWalkable);

/// <summary>A box that makes all floor inside it an area of its own; area 0 is no floor at all.</summary>
internal readonly record struct WalkZone(ColliderShape Box, byte Area);

/// <summary>Finds every surface somebody can stand on: the grounds, and the tops of the floors above them.</summary>
internal sealed class MeshBuilder(IReadOnlyList<WalkGround> grounds, IReadOnlyList<ColliderShape> floors, IReadOnlyList<WalkZone> zones)
{
    /// <summary>The square of the steepest rise one can walk, a little under 44 degrees.</summary>
    private const float SteepestSquared = 0.9f;

    /// <summary>Where cells end in nothing their distance begins, halfway to the missing neighbour.</summary>
    private const int HalfCell = (int)(WalkFloor.CellSize * WalkFloor.UnitsPerMetre / 2);

    /// <summary>
    /// The cost of one step to a side or corner neighbour, in the whole units that ToEdge stores;
    /// fractions are cut off.
    /// </summary>
    private const int Straight = (int)(WalkFloor.CellSize * WalkFloor.UnitsPerMetre);
    private const int Diagonal = (int)(WalkFloor.CellSize * WalkFloor.UnitsPerMetre * 1.414f);

    public NavigationMesh Build()
    {
        var (low, high) = Extent();
        var firstX = (int)MathF.Floor(low.X / WalkFloor.TileSize);
        var firstZ = (int)MathF.Floor(low.Y / WalkFloor.TileSize);
        // Both end tiles count, hence the 1. If tiles were 10 metres wide, a ground from -5 to 25
        // would reach from tile -1 to tile 2, which makes 4 columns.
        var columns = (int)MathF.Floor(high.X / WalkFloor.TileSize) - firstX + 1;
        var rows = (int)MathF.Floor(high.Y / WalkFloor.TileSize) - firstZ + 1;
        var tiles = new WalkTile?[columns * rows];
        // Each round writes only its own tile and its own slot, and merely reads the shared lists,
        // so the rounds need no lock and their order doesn't matter. Code added to FindFloors must
        // keep to that.
        Parallel.For(0, tiles.Length, number =>
        {
            var tile = new WalkTile(firstX + (number % columns), firstZ + (number / columns));
            FindFloors(tile);
            // FindFloors returns early where nothing is near, so this counts on a new tile having
            // an empty list of floors. Tiles without floor become null, which later lookups have
            // to expect.
            tiles[number] = tile.Floors.Length == 0 ? null : tile;
        });
        var mesh = new NavigationMesh(tiles, firstX, firstZ, columns);
        MeasureEdges(mesh, firstX, firstZ, columns, rows);
        return mesh;
    }

    private static Vector2 FromAbove(Vector3 point) => new(point.X, point.Z);

    private (Vector2 Low, Vector2 High) Extent()
    {
        // The box starts inside out, so that the first ground or floor replaces both corners.
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        foreach (var ground in grounds)
        {
            low = Vector2.Min(low, ground.Heights.Origin);
            high = Vector2.Max(high, ground.Heights.End);
        }

        foreach (var floor in floors)
        {
            low = Vector2.Min(low, FromAbove(floor.Bounds.Min));
            high = Vector2.Max(high, FromAbove(floor.Bounds.Max));
        }

        return (low, high);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FindFloors(WalkTile tile)
    {
        var low = new Vector2(tile.X, tile.Z) * WalkFloor.TileSize;
        var high = low + new Vector2(WalkFloor.TileSize);
        // Touching the border is not enough: cells are probed at their centres, so a shape that
        // ends exactly on the border covers none of them.
        bool IsNear(Bounds bounds) =>
            bounds.Min.X < high.X && bounds.Max.X > low.X && bounds.Min.Z < high.Y && bounds.Max.Z > low.Y;

        var nearGrounds = grounds.Where(ground =>
            ground.Heights.Origin.X < high.X && ground.Heights.End.X > low.X
            && ground.Heights.Origin.Y < high.Y && ground.Heights.End.Y > low.Y).ToArray();
        var nearFloors = floors.Where(floor => IsNear(floor.Bounds)).ToArray();
        if (nearGrounds.Length + nearFloors.Length == 0)
        {
            return;
        }

        var nearZones = zones.Where(zone => IsNear(zone.Box.Bounds)).ToArray();
        var found = new List<WalkFloor>();
        var layers = new List<Layer>();
        for (var z = tile.FirstCellZ; z < tile.FirstCellZ + WalkFloor.TileCells; z++)
        {
            for (var x = tile.FirstCellX; x < tile.FirstCellX + WalkFloor.TileCells; x++)
            {
                var point = WalkFloor.CenterOf(x, z);
                FindLayers(point, nearGrounds, nearFloors, layers);
                // Counts the walkable surfaces of this cell only. A bridge is level 1 above
                // walkable ground but level 0 where the ground below is too steep, so one
                // WalkFloor may hold pieces of different storeys.
                var level = 0;
                for (var number = 0; number < layers.Count; number++)
                {
                    var layer = layers[number];
                    // Layers are sorted by their tops, so the next one is the ceiling. Layers that
                    // can't be walked on stay in the list because they still take headroom. If the
                    // next layer starts below this top, the difference is negative and the buried
                    // surface is dropped too.
                    if (!layer.IsWalkable || (number + 1 < layers.Count && layers[number + 1].Bottom - layer.Top < NavigationMesh.Headroom))
                    {
                        continue;
                    }

                    if (level == found.Count)
                    {
                        found.Add(new WalkFloor(tile, NavigationMesh.Sizes.Length));
                    }

                    // Whole centimetres: every machine must come to the same mesh.
                    var height = MathF.Round(layer.Top * 100) / 100;
                    var index = WalkFloor.IndexOf(x, z);
                    found[level].Heights[index] = height;
                    found[level].Areas[index] = AreaAt(new Vector3(point.X, height, point.Y), nearZones);
                    level++;
                }
            }
        }

        tile.Floors = [.. found];
    }

    /// <summary>Everything solid above and below a point, from the lowest up.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void FindLayers(Vector2 point, WalkGround[] grounds, ColliderShape[] floors, List<Layer> layers)
    {
        layers.Clear();
        foreach (var (heights, lowest) in grounds)
        {
            if (heights.Contains(point.X, point.Y))
            {
                var height = heights.HeightAt(point.X, point.Y);
                var isWalkable = height >= lowest && heights.SlopeAt(point.X, point.Y).LengthSquared() <= SteepestSquared;
                // Ground is solid all the way down. With a bottom at minus infinity it leaves no
                // headroom for a floor whose top lies just beneath it in the list.
                layers.Add(new Layer(height, float.NegativeInfinity, isWalkable));
            }
        }

        foreach (ref readonly var floor in floors.AsSpan())
        {
            // A cheap test of the whole vertical line against the bounds, before the costlier
            // casts.
            if (!floor.Bounds.Meets(new Bounds(new Vector3(point.X, float.MinValue, point.Y), new Vector3(point.X, float.MaxValue, point.Y))))
            {
                continue;
            }

            // The cast starts 1 above the bounds, so that it begins outside the shape. For a box
            // between heights 2 and 3 it starts at 4, travels 1 and finds the top at 3; the cast
            // from below starts at 1 and finds the bottom at 2.
            var above = new Vector3(point.X, floor.Bounds.Max.Y + 1, point.Y);
            // A turned or round shape doesn't fill its bounds, so the line can still miss it.
            if (!ShapeTests.Cast(floor, above, -Vector3.UnitY, out var toTop, out var normal))
            {
                continue;
            }

            var below = above with { Y = floor.Bounds.Min.Y - 1 };
            ShapeTests.Cast(floor, below, Vector3.UnitY, out var toBottom, out _);
            // The same limit as for grounds, without a division: the squared rise is 1 / normal.Y²
            // - 1. At 45 degrees normal.Y² is 0.5 and 0.5 * 1.9 = 0.95 fails; at 40 degrees it is
            // about 0.59, which gives 1.11 and passes.
            var isLevel = normal.Y * normal.Y * (1 + SteepestSquared) >= 1;
            layers.Add(new Layer(above.Y - toTop, below.Y + toBottom, isLevel));
        }

        if (layers.Count > 1)
        {
            layers.Sort(static (first, second) => first.Top.CompareTo(second.Top));
        }
    }

    private static byte AreaAt(Vector3 point, WalkZone[] zones)
    {
        // Plain floor is area 1. The loop doesn't stop at the first hit, so where zones overlap
        // the last in the list wins, and a zone of area 0 takes the floor away.
        byte area = 1;
        foreach (var zone in zones)
        {
            if (ShapeTests.Contains(zone.Box, point))
            {
                area = zone.Area;
            }
        }

        return area;
    }

    /// <summary>Two sweeps over all cells carry the distance to the nearest edge from each cell to the next.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void MeasureEdges(NavigationMesh mesh, int firstTileX, int firstTileZ, int columns, int rows)
    {
        foreach (var floor in mesh.Tiles.SelectMany(tile => tile.Floors))
        {
            // The largest value that fits means "no edge known yet". The sweeps only ever lower
            // it, so wide open floor stays at this cap.
            Array.Fill(floor.ToEdge, sbyte.MaxValue);
        }

        var (endTileX, endTileZ) = (firstTileX + columns, firstTileZ + rows);
        // Goes row by row through all tiles, not tile by tile. Carry looks at the row before, even
        // one cell further along X, and that cell may lie in the next tile; it must be finished by
        // then.
        for (var z = firstTileZ * WalkFloor.TileCells; z < endTileZ * WalkFloor.TileCells; z++)
        {
            for (var tileX = firstTileX; tileX < endTileX; tileX++)
            {
                // The shift rounds down, so cell -1 belongs to tile -1, where a division would
                // give 0.
                if (mesh.TileAt(tileX, z >> WalkFloor.TileBits) is { } tile)
                {
                    for (var x = 0; x < WalkFloor.TileCells; x++)
                    {
                        Carry(mesh, tile, tile.FirstCellX + x, z, -1);
                    }
                }
            }
        }

        // The same walk backwards, which brings in the edges that lie towards higher X and Z. It
        // has to start from the results of the first sweep.
        for (var z = (endTileZ * WalkFloor.TileCells) - 1; z >= firstTileZ * WalkFloor.TileCells; z--)
        {
            for (var tileX = endTileX - 1; tileX >= firstTileX; tileX--)
            {
                if (mesh.TileAt(tileX, z >> WalkFloor.TileBits) is { } tile)
                {
                    for (var x = WalkFloor.TileCells - 1; x >= 0; x--)
                    {
                        Carry(mesh, tile, tile.FirstCellX + x, z, 1);
                    }
                }
            }
        }
    }

    /// <summary>
    /// Lowers a cell's distance by way of the four neighbours that the current sweep has already
    /// passed; from is -1 on the way up and 1 on the way back.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Carry(NavigationMesh mesh, WalkTile tile, int x, int z, int from)
    {
        var index = WalkFloor.IndexOf(x, z);
        foreach (var floor in tile.Floors)
        {
            if (floor.Areas[index] == 0)
            {
                continue;
            }

            var distance = (int)floor.ToEdge[index];
            distance = Math.Min(distance, DistanceOver(mesh, floor, x, z, x + from, z, Straight, HalfCell));
            distance = Math.Min(distance, DistanceOver(mesh, floor, x, z, x, z + from, Straight, HalfCell));
            distance = Math.Min(distance, DistanceOver(mesh, floor, x, z, x - 1, z + from, Diagonal, HalfCell + 4));
            distance = Math.Min(distance, DistanceOver(mesh, floor, x, z, x + 1, z + from, Diagonal, HalfCell + 4));
            // The cast can't overflow: distance starts from the stored value, at most 127, and
            // Math.Min never raises it, even if a neighbour's distance plus the step is larger.
            floor.ToEdge[index] = (sbyte)distance;
        }
    }

    /// <summary>
    /// A missing neighbour is itself an edge, so the distance then starts afresh at atEdge instead
    /// of growing by a step.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static int DistanceOver(NavigationMesh mesh, WalkFloor floor, int x, int z, int nextX, int nextZ, int step, int atEdge) =>
        mesh.Neighbour(floor, x, z, nextX, nextZ) is { } next ? next.ToEdge[WalkFloor.IndexOf(nextX, nextZ)] + step : atEdge;

    private readonly record struct Layer(float Top, float Bottom, bool IsWalkable);
}
