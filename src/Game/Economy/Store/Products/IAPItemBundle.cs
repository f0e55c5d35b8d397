namespace Bramblemane.Game;

/// <summary>A product that hands over currencies and items at once.</summary>
public class IAPItemBundle(CatalogItem catalogItem, uint price, string currencyCode, IAPItem.CustomData data, Harmony? harmony = null)
    : IAPItem(catalogItem.ItemId, catalogItem.DisplayName, catalogItem.Description, price, currencyCode, data, harmony)
{
    private const int DaysAsNew = 7;

    private IAPItemTag _defaultTag;

    public uint CurrencySoft => Amount(CurrencyCodes.Soft);

    public uint CurrencyHard => Amount(CurrencyCodes.Hard);

    public uint CurrencyEvent => Amount(CurrencyCodes.Event);

    /// <summary>Counts by item id, in the order of the bundle.</summary>
    public IReadOnlyDictionary<string, int> Items { get; } =
        new OrderedDictionary<string, int>((catalogItem.Bundle?.BundledItems ?? []).CountBy(id => id));

    public IAPItemTag Tag { get; private set; }

    /// <summary>The price in the player's own money; empty when nobody has told it.</summary>
    public string LocalizedPrice { get; private set; } = "";

    /// <summary>None for a product without a bundle.</summary>
    public CatalogItem? CatalogItem { get; } = catalogItem.Bundle is null ? null : catalogItem;

    public void SetLocalizedPrice(string text) => LocalizedPrice = text;

    /// <summary>The tag shows unless the product's times have something more urgent to say.</summary>
    public void SetTag(IAPItemTag tag, long serverTimeTicks)
    {
        _defaultTag = tag;
        UpdateTag(serverTimeTicks);
    }

    public void UpdateTag(long serverTimeTicks) => Tag =
        HasTimeFrame ? IAPItemTag.LimitedTime
        : StartTimeTicks > 0 && new TimeSpan(serverTimeTicks - StartTimeTicks).Days < DaysAsNew ? IAPItemTag.New
        : _defaultTag;

    private uint Amount(string currency) => CatalogItem?.Bundle?.BundledVirtualCurrencies?.GetValueOrDefault(currency) ?? 0;
}
