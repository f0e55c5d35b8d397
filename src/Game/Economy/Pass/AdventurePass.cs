using System.Text.Json;

namespace Bramblemane.Game;

/// <summary>A season: levels that playing leads through, and what they bring.</summary>
public sealed partial class AdventurePass
{
    private readonly AdventurePassTitleData _record;
    private readonly Level[] _levels;

    /// <summary>A reward that the catalog lacks is an empty one.</summary>
    public AdventurePass(AdventurePassTitleData record, IReadOnlyList<CatalogItem> catalog)
    {
        _record = record;
        _levels = [.. record.PointsToLevelUpPerLevel.Select((points, index) => new Level(points, Reward(index, isFree: false), Reward(index, isFree: true)))];

        Bundle Reward(int index, bool isFree)
        {
            var id = AdventurePassTitleData.ToRewardBundleId(Id, index + 1, isFree);
            return GetBundleContent(GetBundle(catalog, id) ?? new CatalogItem { ItemId = id });
        }
    }

    public string Id => _record.Id;

    public string Title => LocalizationManager.Instance!.Get(_record.Title);

    public string Description => LocalizationManager.Instance!.Get(_record.Description);

    public long StartDateTicks => _record.StartDateTicks;

    public long EndDateTicks => _record.EndDateTicks;

    public long EndingPopupTicks => _record.EndingPopupDateTicks != 0 ? _record.EndingPopupDateTicks : EndDateTicks;

    public string MinimumAppVersion => _record.MinimumAppVersion;

    public int HardCurrencyPricePerLevel => _record.HardCurrencyPricePerLevel;

    /// <summary>A path on the content server.</summary>
    public string Thumbnail => _record.Thumbnail;

    public int NumLevels => _levels.Length;

    public Level LastLevel => _levels[^1];

    public static CatalogItem? GetBundle(IReadOnlyList<CatalogItem> catalog, string id) => catalog.FirstOrDefault(item => item.ItemId == id);

    public static Bundle GetBundleContent(CatalogItem catalogItem)
    {
        var items =
            from unit in (catalogItem.Bundle?.BundledItems ?? []).CountBy(id => id)
            let asset = Core.Require<AssetDBManager>().GetById(unit.Key)
            where asset is not null
            select new BundledItem(asset, unit.Value);
        var data = catalogItem.CustomData.Length == 0 ? null : JsonSerializer.Deserialize<AdventurePassTitleData.BundleCustomData>(catalogItem.CustomData);
        return new Bundle(catalogItem, Amount(CurrencyCodes.Hard), Amount(CurrencyCodes.Soft), data?.ChestLevel ?? 0, [.. items]);

        int Amount(string currency) => (int)(catalogItem.Bundle?.BundledVirtualCurrencies?.GetValueOrDefault(currency) ?? 0);
    }

    /// <summary>Levels count from 0.</summary>
    public Level GetLevel(int index) => _levels[index];

    /// <summary>What it takes to pass a level, and what that brings on each track.</summary>
    public sealed record Level(int PointsToNextLevel, Bundle Premium, Bundle Free)
    {
        public Bundle Reward(bool isFree) => isFree ? Free : Premium;
    }

    /// <summary>One reward. With a chest level above 0 it shows as a chest and keeps its contents a secret.</summary>
    public sealed record Bundle(CatalogItem CatalogItem, int Hard, int Soft, int ChestLevel, BundledItem[] Items)
    {
        public string Id => CatalogItem.ItemId;

        public bool IsEmptyBundle => Hard == 0 && Soft == 0 && Items.Length == 0;
    }

    /// <summary>An item of a reward and how many of it.</summary>
    public sealed record BundledItem(AssetDBEntryAsset Asset, int Count);
}
