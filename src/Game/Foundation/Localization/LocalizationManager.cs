using System.Globalization;

namespace Bramblemane.Game;

/// <summary>Keeps the language the player chose, or else the device's, and gives its texts.</summary>
[CreationOrder(-990)]
public sealed class LocalizationManager : Component, IInjectable
{
    private const string Preference = "user_language_code";
    private const string Fallback = "en";

    private string[] _texts = [];

    /// <summary>For texts held by data assets; everybody else injects the manager.</summary>
    public static LocalizationManager? Instance { get; private set; }

    /// <summary>The language of the texts shown now, which is not the chosen one when that has no texts.</summary>
    public string LanguageCode { get; private set; } = "";

    /// <summary>How dates, numbers and prices are written in that language. Our Arabic has the digits of this page, as in the Emirates.</summary>
    public CultureInfo Culture => CultureInfo.GetCultureInfo(IsArabic ? "ar-AE" : LanguageCode);

    public bool HasUserLanguageCode => Preferences.Has(Preference);

    /// <summary>Empty until the player has chosen a language.</summary>
    public string UserLanguageCode
    {
        get => Preferences.GetText(Preference);
        set
        {
            Preferences.Set(Preference, value);
            Preferences.Flush();
        }
    }

    public bool IsRightToLeftLanguage => IsArabic;

    public bool IsArabic => LanguageCode == "ar";

    public void OnBindComplete()
    {
        Instance = this;
        TextSource.Find = key => Enum.TryParse<LocalizationEnum>(key, out var known) ? Get(known) : null;
        Load();
    }

    public string Get(LocalizationEnum key) => (uint)key < _texts.Length ? _texts[(int)key] : key.ToString();

    /// <summary>A name that is no key gives the text of <see cref="LocalizationEnum.APP_DEFAULT"/>.</summary>
    public string Get(string key) => Get(Enum.TryParse<LocalizationEnum>(key, out var known) ? known : default);

    public string Get(LocalizationEnum key, params object?[] replaces) =>
        string.Format(Culture, Get(key), replaces);

    /// <summary>Choosing the chosen language again changes nothing.</summary>
    public void ChangeLanguage(string languageCode)
    {
        if (languageCode == UserLanguageCode)
        {
            return;
        }

        UserLanguageCode = languageCode;
        _texts = [];
        Load();
        TextSource.AnnounceChange();
        foreach (var translator in SceneLoader.FindAll<TextTranslator>(inactiveToo: true))
        {
            translator.Refresh();
        }

        EventManager<Localization.ChangedEvent>.Invoke(new Localization.ChangedEvent(languageCode));
    }

    protected override void OnDestroy() => Instance = null;

    private void Load()
    {
        if (_texts.Length > 0)
        {
            return;
        }

        var tables = Assets.AllOf<LocalizationAsset>().ToLookup(table => table.LanguageCode);
        LanguageCode = new[] { UserLanguageCode, NativeLocale.GetLanguage() }.FirstOrDefault(tables.Contains) ?? Fallback;
        Reading.IsFromRight = IsRightToLeftLanguage;
        _texts = Enum.GetNames<LocalizationEnum>();

        // A text that nobody has translated yet is better read in English than not at all.
        foreach (var (key, text) in tables[Fallback].Concat(tables[LanguageCode]).SelectMany(table => table.Texts))
        {
            if (Enum.TryParse<LocalizationEnum>(key, out var known))
            {
                _texts[(int)known] = text;
            }
        }
    }
}
