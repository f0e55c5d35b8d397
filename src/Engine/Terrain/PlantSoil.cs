using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Says where a growth takes root, and how what stands there looks.</summary>
internal sealed class PlantSoil(LandShape shape, HeightField heights, GroundPaint paint, Growth growth, int seed)
{
    public Growth Growth => growth;

    public int Seed => seed;

    public HeightField Heights => heights;

    public Rect Area => paint.Area;

    /// <summary>From 0 to 1, the same for the same place and question.</summary>
    public float ChanceAt(int column, int row, int question) => Noise.At(column, row, (seed * 16) + question);

    /// <summary>Whether this kind grows there, by its groups and by what keeps it away.</summary>
    public bool Takes(Vector2 place, float chance)
    {
        var inside = shape.Inside(place.X, place.Y);
        if (inside < growth.Inside.X || inside > growth.Inside.Y)
        {
            return false;
        }

        if (growth.Groups > 0)
        {
            var crowd = Noise.Layered((place.X / growth.Groups) + (seed * 3.7f), (place.Y / growth.Groups) + (seed * 1.3f), 2);

            // The noise gathers around its middle; this spreads it evenly, softly at the edge of a group.
            var reached = Noise.Step(0.28f, 0.72f, crowd);
            if (reached < 1 - growth.Share - (0.12f * (chance - 0.5f)))
            {
                return false;
            }
        }
        else if (chance > growth.Share)
        {
            return false;
        }

        if (growth.Kind is GrowthKind.Grass or GrowthKind.Flower)
        {
            // The painted ground knows already where ways and shores are.
            return paint.At(place.X, place.Y).W > 0.45f + (0.4f * chance) && !shape.IsKeptClear(place.X, place.Y, 0.55f);
        }

        if (shape.IsKeptClear(place.X, place.Y))
        {
            return false;
        }

        var water = shape.WaterAt(place.X, place.Y).Distance;
        return water > growth.FromWater && (growth.WithinWater <= 0 || water < growth.WithinWater)
            && shape.ToWay(place.X, place.Y) > growth.FromWays;
    }

    public Plant Root(Vector2 place, float size, float turn, float variety, float chance)
    {
        var (sine, cosine) = MathF.SinCos(turn * MathF.Tau);
        var slope = heights.SlopeAt(place.X, place.Y);
        var spread = growth.Variety;
        var tint = new Vector3(
            1 + (((variety * 2) - 1) * spread),
            1 + (((variety * 7 % 1 * 2) - 1) * spread * 0.6f),
            1 + (((variety * 13 % 1 * 2) - 1) * spread));
        if (growth.Kind == GrowthKind.Grass)
        {
            var ground = paint.At(place.X, place.Y);
            tint *= new Vector3(ground.X, ground.Y, ground.Z) * 1.1f;
        }
        else if (growth.Tints.Length > 0)
        {
            var chosen = growth.Tints[(int)(variety * 0.999f * growth.Tints.Length)];
            tint *= new Vector3(chosen.R, chosen.G, chosen.B);
        }

        var sunk = growth.Kind is GrowthKind.Grass or GrowthKind.Flower ? 0.01f : 0.06f * size;
        return new Plant(
            new Vector3(place.X, heights.HeightAt(place.X, place.Y) - sunk, place.Y), size, new Vector2(cosine, sine), -slope, tint, chance);
    }
}
