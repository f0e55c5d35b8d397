namespace Bramblemane.Game;

/// <summary>Stands where a payment service would: it says what the player has in pocket money, and asks whether to spend it.</summary>
public sealed class PurchaseDeskWindow : Window
{
    [Authored]
    [Required]
    private Label _product = null!;

    [Authored]
    [Required]
    private Label _price = null!;

    /// <summary>The player's pocket money.</summary>
    [Authored]
    [Required]
    private Label _left = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    public bool Confirmed { get; private set; }

    public void Setup(IAPItem item)
    {
        _product.Text = item.DisplayName;
        _price.Text = _iapManager.GetLocalizedPrice(item);
        _backendManager.GetPocketMoney(ShowPocketMoney);
    }

    public override void Initialize() => CanCloseWithBackButton = true;

    public void Confirm()
    {
        Confirmed = true;
        Close();
    }

    private void ShowPocketMoney(int? cents)
    {
        if (cents is { } left && !HasClosed)
        {
            _left.Text = _iapManager.FormatMoney(left);
        }
    }
}
