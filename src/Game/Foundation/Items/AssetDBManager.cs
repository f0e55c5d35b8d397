namespace Bramblemane.Game;

/// <summary>Finds items, and keeps their prices as the backend has them.</summary>
public sealed class AssetDBManager : Component, IChecksContent
{
    [Required]
    public AssetDBAsset Container = null!;

    /// <summary>Stands for no item in weighted rolls.</summary>
    [Required]
    public AssetDBEntryAsset NothingObject = null!;

    /// <summary>Stands for a near miss in weighted rolls.</summary>
    [Required]
    public AssetDBEntryAsset MissObject = null!;

    /// <summary>Stands for coins where coins are handed out as an item.</summary>
    [Required]
    public AssetDBEntryAsset SoftCurrencyObject = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    public enum SpecialCase
    {
        NotSpecial,
        Nothing,
        Miss,
    }

    public IReadOnlyList<AssetDBEntryAsset> Assets => Container.DB;

    /// <summary>Part of every start, once the server's time is known. After it answered false it can be run again.</summary>
    public void LoadBackendCatalogData(Action<bool> onComplete) => _backendManager.GetCatalog((success, catalog) =>
    {
        if (success)
        {
            FollowCatalog(catalog!, _timeManager.UtcNow());
        }

        onComplete(success);
    });

    public AssetDBEntryAsset? GetById(string id) => Container.GetById(id);

    public AssetDBEntryAsset[] GetManyByFilter(Func<AssetDBEntryAsset, bool>? predicate) => Container.GetManyByFilter(predicate);

    public AssetDBEntryAsset[] GetManyByFilter<T>(Func<AssetDBEntryAsset, T, bool>? predicate = null)
        where T : AssetDBEntryComponent => Container.GetManyByFilter(predicate);

    public SpecialCase IsSpecialCase(string id) =>
        id == NothingObject.Id ? SpecialCase.Nothing
        : id == MissObject.Id ? SpecialCase.Miss
        : SpecialCase.NotSpecial;

    public void CheckContent(Action<string, string> report)
    {
        if (MissObject is not null && MissObject == NothingObject)
        {
            report(nameof(MissObject), "is the item for nothing too, so no roll would ever be a miss");
        }
    }

    public string NothingObjectId() => NothingObject.Id;

    public string SoftCurrencyId() => SoftCurrencyObject.Id;

    /// <summary>Takes over the catalog's prices and takes out what is not released at <paramref name="now"/>.</summary>
    public void FollowCatalog(IReadOnlyList<CatalogItem> catalog, DateTime now)
    {
        foreach (var record in catalog)
        {
            if (record is { ItemClass: BackendManager.ItemClassAssetDBItem, VirtualCurrencyPrices: { } prices }
                && GetById(record.ItemId)?.GetComponent<AssetDBShoppingComponent>() is { } shopping)
            {
                shopping.UpdatePrice(
                    (int)prices.GetValueOrDefault(CurrencyCodes.Soft),
                    (int)prices.GetValueOrDefault(CurrencyCodes.Hard),
                    (int)prices.GetValueOrDefault(CurrencyCodes.Event));
            }
        }

        Container.RemoveUnreleased(now);
    }
}
