/*
 * Adds the bark of a trunk or bough to a plant's mesh as a tube without end caps. Grow sets a ring
 * of points around each point of the path, then joins neighbouring rings with two triangles per
 * side, which relies on the rings lying one after another in Growing.Vertices. Coarser levels keep
 * just the two ends of the path and fewer corners.
 */
namespace Bramblemane.Modelling;

/// <summary>A trunk or bough: a tapering tube along points of x, y, z and radius.</summary>
public sealed class Stem : PlantPiece
{
    [Required]
    public List<Vector4> Along = [];

    public Rgba Foot = Rgba.Parse("6E4C38");
    public Rgba Top = Rgba.Parse("8A6346");

    /// <summary>The share of dark marks on the bark, as birches have.</summary>
    public float Marks;

    /// <summary>Boughs are left out of coarser levels.</summary>
    public bool OnlyNear;

    public int Around = 7;

    public override void Grow(Growing plant)
    {
        if (OnlyNear && plant.Level > 0)
        {
            return;
        }

        var points = plant.Level == 0 ? Along : [Along[0], Along[^1]];
        var around = plant.Level switch { 0 => Around, 1 => 4, _ => 3 };
        var first = plant.Vertices.Count;
        for (var ring = 0; ring < points.Count; ring++)
        {
            var (before, after) = (points[Math.Max(0, ring - 1)], points[Math.Min(points.Count - 1, ring + 1)]);
            var way = Vector3.Normalize(new Vector3(after.X - before.X, after.Y - before.Y, after.Z - before.Z));
            // A way close to the z axis would make its cross product with UnitZ almost zero, so
            // UnitX steps in there. A trunk going straight up gets side (1, 0, 0) and front (0, 0,
            // 1).
            var side = Vector3.Normalize(Vector3.Cross(way, MathF.Abs(way.Z) > 0.9f ? Vector3.UnitX : Vector3.UnitZ));
            var front = Vector3.Cross(side, way);
            var colour = Vector3.Lerp(Growing.ToVector(Foot), Growing.ToVector(Top), ring / (points.Count - 1f));
            for (var corner = 0; corner < around; corner++)
            {
                var (sine, cosine) = MathF.SinCos(corner * MathF.Tau / around);
                var normal = (side * cosine) + (front * sine);
                var marked = plant.Level == 0 && Noise.At(ring, corner, 3) < Marks ? 0.45f : 1;
                var place = new Vector3(points[ring].X, points[ring].Y, points[ring].Z) + (normal * points[ring].W);
                plant.Add(place, normal, colour * marked);
            }
        }

        for (var ring = 0; ring < points.Count - 1; ring++)
        {
            for (var corner = 0; corner < around; corner++)
            {
                var here = first + (ring * around) + corner;
                // The remainder closes the ring: with 7 corners and first at 0, corner 6 of ring 0
                // joins points 6 and 0 to 13 and 7.
                var next = first + (ring * around) + ((corner + 1) % around);
                plant.Face(here, next, here + around);
                plant.Face(next, next + around, here + around);
            }
        }
    }
}
