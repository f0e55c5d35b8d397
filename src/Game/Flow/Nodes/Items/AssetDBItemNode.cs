/*
 * Answers price, name, id and tag questions about the item given in Item, which is read anew for
 * each output and raises a node error when null.
 */
namespace Bramblemane.Game;

/// <summary>What the catalog says of an item.</summary>
public sealed class AssetDBItemNode : FlowBaseNode
{
    public Input<AssetDBEntryAsset> Item;
    public Input<Tag>[] CompareTag = [];

    [Output]
    public int PriceSoft => GetShopping().PriceSoftCurrency;

    [Output]
    public int PriceHard => GetShopping().PriceHardCurrency;

    [Output]
    public string ItemName => GetItem().HumanName;

    [Output]
    public string Id => GetItem().Id;

    [Output]
    public bool HasAnyTag => GetItem().HasEitherTag(Tags);

    [Output]
    public bool HasAllTags => GetItem().HasTags(Tags);

    /// <summary>
    /// Inputs that read as null are dropped, so an unset entry plays no part in either tag check.
    /// </summary>
    private IEnumerable<Tag> Tags => CompareTag.Select(tag => tag.Read()).OfType<Tag>();

    private AssetDBEntryAsset GetItem() => Item.Read() ?? throw NodeError("Item is null");

    /// <summary>
    /// Only the two prices need this component; name, id and tags also work for an item without
    /// one.
    /// </summary>
    private AssetDBShoppingComponent GetShopping() =>
        GetItem().GetComponent<AssetDBShoppingComponent>() ?? throw NodeError("Item does not have a shopping component.");
}
