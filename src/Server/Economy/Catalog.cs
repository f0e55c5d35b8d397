namespace Bramblemane.Server;

/// <summary>What is sold, given and told to games at one time. The first item of an id is the one that counts.</summary>
internal sealed class Catalog
{
    private readonly Dictionary<string, CatalogItem> _byId = [];

    public Catalog(IReadOnlyList<CatalogItem> items, IReadOnlyDictionary<string, IReadOnlyList<StoreOffer>> stores, IReadOnlyList<Season> seasons, IReadOnlyDictionary<string, string> titleData)
    {
        Items = items;
        Stores = stores;
        Seasons = seasons;
        TitleData = titleData;
        foreach (var item in items)
        {
            _byId.TryAdd(item.ItemId, item);
        }
    }

    public IReadOnlyList<CatalogItem> Items { get; }

    public IReadOnlyDictionary<string, IReadOnlyList<StoreOffer>> Stores { get; }

    public IReadOnlyList<Season> Seasons { get; }

    public IReadOnlyDictionary<string, string> TitleData { get; }

    public CatalogItem? Find(string id) => _byId.GetValueOrDefault(id);

    public CatalogItem Get(string id) =>
        Find(id) ?? throw new ServiceException(ServiceErrorCode.ItemNotFound, "This is not for sale.");

    public CatalogItem? FindOfClass(string itemClass) => Items.FirstOrDefault(item => item.ItemClass == itemClass);
}

/// <summary>A store's entry, and the harmony level a player needs to see it.</summary>
/// <param name="AfterSeason">The kind of season after which it is sold for the length of the next; empty for always.</param>
internal sealed record StoreOffer(StoreItem Item, string Statistic, int Level, string AfterSeason)
{
    public bool IsOpenTo(Account account) => Level <= 0 || account.Statistics.GetValueOrDefault(Statistic) >= Level;
}

/// <summary>One running of the adventure pass.</summary>
internal sealed record Season(string Id, DateTime Start, DateTime End, int PricePerLevel, int Levels)
{
    public string RewardId(int level, bool isFree) => $"ap_{Id}_reward_{level + 1}{(isFree ? "_free" : "")}";
}
