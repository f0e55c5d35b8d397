using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>
/// A value that changes while a sound lasts: "0 1 0.4 0" spreads the values evenly over it, "0 1@0.01 0@0.3" says at which
/// second each is reached.
/// </summary>
public readonly struct SoundCurve : IParsable<SoundCurve>
{
    private readonly float[]? _values;
    /// <summary>
    /// Null when no word named a second; At then spreads the values evenly over the length.
    /// </summary>
    private readonly float[]? _seconds;

    private SoundCurve(float[] values, float[]? seconds)
    {
        _values = values;
        _seconds = seconds;
    }

    public static implicit operator SoundCurve(float only) => new([only], null);

    public static SoundCurve Parse(string s, IFormatProvider? provider = null) =>
        TryParse(s, provider, out var curve) ? curve : throw new FormatException($"\"{s}\" is no curve.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out SoundCurve result)
    {
        // A failed parse leaves the default curve, which has no values and so reads as 1
        // everywhere.
        result = default;
        var words = (s ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var values = new float[words.Length];
        var seconds = new float[words.Length];
        var isTimed = false;
        for (var index = 0; index < words.Length; index++)
        {
            var parts = words[index].Split('@');
            if (parts.Length > 2
                || !float.TryParse(parts[0], CultureInfo.InvariantCulture, out values[index])
                || (parts.Length == 2 && !float.TryParse(parts[1], CultureInfo.InvariantCulture, out seconds[index])))
            {
                return false;
            }

            // One "@" makes the whole curve timed; words without it keep second 0.
            isTimed |= parts.Length == 2;
        }

        result = new SoundCurve(values, isTimed ? seconds : null);
        return words.Length > 0;
    }

    /// <summary>The value at a second of a sound that lasts <paramref name="length"/>.</summary>
    public float At(float second, float length)
    {
        if (_values is null || _values.Length == 0)
        {
            return 1;
        }

        if (_values.Length == 1)
        {
            return _values[0];
        }

        if (_seconds is null)
        {
            var place = Math.Clamp(length <= 0 ? 0 : second / length, 0, 1) * (_values.Length - 1);
            // At the very end place equals the last index, so the cap keeps index + 1 in range.
            // Halfway through "0 1 0.4 0", place is 1.5 and the result 0.7.
            var index = Math.Min((int)place, _values.Length - 2);
            return float.Lerp(_values[index], _values[index + 1], place - index);
        }

        // Finds the first point later than the asked second. Before the first point and after the
        // last, the nearest value holds. Passing equal seconds keeps the divisor below above zero.
        var next = 0;
        while (next < _seconds.Length && _seconds[next] <= second)
        {
            next++;
        }

        return next == 0 ? _values[0]
            : next == _seconds.Length ? _values[^1]
            : float.Lerp(_values[next - 1], _values[next], (second - _seconds[next - 1]) / (_seconds[next] - _seconds[next - 1]));
    }
}
