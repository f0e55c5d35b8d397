/*
 * Looks up prices and custom data in the store entry first and in the catalog item second; the two
 * flags can shut out either source.
 */
using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>A catalog item together with its entry in a store, whose prices and data stand above the catalog's.</summary>
public readonly record struct StoreOrCatalogItem(CatalogItem? CatalogItem, StoreItem? StoreItem)
{
    public IAPItem.CustomData GetCustomData(bool useCatalogItem = true, bool useStoreItem = true)
    {
        // The store's data replaces the catalog's as a whole, and nothing is merged: if the store
        // gives only a Value, LayoutId is 0 even where the catalog says 3.
        var text = useStoreItem && StoreItem?.CustomData is { ValueKind: JsonValueKind.Object } own ? own.GetRawText()
            : useCatalogItem ? CatalogItem?.CustomData
            : null;
        return string.IsNullOrEmpty(text) ? new() : JsonSerializer.Deserialize<IAPItem.CustomData>(text, JsonSerializerOptions.Web)!;
    }

    public bool TryGetVirtualCurrencyPrice(string code, out uint price, bool useCatalogItem = true, bool useStoreItem = true)
    {
        // A null may skip both lookups, so the price needs a value first. A price of 0 in the
        // store counts as found, and the catalog is then not asked.
        price = 0;
        return (useStoreItem && StoreItem?.VirtualCurrencyPrices?.TryGetValue(code, out price) == true)
            || (useCatalogItem && CatalogItem?.VirtualCurrencyPrices?.TryGetValue(code, out price) == true);
    }

    public uint GetVirtualCurrencyPrice(string code, uint defaultPrice = 0, bool useCatalogItem = true, bool useStoreItem = true) =>
        TryGetVirtualCurrencyPrice(code, out var price, useCatalogItem, useStoreItem) ? price : defaultPrice;

    public IEnumerable<string> GetUniqueItems() => (CatalogItem?.Bundle?.BundledItems ?? []).Distinct();
}
