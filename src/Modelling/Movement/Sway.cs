namespace Bramblemane.Modelling;

/// <summary>
/// How a bone, a foot or the whole body turns (in degrees) and shifts (in metres) over a movement. Pitch lifts the front,
/// yaw turns to the right, roll leans to the right.
/// </summary>
public class Sway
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

/// <summary>Where a hand or foot is put, measured from where it rests.</summary>
public sealed class Reach : Sway
{
    /// <summary>How far it goes there: at 0 it moves with the body alone.</summary>
    public Curve Hold = Curve.One;
}

/// <summary>A place and turn at one moment.</summary>
public readonly record struct Sample(Vector3 Shift, float Pitch = 0, float Yaw = 0, float Roll = 0)
{
    public Quaternion Rotation => Turn.FromDegrees(new Vector3(-Pitch, Yaw, -Roll));

    /// <summary>The same for the other side of the body.</summary>
    public Sample Mirrored => new(Shift with { X = -Shift.X }, Pitch, -Yaw, -Roll);

    public Sample And(Sample other) => new(Shift + other.Shift, Pitch + other.Pitch, Yaw + other.Yaw, Roll + other.Roll);
}
