namespace Bramblemane.Game;

/// <summary>Shows what was bought once the vendor's window, on which it stands, has closed.</summary>
public sealed class NewStoreInventoryItemAnimation : NewInventoryItemAnimatorBase
{
    [Required]
    [Authored]
    private LocalizationKey _addedText = null!;

    /// <summary>What grows on the rider's head goes into no bag.</summary>
    [Required]
    [Authored]
    private Tag _hairTag = null!;

    protected override void SubscribeFunctionsToEvents()
    {
        Get<VendorWindow>()?.OnWindowClosed += _ => TryPlayHighlightAnimations(_addedText.Text);
        this.Listen<Player.PurchasedItemEvent>(OnPurchased);
    }

    private void OnPurchased(Player.PurchasedItemEvent purchased)
    {
        if (purchased.Item.Category?.Is(_hairTag) != true)
        {
            AddNewItem(purchased.Item);
        }
    }
}
