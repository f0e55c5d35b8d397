/*
 * Reads a row of colours from text and mixes between neighbouring stops for any place. TryParse
 * builds the stops, At looks up a colour, and the texture is filled through At when first asked
 * for and then kept. At relies on the stops being in rising order.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>
/// Colours that pass into one another between 0 and 1, written "5A2A18 8A4322 B9622E" for even distances or
/// "0D1838 at 0 FBD3A2 at .3 4F9BDB at 1".
/// </summary>
public sealed class ColourRamp : IParsable<ColourRamp>
{
    private const int TextureWidth = 64;

    /// <summary>
    /// The array is not copied, so a caller must leave it alone after handing it over.
    /// </summary>
    private readonly (Rgba Colour, float Place)[] _stops;
    private Texture? _texture;

    /// <param name="stops">At least one, in the order of their places.</param>
    public ColourRamp(params (Rgba Colour, float Place)[] stops) => _stops = stops;

    /// <summary>The ramp as a picture one pixel high, for shaders.</summary>
    public Texture Texture => _texture ??= Draw();

    public static ColourRamp Parse(string s, IFormatProvider? provider = null) =>
        TryParse(s, provider, out var ramp) ? ramp : throw new FormatException($"\"{s}\" is no row of colours.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out ColourRamp result)
    {
        result = null;
        var words = (s ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var stops = new List<(Rgba Colour, float Place)>();
        for (var index = 0; index < words.Length; index++)
        {
            if (!Rgba.TryParse(words[index], provider, out var colour))
            {
                return false;
            }

            // A negative place marks a colour that was written without one.
            var place = -1f;
            if (index + 2 < words.Length && words[index + 1] == "at")
            {
                // The invariant culture reads ".3" alike on every machine, whatever provider is
                // passed.
                if (!float.TryParse(words[index + 2], CultureInfo.InvariantCulture, out place))
                {
                    return false;
                }

                index += 2;
            }

            stops.Add((colour, place));
        }

        if (stops.Count == 0)
        {
            return false;
        }

        if (stops.TrueForAll(stop => stop.Place < 0))
        {
            // Three colours get 0, 0.5 and 1. A single one would divide by zero without the Max,
            // and gets 0.
            stops = [.. stops.Select((stop, index) => (stop.Colour, index / MathF.Max(1, stops.Count - 1)))];
        }

        result = new ColourRamp([.. stops]);
        return stops.Zip(stops.Skip(1)).All(pair => pair.First.Place <= pair.Second.Place);
    }

    /// <summary>
    /// Finds the first stop at or after the place; places outside the row take the colour at that
    /// end. With stops at 0, 0.3 and 1, place 0.65 mixes the last two by 0.35 / 0.7 = 0.5.
    /// </summary>
    public Rgba At(float place)
    {
        var next = 0;
        while (next < _stops.Length && _stops[next].Place < place)
        {
            next++;
        }

        if (next == 0 || next == _stops.Length)
        {
            return _stops[Math.Min(next, _stops.Length - 1)].Colour;
        }

        var (from, to) = (_stops[next - 1], _stops[next]);
        // The stop before lies strictly below the place and the next one does not, so the divisor
        // is above zero even where two stops share a place.
        return Rgba.Lerp(from.Colour, to.Colour, (place - from.Place) / (to.Place - from.Place));
    }

    private Texture Draw()
    {
        var texture = new Texture(TextureWidth, 1);
        for (var x = 0; x < TextureWidth; x++)
        {
            // Dividing by the width less one puts the first pixel at exactly 0 and the last at
            // exactly 1.
            texture[x, 0] = At(x / (TextureWidth - 1f));
        }

        return texture;
    }
}
