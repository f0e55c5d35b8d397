/*
 * Grows flowers at random places around the plant's middle, with less in them at each coarser
 * level. Near by, Grow makes a stalk of one triangle, a heart of one vertex and a fan of petals
 * around it; above level 1 a single triangle stands for the whole flower. The local Around places
 * petal points relative to the head, in units of the flower's size.
 */
namespace Bramblemane.Modelling;

/// <summary>A few flowers on stalks. The petals are white, so that each plant can choose its colour.</summary>
public sealed class Blossoms : PlantPiece
{
    public int Count = 4;
    public int Petals = 7;
    public float Size = 0.05f;
    public Vector2 Height = new(0.22f, 0.4f);
    public Rgba Heart = Rgba.Parse("F2C53D");
    public Rgba Stalk = Rgba.Parse("6FA040");

    /// <summary>From 0 for open stars to 1 for deep cups.</summary>
    public float Cup = 0.1f;

    public override void Grow(Growing plant)
    {
        var petals = plant.Level == 0 ? Petals : Math.Max(3, (Petals + 1) / 2);
        // Rounded up, so that a plant with one flower keeps it at coarser levels; 4 become 2, each
        // 1.25 times as large.
        for (var flower = 0; flower < (plant.Level == 0 ? Count : (Count + 1) / 2); flower++)
        {
            var (sine, cosine) = MathF.SinCos((flower * 1.7f) + plant.Random(0, 1));
            // The first flower stands in the middle and the others around it.
            var foot = new Vector3(cosine, 0, sine) * (flower == 0 ? 0 : plant.Random(0.1f, 0.26f));
            var head = foot + new Vector3(plant.Random(-0.05f, 0.05f), plant.Random(Height.X, Height.Y), plant.Random(-0.05f, 0.05f));
            var up = Vector3.Normalize(new Vector3(plant.Random(-0.5f, 0.5f), 1, plant.Random(-0.5f, 0.5f)));
            var right = Vector3.Normalize(Vector3.Cross(up, Vector3.UnitZ));
            var front = Vector3.Cross(right, up);
            var size = Size * (plant.Level == 0 ? 1 : 1.25f);
            Vector3 Around(float angle, float reach, float rise) =>
                head + ((((right * MathF.Cos(angle)) + (front * MathF.Sin(angle))) * reach) + (up * rise)) * size;
            if (plant.Level > 1)
            {
                // From afar a flower is a speck of its colour.
                var speck = plant.Add(Around(0, 1, 0.5f), Vector3.UnitY, Vector3.One, 1, 1, 1);
                // The three corners rise differently, so the speck lies aslant to the flower's own
                // plane.
                plant.Add(Around(MathF.Tau / 3, 1, 0), Vector3.UnitY, Vector3.One, 1, 1, 1);
                plant.Add(Around(-MathF.Tau / 3, 1, -0.4f), Vector3.UnitY, Vector3.One, 1, 1, 1);
                plant.Corners.AddRange([speck, speck + 1, speck + 2]);
                continue;
            }

            var stalk = plant.Add(foot - new Vector3(0.01f, 0, 0), Vector3.UnitY, Growing.ToVector(Stalk), 0.8f);
            plant.Add(foot + new Vector3(0.01f, 0, 0), Vector3.UnitY, Growing.ToVector(Stalk), 0.8f);
            plant.Add(head, Vector3.UnitY, Growing.ToVector(Stalk), 1, 1);
            plant.Corners.AddRange([stalk, stalk + 1, stalk + 2]);

            // All petals share this vertex, which sits slightly above the head in an open flower
            // and sinks below it in a deep cup.
            var heart = plant.Add(head + (up * (Cup > 0.5f ? -0.01f : 0.012f)), Vector3.UnitY, Growing.ToVector(Heart), 1, 1);
            for (var petal = 0; petal < petals; petal++)
            {
                var from = petal * MathF.Tau / petals;
                // A petal fills 0.82 of its share of the circle and leaves a gap to the next: with
                // 7 petals, about 42 of 51 degrees.
                var to = from + (MathF.Tau / petals * 0.82f);
                var left = plant.Add(Around(from, 0.72f, Cup * 0.8f), Vector3.UnitY, new Vector3(0.9f), 1, 1, 1);
                plant.Add(Around((from + to) / 2, 1, Cup), Vector3.UnitY, Vector3.One, 1, 1, 1);
                plant.Add(Around(to, 0.72f, Cup * 0.8f), Vector3.UnitY, new Vector3(0.95f), 1, 1, 1);
                // Two triangles meet along the line from the heart to the tip, which reaches
                // further out than the petal's edges.
                plant.Corners.AddRange([heart, left, left + 1, heart, left + 1, left + 2]);
            }
        }
    }
}
