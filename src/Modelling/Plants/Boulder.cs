/*
 * Carves a stone as a solid field, a ball cut by planes, then meshes it and colours each vertex by
 * its slope and height. The cuts come from Seed and not from the plant's random numbers, so all
 * levels of detail are reductions of one shape.
 */
namespace Bramblemane.Modelling;

/// <summary>A stone with a few broken faces, and moss where it is flat.</summary>
public sealed class Boulder : PlantPiece
{
    public Vector3 Size = new(0.62f, 0.42f, 0.5f);
    public int Faces = 9;
    public int Seed = 1;
    public int Points = 130;
    public Rgba Dark = Rgba.Parse("8E8A86");
    public Rgba Light = Rgba.Parse("BDB6A9");
    public Rgba Moss = Rgba.Parse("8DAA55");

    /// <summary>How much of the upper side is overgrown.</summary>
    public float Mossy = 0.8f;

    public override void Grow(Growing plant)
    {
        var middle = new Vector3(0, Size.Y * 0.43f, 0);
        var solids = new List<Solid> { new Ball { At = middle, Size = Size } };
        for (var face = 0; face < Faces; face++)
        {
            // For noise from 0 to 1 the upward part runs from -0.25 to 0.55 before normalising, so
            // the cuts lean upwards.
            var way = Vector3.Normalize(new Vector3(
                Noise.At(face, Seed) - 0.5f, (Noise.At(face, Seed, 1) * 0.8f) - 0.25f, Noise.At(face, Seed, 2) - 0.5f));
            var reach = Size.Y * (0.71f + (0.24f * Noise.At(face, Seed, 3)));
            solids.Add(new Side { At = middle + (way * reach), Facing = way, Does = Joining.Keep, Blend = 0.05f });
        }

        var solid = new Group { Of = solids };
        var points = plant.Level switch { 0 => Points, 1 => Points / 3, _ => Points / 7 };
        // With the defaults the levels aim for 130, 43 and 18 points; below 14 little of the shape
        // would be left.
        var surface = EdgeCollapse.Reduce(SurfaceNet.Extract(solid, Size.Y * 0.19f), Math.Max(14, points));
        var first = plant.Vertices.Count;
        foreach (var point in surface.Points)
        {
            var normal = Vector3.Normalize(solid.Slope(point, 0.03f));
            // Moss needs both a face that looks up and a patch of the noise, so it does not cover
            // level ground evenly.
            var moss = Soft.Step(0.55f, 0.9f, normal.Y) * Soft.Step(0.35f, 0.6f, Noise.Smooth((point.X * 4) + 5, (point.Z * 4) + 5, Seed));
            var colour = Vector3.Lerp(Growing.ToVector(Dark), Growing.ToVector(Light), Soft.Clamp01((normal.Y * 0.5f) + 0.5f));
            plant.Add(
                point, normal, Vector3.Lerp(colour, Growing.ToVector(Moss), moss * Mossy), Soft.Mix(0.6f, 1, Soft.Clamp01((point.Y * 2) + 0.6f)));
        }

        // The surface counts its points from 0, while the plant may already hold vertices of other
        // pieces.
        plant.Corners.AddRange(surface.Corners.Select(corner => corner + first));
    }
}
