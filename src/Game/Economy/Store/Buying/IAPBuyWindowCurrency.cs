/*
 * Describes a currency pack by its amount and, after a purchase with gems, adds the coins to the
 * local balance.
 */
namespace Bramblemane.Game;

/// <summary>Sells gems for real money, or coins for gems.</summary>
public sealed class IAPBuyWindowCurrency : IAPSpriteImageBuyWindow
{
    /// <summary>The word after the amount.</summary>
    [Authored]
    [Required]
    private LocalizationKey _hardCurrency = null!;

    [Authored]
    [Required]
    private LocalizationKey _softCurrency = null!;

    private IAPItemBundle Pack => (IAPItemBundle)IapItem;

    protected override void SetupBody()
    {
        // Gems take precedence: a pack with a non-zero CurrencyHard is described by that amount
        // alone, and coins are named only when it is zero.
        var amount = Pack.CurrencyHard != 0 ? $"{Pack.CurrencyHard} {_hardCurrency}" : $"{Pack.CurrencySoft} {_softCurrency}";
        View.Description.Text = $"{amount}\n\n{Pack.Description}";
    }

    protected override void HardCurrencyPurchaseCompleted()
    {
        var currency = UserManager.LocalUser.Currency;
        currency.UpdateSoft(currency.Soft + (int)Pack.CurrencySoft);
    }
}
