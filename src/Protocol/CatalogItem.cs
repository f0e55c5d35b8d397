namespace Bramblemane.Protocol;

/// <summary>Something the server can sell or give: an item with its prices, or a bundle of items and currencies.</summary>
public sealed record CatalogItem
{
    public string ItemId { get; init; } = "";

    public string ItemClass { get; init; } = "";

    public string DisplayName { get; init; } = "";

    public string Description { get; init; } = "";

    /// <summary>JSON text, or empty.</summary>
    public string CustomData { get; init; } = "";

    public IReadOnlyDictionary<string, uint>? VirtualCurrencyPrices { get; init; }

    public CatalogBundle? Bundle { get; init; }
}

/// <summary>What an owner of a bundle gets at once.</summary>
public sealed record CatalogBundle
{
    /// <summary>An id stands here once for every unit.</summary>
    public IReadOnlyList<string>? BundledItems { get; init; }

    public IReadOnlyDictionary<string, uint>? BundledVirtualCurrencies { get; init; }
}
