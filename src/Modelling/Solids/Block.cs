namespace Bramblemane.Modelling;

/// <summary>A box with rounded edges; <see cref="Size"/> is its whole width, height and length.</summary>
public sealed class Block : Solid
{
    public Vector3 At;
    public Vector3 Size = new(0.1f);
    public Quaternion Turn = Quaternion.Identity;
    public float Round = 0.005f;

    protected override Extent FindExtent() => new Extent(-Size / 2, Size / 2).Placed(At, Turn, 1);

    protected override float Measure(Vector3 point)
    {
        var offset = point - At;
        if (!Turn.IsIdentity)
        {
            offset = Vector3.Transform(offset, Quaternion.Conjugate(Turn));
        }

        var outside = Vector3.Abs(offset) - (Size / 2) + new Vector3(Round);
        return Vector3.Max(outside, Vector3.Zero).Length()
            + MathF.Min(MathF.Max(outside.X, MathF.Max(outside.Y, outside.Z)), 0) - Round;
    }
}
