using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The corners an agent still has to pass, and how far it is from each of them to the end.</summary>
internal sealed class WalkPath
{
    private List<Vector3> _corners = [];
    private float[] _toEnd = new float[16];

    public int Count => _corners.Count;

    /// <summary>The corner the agent walks to now.</summary>
    public int Next { get; private set; }

    public bool IsOnLastLeg => Next == Count - 1;

    public Vector2 this[int index] => FromAbove(_corners[index]);

    /// <summary>The corner before the end, from which the end was seen when the path was made.</summary>
    public Vector3 LastBend => _corners[^2];

    /// <summary>Takes over the corners and leaves its own list in exchange.</summary>
    public void Take(ref List<Vector3> corners)
    {
        (_corners, corners) = (corners, _corners);
        Next = Math.Min(1, Count - 1);
        Measure();
    }

    public void MoveEnd(Vector3 end)
    {
        _corners[^1] = end;
        Measure();
    }

    public void Pass() => Next++;

    public float RestFrom(Vector2 position) => Vector2.Distance(position, this[Next]) + _toEnd[Next];

    /// <summary>The rest of the way if its end were moved to <paramref name="end"/>.</summary>
    public float RestFrom(Vector2 position, Vector2 end) =>
        IsOnLastLeg
            ? Vector2.Distance(position, end)
            : RestFrom(position) - _toEnd[Count - 2] + Vector2.Distance(this[Count - 2], end);

    public static float LengthOf(List<Vector3> corners)
    {
        var length = 0f;
        for (var index = 1; index < corners.Count; index++)
        {
            length += Vector2.Distance(FromAbove(corners[index - 1]), FromAbove(corners[index]));
        }

        return length;
    }

    /// <summary>The way comes nearer to a place than that.</summary>
    public static bool Touches(List<Vector3> corners, Vector2 place, float distance)
    {
        for (var index = 1; index < corners.Count; index++)
        {
            var (from, leg) = (FromAbove(corners[index - 1]), FromAbove(corners[index]) - FromAbove(corners[index - 1]));
            var share = Math.Clamp(Vector2.Dot(place - from, leg) / MathF.Max(1e-6f, leg.LengthSquared()), 0, 1);
            if (Vector2.Distance(place, from + (leg * share)) < distance)
            {
                return true;
            }
        }

        return false;
    }

    private static Vector2 FromAbove(Vector3 point) => new(point.X, point.Z);

    private void Measure()
    {
        if (_toEnd.Length < Count)
        {
            _toEnd = new float[Count * 2];
        }

        _toEnd[Count - 1] = 0;
        for (var index = Count - 2; index >= 0; index--)
        {
            _toEnd[index] = _toEnd[index + 1] + Vector2.Distance(this[index], this[index + 1]);
        }
    }
}
