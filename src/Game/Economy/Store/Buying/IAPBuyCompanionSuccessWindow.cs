namespace Bramblemane.Game;

/// <summary>Shows the picture of what was just bought.</summary>
public sealed class IAPBuyCompanionSuccessWindow : Window
{
    [Authored]
    [Required]
    private Image _itemView = null!;

    public void Setup(IAPItem item) => _itemView.LoadThumbnail(item);

    public override void Initialize() => CanCloseWithBackButton = true;
}
