/*
 * Covers a dark core with leaf quads scattered over its surface. Grow joins the balls into one
 * solid, meshes a slightly shrunken copy of it through Swollen, and then picks places on that mesh
 * for the leaves. Normals and colours of core and leaves are both taken from the unshrunken solid,
 * which ties their shading together. Blend, inset, bumps and the leaves' lift scale with Cell, and
 * their constants hold for a Cell of 0.3.
 */
namespace Bramblemane.Modelling;

/// <summary>
/// Foliage: a soft union of balls, covered with small leaves that take their light from the whole crown, so that it
/// shades like one thing.
/// </summary>
public sealed class Crown : PlantPiece
{
    /// <summary>What a level of detail has of the full count of leaves, their size, the core's points, and how far the core fills the crown.</summary>
    private static readonly (float Leaves, float Size, float Core, float Inset)[] Levels =
        [(1, 1, 1, 0.06f), (0.7f, 1.2f, 0.8f, 0.05f), (0.22f, 1.9f, 0.4f, 0.03f)];

    [Required]
    public List<Ball> Balls = [];

    public Rgba Dark = Rgba.Parse("3F6E3A");
    public Rgba Middle = Rgba.Parse("74A544");
    public Rgba Light = Rgba.Parse("B4CE62");

    public int Leaves = 1050;
    public float LeafSize = 0.215f;

    /// <summary>The points of the core beneath the leaves.</summary>
    public int Points = 220;

    public float Cell = 0.3f;

    public override void Grow(Growing plant)
    {
        // Larger leaves make up for fewer: level 1 keeps 0.7 × 1.2², about all of the leaf area,
        // and level 2 keeps 0.22 × 1.9², about 0.8 of it. Levels beyond the table use its last
        // row.
        var level = Levels[Math.Min(plant.Level, Levels.Length - 1)];
        var solid = new Group { Of = [.. Balls.Select(ball => new Ball { At = ball.At, Size = ball.Size, Blend = 0.35f * Cell / 0.3f })] };
        var core = new Swollen { Solid = solid, By = -level.Inset * Cell / 0.3f, Bumps = plant.Level < 2 ? 0 : 0.16f * Cell / 0.3f };
        var surface = EdgeCollapse.Reduce(SurfaceNet.Extract(core, Cell), Math.Max(24, (int)(Points * level.Core)));
        var middle = Balls.Aggregate(Vector3.Zero, (sum, ball) => sum + (ball.At / Balls.Count));
        var extent = solid.Extent;

        Vector3 Paint(Vector3 place, Vector3 normal, float chance)
        {
            var height = Soft.Clamp01((place.Y - extent.Low.Y) / (extent.High.Y - extent.Low.Y));
            // Halfway up, on an upright side and without chance, light is 0.525, just past Middle.
            // The core passes a negative chance and so looks like the shaded depth between the
            // leaves.
            var light = Soft.Clamp01(0.15f + (0.75f * height) + (0.25f * normal.Y) + chance);
            return light < 0.5f
                ? Vector3.Lerp(Growing.ToVector(Dark), Growing.ToVector(Middle), light * 2)
                : Vector3.Lerp(Growing.ToVector(Middle), Growing.ToVector(Light), (light * 2) - 1);
        }

        var first = plant.Vertices.Count;
        foreach (var point in surface.Points)
        {
            var normal = Vector3.Normalize(solid.Slope(point, 0.12f));
            plant.Add(
                point,
                (normal * 0.6f) + (Vector3.Normalize(point - middle) * 0.6f),
                Paint(point, normal, plant.Level < 2 ? -0.26f : -0.18f),
                Soft.Mix(0.55f, 1, Soft.Clamp01(0.7f + (0.5f * normal.Y))),
                0.35f,
                1);
        }

        plant.Corners.AddRange(surface.Corners.Select(corner => corner + first));
        for (var leaf = 0; leaf < Leaves * level.Leaves; leaf++)
        {
            // The 0.01 keeps the number below the count of triangles: of 100, the highest is
            // 99.99, which is cut to 99. Times 3 gives the triangle's first corner.
            var triangle = (int)plant.Random(0, surface.Corners.Length / 3 - 0.01f) * 3;
            var (across, up) = (plant.Random(0, 1), plant.Random(0, 1));
            // Pairs beyond the diagonal would fall outside the triangle and are folded back in:
            // 0.8 and 0.6 become 0.2 and 0.4.
            if (across + up > 1)
            {
                (across, up) = (1 - across, 1 - up);
            }

            var place = (surface.Points[surface.Corners[triangle]] * (1 - across - up))
                + (surface.Points[surface.Corners[triangle + 1]] * across)
                + (surface.Points[surface.Corners[triangle + 2]] * up);
            var normal = Vector3.Normalize(solid.Slope(place, 0.12f));
            // Undersides stay bare core, so fewer leaves may grow than the loop has turns.
            if (normal.Y < -0.55f)
            {
                continue;
            }

            var facing = Vector3.Normalize(normal + new Vector3(plant.Random(-0.55f, 0.55f), plant.Random(-0.2f, 0.6f), plant.Random(-0.55f, 0.55f)));
            // Crossing with a random vector turns the leaf about its facing while keeping it in
            // its own plane.
            var along = Vector3.Normalize(Vector3.Cross(facing, plant.Random(Vector3.One)));
            var aside = Vector3.Cross(facing, along);
            var size = LeafSize * level.Size * plant.Random(0.7f, 1.25f);
            place += normal * (plant.Random(0.02f, 0.2f) * Cell / 0.3f);
            var shading = (normal * 0.55f) + (Vector3.Normalize(place - middle) * 0.7f);
            var colour = Paint(place, normal, plant.Random(-0.09f, 0.13f));
            var open = Soft.Mix(0.72f, 1, Soft.Clamp01(0.6f + (0.5f * normal.Y)));
            // Both side corners are set back by this much, which folds the leaf along the line
            // from root to tip.
            var bent = facing * (size * 0.12f);
            var root = plant.Add(place - (along * size), shading, colour, open, 0.7f, 1);
            plant.Add(place - (aside * (size * 0.55f)) - bent, shading, colour, open, 0.7f, 1);
            plant.Add(place + (along * size), shading, colour * new Vector3(1.06f, 1.06f, 1), open, 1, 1);
            plant.Add(place + (aside * (size * 0.55f)) - bent, shading, colour, open, 0.7f, 1);
            plant.Corners.AddRange([root, root + 1, root + 2, root, root + 2, root + 3]);
        }
    }
}

/// <summary>Another solid made larger or smaller all around, and uneven.</summary>
public sealed class Swollen : Solid
{
    [Required]
    public Solid? Solid;

    /// <summary>
    /// Above 0 it swells the solid, below 0 it shrinks it; Crown passes -0.06 near by at a Cell of
    /// 0.3.
    /// </summary>
    public float By;
    public float Bumps;

    protected override Extent FindExtent() => Solid!.Extent.Grown(By + Bumps);

    protected override float Measure(Vector3 point)
    {
        var distance = Solid!.Distance(point) - By;
        if (Bumps == 0)
        {
            return distance;
        }

        // The noise takes two coordinates, so two slices, one over X and Y and one over Z and Y,
        // are added to vary in all directions. Sums above 0.8 push the surface out, lower ones
        // draw it in.
        var uneven = Noise.Smooth((point.X * 1.9f) + 9, (point.Y * 1.9f) + 9) + Noise.Smooth((point.Z * 1.9f) + 29, (point.Y * 1.3f) + 9, 5);
        return distance - (Bumps * (uneven - 0.8f));
    }
}
