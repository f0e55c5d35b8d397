namespace Bramblemane.Modelling;

/// <summary>
/// Something put together from pieces that each have a colour: furniture, fences, houses, small treasures. Its paint is
/// red, green, blue and openness.
/// </summary>
public sealed class Built : Part
{
    private const float MostOfTheFace = 0.85f;

    /// <summary>No crease is black: the sides of boards are thinner than a pixel from afar, and would sparkle.</summary>
    private const float MostHidden = 0.65f;

    /// <summary>From how many metres across a face begins to count as broad, and from how many it fully does.</summary>
    private static readonly Vector2 BroadFace = new(1, 2.2f);

    /// <summary>Pieces smaller than this share of the whole are left out of the second and third level of detail.</summary>
    private static readonly float[] LeastSize = [0, 0.025f, 0.06f];

    private static readonly float[] OcclusionReach = [0.06f, 0.16f, 0.4f];

    [Required]
    public List<Piece> Of = [];

    /// <summary>How much one piece's colour differs from the next.</summary>
    public float Uneven = 0.05f;

    /// <summary>How far creases are darkened, in metres; small things have small creases.</summary>
    public float Creases = 1;

    /// <summary>Darkens what stands on the ground near its foot.</summary>
    public bool Grounded = true;

    public Built() => Material = "painted";

    public override MeshData[] Shape(Rig? rig)
    {
        var placed = Of.SelectMany(piece => piece.Place()).ToArray();
        var whole = placed.Aggregate(Extent.Nothing, (extent, piece) => extent.With(piece.Extent));
        var size = (whole.High - whole.Low).Length();
        return [.. LeastSize
            .Select((least, level) => Assemble(placed, least * size, level, rig))
            .TakeWhile(mesh => mesh.Vertices.Length > 0)];
    }

    private MeshData Assemble(PlacedPiece[] pieces, float leastSize, int level, Rig? rig)
    {
        var absent = level == LeastSize.Length - 1 ? PieceReach.Near : PieceReach.Afar;
        pieces = Array.FindAll(pieces, piece => piece.Piece.Seen != absent);
        var vertices = new List<MeshVertex>();
        var corners = new List<int>();
        var random = new Random(7);
        foreach (var piece in pieces)
        {
            var lighter = 1 + (Uneven * ((2 * random.NextSingle()) - 1));
            if ((piece.Extent.High - piece.Extent.Low).Length() < leastSize)
            {
                continue;
            }

            var facets = piece.Cut(level);
            var first = vertices.Count;
            var bone = (byte)(rig is null || piece.Piece.Bone.Length == 0 ? 0 : rig.IndexOf(piece.Piece.Bone));
            var openness = OpennessOf(facets, pieces);
            for (var point = 0; point < facets.Points.Count; point++)
            {
                var place = facets.Points[point];
                var colour = piece.ColourAt(place) * lighter;
                vertices.Add(new MeshVertex
                {
                    Position = place,
                    Rest = place,
                    Normal = facets.Normals[point],
                    Texture = new Vector2(0, -piece.Piece.Lamp),
                    Paint = Byte4.FromShares(new Vector4(colour.X, colour.Y, colour.Z, openness[point])),
                    Bones = new Byte4(bone, 0, 0, 0),
                    Weights = new Byte4(255, 0, 0, 0),
                });
            }

            corners.AddRange(facets.Corners.Select(corner => corner + first));
        }

        return Finish(vertices, corners);
    }

    /// <summary>A wall or a post has points only at its ends, in the creases: their darkness must not spread over all of it.</summary>
    private float[] OpennessOf(Facets facets, PlacedPiece[] pieces)
    {
        float[] own = [.. facets.Points.Select((place, point) => Openness(pieces, place, facets.Normals[point]))];
        float[] shown = [.. own];
        foreach (var triangle in facets.Corners.Chunk(3))
        {
            var (first, second, third) = (facets.Points[triangle[0]], facets.Points[triangle[1]], facets.Points[triangle[2]]);
            var across = MathF.Max(Vector3.Distance(first, second), MathF.Max(Vector3.Distance(second, third), Vector3.Distance(third, first)));
            var share = Soft.Step(BroadFace.X, BroadFace.Y, across) * MostOfTheFace;
            if (share <= 0)
            {
                continue;
            }

            // The most open of several places, since a window or a beam may cover any one of them.
            var middle = (first + second + third) / 3;
            var face = triangle.Max(point => Openness(pieces, Vector3.Lerp(middle, facets.Points[point], 0.4f), facets.Normals[point]));
            foreach (var point in triangle)
            {
                shown[point] = MathF.Max(shown[point], Soft.Mix(own[point], face, share));
            }
        }

        return shown;
    }

    private float Openness(PlacedPiece[] pieces, Vector3 place, Vector3 normal)
    {
        var hidden = Grounded ? 0.3f * Soft.Step(0.35f, 0, place.Y) : 0;
        foreach (var reach in OcclusionReach)
        {
            var away = reach * Creases;
            var point = place + (normal * away);
            var free = away;
            foreach (var piece in pieces)
            {
                if (piece.Extent.DistanceTo(point) < free)
                {
                    free = MathF.Min(free, piece.Distance(point));
                }
            }

            hidden += 0.3f * Soft.Clamp01((away - free) / away);
        }

        return 1 - MathF.Min(hidden, MostHidden);
    }
}
