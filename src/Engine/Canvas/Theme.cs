using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Engine;

/// <summary>The names by which the rest of the content calls colours and lengths, so that the look is changed in one place.</summary>
public sealed class Theme : DataAsset, IReadsContent
{
    static Theme() => RunStatics.Register(() => Current = null);

    /// <summary>The style of labels that name none.</summary>
    public TextStyle? Text;

    public Dictionary<string, Rgba> Colors = [];

    public Dictionary<string, float> Lengths = [];

    public static Theme? Current { get; private set; }

    public void ReadContent(ContentNode node, ContentReader reader)
    {
        reader.FillFields(this, node);
        Current = this;
    }
}

/// <summary>A number of units, or the theme's name for it.</summary>
public readonly record struct Length(float Units) : IParsable<Length>
{
    public static implicit operator float(Length length) => length.Units;

    public static implicit operator Length(float units) => new(units);

    public static Length Parse(string s, IFormatProvider? provider = null) =>
        TryParse(s, provider, out var length) ? length : throw new FormatException($"\"{s}\" is no length.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out Length result)
    {
        if (s is null || Theme.Current?.Lengths.TryGetValue(s, out var units) != true)
        {
            var isNumber = float.TryParse(s, CultureInfo.InvariantCulture, out units);
            result = units;
            return isNumber;
        }

        result = units;
        return true;
    }
}
