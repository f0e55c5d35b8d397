namespace Bramblemane.Game;

/// <summary>Describes the items that another node cares about; whatever is left out fits every item.</summary>
public sealed class ItemFilterNode : FlowBaseNode
{
    public Input<AssetDBEntryAsset> Item;
    public Input<Tag> Category;
    public Input<Tag> Tag;
    public ItemRarityType Rarity;

    public bool RunFilter(AssetDBEntryAsset? asset)
    {
        if (asset is null)
        {
            throw NodeError("Asset supplied to filter was NULL");
        }

        return (Item.Read() is not { } item || item == asset)
            && (Category.Read() is not { } category || asset.Category?.Is(category) == true)
            && (Tag.Read() is not { } tag || asset.HasTag(tag))
            && (Rarity == ItemRarityType.Undefined || Rarity == asset.Rarity);
    }
}
