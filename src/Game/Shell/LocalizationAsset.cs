using System.Text.RegularExpressions;

namespace Bramblemane.Game;

/// <summary>Texts of one language. A language may be spread over any number of these, one for each subject.</summary>
public sealed partial class LocalizationAsset : DataAsset
{
    /// <summary>Two lower-case letters, as "en".</summary>
    [Required]
    public string LanguageCode = "";

    /// <summary>By the name of their <see cref="LocalizationEnum"/>; "{0}" and so on stand for what the game puts in.</summary>
    [Required]
    public Dictionary<string, string> Texts = [];

    /// <summary>Said in any one table of a language, it lets no English text go without its translation.</summary>
    public bool IsLanguageComplete;

    /// <summary>The English text of a key, or null when nobody has written one.</summary>
    public static string? FindEnglish(string key) => Assets.AllOf<LocalizationAsset>()
        .Where(table => table.LanguageCode == "en")
        .Select(table => table.Texts.GetValueOrDefault(key))
        .FirstOrDefault(text => text is not null);

    protected override void Check(ContentCheck check)
    {
        foreach (var (key, text) in Texts)
        {
            check.Require(Enum.IsDefined(typeof(LocalizationEnum), key), nameof(Texts), $"{key} has no English text");
            check.Require(text.Length > 0, nameof(Texts), $"{key} is empty");
            if (LanguageCode == "en")
            {
                RequireTranslations(check, key);
            }
            else if (FindEnglish(key) is { } english)
            {
                check.Require(MarksOf(text).SequenceEqual(MarksOf(english)), $"{nameof(Texts)}.{key}", "has other places to fill, links or pictures than in English");
            }
        }
    }

    private static void RequireTranslations(ContentCheck check, string key)
    {
        var tables = Assets.AllOf<LocalizationAsset>().ToArray();
        foreach (var language in tables.Where(table => table.IsLanguageComplete).Select(table => table.LanguageCode).Distinct())
        {
            check.Require(
                tables.Any(table => table.LanguageCode == language && table.Texts.ContainsKey(key)),
                $"{nameof(Texts)}.{key}",
                $"is missing in the language \"{language}\"");
        }
    }

    private static IEnumerable<string> MarksOf(string text) => Mark().Matches(text).Select(mark => mark.Value).Distinct().Order();

    [GeneratedRegex(@"\{\w+|<(link=|cdnimage )[^>]*>")]
    private static partial Regex Mark();
}
