using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>A soft shadow, written as its blur, how far down it falls and how dark it is: "26 10 45%".</summary>
public readonly record struct Shadow(float Blur, float Down, float Darkness) : IParsable<Shadow>
{
    /// <summary>How far it reaches beyond what casts it.</summary>
    public float Reach => Blur == 0 ? 0 : (Blur * 1.5f) + MathF.Abs(Down);

    public static Shadow Parse(string s, IFormatProvider? provider = null) =>
        TryParse(s, provider, out var shadow) ? shadow : throw new FormatException($"\"{s}\" is no shadow.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out Shadow result)
    {
        result = default;
        var parts = s?.Split(' ') ?? [];
        if (parts.Length != 3
            || !float.TryParse(parts[0], CultureInfo.InvariantCulture, out var blur)
            || !float.TryParse(parts[1], CultureInfo.InvariantCulture, out var down)
            || !float.TryParse(parts[2].TrimEnd('%'), CultureInfo.InvariantCulture, out var percent))
        {
            return false;
        }

        result = new Shadow(blur, down, percent / 100);
        return true;
    }
}
