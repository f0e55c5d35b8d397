namespace Bramblemane.Game;

/// <summary>How hard a breed is to befriend, among those of its species.</summary>
public enum SpeciesTier
{
    Undefined,
    Tier1,
    Tier2,
    Tier3,
    Tier4,
}
