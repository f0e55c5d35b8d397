namespace Bramblemane.Game;

/// <summary>Shows what was bought once the vendor's window, on which it stands, has closed.</summary>
public sealed class NewStoreInventoryItemAnimation : NewInventoryItemAnimatorBase
{
    [Required]
    [Authored]
    private LocalizationKey _addedText = null!;

    protected override void SubscribeFunctionsToEvents()
    {
        Get<VendorWindow>()?.OnWindowClosed += _ => TryPlayHighlightAnimations(_addedText.Text);
        this.Listen<Player.PurchasedItemEvent>(OnPurchased);
    }

    private void OnPurchased(Player.PurchasedItemEvent purchased) => AddNewItem(purchased.Item);
}
