/*
 * Draws a 256 by 256 image of noise on the processor and keeps it for the life of the program. The
 * first use of Picture, WorkAhead or CloudsAt runs Draw; Lazy lets one thread draw while others
 * that ask wait for the same texture. CloudsAt reads the finished pixels back, so that code
 * outside the shaders can follow the same clouds.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// The one image of chance that all shaders read, repeating in both directions:
/// red dapples, green clouds, blue large blotches, alpha fine grain.
/// </summary>
internal static class NoiseTexture
{
    /// <summary>
    /// Must stay a power of two, since CloudsAt wraps with &amp; (Size - 1): -1 becomes 255 and 256
    /// becomes 0.
    /// </summary>
    private const int Size = 256;
    private const int DapplesAcross = 14;

    private static readonly Lazy<Texture> Made = new(Draw);

    public static Texture Picture => Made.Value;

    /// <summary>Draws it on whatever thread asks, so that nobody waits when it is first shown.</summary>
    public static void WorkAhead() => _ = Made.Value;

    /// <summary>The green channel as a shader reads it.</summary>
    public static float CloudsAt(Vector2 place)
    {
        // Pixel centres lie at halves: place 0 gives -0.5, which is halfway between column 255 and
        // column 0.
        var (x, y) = ((place.X * Size) - 0.5f, (place.Y * Size) - 0.5f);
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        float Along(int line) => float.Lerp(Picture[column & (Size - 1), line].G, Picture[(column + 1) & (Size - 1), line].G, x - column);
        return float.Lerp(Along(row & (Size - 1)), Along((row + 1) & (Size - 1)), y - row);
    }

    private static Texture Draw()
    {
        var pixels = new byte[Size * Size * 4];
        // Each row writes only its own bytes, so the threads need no lock.
        Parallel.For(0, Size, row =>
        {
            for (var column = 0; column < Size; column++)
            {
                var x = column / (float)Size;
                var y = row / (float)Size;
                var pixel = ((row * Size) + column) * 4;
                pixels[pixel] = ToByte(Noise.Step(0.62f, 0.18f, DistanceToDapple(x, y)));
                // Stretching about the middle can leave 0 to 1; ToByte cuts off the excess.
                pixels[pixel + 1] = ToByte(((Noise.Layered(x * 8, y * 8, 4, 8) - 0.5f) * 1.6f) + 0.5f);
                pixels[pixel + 2] = ToByte(((Noise.Layered(x * 4, y * 4, 3, 4) - 0.5f) * 1.7f) + 0.5f);
                pixels[pixel + 3] = ToByte(((Noise.Layered(x * 32, y * 32, 3, 32) - 0.5f) * 1.9f) + 0.5f);
            }
        });
        return new Texture(Size, Size, pixels, hasMipmaps: true, repeats: true);
    }

    private static float DistanceToDapple(float x, float y)
    {
        var bentX = (x * DapplesAcross) + (0.35f * Noise.Layered(x * 8, y * 8, 2, 8));
        var bentY = (y * DapplesAcross) + (0.35f * Noise.Layered((x * 8) + 3, y * 8, 2, 8));
        var (column, row) = ((int)MathF.Floor(bentX), (int)MathF.Floor(bentY));
        var nearest = float.MaxValue;
        for (var cell = 0; cell < 9; cell++)
        {
            var (nearColumn, nearRow) = (column + (cell % 3) - 1, row + (cell / 3) - 1);
            // Chance is taken from the wrapped cell, 14 as 0 and -1 as 13, but distance from the
            // unwrapped one, so dapples continue across the edges.
            var (chanceX, chanceY) = ((nearColumn + DapplesAcross) % DapplesAcross, (nearRow + DapplesAcross) % DapplesAcross);
            var offsetX = nearColumn + 0.2f + (0.6f * Noise.At(chanceX, chanceY, 5)) - bentX;
            var offsetY = nearRow + 0.2f + (0.6f * Noise.At(chanceX, chanceY, 9)) - bentY;
            nearest = MathF.Min(nearest, (offsetX * offsetX) + (offsetY * offsetY));
        }

        return MathF.Sqrt(nearest);
    }

    private static byte ToByte(float share) => (byte)Math.Clamp((share * 255) + 0.5f, 0, 255);
}
