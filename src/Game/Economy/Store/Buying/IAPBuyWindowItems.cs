/*
 * Takes the icon, rarity and preview from the consumable's asset, so the product passed to Setup
 * must be an IAPConsumable.
 */
namespace Bramblemane.Game;

/// <summary>Sells one item for gems.</summary>
public class IAPBuyWindowItems : IAPRenderImageBuyWindow
{
    protected AssetDBEntryAsset Asset => ((IAPConsumable)IapItem).Asset;

    protected override Sprite? GetCategoryIcon() => View.CategoryIcons.GetIcon(Asset.Category!);

    protected override void SetupRarity() => View.Rarity.SetupRarity(Asset.Rarity);

    protected override void SetupImage() => ShowItem(Asset);

    protected override void HardCurrencyPurchaseCompleted()
    {
        // The local inventory is updated before the event goes out, so listeners already find the
        // item there.
        UserManager.LocalUser.Items.UpdateItem(Asset, 1);
        EventManager<Player.PurchasedItemEvent>.Invoke(new(Asset, 1));
    }
}
