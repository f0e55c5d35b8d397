/*
 * Bounds and measures an ellipsoid, with negative distances inside, by undoing its place and turn.
 */
namespace Bramblemane.Modelling;

/// <summary>An ellipsoid; <see cref="Size"/> holds its three radii.</summary>
public sealed class Ball : Solid
{
    public Vector3 At;
    public Vector3 Size = new(0.1f);
    public Quaternion Turn = Quaternion.Identity;

    protected override Extent FindExtent() => new Extent(-Size, Size).Placed(At, Turn, 1);

    protected override float Measure(Vector3 point)
    {
        var offset = point - At;
        if (!Turn.IsIdentity)
        {
            offset = Vector3.Transform(offset, Quaternion.Conjugate(Turn));
        }

        var scaled = offset / Size;
        var share = scaled.Length();
        var steepness = (scaled / Size).Length();
        // Dividing by steepness gives a length: with radius 0.1, a point 0.2 away gives 2 * 1 / 20
        // = 0.1. The centre has steepness 0 and would divide by zero.
        return steepness < 1e-6f ? -MathF.Min(Size.X, MathF.Min(Size.Y, Size.Z)) : share * (share - 1) / steepness;
    }
}
