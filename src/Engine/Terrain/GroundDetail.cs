/*
 * Computes one 512 by 512 picture on the processor and keeps it as a single texture that callers
 * share. Draw fills two float layers with noise, lays strokes over one and pebbles over the other,
 * then packs both with a grain channel into bytes. Strokes and pebbles reach their pixels through
 * PixelAt, which wraps at the borders, as the picture is repeated. Whoever asks first, through
 * Picture or WorkAhead, pays for the drawing.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// What the ground looks like from near, repeating every few metres: red holds short strokes of grass, green pebbles and
/// crumbs, both as brightness around the middle; blue is plain grain.
/// </summary>
internal static class GroundDetail
{
    private const int Size = 512;
    private const int Strokes = 9000;
    private const int Pebbles = 700;

    private static readonly Lazy<Texture> Made = new(() => new Texture(Size, Size, Draw(), hasMipmaps: true, repeats: true));

    public static Texture Picture => Made.Value;

    /// <summary>Draws it on whatever thread asks, so that nobody waits when it is first shown.</summary>
    public static void WorkAhead() => _ = Made.Value;

    private static byte[] Draw()
    {
        var grass = new float[Size * Size];
        var crumbs = new float[Size * Size];
        for (var pixel = 0; pixel < grass.Length; pixel++)
        {
            var (x, y) = (pixel % Size / (float)Size, pixel / Size / (float)Size);
            // The last argument equals the noise units across the picture: 16 here, 24 below and
            // 512 / 16 = 32 for the grain. Change the two together, or the repeats may no longer
            // meet.
            grass[pixel] = 0.34f + (0.12f * Noise.Layered(x * 16, y * 16, 2, 16));
            crumbs[pixel] = 0.38f + (0.24f * Noise.Layered(x * 24, y * 24, 3, 24));
        }

        for (var stroke = 0; stroke < Strokes; stroke++)
        {
            DrawStroke(grass, stroke);
        }

        for (var pebble = 0; pebble < Pebbles; pebble++)
        {
            DrawPebble(crumbs, pebble);
        }

        var pixels = new byte[Size * Size * 4];
        for (var pixel = 0; pixel < grass.Length; pixel++)
        {
            pixels[pixel * 4] = (byte)Math.Clamp(grass[pixel] * 255, 0, 255);
            pixels[(pixel * 4) + 1] = (byte)Math.Clamp(crumbs[pixel] * 255, 0, 255);
            // A noise of 0.5 lands on 128, the middle. The factor 1.9 widens the spread around it,
            // and the clamp cuts what then leaves the range of a byte.
            pixels[(pixel * 4) + 2] = (byte)Math.Clamp(((Noise.Layered(pixel % Size / 16f, pixel / Size / 16f, 3, Size / 16) - 0.5f) * 1.9f * 255) + 128, 0, 255);
            pixels[(pixel * 4) + 3] = 255;
        }

        return pixels;
    }

    /// <summary>Later strokes lie on top and are lighter, so that the turf looks deep.</summary>
    private static void DrawStroke(float[] picture, int stroke)
    {
        var start = new Vector2(Noise.At(stroke, 1), Noise.At(stroke, 2)) * Size;
        var angle = (Noise.At(stroke, 3) * 2.2f) + 0.5f;
        var way = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
        var length = 9 + (16 * Noise.At(stroke, 4));
        var light = 0.30f + (0.30f * stroke / Strokes) + (0.16f * (Noise.At(stroke, 5) - 0.3f));
        for (var along = 0f; along < length; along += 0.5f)
        {
            var share = along / length;
            var width = 1.5f * (1 - share);
            // The sideways shift grows with the square of the share, so the root stays in place
            // and the tip bends furthest.
            var bend = new Vector2(way.Y, -way.X) * (share * share * 5 * (Noise.At(stroke, 6) - 0.5f));
            for (var side = -width; side <= width; side += 0.5f)
            {
                var point = start + (way * along) + bend + (new Vector2(way.Y, -way.X) * side);
                picture[PixelAt(point)] = light + (0.16f * share);
            }
        }
    }

    private static void DrawPebble(float[] picture, int pebble)
    {
        var center = new Vector2(Noise.At(pebble, 11), Noise.At(pebble, 12)) * Size;
        // The cube favours small pebbles: a noise of 0.5 gives 1.2 + 4.5 * 0.125, about 1.76
        // pixels, instead of 3.45.
        var radius = 1.2f + (4.5f * MathF.Pow(Noise.At(pebble, 13), 3));
        var light = 0.48f + (0.18f * Noise.At(pebble, 14));
        for (var y = -radius - 1; y <= radius + 1; y++)
        {
            for (var x = -radius - 1; x <= radius + 1; x++)
            {
                var distance = MathF.Sqrt((x * x) + (y * y * 1.5f)) / radius;
                if (distance < 1.25f)
                {
                    var pixel = PixelAt(center + new Vector2(x, y));
                    // Inside, the side towards greater y and smaller x is lighter. The rim from 1
                    // to 1.25 multiplies what is already there, so steps finer than one pixel
                    // would darken the same pixel repeatedly.
                    picture[pixel] = distance < 1 ? light + (0.07f * (y - x) / radius) : picture[pixel] * 0.86f;
                }
            }
        }
    }

    private static int PixelAt(Vector2 point)
    {
        // Floor matters left of zero: -0.5 becomes -1, which wraps to 511 at the opposite border,
        // while a bare cast would put it on 0.
        var (x, y) = ((int)MathF.Floor(point.X), (int)MathF.Floor(point.Y));
        return ((((y % Size) + Size) % Size) * Size) + (((x % Size) + Size) % Size);
    }
}
