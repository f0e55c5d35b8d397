/*
 * Holds a colour and translates it from and to text. TryParse does the reading for Parse: it first
 * splits off a trailing percentage and calls itself for the rest, then asks the current theme for
 * the name, and only then reads hex digits. The result of a theme name therefore depends on which
 * theme is current at that moment.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// A colour of four floats from 0 to 1. Content writes "#RRGGBB", "#RRGGBBAA" or a name of the theme,
/// and may add how much of it is seen: "ink 40%".
/// </summary>
public readonly record struct Rgba(float R, float G, float B, float A = 1) : IParsable<Rgba>
{
    public static Rgba White { get; } = new(1, 1, 1);

    public static Rgba Black { get; } = new(0, 0, 0);

    public static Rgba Clear { get; } = new(0, 0, 0, 0);

    public static implicit operator Vector4(Rgba colour) => new(colour.R, colour.G, colour.B, colour.A);

    public static Rgba Parse(string s, IFormatProvider? provider = null) =>
        TryParse(s, provider, out var colour) ? colour : throw new FormatException($"\"{s}\" is no colour.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out Rgba result)
    {
        result = default;
        if (s is not null && s.EndsWith('%') && s.LastIndexOf(' ') is var split and > 0)
        {
            // The single & runs both sides, so percent is assigned whatever the first returns. The
            // percentage multiplies the alpha that the colour already has: "#FF000080 50%" ends
            // near 0.25, not at 0.5.
            var isRead = TryParse(s[..split], provider, out result) & float.TryParse(s.AsSpan(split + 1).TrimEnd('%'), CultureInfo.InvariantCulture, out var percent);
            result = result.WithAlpha(result.A * percent / 100);
            return isRead;
        }

        if (s is not null && Named(s) is { } named)
        {
            result = named;
            return true;
        }

        // Null ends up here as an empty span and fails the length check. The # may be missing, but
        // a theme colour of the same spelling has been taken before.
        var digits = s.AsSpan().TrimStart('#');
        if (digits.Length is not (6 or 8)
            || !uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits))
        {
            return false;
        }

        if (digits.Length == 6)
        {
            // Moves the colour up to make room for a full alpha, so both lengths unpack alike:
            // FF8000 becomes FF8000FF.
            bits = (bits << 8) | 0xFF;
        }

        result = new Rgba((bits >> 24) / 255f, ((bits >> 16) & 255) / 255f, ((bits >> 8) & 255) / 255f, (bits & 255) / 255f);
        return true;
    }

    /// <summary>The theme's colour of that name.</summary>
    public static Rgba? Named(string name) => Theme.Current?.Colors.TryGetValue(name, out var color) == true ? color : null;

    public static Rgba Lerp(Rgba from, Rgba to, float share) => new(
        from.R + ((to.R - from.R) * share),
        from.G + ((to.G - from.G) * share),
        from.B + ((to.B - from.B) * share),
        from.A + ((to.A - from.A) * share));

    public Rgba WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// Writes eight digits, alpha included, which TryParse reads back to the nearest 1/255, as long
    /// as the parts lie between 0 and 1.
    /// </summary>
    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"#{(int)MathF.Round(R * 255):X2}{(int)MathF.Round(G * 255):X2}{(int)MathF.Round(B * 255):X2}{(int)MathF.Round(A * 255):X2}");
}
