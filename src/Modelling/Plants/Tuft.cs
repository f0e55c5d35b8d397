namespace Bramblemane.Modelling;

/// <summary>Blades of grass or reed from one root, single triangles. Coarser levels have fewer and wider ones.</summary>
public sealed class Tuft : PlantPiece
{
    public int Blades = 9;
    public float Height = 0.36f;
    public float Width = 0.016f;
    public float Spread = 0.17f;

    /// <summary>How far the tips lean out, as a share of the height.</summary>
    public float Lean = 0.42f;

    /// <summary>How much lower the outer blades are.</summary>
    public float Dome;

    public Rgba Foot = Rgba.Parse("D6DED6");
    public Rgba Tip = Rgba.Parse("FFFFDB");

    public override void Grow(Growing plant)
    {
        var blades = plant.Level == 0 ? Blades : Math.Max(2, (int)(Blades * 0.45f));
        var width = Width * MathF.Pow(Blades / (float)blades, 0.95f);
        for (var blade = 0; blade < blades; blade++)
        {
            var (sine, cosine) = MathF.SinCos((blade * 2.4f) + plant.Random(-0.4f, 0.4f));
            var out_ = new Vector3(cosine, 0, sine);
            var outside = plant.Random(0.1f, 1);
            var root = (out_ * (outside * Spread)) - new Vector3(0, 0.02f, 0);
            var height = Height * plant.Random(0.65f, 1.15f) * (1 - (Dome * outside * outside));
            var (sideSine, sideCosine) = MathF.SinCos(plant.Random(0, MathF.PI));
            var side = new Vector3(sideCosine, 0, sideSine) * (width * plant.Random(0.8f, 1.3f));
            var left = plant.Add(root - side, Vector3.UnitY, Growing.ToVector(Foot), 0.8f, 0, 1);
            plant.Add(root + side, Vector3.UnitY, Growing.ToVector(Foot), 0.8f, 0, 1);
            plant.Add(root + (out_ * (height * Lean)) + new Vector3(0, height, 0), Vector3.UnitY, Growing.ToVector(Tip), 1, 1, 1);
            plant.Corners.AddRange([left, left + 1, left + 2]);
        }
    }
}
