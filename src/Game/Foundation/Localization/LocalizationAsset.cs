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
        var tables = Assets.AllOf<LocalizationAsset>().ToLookup(table => table.LanguageCode);
        var complete = tables.Where(language => language.Any(table => table.IsLanguageComplete)).ToArray();
        foreach (var (key, text) in Texts)
        {
            var field = $"texts.{key}";
            check.Require(Enum.IsDefined(typeof(LocalizationEnum), key), field, $"{key} has no English text");
            check.Require(text.Length > 0, field, $"{key} is empty");
            if (FindTable(tables[LanguageCode], key) is { } first && first != this)
            {
                check.Problem(field, $"is written a second time, first in {first.Source.File}");
            }

            if (LanguageCode == "en")
            {
                foreach (var language in complete.Where(language => FindTable(language, key) is null))
                {
                    check.Problem(field, $"is missing in the language \"{language.Key}\"");
                }
            }
            else if (FindTable(tables["en"], key) is { } english)
            {
                check.Require(MarksOf(text).SequenceEqual(MarksOf(english.Texts[key])), field, "has other places to fill, links or pictures than in English");
            }
        }
    }

    private static LocalizationAsset? FindTable(IEnumerable<LocalizationAsset> tables, string key) => tables.FirstOrDefault(table => table.Texts.ContainsKey(key));

    private static IEnumerable<string> MarksOf(string text) => Mark().Matches(text).Select(mark => mark.Value).Distinct().Order();

    [GeneratedRegex(@"\{\w+|<(link=|cdnimage )[^>]*>")]
    private static partial Regex Mark();
}
