/*
 * Grows the foliage of a conifer as a stack of open cones, lowest first. For each tier Grow adds a
 * tip, then a ring of points that alternates between long, drooping ends and short, raised
 * notches, and joins them with Growing.Face. The finest level also closes each cone from below.
 * Tiers share no points, and the plant's level decides how many tiers and branches there are.
 */
namespace Bramblemane.Modelling;

/// <summary>The drooping tiers of a spruce, each a star of branches.</summary>
public sealed class Skirts : PlantPiece
{
    public int Tiers = 8;
    public int Branches = 22;

    /// <summary>Heights of the lowest and the highest tier.</summary>
    public Vector2 Height = new(0.75f, 5.6f);

    /// <summary>Radii of the lowest and the highest tier.</summary>
    public Vector2 Reach = new(1.75f, 0.38f);

    public Rgba Dark = Rgba.Parse("3E7456");
    public Rgba Light = Rgba.Parse("8DB86E");
    public Rgba Heart = Rgba.Parse("5E9468");
    public Rgba Under = Rgba.Parse("24483A");

    public override void Grow(Growing plant)
    {
        // The defaults give 8, 6 and 4 tiers. A level needs at least two, as the share below
        // divides by tiers - 1: a single tier gives 0 / 0, and Part.Finish throws on the points
        // that come of it.
        var tiers = plant.Level switch { 0 => Tiers, 1 => (int)(Tiers * 0.75f), _ => Tiers / 2 };
        var branches = plant.Level switch { 0 => Branches, 1 => (Branches / 2) + 1, _ => (Branches / 3) | 1 };
        for (var tier = 0; tier < tiers; tier++)
        {
            var share = tier / (tiers - 1f);
            var height = Soft.Mix(Height.X, Height.Y, MathF.Pow(share, 0.92f));
            var reach = Soft.Mix(Reach.X, Reach.Y, MathF.Pow(share, 0.85f));
            var tall = Soft.Mix(1.7f, 1.35f, share);
            var tip = plant.Add(new Vector3(0, height + tall, 0), Vector3.UnitY, Growing.ToVector(Heart), 1, 0.2f, 1);
            var turn = plant.Random(0, 1);
            var first = plant.Vertices.Count;
            for (var branch = 0; branch < branches; branch++)
            {
                var (sine, cosine) = MathF.SinCos((branch + turn) * MathF.Tau / branches);
                var way = new Vector3(cosine, 0, sine);
                var isEnd = branch % 2 == 0;
                var place = (way * (reach * (isEnd ? 1 : 0.74f) * plant.Random(0.92f, 1.08f)))
                    + new Vector3(0, height + (isEnd ? -0.1f : 0.16f) + plant.Random(-0.05f, 0.05f), 0);
                var light = ((isEnd ? 0.75f : 0.1f) * (0.6f + (0.4f * share))) + plant.Random(0, 0.12f);
                plant.Add(place, way + new Vector3(0, 0.55f, 0), Vector3.Lerp(Growing.ToVector(Dark), Growing.ToVector(Light), light), isEnd ? 1 : 0.8f, 0.4f, 1);
            }

            var under = plant.Level == 0
                ? plant.Add(new Vector3(0, height + 0.35f, 0), -Vector3.UnitY, Growing.ToVector(Under), 0.6f, 0.2f, 1)
                : -1;
            for (var branch = 0; branch < branches; branch++)
            {
                var next = first + ((branch + 1) % branches);
                plant.Face(tip, first + branch, next);
                if (under >= 0)
                {
                    // Both cones use the same edge of the ring. Face winds a triangle by its first
                    // corner's normal, up at the tip and down here, so this one looks downwards.
                    plant.Face(under, first + branch, next);
                }
            }
        }
    }
}
