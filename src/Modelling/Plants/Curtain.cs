/*
 * Hangs strands from a ring, each a column of separate leaf quads with no stem between them.
 * Coarser levels have fewer strands and larger leaves, and since the leaf size also sets the
 * spacing, fewer leaves on each strand.
 */
namespace Bramblemane.Modelling;

/// <summary>Strands of small leaves that hang down from a ring, as a willow's do.</summary>
public sealed class Curtain : PlantPiece
{
    public int Strands = 70;

    /// <summary>Height and radius of the ring they begin at.</summary>
    public Vector2 From = new(5, 2.6f);

    /// <summary>How far down the shortest and the longest hang.</summary>
    public Vector2 Length = new(2, 4);

    public float LeafSize = 0.2f;
    public Rgba Dark = Rgba.Parse("5F8A3C");
    public Rgba Light = Rgba.Parse("C3D46C");

    public override void Grow(Growing plant)
    {
        var strands = plant.Level switch { 0 => Strands, 1 => Strands / 2, _ => Strands / 5 };
        var size = LeafSize * (plant.Level switch { 0 => 1, 1 => 1.5f, _ => 2.4f });
        for (var strand = 0; strand < strands; strand++)
        {
            // Steps of 2.399 radians, the golden angle, spread any number of strands around the
            // ring without lining them up.
            var (sine, cosine) = MathF.SinCos((strand * 2.399f) + plant.Random(-0.2f, 0.2f));
            var way = new Vector3(cosine, 0, sine);
            var start = (way * (From.Y * plant.Random(0.55f, 1.08f))) + new Vector3(0, From.X + plant.Random(-0.5f, 0.5f), 0);
            var length = plant.Random(Length.X, Length.Y);
            // A strand of 4 metres has 16 leaves near by, at size 0.2, and 6 at the coarsest
            // level, at size 0.48.
            var steps = Math.Max(2, (int)(length / (size * 1.25f)));
            for (var step = 0; step < steps; step++)
            {
                var share = step / (float)steps;
                // The sine bows the strand outwards, furthest at about 0.7 of its length.
                var place = start - new Vector3(0, share * length, 0) + (way * (0.35f * MathF.Sin(share * 2.2f))) + plant.Random(new Vector3(0.05f));
                var side = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitY) + (way * plant.Random(-0.8f, 0.8f))) * (size * 0.34f);
                var colour = Vector3.Lerp(Growing.ToVector(Dark), Growing.ToVector(Light), Soft.Clamp01((0.75f - (0.5f * share)) + plant.Random(-0.15f, 0.2f)));
                var normal = way + new Vector3(0, 0.45f - (0.3f * share), 0);
                // Looseness grows down the strand, from 0.4 at the ring towards 1.3, so the
                // hanging end is the loosest.
                var loose = 0.4f + (0.9f * share);
                var top = plant.Add(place + new Vector3(0, size * 0.5f, 0), normal, colour, 0.95f, loose, 1);
                plant.Add(place - side, normal, colour, 0.9f, loose, 1);
                plant.Add(place + side, normal, colour * 1.05f, 0.95f, loose, 1);
                plant.Add(place - new Vector3(0, size, 0), normal, colour, 0.9f, loose + 0.1f, 1);
                // The leaf reaches half its size up and a whole size down, 1.5 in all against a
                // spacing near 1.25, so neighbours overlap.
                plant.Corners.AddRange([top, top + 1, top + 2, top + 1, top + 3, top + 2]);
            }
        }
    }
}
