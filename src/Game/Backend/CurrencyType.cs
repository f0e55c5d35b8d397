namespace Bramblemane.Game;

/// <summary>Coins, gems and what an event pays with.</summary>
public enum CurrencyType
{
    None,
    Soft,
    Hard,
    Event,
}
