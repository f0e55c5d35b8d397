namespace Bramblemane.Game;

/// <summary>Spreads the plan of one area over its positions by chance. An area has one such spawner, since a plan is taken once.</summary>
public abstract class ItemSpawner : SpawnerBase, IChecksContent
{
    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Authored]
    public SpawnAreaList? SpawnAreaList { get; private set; }

    public abstract SpawnerType Type { get; }

    protected AssetDBManager Items => _assetDBManager;

    public void CheckContent(Action<string, string> report)
    {
        if (SpawnAreaList is not null && SpawnAreaList.SpawnerType != Type)
        {
            report(nameof(SpawnAreaList), $"is not meant for a {Type}");
        }
    }

    protected static IEnumerable<string> EachOf(SpawnsModel.SpawnDistribution plan) =>
        plan.ItemIds.Zip(plan.ItemCounters, Enumerable.Repeat).SelectMany(ids => ids);

    /// <summary>What finds no position any more is dropped.</summary>
    protected Dictionary<int, T> Spread<T>(IEnumerable<T> planned) =>
        Enumerable.Range(0, SpawnPoints.Count).OrderBy(_ => Chance.Source.Next()).Zip(planned).ToDictionary();

    /// <summary>A save may name an item that is no longer there.</summary>
    protected AssetDBEntryAsset? FindItem(string? id) => string.IsNullOrEmpty(id) ? null : _assetDBManager.GetById(id);
}
