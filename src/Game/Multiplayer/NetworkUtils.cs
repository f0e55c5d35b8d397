namespace Bramblemane.Game;

/// <summary>How headings on the ground travel, and which numbers of a peer are believed.</summary>
public static class NetworkUtils
{
    /// <summary>No area reaches so far.</summary>
    private const float Farthest = 2000;

    /// <summary>Degrees from 0 to 360.</summary>
    public static float PlanarRotationToFloat(Transform transform) => (Turn.YawOf(transform.Forward) + 360) % 360;

    public static Quaternion PlanarFloatToQuaternion(float degree) => Turn.Yaw(degree);

    public static Vector3 PlanarFloatToDirection(float radians) => new(MathF.Cos(radians), 0, MathF.Sin(radians));

    public static float PlanarDirectionToFloat(Vector3 direction) => MathF.Atan2(direction.Z, direction.X);

    /// <summary>Whole degrees, rounded down, with the sign of the heading.</summary>
    public static short PlanarRotationToShort(float degree) => (short)(MathF.Floor(degree) % 360);

    public static short PlanarRotationToShort(Transform transform) => PlanarRotationToShort(PlanarRotationToFloat(transform));

    public static short PlanarDirectionToShort(Vector3 direction) => PlanarRotationToShort(float.RadiansToDegrees(PlanarDirectionToFloat(direction)));

    public static Quaternion PlanarShortToQuaternion(short degree) => PlanarFloatToQuaternion(degree);

    public static Vector3 PlanarShortToDirection(short degree) => PlanarFloatToDirection(float.DegreesToRadians(degree));

    public static string BoolArrayToString(bool[] bools) => string.Concat(bools.Select(flag => flag ? '1' : '0'));

    public static bool[] StringToBoolArray(string text) => [.. text.Select(digit => digit == '1')];

    /// <summary>False also for what is no number.</summary>
    public static bool IsPlausible(Vector3 point, float angle) => point.Length() < Farthest && MathF.Abs(angle) <= 360;
}
