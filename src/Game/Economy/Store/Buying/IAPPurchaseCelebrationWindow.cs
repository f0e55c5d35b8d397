namespace Bramblemane.Game;

/// <summary>Tells how many gems or coins the player has just received. Of both, the coins are told.</summary>
public sealed class IAPPurchaseCelebrationWindow : Window
{
    [Authored]
    [Required]
    private Image _img = null!;

    [Authored]
    [Required]
    private Label _body = null!;

    [Authored]
    [Required]
    private LocalizationKey _hardCurrencyReceivedLocalization = null!;

    [Authored]
    [Required]
    private LocalizationKey _softCurrencyReceivedLocalization = null!;

    public void Setup(IAPItemBundle bundle)
    {
        _img.LoadThumbnail(bundle);
        _body.Text = bundle.CurrencySoft != 0
            ? _softCurrencyReceivedLocalization.Format(bundle.CurrencySoft)
            : _hardCurrencyReceivedLocalization.Format(bundle.CurrencyHard);
    }

    /// <summary>For gifts that are no products of the store.</summary>
    public void Setup(CatalogItem item)
    {
        var kind = item.Bundle?.BundledVirtualCurrencies?.ContainsKey(CurrencyCodes.Soft) == true ? "soft" : "hard";
        Setup(new IAPItemBundle(item, 0, CurrencyCodes.Hard, new() { ThumbnailPath = $"iap/currency_{kind}_small.png" }));
    }

    public override void Initialize() => CanCloseWithBackButton = true;

    public void OnClick() => Close();
}
