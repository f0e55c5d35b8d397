namespace Bramblemane.Game;

/// <summary>Makes an item something to buy. The prices are those of the backend once its catalog is read.</summary>
public sealed class AssetDBShoppingComponent : AssetDBEntryComponent
{
    public int PriceHardCurrency;

    public int PriceSoftCurrency;

    public int PriceEventCurrency;

    public Tag? OverrideCategory;

    /// <summary>Further places where shops show it.</summary>
    public Tag[] OverrideCategories = [];

    /// <summary>Without this the item is sold to those who have none, and one at a time.</summary>
    public bool CanBuyMultiple;

    public Tag? Category => OverrideCategory ?? Owner.Category;

    public bool HasTag(Tag tag) => Category?.Is(tag) == true || OverrideCategories.Any(category => category.Is(tag));

    public void UpdatePrice(int soft, int hard, int eventCurrency) =>
        (PriceSoftCurrency, PriceHardCurrency, PriceEventCurrency) = (soft, hard, eventCurrency);
}
