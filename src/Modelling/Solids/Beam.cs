namespace Bramblemane.Modelling;

/// <summary>A straight piece of timber, rope or iron from one point to another.</summary>
public sealed class Beam : Solid
{
    public Vector3 From;
    public Vector3 To = Vector3.UnitY;

    /// <summary>Width and thickness.</summary>
    public Vector2 Size = new(0.1f);

    /// <summary>The other end's width and thickness compared with the first's.</summary>
    public float Taper = 1;

    /// <summary>4 is sawn timber, more is round.</summary>
    public int Sides = 4;

    /// <summary>The direction the width lies in.</summary>
    public Vector3 Across = Vector3.UnitX;

    public override Facets Cut(bool isFine)
    {
        var length = Vector3.Distance(From, To);
        if (Sides == 4 && Taper == 1)
        {
            return new Block { Size = new Vector3(Size.X, Size.Y, length), Round = 0.1f * MathF.Min(Size.X, Size.Y), At = new Vector3(0, 0, length / 2) }
                .Cut(isFine).Placed(From, Frame(), Vector3.One);
        }

        // A prism with four sides has its radius at the corners.
        var radius = Sides == 4 ? 0.7071f : 0.5f;
        var turned = new Lathe { Sides = Sides, Profile = [new Vector2(radius, 0), new Vector2(radius * Taper, length)] };
        var upright = Turn.FromDegrees(new Vector3(90, 0, 0));
        return turned.Cut(isFine).Placed(Vector3.Zero, upright, Vector3.One).Placed(From, Frame(), new Vector3(Size.X, Size.Y, 1));
    }

    protected override Extent FindExtent() =>
        Extent.Around(From, Size.Length() / 2).With(Extent.Around(To, Size.Length() / 2 * Taper));

    protected override float Measure(Vector3 point)
    {
        var offset = Vector3.Transform(point - From, Quaternion.Conjugate(Frame()));
        var length = Vector3.Distance(From, To);
        var taper = Soft.Mix(1, Taper, Soft.Clamp01(offset.Z / length)) / 2;
        var outside = new Vector3(
            MathF.Abs(offset.X) - (Size.X * taper),
            MathF.Abs(offset.Y) - (Size.Y * taper),
            MathF.Abs(offset.Z - (length / 2)) - (length / 2));
        return Vector3.Max(outside, Vector3.Zero).Length() + MathF.Min(MathF.Max(outside.X, MathF.Max(outside.Y, outside.Z)), 0);
    }

    private Quaternion Frame()
    {
        var along = Vector3.Normalize(To - From);
        var across = Vector3.Cross(along, Across);
        return Turn.Look(along, across.LengthSquared() < 1e-4f ? Vector3.Cross(along, Vector3.UnitZ) : across);
    }
}
