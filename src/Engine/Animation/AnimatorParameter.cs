using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Engine;

public enum AnimatorParameterKind
{
    Float,
    Int,
    Bool,

    /// <summary>True until a change of state has used it up.</summary>
    Trigger,
}

/// <summary>A number that code writes and states react to; in content its kind and, if it is not 0, its first value: "float 0.5".</summary>
public readonly record struct AnimatorParameter(AnimatorParameterKind Kind, float Start) : IParsable<AnimatorParameter>
{
    public static AnimatorParameter Parse(string s, IFormatProvider? provider) =>
        TryParse(s, provider, out var parameter) ? parameter : throw new FormatException($"\"{s}\" is no animator parameter.");

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out AnimatorParameter result)
    {
        result = default;
        var words = (s ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length is 0 or > 2 || !Enum.TryParse<AnimatorParameterKind>(words[0], ignoreCase: true, out var kind))
        {
            return false;
        }

        var start = 0f;
        if (words.Length == 2 && !float.TryParse(words[1], CultureInfo.InvariantCulture, out start))
        {
            if (!bool.TryParse(words[1], out var isOn))
            {
                return false;
            }

            start = isOn ? 1 : 0;
        }

        result = new AnimatorParameter(kind, start);
        return true;
    }
}
