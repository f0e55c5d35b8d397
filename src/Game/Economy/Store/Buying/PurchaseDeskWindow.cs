namespace Bramblemane.Game;

/// <summary>Stands where a payment service would: it says that no real money is taken, and asks whether to hand the product over.</summary>
public sealed class PurchaseDeskWindow : Window
{
    [Authored]
    [Required]
    private Label _product = null!;

    [Authored]
    [Required]
    private Label _price = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    public bool Confirmed { get; private set; }

    public void Setup(IAPItem item)
    {
        _product.Text = item.DisplayName;
        _price.Text = _iapManager.GetLocalizedPrice(item);
    }

    public override void Initialize() => CanCloseWithBackButton = true;

    public void Confirm()
    {
        Confirmed = true;
        Close();
    }
}
