/*
 * Folds its solids into one distance in list order: Add joins, Cut removes and Keep leaves the
 * overlap. The distance starts at infinity, so a Cut or Keep before the first Add has no effect.
 * ToInside brings points into the frame the children share.
 */
namespace Bramblemane.Modelling;

/// <summary>Solids joined in written order, with a place, turn and size of their own.</summary>
public sealed class Group : Solid
{
    [Required]
    public List<Solid> Of = [];

    public Vector3 At;
    public Quaternion Turn = Quaternion.Identity;
    public float Scale = 1;

    public override void Bind(Vector3 point, float height, float scale, List<BoneHold> holds)
    {
        if (Does != Joining.Add)
        {
            return;
        }

        // The group's own bones replace those of its children.
        if (Bones.Length > 0)
        {
            base.Bind(point, height, scale, holds);
            return;
        }

        var inside = ToInside(Pair ? point with { X = MathF.Abs(point.X) } : point);
        foreach (var solid in Of)
        {
            solid.Bind(inside, height, scale * Scale, holds);
        }
    }

    protected override Extent FindExtent()
    {
        var around = Extent.Nothing;
        foreach (var solid in Of)
        {
            // A soft join swells the surface by up to a quarter of its width, reached in Soft.Min
            // at equal distances: 0.04 adds 0.01. A Cut only removes, so it leaves the box alone.
            around = solid.Does switch
            {
                Joining.Add => around.With(solid.Extent.Grown(solid.Blend.High / 4)),
                Joining.Keep => around.Within(solid.Extent),
                _ => around,
            };
        }

        return around.Placed(At, Turn, Scale);
    }

    protected override float Measure(Vector3 point)
    {
        var inside = ToInside(point);
        var distance = float.PositiveInfinity;
        foreach (var solid in Of)
        {
            var width = solid.Blend.At(point.Y);
            // Soft.Min ignores a surface that is further by the blend width or more, so such a
            // solid needn't be measured. This holds for Add alone: a distant Keep still changes
            // the result.
            if (solid.Does == Joining.Add && distance < float.PositiveInfinity && solid.Extent.DistanceTo(inside) >= distance + width)
            {
                continue;
            }

            var other = solid.Distance(inside);
            distance = solid.Does switch
            {
                Joining.Add => float.IsPositiveInfinity(distance) ? other : Soft.Min(distance, other, width),
                Joining.Cut => Soft.Max(distance, -other, width),
                _ => Soft.Max(distance, other, width),
            };
        }

        // ToInside divided by Scale, so lengths are multiplied back here.
        return distance * Scale;
    }

    private Vector3 ToInside(Vector3 point)
    {
        var offset = point - At;
        return (Turn.IsIdentity ? offset : Vector3.Transform(offset, Quaternion.Conjugate(Turn))) / Scale;
    }
}
