namespace Bramblemane.Modelling;

/// <summary>A solid with a name, so that clothes, tack and hair can be fitted to it.</summary>
public sealed class Form : DataAsset
{
    [Required]
    public Solid? Solid;
}

/// <summary>A named form again, perhaps a little larger: how everything worn gets its shape.</summary>
public sealed class Like : Solid
{
    [Required]
    public Form? Form;

    /// <summary>How far outside the form's surface this one lies.</summary>
    public Ramp Grown = 0;

    protected override Extent FindExtent() => Form!.Solid!.Extent.Grown(MathF.Max(Grown.Low, Grown.High));

    public override void Bind(Vector3 point, float height, float scale, List<BoneHold> holds)
    {
        if (Does == Joining.Add)
        {
            Form!.Solid!.Bind(point, height, scale, holds);
        }
    }

    protected override float Measure(Vector3 point) => Form!.Solid!.Distance(point) - Grown.At(point.Y);
}
