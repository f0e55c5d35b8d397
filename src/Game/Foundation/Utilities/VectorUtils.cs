namespace Bramblemane.Game;

public static class VectorUtils
{
    /// <summary>The same place seen from above.</summary>
    public static Vector3 Flattened(this Vector3 vector) => vector with { Y = 0 };

    /// <summary>From a point to the nearest point of a straight line between two others.</summary>
    public static float DistanceToLine(Vector2 point, Vector2 lineStart, Vector2 lineEnd)
    {
        var line = lineEnd - lineStart;
        var share = line == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(point - lineStart, line) / line.LengthSquared(), 0, 1);
        return Vector2.Distance(point, lineStart + (line * share));
    }
}
