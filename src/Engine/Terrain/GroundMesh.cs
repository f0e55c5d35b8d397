/*
 * Cuts the height field into a grid of chunks and builds each at four levels of detail up front,
 * so that drawing only has to choose. The constructor runs Build for the chunks in parallel; Build
 * calls BuildLevel once per level, and VertexAt reads positions and normals from the shared field.
 * Paint skips chunks outside the frustum and picks a level by distance, or by place when seen from
 * above. Release gives up the meshes, so nothing may be painted after it.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The ground in chunks, each coarser the further away it is seen. Skirts hide the gaps between them.</summary>
internal sealed class GroundMesh
{
    /// <summary>How far the finest level is seen. The others follow at a multiple of it.</summary>
    private const int FineCells = 16;

    /// <summary>
    /// The levels step over 1, 2, 4 and 8 cells. Paint names levels 0 to 3 by number, so both must
    /// change together.
    /// </summary>
    private const int Levels = 4;

    private readonly HeightField _heights;
    private readonly GroundPaint _paint;
    private readonly Chunk[] _chunks;

    public GroundMesh(HeightField heights, GroundPaint paint, TerrainConverter.ConversionSettings division)
    {
        _heights = heights;
        _paint = paint;
        var (across, along) = (division.HorizontalChunks, division.VerticalChunks);
        _chunks = new Chunk[across * along];
        Parallel.For(0, _chunks.Length, index =>
        {
            var (column, row) = (index % across, index / across);
            _chunks[index] = Build(FirstColumn(column), FirstRow(row), FirstColumn(column + 1), FirstRow(row + 1));
        });

        // Multiplying before dividing spreads the remainder, and neighbours share their border
        // points: 101 columns in 3 chunks start at 0, 33 and 66, and the last chunk ends at 100.
        int FirstColumn(int chunk) => (heights.Columns - 1) * chunk / across;
        int FirstRow(int chunk) => (heights.Rows - 1) * chunk / along;
    }

    public void Paint(PaintPass pass)
    {
        var program = pass.Use("ground", "ground");
        var area = _paint.Area;
        program.Set("paintArea", new Vector4(area.X, area.Y, 1 / area.Width, 1 / area.Height));
        program.Set("grit", _paint.Grit);
        program.Set("groundPaint", 3, _paint.Texture.Id);
        program.Set("groundDetail", 4, GroundDetail.Picture.Id);
        Raylib_cs.Rlgl.EnableBackfaceCulling();

        // Near ones first, so that nothing is coloured that a hill hides.
        var seen =
            from chunk in _chunks
            where pass.Frustum.Meets(chunk.Box)
            let distance = Vector3.Distance(chunk.Box.Nearest(pass.View.Position), pass.View.Position)
            orderby distance
            select (chunk, distance);
        var fine = FineCells * _heights.CellSize;
        foreach (var (chunk, distance) in seen)
        {
            // With cells of 0.5, fine is 8: level 0 serves below 8, level 1 below 24, level 2
            // below 56 and level 3 beyond. The distance runs to the nearest point of the box, so a
            // wide chunk is not coarsened because its middle is far off.
            var level = pass.IsAerial ? LevelFromAbove(chunk.Box.Center) : distance < fine ? 0 : distance < fine * 3 ? 1 : distance < fine * 7 ? 2 : 3;
            pass.PaintLand(chunk.Levels[level]);
        }
    }

    public void Release() => Array.ForEach(_chunks, chunk => Array.ForEach(chunk.Levels, level => level.Release()));

    /// <summary>The land around the area is seen for a moment only, on the way to the map and back.</summary>
    private static int LevelFromAbove(Vector3 middle) => Terrain.Current!.Area.Contains(new Vector2(middle.X, middle.Z)) ? 1 : 3;

    private Chunk Build(int firstColumn, int firstRow, int endColumn, int endRow)
    {
        var levels = new GpuMesh[Levels];
        for (var level = 0; level < Levels; level++)
        {
            levels[level] = new GpuMesh(BuildLevel(firstColumn, firstRow, endColumn - firstColumn, endRow - firstRow, 1 << level));
        }

        // The finest level gives the box for all four. Coarser ones take their surface points from
        // among the same ones, so no hilltop of theirs rises above it.
        var vertices = levels[0].Data.Vertices;
        var min = vertices.Aggregate(new Vector3(float.MaxValue), (least, vertex) => Vector3.Min(least, vertex.Position));
        var max = vertices.Aggregate(new Vector3(float.MinValue), (most, vertex) => Vector3.Max(most, vertex.Position));
        return new Chunk(new Bounds(min, max), levels);
    }

    private MeshData BuildLevel(int firstColumn, int firstRow, int columns, int rows, int step)
    {
        // Rounds up to keep a short last step: 33 cells at step 8 give 6 points, at 0, 8, 16, 24,
        // 32 and 33. The Min below holds the last one at the chunk's end, where the neighbour
        // begins.
        var across = ((columns + step - 1) / step) + 1;
        var along = ((rows + step - 1) / step) + 1;

        // One ring more all around, hanging down.
        var (width, length) = (across + 2, along + 2);
        var vertices = new MeshVertex[width * length];
        for (var row = 0; row < length; row++)
        {
            for (var column = 0; column < width; column++)
            {
                // The clamps below give a ring point the same x and z as the edge point beside it,
                // so the skirt hangs straight down. It is 0.4 deep at step 1 and 3.2 at step 8, as
                // coarser edges stray further from their neighbours.
                var isSkirt = row == 0 || column == 0 || row == length - 1 || column == width - 1;
                var fieldColumn = Math.Min(firstColumn + (Math.Clamp(column - 1, 0, across - 1) * step), firstColumn + columns);
                var fieldRow = Math.Min(firstRow + (Math.Clamp(row - 1, 0, along - 1) * step), firstRow + rows);
                vertices[(row * width) + column] = VertexAt(fieldColumn, fieldRow, isSkirt ? 0.4f * step : 0);
            }
        }

        var indices = new List<ushort>((width - 1) * (length - 1) * 6);
        for (var row = 0; row < length - 1; row++)
        {
            for (var column = 0; column < width - 1; column++)
            {
                var near = (row * width) + column;
                var far = near + width;
                // Both triangles are wound to face upwards, which backface culling relies on.
                // Indices have 16 bits, so a level may hold at most 65536 vertices; at step 1 that
                // is (columns + 3) * (rows + 3), reached by 253 by 253 cells.
                indices.AddRange([(ushort)near, (ushort)far, (ushort)(near + 1), (ushort)(near + 1), (ushort)far, (ushort)(far + 1)]);
            }
        }

        return new MeshData(vertices, [.. indices]);
    }

    private MeshVertex VertexAt(int column, int row, float drop)
    {
        var height = _heights[column, row];
        // Neighbours come from the whole field, one cell away whatever the level, so normals agree
        // across chunks and levels. With cells of 0.5, heights of 1 and 2 on either side along x
        // and no rise along z give (-1, 1, 0) before normalising, which leans to the lower side.
        float Near(int columnStep, int rowStep) => _heights[
            Math.Clamp(column + columnStep, 0, _heights.Columns - 1), Math.Clamp(row + rowStep, 0, _heights.Rows - 1)];
        return new MeshVertex
        {
            Position = new Vector3(
                _heights.Origin.X + (column * _heights.CellSize), height - drop, _heights.Origin.Y + (row * _heights.CellSize)),
            Normal = Vector3.Normalize(new Vector3(
                Near(-1, 0) - Near(1, 0), 2 * _heights.CellSize, Near(0, -1) - Near(0, 1))),
        };
    }

    private sealed record Chunk(Bounds Box, GpuMesh[] Levels);
}
