namespace Bramblemane.Game;

/// <summary>
/// A reward whose items are written in content while the backend decides whether it exists and what money it holds.
/// </summary>
public interface IBackendReward
{
    int SoftCurrency { get; set; }

    int HardCurrency { get; set; }

    bool HasItems { get; }

    void ClearItems();
}

public static class BackendReward
{
    /// <summary>Takes the money from the catalog's bundle; a reward that the catalog does not know gives nothing at all.</summary>
    public static void Follow(this IBackendReward reward, string bundleId, IReadOnlyDictionary<string, CatalogItem> catalog)
    {
        if (catalog.TryGetValue(bundleId, out var record))
        {
            reward.SoftCurrency = record.AmountOf(CurrencyCodes.Soft);
            reward.HardCurrency = record.AmountOf(CurrencyCodes.Hard);
            return;
        }

        if (reward is { SoftCurrency: 0, HardCurrency: 0, HasItems: false })
        {
            return;
        }

        EngineLog.Warning($"The catalog has no reward {bundleId}: it will not be given.");
        reward.SoftCurrency = 0;
        reward.HardCurrency = 0;
        reward.ClearItems();
    }

    private static int AmountOf(this CatalogItem record, string currency) =>
        record.Bundle?.BundledVirtualCurrencies?.TryGetValue(currency, out var amount) == true ? (int)amount : 0;
}
