/*
 * Turns text into a number that varies over a movement: a smooth path through the listed values
 * plus a cosine swing. TryParse sorts the words into values, wave, times and early; At finds the
 * two values around a moment, takes a slope at each from its neighbours and blends them with a
 * cubic. A curve does not change once made, so Zero and One can be shared.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Modelling;

/// <summary>
/// A number that changes over a movement. "4" stays, "0 10 0 -5" passes evenly through its values,
/// "-6 wave 3 x2 at .3" swings by 3 around -6, twice a round and .3 of a swing early.
/// </summary>
public sealed class Curve : IParsable<Curve>
{
    private readonly float[] _values;
    private readonly float _wave;
    private readonly float _times = 1;
    private readonly float _early;

    private Curve(float[] values, float wave, float times, float early)
    {
        _values = values;
        _wave = wave;
        _times = times;
        _early = early;
    }

    public static Curve Zero { get; } = new([0], 0, 1, 0);

    public static Curve One { get; } = new([1], 0, 1, 0);

    public static Curve Parse(string s, IFormatProvider? provider) =>
        TryParse(s, provider, out var curve) ? curve : throw new FormatException($"\"{s}\" is no curve.");

    /// <summary>
    /// Needs at least one value to swing around, so "wave 3" alone is refused, as is null or empty
    /// text. The provider is ignored.
    /// </summary>
    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out Curve result)
    {
        var values = new List<float>();
        float wave = 0, times = 1, early = 0;
        var words = (s ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        result = null;
        for (var index = 0; index < words.Length; index++)
        {
            var word = words[index];
            // The keyword takes the next word with it. Without a number there, it falls through
            // and is refused.
            if (word is "wave" or "at" && ++index < words.Length && TryRead(words[index], out var number))
            {
                _ = word == "wave" ? wave = number : early = number;
            }
            else if (word[0] == 'x' && TryRead(word[1..], out number))
            {
                times = number;
            }
            else if (TryRead(word, out number))
            {
                values.Add(number);
            }
            else
            {
                return false;
            }
        }

        result = new Curve([.. values], wave, times, early);
        return values.Count > 0;
    }

    /// <param name="share">How much of the movement is over, from 0 to 1.</param>
    /// <param name="isLoop">Whether the last value passes into the first.</param>
    public float At(float share, bool isLoop)
    {
        // With x2 at .3 the swing peaks at share 0.35, where 2 * 0.35 + 0.3 is a whole turn. In a
        // loop, only whole times join without a jump.
        var swing = _wave == 0 ? 0 : _wave * MathF.Cos(MathF.Tau * ((_times * share) + _early));
        if (_values.Length == 1)
        {
            return _values[0] + swing;
        }

        // Four values make four stretches in a loop, the last leading back to the first, and three
        // otherwise.
        var count = isLoop ? _values.Length : _values.Length - 1;
        var position = (isLoop ? share - MathF.Floor(share) : Soft.Clamp01(share)) * count;
        // At share 1 outside a loop the position equals count; staying on the last stretch lets
        // the curve end on its last value.
        var index = Math.Min((int)position, count - 1);
        var (before, from, to, after) = (Value(index - 1), Value(index), Value(index + 1), Value(index + 2));
        return swing + Pass(from, to, Slope(from - before, to - from), Slope(to - from, after - to), position - index);

        // Beyond the ends a value repeats, so a curve that does not loop starts and ends level.
        float Value(int at) => _values[isLoop
            ? (at + _values.Length) % _values.Length
            : Math.Clamp(at, 0, _values.Length - 1)];
    }

    /// <summary>Level at every turning point, so that a value is never overshot: a foot that comes down stays down.</summary>
    private static float Slope(float before, float after) =>
        before * after <= 0 ? 0 : 2 * before * after / (before + after);

    /// <summary>
    /// Slopes are in units per stretch, not per movement.
    /// </summary>
    private static float Pass(float from, float to, float fromSlope, float toSlope, float share)
    {
        var rest = 1 - share;
        var eased = share * share * (3 - (2 * share));
        return Soft.Mix(from, to, eased) + (fromSlope * share * rest * rest) - (toSlope * share * share * rest);
    }

    private static bool TryRead(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}
