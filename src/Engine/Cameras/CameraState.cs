using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Where a camera stands, how it is turned and how wide it looks.</summary>
public readonly record struct CameraState(Vector3 Position, Quaternion Rotation, float FieldOfView)
{
    public static CameraState Between(CameraState from, CameraState to, float share) => new(
        Vector3.Lerp(from.Position, to.Position, share),
        Quaternion.Slerp(from.Rotation, to.Rotation, share),
        from.FieldOfView + ((to.FieldOfView - from.FieldOfView) * share));
}
