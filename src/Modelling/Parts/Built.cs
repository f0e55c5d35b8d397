namespace Bramblemane.Modelling;

/// <summary>
/// Something put together from pieces that each have a colour: furniture, fences, houses, small treasures. Its paint is
/// red, green, blue and openness.
/// </summary>
public sealed class Built : Part
{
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
                    Paint = Byte4.FromShares(new Vector4(colour.X, colour.Y, colour.Z, Openness(pieces, place, facets.Normals[point]))),
                    Bones = new Byte4(bone, 0, 0, 0),
                    Weights = new Byte4(255, 0, 0, 0),
                });
            }

            corners.AddRange(facets.Corners.Select(corner => corner + first));
        }

        return Finish(vertices, corners);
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

        return 1 - Soft.Clamp01(hidden);
    }
}
