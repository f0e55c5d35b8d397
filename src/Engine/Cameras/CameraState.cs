using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Where a camera stands, how it is turned, how wide it looks and how near things may come to it.</summary>
public readonly record struct CameraState(Vector3 Position, Quaternion Rotation, float FieldOfView, float Clearance)
{
    public static CameraState Between(CameraState from, CameraState to, float share) => new(
        Vector3.Lerp(from.Position, to.Position, share),
        Quaternion.Slerp(from.Rotation, to.Rotation, share),
        float.Lerp(from.FieldOfView, to.FieldOfView, share),
        float.Lerp(from.Clearance, to.Clearance, share));
}
