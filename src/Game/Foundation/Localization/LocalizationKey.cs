using System.Diagnostics.CodeAnalysis;

namespace Bramblemane.Game;

/// <summary>A text as content refers to it: by its key, in whatever language is spoken when it is read.</summary>
[WhenUnreadable("there is no text for \"{0}\"")]
public sealed class LocalizationKey(LocalizationEnum key = default) : IParsable<LocalizationKey>
{
    private string? _custom;

    public LocalizationEnum Key { get; } = key;

    public string Text => _custom ?? LocalizationManager.Instance?.Get(Key) ?? Key.ToString();

    public static LocalizationKey Parse(string s, IFormatProvider? provider) => new(Enum.Parse<LocalizationEnum>(s));

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out LocalizationKey result)
    {
        result = Enum.TryParse<LocalizationEnum>(s, out var key) && Enum.IsDefined(key) ? new LocalizationKey(key) : null;
        return result is not null;
    }

    /// <summary>The text with its placeholders filled; without arguments it stays as it is, placeholders and all.</summary>
    public string Format(params object?[]? replaces) =>
        replaces is { Length: > 0 } ? string.Format(LocalizationManager.Instance?.Culture, Text, replaces) : Text;

    /// <summary>From now on this reference shows <paramref name="value"/>, whatever the language.</summary>
    public void SetCustom(string? value) => _custom = value ?? "";

    public override string ToString() => Text;
}
