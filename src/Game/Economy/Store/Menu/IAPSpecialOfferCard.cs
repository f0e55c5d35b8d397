namespace Bramblemane.Game;

/// <summary>One item on the card of an offer.</summary>
[OnRectangle]
public sealed class IAPSpecialOfferCard : Component
{
    [Authored]
    [Required]
    private UIItemController _item = null!;

    /// <summary>One that is not is never filled.</summary>
    [Authored]
    public bool IsAvailable { get; private set; } = true;

    public void Setup(AssetDBEntryAsset asset, int itemCount) => _item.Setup(asset, itemCount);
}
