namespace Bramblemane.Modelling;

/// <summary>
/// How a bone, a foot or the whole body turns (in degrees) and shifts (in metres) over a movement. Pitch lifts the front,
/// yaw turns to the right, roll leans to the right.
/// </summary>
public sealed class Sway
{
    public Curve Pitch = Curve.Zero;
    public Curve Yaw = Curve.Zero;
    public Curve Roll = Curve.Zero;
    public Curve Side = Curve.Zero;
    public Curve Up = Curve.Zero;
    public Curve Forward = Curve.Zero;

    public Sample At(float share, bool isLoop) => new(
        new Vector3(Side.At(share, isLoop), Up.At(share, isLoop), Forward.At(share, isLoop)),
        Pitch.At(share, isLoop),
        Yaw.At(share, isLoop),
        Roll.At(share, isLoop));
}

/// <summary>A place and turn at one moment.</summary>
public readonly record struct Sample(Vector3 Shift, float Pitch = 0, float Yaw = 0, float Roll = 0)
{
    public Quaternion Rotation => Turn.FromDegrees(new Vector3(-Pitch, Yaw, -Roll));

    public Sample And(Sample other) => new(Shift + other.Shift, Pitch + other.Pitch, Yaw + other.Yaw, Roll + other.Roll);
}
