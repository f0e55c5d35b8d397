namespace Bramblemane.Modelling;

/// <summary>An upright cone or drum with a flat foot and top, standing on <see cref="At"/>.</summary>
public sealed class Cone : Solid
{
    public Vector3 At;
    public float Height = 0.1f;
    public float Foot = 0.05f;
    public float Top = 0.05f;

    /// <summary>How far the top lies behind the foot.</summary>
    public float Lean;

    /// <summary>Length from front to back as a share of the width.</summary>
    public float Length = 1;

    public float Round = 0.012f;

    protected override Extent FindExtent()
    {
        var radius = MathF.Max(Foot, Top) * MathF.Max(1, Length);
        return new Extent(At - new Vector3(radius, 0, radius + MathF.Max(0, Lean)), At + new Vector3(radius, Height, radius - MathF.Min(0, Lean)));
    }

    protected override float Measure(Vector3 point)
    {
        var offset = point - At;
        var share = Soft.Clamp01(offset.Y / Height);
        var z = (offset.Z + (Lean * share)) / Length;
        var side = MathF.Sqrt((offset.X * offset.X) + (z * z)) - Soft.Mix(Foot, Top, share);
        return Soft.Max(Soft.Max(side, -offset.Y, Round), offset.Y - Height, Round);
    }
}
