/*
 * Reads a range of floats from text and draws random numbers from it. Parse only wraps TryParse
 * and turns its refusal into an exception, and a single float converts to a range whose two ends
 * are equal.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>Any number between two, both included; written "0.5..0.9", or as one number.</summary>
public readonly record struct FloatRange(float Least, float Most) : IParsable<FloatRange>
{
    public static implicit operator FloatRange(float only) => new(only, only);

    public static FloatRange Parse(string s, IFormatProvider? provider = null) =>
        TryParse(s, provider, out var range) ? range : throw new FormatException($"\"{s}\" is no range of numbers.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out FloatRange result)
    {
        result = default;
        // One number leaves one part, which then serves as both ends: "2" gives 2 to 2. Null
        // becomes empty text and is refused.
        var parts = (s ?? "").Split("..");
        if (parts.Length > 2
            || !float.TryParse(parts[0], CultureInfo.InvariantCulture, out var least)
            || !float.TryParse(parts[^1], CultureInfo.InvariantCulture, out var most))
        {
            return false;
        }

        // Sorted here, so "0.9..0.5" reads as 0.5 to 0.9; the constructor itself does not sort.
        result = new FloatRange(Math.Min(least, most), Math.Max(least, most));
        return true;
    }

    public float Pick(Random random) => Least + ((Most - Least) * random.NextSingle());
}
