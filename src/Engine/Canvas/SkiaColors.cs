/*
 * Turns an engine colour into Skia's by scaling each channel to 255 and rounding.
 */
using SkiaSharp;

namespace Bramblemane.Engine;

internal static class SkiaColors
{
    public static SKColor ToSkia(this Rgba color) => new(
        (byte)MathF.Round(color.R * 255), (byte)MathF.Round(color.G * 255), (byte)MathF.Round(color.B * 255), (byte)MathF.Round(color.A * 255));
}
