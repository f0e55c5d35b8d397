namespace Bramblemane.Modelling;

/// <summary>Everything behind a plane; for cuts and for painting.</summary>
public sealed class Side : Solid
{
    public Vector3 At;

    /// <summary>Points out of the solid half.</summary>
    public Vector3 Facing = Vector3.UnitY;

    protected override Extent FindExtent() => Extent.Everything;

    protected override float Measure(Vector3 point) => Vector3.Dot(point - At, Vector3.Normalize(Facing));
}
