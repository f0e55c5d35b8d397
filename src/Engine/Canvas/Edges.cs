using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>Room along four sides, written as one number for all, two for the sides and for top and bottom, or four from the left clockwise.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom) : IParsable<Edges>
{
    /// <summary>Both sides along an axis together.</summary>
    public float Along(int axis) => axis == 0 ? Left + Right : Top + Bottom;

    public float Before(int axis) => axis == 0 ? Left : Top;

    public static Edges Parse(string s, IFormatProvider? provider = null) =>
        TryParse(s, provider, out var edges) ? edges : throw new FormatException($"\"{s}\" are no edges.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out Edges result)
    {
        result = default;
        var parts = s?.Split(' ') ?? [];
        var numbers = new float[parts.Length];
        for (var index = 0; index < parts.Length; index++)
        {
            if (!float.TryParse(parts[index], CultureInfo.InvariantCulture, out numbers[index]))
            {
                return false;
            }
        }

        switch (numbers)
        {
            case [var all]:
                result = new Edges(all, all, all, all);
                return true;
            case [var sides, var ends]:
                result = new Edges(sides, ends, sides, ends);
                return true;
            case [var left, var top, var right, var bottom]:
                result = new Edges(left, top, right, bottom);
                return true;
            default:
                return false;
        }
    }
}
