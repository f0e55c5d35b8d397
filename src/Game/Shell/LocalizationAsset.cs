namespace Bramblemane.Game;

/// <summary>Texts of one language. A language may be spread over any number of these, one for each subject.</summary>
public sealed class LocalizationAsset : DataAsset
{
    /// <summary>Two lower-case letters, as "en".</summary>
    [Required]
    public string LanguageCode = "";

    /// <summary>By the name of their <see cref="LocalizationEnum"/>; "{0}" and so on stand for what the game puts in.</summary>
    [Required]
    public Dictionary<string, string> Texts = [];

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
        }
    }
}
