using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Where a growth may stand by its own rules, before ways, water and landmarks keep it off.</summary>
internal sealed class GrowthRegion(Growth growth, int seed)
{
    /// <summary>The width over which a circle or a line thins out.</summary>
    private const float Fringe = 0.35f;

    private readonly Course[] _lines = [.. growth.Lines.Select(line => new Course(line))];

    public Growth Growth => growth;

    public int Seed => seed;

    /// <summary>From 0 where it never grows to 1 in the midst of a group.</summary>
    public float DensityAt(Vector2 place)
    {
        var density = growth.Within.Count + _lines.Length == 0 ? 1f : 0;
        foreach (var circle in growth.Within)
        {
            density = MathF.Max(density, Noise.Step(circle.Z, circle.Z * (1 - Fringe), Vector2.Distance(place, circle.AsVector2())));
        }

        foreach (var line in _lines)
        {
            var (distance, halfWidth) = line.Nearest(place.X, place.Y);
            density = MathF.Max(density, Noise.Step(halfWidth, halfWidth * (1 - Fringe), distance));
        }

        if (density == 0 || growth.Groups <= 0)
        {
            return density * growth.Share;
        }

        // The noise gathers around its middle; this spreads it evenly, softly at the edge of a group.
        var crowd = Noise.Layered((place.X / growth.Groups) + (seed * 3.7f), (place.Y / growth.Groups) + (seed * 1.3f), 2);
        return density * Math.Clamp(((Noise.Step(0.28f, 0.72f, crowd) - 1 + growth.Share) / 0.12f) + 0.5f, 0, 1);
    }
}
