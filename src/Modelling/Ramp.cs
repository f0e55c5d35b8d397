using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Modelling;

/// <summary>
/// A number that may change with height: written ".03", or ".03 at .6 to .11 at .95" for one value below the first
/// height, another above the second, and an even change between them.
/// </summary>
public readonly record struct Ramp(float Low, float LowHeight, float High, float HighHeight) : IParsable<Ramp>
{
    public static implicit operator Ramp(float value) => new(value, 0, value, 1);

    public float At(float height) => Low == High ? Low : Soft.Mix(Low, High, Soft.Step(LowHeight, HighHeight, height));

    public static Ramp Parse(string s, IFormatProvider? provider) =>
        TryParse(s, provider, out var ramp) ? ramp : throw new FormatException($"\"{s}\" is no ramp.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out Ramp result)
    {
        result = default;
        var words = (s ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Span<float> numbers = stackalloc float[4];
        var count = 0;
        foreach (var word in words)
        {
            if (word is "at" or "to")
            {
                continue;
            }

            if (count == 4 || !float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[count++]))
            {
                return false;
            }
        }

        result = count == 1 ? numbers[0] : new Ramp(numbers[0], numbers[1], numbers[2], numbers[3]);
        return count is 1 or 4;
    }
}
