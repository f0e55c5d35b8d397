using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>
/// Random numbers that are the same on every machine and in every run, for landscapes, textures and scattered things.
/// </summary>
public static class Noise
{
    /// <summary>A number from 0 to 1 that belongs to these three.</summary>
    public static float At(int x, int y, int z = 0)
    {
        var mixed = unchecked((uint)((x * 374761393) + (y * 668265263) + (z * 1274126177)));
        mixed = (mixed ^ (mixed >> 13)) * 1274126177;
        mixed ^= mixed >> 16;
        return (mixed & 0xFFFFFF) / 16777215f;
    }

    /// <summary>Passes smoothly from one whole place to the next. With <paramref name="period"/> it repeats after so many.</summary>
    public static float Smooth(float x, float y, int layer = 0, int period = 0)
    {
        var column = (int)MathF.Floor(x);
        var row = (int)MathF.Floor(y);
        var across = Ease(x - column);
        var up = Ease(y - row);
        float Corner(int right, int above) => period > 0
            ? At(Wrap(column + right, period), Wrap(row + above, period), layer)
            : At(column + right, row + above, layer);
        return Mix(Mix(Corner(0, 0), Corner(1, 0), across), Mix(Corner(0, 1), Corner(1, 1), across), up);
    }

    /// <summary>Several layers, each half as strong and twice as fine as the one before; from 0 to 1.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float Layered(float x, float y, int layers, int period = 0)
    {
        var (sum, strength, most) = (0f, 0.5f, 0f);
        for (var layer = 0; layer < layers; layer++)
        {
            sum += strength * Smooth(x, y, layer * 7, period);
            most += strength;
            strength /= 2;
            x *= 2;
            y *= 2;
            period *= 2;
        }

        return sum / most;
    }

    /// <summary>0 before <paramref name="from"/>, 1 after <paramref name="to"/>, an S between them; either may be the larger.</summary>
    public static float Step(float from, float to, float value)
    {
        var share = Math.Clamp((value - from) / (to - from), 0, 1);
        return share * share * (3 - (2 * share));
    }

    private static float Ease(float share) => share * share * share * ((share * ((share * 6) - 15)) + 10);

    private static float Mix(float from, float to, float share) => from + ((to - from) * share);

    private static int Wrap(int value, int period) => ((value % period) + period) % period;
}
