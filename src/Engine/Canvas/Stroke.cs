/*
 * Holds a line's colour and width and reads both from one text; Parse leans on TryParse and throws
 * where that returns false.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>A line of one colour, written "ink 2.5" in content.</summary>
public readonly record struct Stroke(Rgba Color, float Width) : IParsable<Stroke>
{
    public static Stroke Parse(string s, IFormatProvider? provider = null) =>
        TryParse(s, provider, out var stroke) ? stroke : throw new FormatException($"\"{s}\" is no colour and width.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out Stroke result)
    {
        result = default;
        // The last space divides the two, so "ink 2.5" splits at 3 into "ink" and 2.5. Null or
        // text without a space gives -1 and fails.
        var split = s?.LastIndexOf(' ') ?? -1;
        if (split < 0
            || !Rgba.TryParse(s![..split], provider, out var color)
            || !float.TryParse(s.AsSpan(split + 1), CultureInfo.InvariantCulture, out var width))
        {
            return false;
        }

        result = new Stroke(color, width);
        return true;
    }
}
