/*
 * Reads a range from content text, then draws from it or clamps to it.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Game;

/// <summary>A range that chance picks from, written "2-3.5" or as a single number in content.</summary>
public readonly record struct BetweenValues(float From, float To) : IParsable<BetweenValues>
{
    public float Min => From;

    public float Max => To;

    public float Delta => To - From;

    /// <summary>
    /// NextSingle stays below 1: for "2-3.5" a draw of 0.5 gives 2.75, and a single number gives
    /// itself.
    /// </summary>
    public float Random => From + (Chance.Source.NextSingle() * Delta);

    public static BetweenValues Parse(string s, IFormatProvider? provider) =>
        TryParse(s, provider, out var range) ? range : throw new FormatException($"\"{s}\" is no range.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out BetweenValues result)
    {
        result = default;
        // A lone number is both first and last part, so "4" becomes 4 to 4. A minus sign splits as
        // well, so "-1" has an empty first part and is refused.
        var parts = s?.Split('-') ?? [];
        if (parts.Length is not (1 or 2)
            || !float.TryParse(parts[0], CultureInfo.InvariantCulture, out var from)
            || !float.TryParse(parts[^1], CultureInfo.InvariantCulture, out var to))
        {
            return false;
        }

        result = new BetweenValues(from, to);
        return true;
    }

    public float Clamp(float value) => value < From ? From : value > To ? To : value;
}
