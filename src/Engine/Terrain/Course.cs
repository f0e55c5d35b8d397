using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>A smooth line through described points, each x, z and a value that passes evenly from one to the next.</summary>
internal sealed class Course
{
    private const int StepsPerPoint = 8;

    /// <summary>Further away than this from all of it, the distance is only roughly right.</summary>
    private const float Far = 25;

    private const float SquareWidth = 5;

    private readonly Vector3[] _line;
    private readonly Vector2 _min;
    private readonly Vector2 _max;
    private readonly int _squaresAcross;

    /// <summary>
    /// The pieces of the line that can be the nearest to some point of each square around it: a land's ground asks for
    /// millions of points, and few pieces lie near any of them.
    /// </summary>
    private readonly int[][] _nearest;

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
        var size = _max - _min + new Vector2(2 * Far);
        _squaresAcross = (int)(size.X / SquareWidth) + 1;
        _nearest = new int[_squaresAcross * ((int)(size.Y / SquareWidth) + 1)][];
        Parallel.For(0, _nearest.Length, square => _nearest[square] = FindNearest(
            _min - new Vector2(Far) + (new Vector2(square % _squaresAcross + 0.5f, square / _squaresAcross + 0.5f) * SquareWidth)));
    }

    public IReadOnlyList<Vector3> Line => _line;

    /// <summary>The distance to the line, and the value at its nearest point. Far away the distance is only roughly right.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public (float Distance, float Value) Nearest(float x, float z)
    {
        var point = new Vector2(x, z);
        var outside = Vector2.Max(Vector2.Max(_min - point, point - _max), Vector2.Zero).Length();
        if (outside > Far)
        {
            return (outside, _line[0].Z);
        }

        var square = (point - _min + new Vector2(Far)) / SquareWidth;
        var (nearest, value) = (float.MaxValue, 0f);
        foreach (var step in _nearest[((int)square.Y * _squaresAcross) + (int)square.X])
        {
            var (distance, share) = Measure(step, point);
            if (distance < nearest)
            {
                nearest = distance;
                value = _line[step].Z + ((_line[step + 1].Z - _line[step].Z) * share);
            }
        }

        return (MathF.Sqrt(nearest), value);
    }

    /// <summary>The squared distance to one piece of the line, and how far along it the nearest point lies.</summary>
    private (float Distance, float Share) Measure(int step, Vector2 point)
    {
        var from = new Vector2(_line[step].X, _line[step].Y);
        var way = new Vector2(_line[step + 1].X, _line[step + 1].Y) - from;
        var share = Math.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
        return (Vector2.DistanceSquared(point, from + (way * share)), share);
    }

    private int[] FindNearest(Vector2 center)
    {
        // From the center to a corner and back: no piece further away than that can be the nearest anywhere in the square.
        const float Slack = (SquareWidth * 1.4143f) + 0.01f;
        var distances = Enumerable.Range(0, _line.Length - 1).Select(step => MathF.Sqrt(Measure(step, center).Distance)).ToArray();
        var most = distances.Min() + Slack;
        return [.. Enumerable.Range(0, distances.Length).Where(step => distances[step] <= most)];
    }

    private static Vector3 Between(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float share) => 0.5f * (
        (2 * from) + ((to - before) * share)
        + (((2 * before) - (5 * from) + (4 * to) - after) * share * share)
        + (((3 * from) - before - (3 * to) + after) * share * share * share));
}
