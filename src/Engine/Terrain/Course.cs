using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A smooth line through described points, each x, z and a value that passes evenly from one to the next.</summary>
internal sealed class Course
{
    private const int StepsPerPoint = 8;

    private readonly Vector3[] _line;
    private readonly Vector2 _min;
    private readonly Vector2 _max;

    public Course(IReadOnlyList<Vector3> points)
    {
        _line = new Vector3[((points.Count - 1) * StepsPerPoint) + 1];
        for (var step = 0; step < _line.Length; step++)
        {
            var index = Math.Min(step / StepsPerPoint, points.Count - 2);
            Vector3 Point(int number) => number < 0 ? (2 * points[0]) - points[1]
                : number >= points.Count ? (2 * points[^1]) - points[^2]
                : points[number];
            _line[step] = Between(Point(index - 1), Point(index), Point(index + 1), Point(index + 2), (step / (float)StepsPerPoint) - index);
        }

        _min = new Vector2(_line.Min(point => point.X), _line.Min(point => point.Y));
        _max = new Vector2(_line.Max(point => point.X), _line.Max(point => point.Y));
    }

    public IReadOnlyList<Vector3> Line => _line;

    /// <summary>The distance to the line, and the value at its nearest point. Far away the distance is only roughly right.</summary>
    public (float Distance, float Value) Nearest(float x, float z)
    {
        const float Far = 25;
        var point = new Vector2(x, z);
        var outside = Vector2.Max(Vector2.Max(_min - point, point - _max), Vector2.Zero).Length();
        if (outside > Far)
        {
            return (outside, _line[0].Z);
        }

        var (nearest, value) = (float.MaxValue, 0f);
        for (var step = 0; step < _line.Length - 1; step++)
        {
            var from = new Vector2(_line[step].X, _line[step].Y);
            var way = new Vector2(_line[step + 1].X, _line[step + 1].Y) - from;
            var share = Math.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
            var distance = Vector2.DistanceSquared(point, from + (way * share));
            if (distance < nearest)
            {
                nearest = distance;
                value = _line[step].Z + ((_line[step + 1].Z - _line[step].Z) * share);
            }
        }

        return (MathF.Sqrt(nearest), value);
    }

    private static Vector3 Between(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float share) => 0.5f * (
        (2 * from) + ((to - before) * share)
        + (((2 * before) - (5 * from) + (4 * to) - after) * share * share)
        + (((3 * from) - before - (3 * to) + after) * share * share * share));
}
