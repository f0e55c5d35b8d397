/*
 * Wraps an asset as a product priced in gems, with its name, description and rarity taken from the
 * asset.
 */
namespace Bramblemane.Game;

/// <summary>An item that the store sells for gems.</summary>
public sealed class IAPConsumable : IAPItem
{
    /// <summary>
    /// The empty texts do not matter, because DisplayName and Description are overridden below. An
    /// asset without the shopping component is only logged: the product is still made, and
    /// CanBuyMultiple is false for it.
    /// </summary>
    public IAPConsumable(AssetDBEntryAsset asset, uint price, CustomData data, Harmony? harmony)
        : base(asset.Id, "", "", price, CurrencyCodes.Hard, data, harmony)
    {
        Asset = asset;
        if (asset.GetComponent<AssetDBShoppingComponent>() is null)
        {
            Log.OE(asset, "Missing AssetDBShoppingComponent on", asset.Name);
        }
    }

    public AssetDBEntryAsset Asset { get; }

    public override string DisplayName => Asset.HumanName;

    public override string Description => Asset.HumanDescription;

    public bool CanBuyMultiple => Asset.GetComponent<AssetDBShoppingComponent>() is { CanBuyMultiple: true };

    public ItemRarityType ItemRarityType => Asset.Rarity;
}
