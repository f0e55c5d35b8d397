using System.Numerics;
using System.Runtime.InteropServices;

namespace Bramblemane.Engine;

/// <summary>
/// Halves an image again and again. A driver without a graphics card is slow at this: it copies the whole texture to make room,
/// and waits for all its threads at every level.
/// </summary>
internal static class Mipmaps
{
    private const uint EveryOtherChannel = 0x00FF00FF;
    private const uint Rounding = 0x00020002;

    /// <summary>The image and all its smaller levels down to one pixel, one after the other.</summary>
    public static (byte[] Pixels, int Levels) Of(byte[] pixels, int width, int height)
    {
        var sizes = Enumerable.Range(0, BitOperations.Log2((uint)Math.Max(width, height)) + 1)
            .Select(level => (Width: Math.Max(1, width >> level), Height: Math.Max(1, height >> level)))
            .ToArray();
        var all = new byte[sizes.Sum(size => size.Width * size.Height * 4)];
        pixels.CopyTo(all, 0);
        var rest = MemoryMarshal.Cast<byte, uint>(all.AsSpan());
        for (var level = 1; level < sizes.Length; level++)
        {
            var larger = rest;
            rest = rest[(sizes[level - 1].Width * sizes[level - 1].Height)..];
            Halve(larger, sizes[level - 1], rest, sizes[level]);
        }

        return (all, sizes.Length);
    }

    private static void Halve(ReadOnlySpan<uint> source, (int Width, int Height) from, Span<uint> target, (int Width, int Height) to)
    {
        var (right, up) = (from.Width > 1 ? 1 : 0, from.Height > 1 ? from.Width : 0);
        for (var y = 0; y < to.Height; y++)
        {
            var row = FirstOfPair(y, to.Height, from.Height) * from.Width;
            for (var x = 0; x < to.Width; x++)
            {
                var first = row + FirstOfPair(x, to.Width, from.Width);
                var (a, b, c, d) = (source[first], source[first + right], source[first + up], source[first + up + right]);
                target[(y * to.Width) + x] = Average(a, b, c, d) | (Average(a >> 8, b >> 8, c >> 8, d >> 8) << 8);
            }
        }
    }

    /// <summary>Of an odd number of pixels the middle one is left out, so that the image keeps both its edges.</summary>
    private static int FirstOfPair(int pair, int pairs, int pixels) => (pair * 2) + (pair * 2 >= pairs ? pixels % 2 : 0);

    /// <summary>Of the first and the third channel at once.</summary>
    private static uint Average(uint a, uint b, uint c, uint d) =>
        (((a & EveryOtherChannel) + (b & EveryOtherChannel) + (c & EveryOtherChannel) + (d & EveryOtherChannel) + Rounding) >> 2) & EveryOtherChannel;
}
