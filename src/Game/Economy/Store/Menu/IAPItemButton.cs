namespace Bramblemane.Game;

/// <summary>The card of an item in the store: its picture, its price or that it is owned, and whether it is new.</summary>
[OnRectangle]
public sealed class IAPItemButton : Component
{
    [Authored]
    [Required]
    private Image _thumbnailImage = null!;

    [Authored]
    [Required]
    private Label _nameText = null!;

    [Authored]
    [Required]
    private Label _priceText = null!;

    [Authored]
    [Required]
    private SceneObject _ownedCheckMark = null!;

    /// <summary>The price with its gem.</summary>
    [Authored]
    [Required]
    private SceneObject _priceTag = null!;

    [Authored]
    [Required]
    private UIItemRaritySpriteController _rarityController = null!;

    [Authored]
    [Required]
    private OffersIndicator _offersIndicator = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    private IAPConsumable? _iapItem;
    private Action? _onClick;

    public void Setup(IAPConsumable iapItem, Action onClick)
    {
        (_iapItem, _onClick) = (iapItem, onClick);
        _nameText.Text = iapItem.DisplayName;
        _priceText.Text = _iapManager.GetLocalizedPrice(iapItem);
        _rarityController.SetImageSpriteByRarity(iapItem.ItemRarityType);
        SetOwned(_iapManager.IsOwned(iapItem));
        UpdateOffersIndicator();
    }

    /// <summary>Also takes the picture anew: where a horse was sold, another one stands.</summary>
    public void SetOwned(bool isOwned)
    {
        _thumbnailImage.LoadThumbnail(_iapItem!);
        _ownedCheckMark.ActiveSelf = isOwned;
        _priceTag.ActiveSelf = !isOwned;
    }

    public bool HasThumbnailLoaded() => _thumbnailImage.Enabled;

    /// <summary>The copy of a card that a tutorial shows has no item, and stays as it is.</summary>
    public void UpdateOffersIndicator()
    {
        if (_iapItem is not null)
        {
            _offersIndicator.ShowNew(_iapManager.IsUnseen(_iapItem));
        }
    }

    public void OnClick()
    {
        _iapManager.SetSeen(_iapItem!);
        _onClick!();
    }

    protected override void OnEnable() => this.ListenWhileEnabled<IAP.IAPUpdateIndicatorEvent>(OnUpdateIndicator);

    private void OnUpdateIndicator(IAP.IAPUpdateIndicatorEvent raised) => UpdateOffersIndicator();
}
