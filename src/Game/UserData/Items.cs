using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>How many of which item the player owns, and what the server has not heard of yet.</summary>
public sealed class ItemsModel
{
    public List<Entry> Items = [];

    /// <summary>Gains and uses that the server has not accepted, one entry for each item.</summary>
    public List<Entry> ToSend = [];

    /// <summary>The part of <see cref="ToSend"/> that is on its way, under the number that keeps it from counting twice.</summary>
    public List<Entry> Sending = [];
    public string SendingNumber = "";

    /// <summary>The server has what was sent.</summary>
    internal void SettleSent()
    {
        foreach (var sent in Sending)
        {
            Add(ToSend, sent.Id, -sent.Count);
        }

        ToSend.RemoveAll(entry => entry.Count == 0);
        Sending = [];
        SendingNumber = "";
    }

    internal static void Add(List<Entry> entries, string id, int count)
    {
        if (entries.Find(entry => entry.Id == id) is { } known)
        {
            known.Count += count;
        }
        else
        {
            entries.Add(new Entry { Id = id, Count = count });
        }
    }

    public sealed class Entry
    {
        public string Id = "";
        public int Count;
    }
}

/// <summary>Which items the player has come across, and which of them still shine as new.</summary>
public sealed class ItemsFileObjectModel
{
    /// <summary>Lists of an older form, moved into the dictionary when they are read.</summary>
    public List<string> SeenItems = [];
    public List<string> NewSeenItems = [];
    public ItemStatusDictionary ItemStatusDictionary = [];
}

public sealed class ItemStatusDictionary : SerializableDictionary<string, ItemStatus>;

/// <summary>Odd values mean seen.</summary>
public enum ItemStatus
{
    NotSeen,
    Seen,
    New,
    NewSeen,
}

public class ItemsView
{
    [Inject]
    private AssetDBManager _assetManager = null!;

    protected ItemsView(ItemsModel model, ItemsFileObjectModel modelFile)
    {
        this.Inject();
        Model = model;
        ModelFile = modelFile;
        model.Items.RemoveAll(entry => _assetManager.GetById(entry.Id) is null);
        modelFile.SeenItems.RemoveAll(id => _assetManager.GetById(id) is null);
        modelFile.NewSeenItems.RemoveAll(id => _assetManager.GetById(id) is null);
        foreach (var (list, status) in new[] { (modelFile.SeenItems, ItemStatus.Seen), (modelFile.NewSeenItems, ItemStatus.NewSeen) })
        {
            foreach (var id in list)
            {
                modelFile.ItemStatusDictionary[id] = status;
            }

            list.Clear();
        }
    }

    protected ItemsModel Model { get; }

    protected ItemsFileObjectModel ModelFile { get; }

    /// <summary>What the player owns, one of each.</summary>
    public IEnumerable<AssetDBEntryAsset> UniqueItems => Resolve(Model.Items.Select(entry => entry.Id));

    /// <summary>What the player has ever come across.</summary>
    public IEnumerable<AssetDBEntryAsset> AllUnlockedItems => Resolve(ModelFile.ItemStatusDictionary.Keys);

    /// <summary>What the player owns or owned and has not looked at yet.</summary>
    public IEnumerable<AssetDBEntryAsset> NewSeenItems =>
        Resolve(ModelFile.ItemStatusDictionary.Where(pair => pair.Value == ItemStatus.NewSeen).Select(pair => pair.Key));

    public bool HasNewSeenItems => ModelFile.ItemStatusDictionary.ContainsValue(ItemStatus.NewSeen);

    public int NumberOfItem(AssetDBEntryAsset item) => NumberOfItem(item.Id);

    public int NumberOfItem(string itemId) => Find(itemId)?.Count ?? 0;

    public bool HasItem(AssetDBEntryAsset item, int amount = 1) => HasItem(item.Id, amount);

    public bool HasItem(string itemId, int amount = 1) => Model.Items.Exists(entry => entry.Id == itemId && entry.Count >= amount);

    public bool HasItemWithTag(Tag tag) => UniqueItems.Any(item => item.HasTag(tag));

    public ItemStatus GetItemStatus(AssetDBEntryAsset item) => GetItemStatus(item.Id);

    public ItemStatus GetItemStatus(string itemId) => ModelFile.ItemStatusDictionary.GetValueOrDefault(itemId);

    public bool HasSeenItem(AssetDBEntryAsset item) => HasSeenItem(item.Id);

    public bool HasSeenItem(string itemId) => GetItemStatus(itemId) is ItemStatus.Seen or ItemStatus.NewSeen;

    public bool HasNewSeenItem(AssetDBEntryAsset item) => HasNewSeenItem(item.Id);

    public bool HasNewSeenItem(string itemId) => GetItemStatus(itemId) == ItemStatus.NewSeen;

    protected ItemsModel.Entry? Find(string itemId) => Model.Items.Find(entry => entry.Id == itemId);

    private IEnumerable<AssetDBEntryAsset> Resolve(IEnumerable<string> ids) => ids.Select(_assetManager.GetById).OfType<AssetDBEntryAsset>();
}

/// <summary>
/// The player's bag. Gains and uses are told to the server, except those of <see cref="UpdateItem"/>, which the server has
/// made itself.
/// </summary>
public sealed class ItemsController(ItemsModel model, ItemsFileObjectModel modelFile, DataMonitor monitor, DataMonitor monitorFile)
    : ItemsView(model, modelFile)
{
    public void AddItem(string itemId, int amount, bool syncWithBackend)
    {
        AddNewSeen(itemId);
        ItemsModel.Add(Model.Items, itemId, amount);
        if (syncWithBackend)
        {
            AddChanged(itemId, amount);
        }

        monitor.SetChanged();
    }

    public void AddItem(AssetDBEntryAsset item, int amount = 1) => AddItem(item, amount, syncWithBackend: true);

    public void UpdateItem(AssetDBEntryAsset item, int amount) => AddItem(item, amount, syncWithBackend: false);

    /// <summary>An item found in the world.</summary>
    public void PickupItem(AssetDBEntryAsset item, int amount = 1)
    {
        var isFirst = !HasSeenItem(item);
        AddItem(item, amount);
        Report(Events.Items.PickedUp, item, amount);
        EventManager<Player.PickedUpItemEvent>.Invoke(new(item, amount, isFirst));
    }

    public bool TakeItem(AssetDBEntryAsset item, bool takeInfinite = false) => TakeItem(item, 1, takeInfinite);

    /// <summary>False when the player has not that many. An item that is never used up is only taken when <paramref name="takeInfinite"/> says so.</summary>
    public bool TakeItem(AssetDBEntryAsset item, int amount, bool takeInfinite = false)
    {
        if (!takeInfinite && item.GetComponent<AssetDBInventoryComponent>() is { IsInfinite: true })
        {
            return HasItem(item);
        }

        if (!TakeItem(item.Id, amount))
        {
            return false;
        }

        Report(Events.Items.Used, item, amount);
        EventManager<Player.ItemChangedEvent>.Invoke(new(Player.ItemChangedEvent.ChangedType.Removed, item, amount, FirstTimeSeen: false));
        return true;
    }

    /// <summary>False when the player has not that many; nothing changes then.</summary>
    public bool TakeItem(string itemId, int amount)
    {
        if (!HasItem(itemId, amount) || Find(itemId) is not { } entry)
        {
            return false;
        }

        entry.Count -= amount;
        if (entry.Count <= 0)
        {
            Model.Items.Remove(entry);
        }

        AddChanged(itemId, -amount);
        return true;
    }

    public void AddChanged(string itemId, int amount)
    {
        ItemsModel.Add(Model.ToSend, itemId, amount);
        monitor.SetChanged();
    }

    public void AddNewSeen(string itemId)
    {
        if (!HasSeenItem(itemId))
        {
            SetItemStatus(itemId, ItemStatus.NewSeen);
        }
    }

    public void SetItemStatus(string itemId, ItemStatus status)
    {
        if (!ModelFile.ItemStatusDictionary.TryGetValue(itemId, out var known) || known != status)
        {
            ModelFile.ItemStatusDictionary[itemId] = status;
            monitorFile.SetChanged();
        }
    }

    public void ClearNewSeenItem(AssetDBEntryAsset item) => ClearNewSeenItem(item.Id);

    /// <summary>The player has looked at it.</summary>
    public void ClearNewSeenItem(string itemId)
    {
        if (HasNewSeenItem(itemId))
        {
            SetItemStatus(itemId, ItemStatus.Seen);
            EventManager<Player.ItemSeenEvent>.Invoke(new(itemId));
        }
    }

    private static void Report(string name, AssetDBEntryAsset item, int amount) => AnalyticsHelper.Event(
        name, (Keys.Id, item.Id), (Keys.Type, item.Category?.Name ?? ""), (Keys.Rarity, item.Rarity.ToString()), (Keys.Amount, amount), (Keys.Name, item.Name));

    private void AddItem(AssetDBEntryAsset item, int amount, bool syncWithBackend)
    {
        var isFirst = !HasSeenItem(item);
        AddItem(item.Id, amount, syncWithBackend);
        EventManager<Player.ItemChangedEvent>.Invoke(new(Player.ItemChangedEvent.ChangedType.Added, item, amount, isFirst));
    }
}
