/*
 * Parses and holds a colour pair, where a single colour is stored as two equal ones.
 */
using System.Diagnostics.CodeAnalysis;

namespace Bramblemane.Engine;

/// <summary>One colour, or two from top to bottom: "paper", "leaf to moss".</summary>
public readonly record struct Gradient(Rgba Top, Rgba Bottom) : IParsable<Gradient>
{
    private const string Separator = " to ";

    public bool IsFlat => Top == Bottom;

    public static Gradient Parse(string s, IFormatProvider? provider = null) =>
        TryParse(s, provider, out var gradient) ? gradient : throw new FormatException($"\"{s}\" is no colour or pair of colours.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out Gradient result)
    {
        result = default;
        // Stays -1 for null as well as for text without the separator; both then go whole to
        // Rgba.TryParse.
        var split = s?.IndexOf(Separator, StringComparison.Ordinal) ?? -1;
        if (!Rgba.TryParse(split < 0 ? s : s![..split], provider, out var top))
        {
            return false;
        }

        var bottom = top;
        // In "leaf to moss" the separator is found at 4, so the second name starts at 8. Without
        // one, bottom keeps the top colour and the gradient is flat.
        if (split >= 0 && !Rgba.TryParse(s![(split + Separator.Length)..], provider, out bottom))
        {
            return false;
        }

        result = new Gradient(top, bottom);
        return true;
    }
}
