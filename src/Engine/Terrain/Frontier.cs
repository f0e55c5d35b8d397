using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A smooth line from west to east that parts a land into north and south. Beyond its ends it runs on straight.</summary>
internal sealed class Frontier
{
    private readonly float _west;

    /// <summary>For each metre along x: the line's z, and the cosine of its slant.</summary>
    private readonly Vector2[] _metres;

    public Frontier(IReadOnlyList<Vector2> points)
    {
        var line = new Course([.. points.Select(point => new Vector3(point, 0))]).Line;
        _west = line[0].X;
        _metres = new Vector2[(int)(line[^1].X - _west) + 2];
        for (int metre = 0, piece = 0; metre < _metres.Length; metre++)
        {
            while (piece < line.Count - 2 && line[piece + 1].X < _west + metre)
            {
                piece++;
            }

            var (from, way) = (line[piece], line[piece + 1] - line[piece]);
            _metres[metre] = new Vector2(from.Y + (way.Y * (_west + metre - from.X) / way.X), way.X / way.Length());
        }
    }

    public float ZAt(float x) => At(x).X;

    /// <summary>How far north of the line a point lies; far from the line it is only roughly right.</summary>
    public float NorthOf(float x, float z)
    {
        var line = At(x);
        return (z - line.X) * line.Y;
    }

    private Vector2 At(float x)
    {
        var along = Math.Clamp(x - _west, 0, _metres.Length - 1.001f);
        return Vector2.Lerp(_metres[(int)along], _metres[(int)along + 1], along % 1);
    }
}
