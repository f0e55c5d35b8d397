using System.Text.Json;

namespace Bramblemane.Protocol;

/// <summary>One offer of a store; its prices and data stand above those of the catalog item of the same id.</summary>
public sealed record StoreItem
{
    public string ItemId { get; init; } = "";

    public IReadOnlyDictionary<string, uint>? VirtualCurrencyPrices { get; init; }

    public JsonElement? CustomData { get; init; }
}
