/*
 * Turns the ponds and brooks of a land into flat grids of water and paints them. The constructor
 * builds a surface for every pond and brook, drops those without a cell near open water, and
 * uploads the rest along with their bounds. Both kinds take their vertices from VertexAt and their
 * triangles from Connect. Where a brook runs into a pond, each surface sets its presence to 0 in
 * the part left to the other. Paint then draws the surfaces that meet the frustum, until Release
 * gives up their meshes.
 */
using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>
/// The surfaces of ponds and brooks. A vertex holds its depth in Texture.x, and where the waves on it come from in Rest:
/// the place on still water, metres across and along on running water, whose speed is the third.
/// </summary>
internal sealed class WaterMesh
{
    private const float PondCell = 1.25f;
    private const float BrookSpeed = 0.7f;
    private const int BrookAcross = 6;

    /// <summary>As shares of a pond's reach: from the first outwards a brook is seen that runs into it, and the pond as far as the second.</summary>
    private const float BrookBegins = 0.8f;
    /// <summary>
    /// Must stay above BrookBegins: between 0.8 and 0.95 of the reach both surfaces are present, so
    /// no gap opens at the mouth of a brook.
    /// </summary>
    private const float PondEnds = 0.95f;

    /// <summary>Surfaces end this far above dry ground, hidden by it.</summary>
    private const float Buried = -0.35f;

    private readonly HeightField _heights;
    private readonly (GpuMesh Mesh, Bounds Box)[] _surfaces;

    public WaterMesh(LandShape shape, HeightField heights)
    {
        // VertexAt reads the heights while the surfaces below are being built, so this has to be
        // set first.
        _heights = heights;
        _surfaces = [.. shape.Land.Ponds.Select(pond => PondSurface(pond, shape)).Concat(shape.Land.Brooks.Select(brook => BrookSurface(brook, shape)))
            .Where(mesh => mesh.Indices.Length > 0)
            .Select(mesh => (new GpuMesh(mesh), new ModelMesh(mesh).Box))];
    }

    /// <summary>Makes a program for water current, and tells it what water mirrors.</summary>
    public static void Use(PaintPass pass, string vertexShader, string fragmentShader)
    {
        var program = pass.Use(vertexShader, fragmentShader);
        program.Set("zenith", PaintPass.ToVector(pass.Light.Zenith));
        program.Set("horizon", PaintPass.ToVector(pass.Light.Horizon));
        program.Set("deep", PaintPass.ToVector(pass.Light.Water));
        // With culling off a surface shows from both sides, whichever way round Connect lists the
        // corners.
        Rlgl.DisableBackfaceCulling();
    }

    public void Paint(PaintPass pass)
    {
        // Returning before Use leaves the current program and the culling as they were.
        if (_surfaces.Length == 0)
        {
            return;
        }

        Use(pass, "water", pass.KnowsDepth ? "lappingwater" : "water");
        foreach (var (mesh, box) in _surfaces)
        {
            if (pass.Frustum.Meets(box))
            {
                pass.PaintLand(mesh);
            }
        }
    }

    public void Release() => Array.ForEach(_surfaces, surface => surface.Mesh.Release());

    private MeshData PondSurface(Pond pond, LandShape shape)
    {
        // The grid reaches at least a tenth beyond the pond, and further the more uneven it is;
        // Connect drops the cells that turn out to be dry.
        var reach = pond.Reach * (1.1f + pond.Unevenness);
        // A reach of 10 gives 20 / 1.25 + 2 = 18 vertices, so 17 cells spanning 21.25, which
        // covers the full width of 20 even when the division is rounded down.
        var (columns, rows) = ((int)(reach.X * 2 / PondCell) + 2, (int)(reach.Y * 2 / PondCell) + 2);
        var vertices = new MeshVertex[columns * rows];
        for (var index = 0; index < vertices.Length; index++)
        {
            var place = pond.At - reach + (new Vector2(index % columns, index / columns) * PondCell);
            var isBrook = HowFarOut(pond, place) > PondEnds && shape.IsInBrook(place.X, place.Y);
            vertices[index] = VertexAt(place, pond.Level, new Vector3(place, 0), isBrook ? 0 : 1);
        }

        return new MeshData(vertices, Connect(vertices, columns, rows));
    }

    private MeshData BrookSurface(Brook brook, LandShape shape)
    {
        var line = new Course(brook.Along).Line;
        const int Columns = BrookAcross + 1;
        var vertices = new MeshVertex[Columns * line.Count];
        var along = 0f;
        for (var row = 0; row < line.Count; row++)
        {
            // The direction runs from the row before to the row after, which turns the
            // cross-section evenly through a bend; the first and last rows use themselves for the
            // missing neighbour.
            var (before, after) = (line[Math.Max(0, row - 1)], line[Math.Min(line.Count - 1, row + 1)]);
            var way = Vector2.Normalize(new Vector2(after.X - before.X, after.Y - before.Y));
            var across = new Vector2(way.Y, -way.X);
            var middle = new Vector2(line[row].X, line[row].Y);
            along += row == 0 ? 0 : Vector2.Distance(middle, new Vector2(before.X, before.Y));
            for (var column = 0; column < Columns; column++)
            {
                // The strip is one metre wider than the brook on each side: a width of 4 puts the
                // columns from -3 to 3, with column 3 on the middle line.
                var aside = ((column / (float)BrookAcross) - 0.5f) * (brook.Width + 2);
                var place = middle + (across * aside);

                var inPond = shape.Land.Ponds.Any(pond => HowFarOut(pond, place) < BrookBegins);
                vertices[(row * Columns) + column] = VertexAt(place, line[row].Z + 0.01f, new Vector3(aside, along, BrookSpeed), inPond ? 0 : 1);
            }
        }

        return new MeshData(vertices, Connect(vertices, Columns, line.Count));
    }

    /// <summary>
    /// Distance from the centre in shares of the reach on each axis, so 1 is the rim of the
    /// ellipse: with a reach of 10 by 5, both 8 along x and 4 along y give 0.8.
    /// </summary>
    private static float HowFarOut(Pond pond, Vector2 place) => ((place - pond.At) / pond.Reach).Length();

    private MeshVertex VertexAt(Vector2 place, float level, Vector3 waves, float presence) => new()
    {
        Position = new Vector3(place.X, level, place.Y),
        Normal = Vector3.UnitY,
        Rest = waves,
        Texture = new Vector2(level - _heights.HeightAt(place.X, place.Y), 0),
        Paint = Byte4.FromShares(new Vector4(1, 1, 1, presence)),
    };

    /// <summary>
    /// Makes two triangles per cell. Indices have 16 bits, so a grid may hold at most 65,536
    /// vertices.
    /// </summary>
    private static ushort[] Connect(MeshVertex[] vertices, int columns, int rows)
    {
        var indices = new List<ushort>();
        for (var row = 0; row < rows - 1; row++)
        {
            for (var column = 0; column < columns - 1; column++)
            {
                var near = (row * columns) + column;
                var far = near + columns;
                Span<int> corners = [near, near + 1, far, far + 1];
                var isWet = false;
                foreach (var corner in corners)
                {
                    // One corner above the limit keeps the whole cell, so the surface runs on into
                    // the bank instead of stopping short of the shore.
                    isWet |= vertices[corner].Texture.X > Buried;
                }

                if (isWet)
                {
                    indices.AddRange([(ushort)near, (ushort)far, (ushort)(near + 1), (ushort)(near + 1), (ushort)far, (ushort)(far + 1)]);
                }
            }
        }

        return [.. indices];
    }
}
