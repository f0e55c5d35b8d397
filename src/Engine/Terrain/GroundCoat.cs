using System.Numerics;
using System.Runtime.CompilerServices;
using static Bramblemane.Engine.PaintPass;

namespace Bramblemane.Engine;

/// <summary>The ground's paint at one point, laid on layer by layer: turf first, then what wears or covers it.</summary>
internal ref struct GroundCoat
{
    private readonly GroundColours _colours;
    private readonly float _fine;
    private readonly float _dry;

    /// <summary>Begins with the turf, which is nowhere of one colour.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public GroundCoat(GroundColours colours, float x, float z, float offset)
    {
        _colours = colours;
        Broad = Noise.Layered((x / 9) + offset, (z / 9) + 40, 3);
        _fine = Noise.Layered((x / 2.6f) + offset + 50, (z / 2.6f) + 10, 3);
        _dry = Noise.Layered((x / 22) + offset + 30, (z / 22) + 30, 2);
        Colour = Vector3.Lerp(ToVector(colours.Grass), ToVector(colours.GrassFresh), Noise.Step(0.30f, 0.68f, Broad));
        Mix(ToVector(colours.GrassLight), Noise.Step(0.50f, 0.78f, _fine) * 0.55f);
        Mix(ToVector(colours.GrassDark), Noise.Step(0.50f, 0.28f, _fine) * 0.45f);
        Mix(ToVector(colours.Straw), Noise.Step(0.52f, 0.74f, _dry) * 0.5f);
    }

    /// <summary>Noise that changes over some metres.</summary>
    public float Broad { get; }

    public Vector3 Colour { get; private set; }

    /// <summary>How much of the ground each <see cref="Soil"/> is.</summary>
    public Vector4 Shares { get; private set; } = Vector4.UnitX;

    public Soil Main { get; private set; } = Soil.Grass;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Stain(Rgba stain, float density) => Mix(ToVector(stain), stain.A * (0.6f + (0.8f * _fine)) * density);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Cover(Soil soil, float share)
    {
        if (share <= 0 || soil == Soil.Grass)
        {
            return;
        }

        Mix(ColourOf(soil), share);
        var shares = Shares * (1 - share);
        shares[(int)soil] += share;
        Shares = shares;
        Main = share > 0.5f ? soil : Main;
    }

    /// <param name="distance">From the way's edge; below 0 on it.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void PaintWay(Way way, float distance)
    {
        var edge = distance + ((_fine - 0.5f) * 1.5f);
        if (edge < 1)
        {
            Mix(ToVector(_colours.Straw) * 0.85f, Noise.Step(0.85f, -0.1f, edge) * 0.7f);
            Cover(way.Soil, Noise.Step(0.1f, -0.4f, edge) * way.Wear);
        }
    }

    /// <param name="distance">From the patch's middle.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void PaintPatch(Patch patch, float distance)
    {
        var edge = distance + ((_fine - 0.5f) * 4) - patch.Radius;
        Cover(patch.Soil, Noise.Step(1.2f, -1.2f, edge) * patch.Wear);
    }

    /// <summary>The tide leaves the sand wet and ribbed, and a line of weed where it turned.</summary>
    /// <param name="inland">The distance from the sea's edge.</param>
    /// <param name="width">Of the beach.</param>
    public void PaintBeach(float inland, float width)
    {
        Cover(Soil.Sand, Noise.Step(3, -3, inland + ((Broad + _dry + (_fine / 2) - 1.25f) * 22) - width));
        var ribs = MathF.Sin((inland * 2.4f) + (Broad * 22)) * 0.025f;
        var weed = Noise.Step(0.9f, 0, MathF.Abs(inland - 8 - (Broad * 9))) * Noise.Step(0.4f, 0.65f, _fine);
        Colour *= 1 + ribs + ((_dry - 0.5f) * 0.16f) - (0.2f * Noise.Step(11, 2, inland + ((Broad - 0.5f) * 14)));
        Mix(ToVector(_colours.Bed), weed * 0.6f);
    }

    /// <summary>Lush grass and then sand go down to a pond or brook, and its bed lies below.</summary>
    /// <param name="distance">From the water's edge; below 0 under water.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void PaintBank(float distance)
    {
        var shore = distance + ((_fine - 0.5f) * 0.8f);
        if (shore < 3)
        {
            Mix(ToVector(_colours.GrassDark) * 1.1f, Noise.Step(2.6f, 1.1f, shore) * 0.6f);
            Cover(Soil.Sand, Noise.Step(1.1f, 0.2f, shore));
            Mix(ToVector(_colours.Bed), Noise.Step(-0.2f, -1.4f, shore));
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private readonly Vector3 ColourOf(Soil soil) => soil switch
    {
        Soil.Dirt => Vector3.Lerp(ToVector(_colours.Dirt), ToVector(_colours.DirtLight), Noise.Step(0.35f, 0.7f, _fine)),
        Soil.Sand => ToVector(_colours.Sand),
        _ => ToVector(_colours.Stone) * (0.85f + (0.3f * _fine)),
    };

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Mix(Vector3 colour, float share) => Colour = Vector3.Lerp(Colour, colour, share);
}
