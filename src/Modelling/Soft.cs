namespace Bramblemane.Modelling;

/// <summary>The few formulas that soft shapes are made of.</summary>
internal static class Soft
{
    public static float Clamp01(float value) => value < 0 ? 0 : value > 1 ? 1 : value;

    public static float Mix(float from, float to, float share) => from + ((to - from) * share);

    /// <summary>0 at <paramref name="from"/>, 1 at <paramref name="to"/>, eased at both ends; works in either direction.</summary>
    public static float Step(float from, float to, float value)
    {
        var share = Clamp01((value - from) / (to - from));
        return share * share * (3 - (2 * share));
    }

    /// <summary>The nearer of two surfaces, grown together over <paramref name="width"/>.</summary>
    public static float Min(float first, float second, float width)
    {
        var near = width - MathF.Abs(first - second);
        return near <= 0 ? MathF.Min(first, second) : MathF.Min(first, second) - (near * near / (4 * width));
    }

    public static float Max(float first, float second, float width) => -Min(-first, -second, width);

    public static float Spline(float before, float from, float to, float after, float share) => 0.5f * ((2 * from)
        + ((to - before) * share)
        + (((2 * before) - (5 * from) + (4 * to) - after) * share * share)
        + (((3 * from) - before - (3 * to) + after) * share * share * share));

    /// <summary>A soft curve through all points; <paramref name="share"/> runs from 0 at the first to 1 at the last.</summary>
    public static Vector3 Along(IReadOnlyList<Vector3> points, float share)
    {
        if (points.Count == 1)
        {
            return points[0];
        }

        var position = Clamp01(share) * (points.Count - 1);
        var index = Math.Min((int)position, points.Count - 2);
        var rest = position - index;
        var from = points[index];
        var to = points[index + 1];
        var before = index > 0 ? points[index - 1] : (2 * from) - to;
        var after = index + 2 < points.Count ? points[index + 2] : (2 * to) - from;
        return new Vector3(
            Spline(before.X, from.X, to.X, after.X, rest),
            Spline(before.Y, from.Y, to.Y, after.Y, rest),
            Spline(before.Z, from.Z, to.Z, after.Z, rest));
    }
}
