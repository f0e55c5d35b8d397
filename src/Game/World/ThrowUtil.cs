namespace Bramblemane.Game;

/// <summary>Throws loose things so that they come down at a target.</summary>
public static class ThrowUtil
{
    /// <summary>
    /// Exact on level ground and near enough on a slope. Zero when no throw at this angle, in degrees, leads there.
    /// </summary>
    public static Vector3 BallisticVel(Transform origin, Transform target, float angle)
    {
        var way = target.Position - origin.Position;
        var radians = float.DegreesToRadians(angle);
        var (distance, slope) = (way.Flattened().Length(), MathF.Tan(radians));
        var speed = MathF.Sqrt((distance + (way.Y / slope)) * Physics.Gravity.Length() / MathF.Sin(2 * radians));
        return float.IsFinite(speed) ? (way with { Y = distance * slope }).NormalizedOrZero() * speed : Vector3.Zero;
    }

    public static void Throw(SceneObject throwable, Transform target, float angleInDegrees) =>
        throwable.Require<LooseBody>().Velocity = BallisticVel(throwable.Transform, target, angleInDegrees);
}
