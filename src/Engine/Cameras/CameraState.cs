using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Where a camera stands, how it is turned and how wide it looks, what it looks at and how near other things may come.</summary>
public readonly record struct CameraState(Vector3 Position, Quaternion Rotation, float FieldOfView, Vector3 LookedAt, float Clearance)
{
    public static CameraState Between(CameraState from, CameraState to, float share) => new(
        Vector3.Lerp(from.Position, to.Position, share),
        Quaternion.Slerp(from.Rotation, to.Rotation, share),
        float.Lerp(from.FieldOfView, to.FieldOfView, share),
        Vector3.Lerp(from.LookedAt, to.LookedAt, share),
        float.Lerp(from.Clearance, to.Clearance, share));

    /// <summary>
    /// From a view near the ground to one straight down from high above. It turns down before it is high, and so never looks past the
    /// end of the land; and it rises in a straight line, slowly at first, so that one always sees where one was.
    /// </summary>
    /// <param name="share">Of the time: it begins and ends softly by itself.</param>
    public static CameraState Rise(CameraState low, CameraState high, float share)
    {
        var (turned, swung, risen) = (Noise.Step(0, 0.65f, share), Noise.Step(0.2f, 1, share), MathF.Pow(Noise.Step(0, 1, share), 3));
        var ((pitch, yaw), (highPitch, highYaw)) = (low.Heading, high.Heading);
        return Between(low, high, turned) with
        {
            Position = Vector3.Lerp(low.Position, high.Position, risen),
            Rotation = Turn.FromDegrees(new Vector3(float.Lerp(pitch, highPitch, turned), yaw + (Turn.Difference(yaw, highYaw) * swung), 0)),
        };
    }

    /// <summary>In degrees. Straight up and down the top of the picture still has a direction.</summary>
    private (float Pitch, float Yaw) Heading => (
        -MathF.Asin(Math.Clamp(Vector3.Transform(Vector3.UnitZ, Rotation).Y, -1, 1)) * Turn.ToDegrees,
        Turn.YawOf(Vector3.Transform(Vector3.UnitX, Rotation)) - 90);
}
