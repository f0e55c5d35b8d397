namespace Bramblemane.Game;

/// <summary>The age from which a player decides alone what may be recorded of them.</summary>
public sealed class LegalAgeAsset : DataAsset
{
    /// <summary>Where no country says otherwise.</summary>
    [Required]
    public int LegalAge;

    /// <summary>By country, two lower-case letters each.</summary>
    [Authored]
    private Dictionary<string, int> _countrySpecificLegalAge = [];

    public int CountrySpecificLegalAge(string? countryCode) =>
        _countrySpecificLegalAge.GetValueOrDefault((countryCode ?? "").ToLowerInvariant(), LegalAge);

    protected override void Check(ContentCheck check)
    {
        foreach (var country in _countrySpecificLegalAge.Keys)
        {
            check.Require(country.Length == 2 && country.All(char.IsAsciiLetterLower), "countrySpecificLegalAge", $"{country} is no country");
        }
    }
}
