using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Says where a growth takes root, and how what stands there looks.</summary>
internal sealed class PlantSoil(LandShape shape, HeightField heights, GroundPaint paint, GrowthRegion region)
{
    /// <summary>The rise in a metre on which nothing stands any more.</summary>
    private const float Steepest = 0.8f;

    public Growth Growth => region.Growth;

    public HeightField Heights => heights;

    public Rect Area => paint.Area;

    /// <summary>From 0 to 1, the same for the same place and question.</summary>
    public float ChanceAt(int column, int row, int question) => Noise.At(column, row, (region.Seed * 16) + question);

    /// <summary>Whether this kind grows there, by its groups and by what keeps it away.</summary>
    public bool Takes(Vector2 place, float chance)
    {
        var inside = shape.Inside(place.X, place.Y);
        if (inside < Growth.Inside.X || inside > Growth.Inside.Y)
        {
            return false;
        }

        if (chance > region.DensityAt(place) || shape.Land.Cave?.Inside(place.X, place.Y) < 0.8f)
        {
            return false;
        }

        if (Growth.Kind is GrowthKind.Grass or GrowthKind.Flower)
        {
            // The painted ground knows already where ways and shores are.
            return paint.At(place.X, place.Y).W > 0.45f + (0.4f * chance) && !shape.IsKeptClear(place.X, place.Y, 0.55f);
        }

        if (shape.IsKeptClear(place.X, place.Y) || (Growth.Trunk > 0 && shape.IsGlade(place)) || heights.SlopeAt(place.X, place.Y).Length() > Steepest)
        {
            return false;
        }

        var water = shape.WaterAt(place.X, place.Y).Distance;
        return water > Growth.FromWater && (Growth.WithinWater <= 0 || water < Growth.WithinWater)
            && shape.ToWay(place.X, place.Y) > Growth.FromWays;
    }

    public Plant Root(Vector2 place, float size, float turn, float variety, float chance)
    {
        var (sine, cosine) = MathF.SinCos(turn * MathF.Tau);
        var slope = heights.SlopeAt(place.X, place.Y);
        var spread = Growth.Variety;
        var tint = new Vector3(
            1 + (((variety * 2) - 1) * spread),
            1 + (((variety * 7 % 1 * 2) - 1) * spread * 0.6f),
            1 + (((variety * 13 % 1 * 2) - 1) * spread));
        if (Growth.Kind == GrowthKind.Grass)
        {
            var ground = paint.At(place.X, place.Y);
            tint *= new Vector3(ground.X, ground.Y, ground.Z) * 1.1f;
        }
        else if (Growth.Tints.Length > 0)
        {
            var chosen = Growth.Tints[(int)(variety * 0.999f * Growth.Tints.Length)];
            tint *= new Vector3(chosen.R, chosen.G, chosen.B);
        }

        var sunk = Growth.Kind is GrowthKind.Grass or GrowthKind.Flower ? 0.01f : 0.06f * size;
        return new Plant(
            new Vector3(place.X, heights.HeightAt(place.X, place.Y) - sunk, place.Y), size, new Vector2(cosine, sine), -slope, tint, chance);
    }
}
