/*
 * Copies vectors and rotations component by component between System.Numerics and Jitter2, with X,
 * Y, Z and W in the same order and no change of units or axes, so both sides share one world
 * space.
 */
using System.Numerics;
using Jitter2.LinearMath;

namespace Bramblemane.Engine;

/// <summary>Between our vectors and those of the simulation of loose bodies.</summary>
internal static class JitterConversions
{
    public static JVector ToJitter(this Vector3 vector) => new(vector.X, vector.Y, vector.Z);

    public static JQuaternion ToJitter(this Quaternion rotation) => new(rotation.X, rotation.Y, rotation.Z, rotation.W);

    public static Vector3 ToVector(this JVector vector) => new(vector.X, vector.Y, vector.Z);

    public static Quaternion ToQuaternion(this JQuaternion rotation) => new(rotation.X, rotation.Y, rotation.Z, rotation.W);
}
