/*
 * Keeps one StoreData for each store and answers requests for its goods. GetStoreItems first
 * builds a list from the shelf and the raised flags, then, if the store has an id and there is a
 * connection, waits for the server's catalogue and builds it again. Every rebuild goes through
 * DetectStoreChange, which announces a changed set of goods. A changed flag rebuilds the stores
 * that depend on it, while a harmony level change discards the server's part, to be fetched at the
 * next request.
 */
namespace Bramblemane.Game;

/// <summary>Knows what each vendor sells today, from the shelf, the story's flags and the server, and what of it is new.</summary>
public sealed class VendorManager : Component, IInjectable
{
    private readonly Dictionary<StoreAsset, StoreData> _storeDatas = [];

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Authored]
    private StoreAsset[] _storeList = [];

    private VendorItemsController Seen => _userManager.LocalUser.VendorItemsController;

    public void OnBindComplete()
    {
        Array.ForEach(_storeList, store => _storeDatas[store] = new StoreData());
        this.Listen<StorageParameters.ChangedEvent>(OnStorageParameterChanged);
        this.Listen<Harmony.LevelChangedEvent>(OnHarmonyLevelChanged);
    }

    /// <summary>Answers at once unless the server has to be asked; without its answer the vendor sells what is on the shelf.</summary>
    public void GetStoreItems(StoreAsset store, Action<IReadOnlyList<AssetDBEntryAsset>> onComplete)
    {
        // A store missing from the authored list gets its entry at the first request.
        var data = _storeDatas.GetValueOrDefault(store) ?? (_storeDatas[store] = new StoreData());
        if (data.Items is null)
        {
            // Fills Items before anything else, so that each path below has a list to hand over
            // even if the server fails.
            DetectStoreChange(store, data);
        }

        if (store.StoreId.Length == 0 || !_backendManager.IsConnected || data.BackendItems is not null)
        {
            onComplete(data.Items!);
        }
        else if (data.FetchingBackendItems)
        {
            // Joins the request under way instead of sending a second one.
            StartRoutine(CoWaitForBackend(data, onComplete));
        }
        else
        {
            FetchBackendItems(store, data, onComplete);
        }
    }

    /// <summary>Does not wait for the server; <see cref="Vendors.StoreUpdated"/> tells when to ask again.</summary>
    public bool HasUnseenInStore(StoreAsset store)
    {
        if (!_userManager.LocalUser.IsLoaded)
        {
            return false;
        }

        // The callback is empty because only the side effects matter: the entry and its Items
        // exist on return, and a fetch may have been started.
        GetStoreItems(store, _ => { });
        return Seen.HasUnseenInList(_storeDatas[store].Items!);
    }

    public bool HasUnSeenInListWithTag(Tag tag, IEnumerable<AssetDBEntryAsset> items) => Seen.HasUnseenInList(items.Where(item => item.HasTag(tag)));

    public void AddWholeStoreAsSeen(StoreAsset store)
    {
        if (!_storeDatas.TryGetValue(store, out var data))
        {
            Log.E("store", store, "isn't added to VendorManager");
            return;
        }

        data.Items?.ForEach(Seen.AddSeenItem);
    }

    private static IEnumerator<Wait?> CoWaitForBackend(StoreData data, Action<IReadOnlyList<AssetDBEntryAsset>> onComplete)
    {
        // A harmony level change clears this flag as well, so a waiting caller may get the list as
        // it stood before the server answered.
        yield return Wait.While(() => data.FetchingBackendItems);
        onComplete(data.Items!);
    }

    private void FetchBackendItems(StoreAsset store, StoreData data, Action<IReadOnlyList<AssetDBEntryAsset>> onComplete)
    {
        // Numbers the request so that a late answer can be told apart: a read sent as 1 is stale
        // once a level change has raised LatestRead to 2.
        var read = ++data.LatestRead;
        data.FetchingBackendItems = true;
        _backendManager.GetCatalogStore(store.StoreId, (success, offers) =>
        {
            if (IsDestroyed)
            {
                return;
            }

            if (read == data.LatestRead)
            {
                data.FetchingBackendItems = false;
                // A failure leaves null, so the next request asks the server again, whereas an
                // empty answer counts as an answer. OfType drops ids for which no item is found.
                data.BackendItems = success ? [.. offers!.Select(offer => _assetDBManager.GetById(offer.ItemId)).OfType<AssetDBEntryAsset>()] : null;
                DetectStoreChange(store, data);
            }
            else
            {
                // It is the shelf of the level before.
                _backendManager.RemoveStoreCache(store.StoreId);
            }

            onComplete(data.Items!);
        });
    }

    private List<AssetDBEntryAsset> CalculateStoreItems(StoreAsset store, StoreData data)
    {
        // A group without a condition is left out, not treated as unlocked.
        var unlocked = store.LocalConditionals
            .Where(group => group.Condition is not null && _storageParametersManager.GetValueOrDefault(group.Condition))
            .SelectMany(group => group.Items);
        // An item offered by several sources appears once: shelf A, B with unlocked B, C and
        // server C, D gives A, B, C, D.
        return [.. store.LocalItems.Concat(unlocked).Concat(data.BackendItems ?? []).Distinct()];
    }

    private void DetectStoreChange(StoreAsset store, StoreData data)
    {
        var before = data.Items;
        data.Items = CalculateStoreItems(store, data);
        // With no earlier list the comparison yields null, which is not true, so the first
        // calculation is announced too. Sets are compared, so a mere change of order is not.
        if (before?.ToHashSet().SetEquals(data.Items) != true)
        {
            EventManager<Vendors.StoreUpdated>.Invoke(new(store));
        }
    }

    private void OnStorageParameterChanged(StorageParameters.ChangedEvent changed)
    {
        // Works on a copy, because a listener to StoreUpdated may ask for a store that has no
        // entry yet, and adding it would break the loop.
        foreach (var (store, data) in _storeDatas.ToArray())
        {
            if (store.LocalConditionals.Any(group => group.Condition == changed.StorageParameter))
            {
                DetectStoreChange(store, data);
            }
        }
    }

    /// <summary>
    /// Items stays as it is, so the old goods remain listed until a flag change or the next server
    /// answer rebuilds them. Raising LatestRead makes answers still on their way stale, and
    /// clearing the fetching flag lets a new request start at once.
    /// </summary>
    private void OnHarmonyLevelChanged(Harmony.LevelChangedEvent changed)
    {
        foreach (var (store, data) in _storeDatas)
        {
            data.BackendItems = null;
            data.FetchingBackendItems = false;
            data.LatestRead++;
            _backendManager.RemoveStoreCache(store.StoreId);
        }
    }

    private sealed class StoreData
    {
        /// <summary>Null until somebody asks.</summary>
        public List<AssetDBEntryAsset>? Items { get; set; }

        /// <summary>Null until the server has answered.</summary>
        public List<AssetDBEntryAsset>? BackendItems { get; set; }

        public bool FetchingBackendItems { get; set; }

        /// <summary>Answers to earlier reads are dropped.</summary>
        public int LatestRead { get; set; }
    }
}
