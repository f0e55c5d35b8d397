namespace Bramblemane.Game;

public static class VectorUtils
{
    /// <summary>The same place seen from above.</summary>
    public static Vector3 Flattened(this Vector3 vector) => vector with { Y = 0 };

    /// <summary>Length 1, or none when there is next to nothing to measure.</summary>
    public static Vector3 NormalizedOrZero(this Vector3 vector) => vector.Length() is > 1e-5f and var length ? vector / length : Vector3.Zero;

    /// <summary>Lets a direction stray by up to <paramref name="noise"/> along the axes on which it is exactly 0.</summary>
    public static Vector3 Scattered(this Vector3 direction, float noise)
    {
        return new Vector3(Scatter(direction.X), Scatter(direction.Y), Scatter(direction.Z));

        float Scatter(float part) => part == 0 ? float.Lerp(-noise, noise, Chance.Source.NextSingle()) : part;
    }

    /// <summary>The way from one place to another as a compass shows it.</summary>
    public static Vector3 FlatDirection(Vector3 from, Vector3 to) => (to - from).Flattened().NormalizedOrZero();

    /// <summary>A point no further than 1 from the middle, anywhere with equal chances.</summary>
    public static Vector3 RandomInSphere()
    {
        while (true)
        {
            var point = (new Vector3(Chance.Source.NextSingle(), Chance.Source.NextSingle(), Chance.Source.NextSingle()) * 2) - Vector3.One;
            if (point.LengthSquared() <= 1)
            {
                return point;
            }
        }
    }

    /// <summary>From a point to the nearest point of a straight line between two others.</summary>
    public static float DistanceToLine(Vector2 point, Vector2 lineStart, Vector2 lineEnd)
    {
        var line = lineEnd - lineStart;
        var share = line == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(point - lineStart, line) / line.LengthSquared(), 0, 1);
        return Vector2.Distance(point, lineStart + (line * share));
    }
}
