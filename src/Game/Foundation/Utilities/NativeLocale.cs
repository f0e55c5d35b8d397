/*
 * Takes the language from the current UI culture and the country from the current culture, two
 * separate settings, with constants to fall back on.
 */
using System.Globalization;

namespace Bramblemane.Game;

/// <summary>What the device says about its user's language and country.</summary>
public static class NativeLocale
{
    public const string DefaultLanguageShort = "en";

    public const string DefaultLanguageFull = "en-US";

    public const string DefaultCountryCode = "en";

    public static string DefaultLanguage(bool returnFull) => returnFull ? DefaultLanguageFull : DefaultLanguageShort;

    /// <summary>Two lower-case letters, or all that the language's code has.</summary>
    public static string GetLanguage(bool returnFullLanguage = false)
    {
        var culture = CultureInfo.CurrentUICulture;
        // The invariant culture reports "iv" as its language, so it must be caught before the code
        // is read.
        if (culture.Equals(CultureInfo.InvariantCulture))
        {
            return DefaultLanguage(returnFullLanguage);
        }

        var language = culture.TwoLetterISOLanguageName.ToLowerInvariant();
        // A language without a two-letter code reports three letters, such as "fil", so the short
        // form is cut to length.
        return returnFullLanguage ? language : language[..2];
    }

    /// <summary>Two lower-case letters.</summary>
    public static string GetCountryCode()
    {
        var culture = CultureInfo.CurrentCulture;
        // RegionInfo throws for a neutral culture such as "en", which names no country; "de-AT"
        // gives "at".
        return culture.IsNeutralCulture || culture.Equals(CultureInfo.InvariantCulture)
            ? DefaultCountryCode
            : new RegionInfo(culture.Name).TwoLetterISORegionName[..2].ToLowerInvariant();
    }
}
