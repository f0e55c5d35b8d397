/*
 * Shows one sum of money with its picture, taken from the item's bundled currencies. Setup looks
 * for coins first and for gems second, and hands the first it finds to Show, which fills the label
 * and the image. The player ends it with OnClick or the back button.
 */
namespace Bramblemane.Game;

/// <summary>Tells how many gems or coins the player has just received.</summary>
public sealed class IAPPurchaseCelebrationWindow : Window
{
    [Required]
    [Authored]
    private Image _img = null!;

    [Required]
    [Authored]
    private Label _body = null!;

    [Required]
    [Authored]
    private LocalizationKey _hardCurrencyReceivedLocalization = null!;

    [Required]
    [Authored]
    private LocalizationKey _softCurrencyReceivedLocalization = null!;

    [Required]
    [Authored]
    private Sprite _hardCurrencyPicture = null!;

    [Required]
    [Authored]
    private Sprite _softCurrencyPicture = null!;

    /// <summary>Of a bundle with both, the coins are told.</summary>
    public void Setup(CatalogItem item)
    {
        // Hidden until Show has a picture for it: an item without a bundle, or with neither
        // currency, leaves it hidden and the text untouched.
        _img.Enabled = false;
        var money = item.Bundle?.BundledVirtualCurrencies;
        if (money?.TryGetValue(CurrencyCodes.Soft, out var coins) == true)
        {
            Show(_softCurrencyReceivedLocalization.Format(coins), _softCurrencyPicture);
        }
        else if (money?.TryGetValue(CurrencyCodes.Hard, out var gems) == true)
        {
            Show(_hardCurrencyReceivedLocalization.Format(gems), _hardCurrencyPicture);
        }
    }

    public override void Initialize() => CanCloseWithBackButton = true;

    public void OnClick() => Close();

    private void Show(string text, Sprite picture)
    {
        _body.Text = text;
        _img.Sprite = picture;
        _img.Enabled = true;
    }
}
