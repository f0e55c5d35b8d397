/*
 * Samples a height function over a grid around the origin and turns it into separate meshes. Build
 * lays out the pieces and runs BuildPiece for them in parallel, which works because they only read
 * the cave and the land. BuildPiece picks the cells that need roof, VertexAt places and lights
 * their corners, and HeightAt gives the height from the distance to the nearest wall.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The walls and the vault of a cave as one sheet that hangs over its floor, in square pieces.</summary>
internal sealed class CaveRoof(Cave cave, Landscape land)
{
    private const float Cell = 0.7f;
    private const int CellsPerPiece = 18;

    /// <summary>The distance from the walls over which the vault gains most of its height.</summary>
    private const float Rise = 3.6f;

    public MeshData[] Build()
    {
        const float Width = Cell * CellsPerPiece;
        // Rounding down and adding 3 leaves more than one piece beyond each side. A land 100 wide
        // gets 10 pieces of 12.6, from -63 to 63.
        var (across, along) = ((int)(land.Size.X / Width) + 3, (int)(land.Size.Y / Width) + 3);
        var corner = new Vector2(across, along) * (-Width / 2);
        return [.. Enumerable.Range(0, across * along).AsParallel().AsOrdered()
            .Select(index => BuildPiece(corner + (new Vector2(index % across, index / across) * Width)))
            .Where(piece => piece.Indices.Length > 0)];
    }

    private MeshData BuildPiece(Vector2 corner)
    {
        const int Points = CellsPerPiece + 1;
        var places = Enumerable.Range(0, Points * Points).Select(index => corner + (new Vector2(index % Points, index / Points) * Cell)).ToArray();
        var indices = new List<ushort>();
        for (var cell = 0; cell < CellsPerPiece * CellsPerPiece; cell++)
        {
            // A row has one more point than cells: cell 18 starts the second row, at point 19.
            var near = (cell / CellsPerPiece * Points) + (cell % CellsPerPiece);
            var far = near + Points;
            var middle = places[near] + new Vector2(Cell / 2);
            // One cell's width into the rock is still covered, so the sheet continues past the
            // wall line.
            if (cave.Inside(middle.X, middle.Y) > -Cell && !cave.Holes.Exists(hole => Vector2.Distance(middle, hole.AsVector2()) < hole.Z))
            {
                indices.AddRange([(ushort)near, (ushort)(near + 1), (ushort)far, (ushort)(near + 1), (ushort)(far + 1), (ushort)far]);
            }
        }

        return new MeshData(indices.Count == 0 ? [] : Array.ConvertAll(places, VertexAt), [.. indices]);
    }

    private MeshVertex VertexAt(Vector2 place)
    {
        foreach (var hole in cave.Holes)
        {
            // The corners round a hole move onto its rim, so that its light is round.
            var away = place - hole.AsVector2();
            if (away.Length() is > 0 and var distance && distance < hole.Z + (Cell / 2))
            {
                place = hole.AsVector2() + (away * (hole.Z / distance));
            }
        }

        const float Step = Cell / 2;
        // Sampled from the height function and not from the mesh, so normals agree where two
        // pieces meet.
        var slope = new Vector2(
            HeightAt(place.X + Step, place.Y) - HeightAt(place.X - Step, place.Y), HeightAt(place.X, place.Y + Step) - HeightAt(place.X, place.Y - Step));
        return new MeshVertex
        {
            Position = new Vector3(place.X, HeightAt(place.X, place.Y), place.Y),
            Normal = Vector3.Normalize(new Vector3(slope.X, -Cell, slope.Y)),
            Paint = Byte4.FromShares(Vector4.One),
        };
    }

    private float HeightAt(float x, float z)
    {
        var inside = cave.Inside(x, z);
        // Both branches give 0 at the wall with the same slope, so no crease shows there. Within
        // the rock the sheet sinks below the floor; 3.6 inside, it has 63% of the height.
        var vault = inside < 0 ? inside / Rise : 1 - MathF.Exp(-inside / Rise);
        var bulges = (Noise.Layered((x / 3.2f) + 40, (z / 3.2f) + 90, 2) - 0.5f) * 3.4f * Noise.Step(0, 3, inside);
        return land.BaseHeight + (cave.Height * vault) + bulges;
    }
}
