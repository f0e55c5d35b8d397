namespace Bramblemane.Game;

/// <summary>The items that one kind of spawner deals, and where each of them may turn up.</summary>
public sealed class SpawnAssetsOnAreas : DataAsset
{
    [Authored]
    public SpawnerType SpawnerType { get; private set; }

    /// <summary>Its level chooses the items' rows and opens the areas.</summary>
    [Required, Authored]
    public Harmony Harmony { get; private set; } = null!;

    [Authored]
    public List<SpawnAssetAreas> SpawnAssetOnAreas { get; private set; } = [];

    protected override void Check(ContentCheck check)
    {
        foreach (var entry in SpawnAssetOnAreas.Where(entry => entry.Asset is not null && entry.Spawn is null))
        {
            check.Problem(nameof(SpawnAssetOnAreas), $"{entry.Asset.Name} has no {nameof(AssetDBSpawnComponent)}");
        }

        // What goes into containers takes no position.
        var placed = SpawnAssetOnAreas
            .Where(entry => entry.Spawn is not null && (SpawnerType != SpawnerType.LootContainerSpawner || entry.IsContainer))
            .ToList();
        foreach (var area in placed.SelectMany(entry => entry.SpawnAreas).Distinct())
        {
            check.Require(area.SpawnerType == SpawnerType, nameof(SpawnAssetOnAreas), $"{area.Name} is not meant for a {SpawnerType}");
            check.Require(area.Harmony == Harmony, nameof(SpawnAssetOnAreas), $"{area.Name} follows another harmony and would stay empty");
            var most = MostDealtToOnly(area, placed);
            check.Require(most <= area.SpawnPoints, nameof(SpawnAssetOnAreas), $"deals up to {most} to {area.Name}, which holds {area.SpawnPoints}");
        }
    }

    /// <summary>What has nowhere else to go, in the fuller half of the day.</summary>
    private static int MostDealtToOnly(SpawnAreaList area, List<SpawnAssetAreas> entries)
    {
        var own = entries.Where(entry => entry.SpawnAreas.All(other => other == area)).Select(entry => entry.Spawn!).ToList();
        return Math.Max(Most(isDayTime: true), Most(isDayTime: false));

        int Most(bool isDayTime) => own
            .Where(spawn => SpawnRules.IsAbout(spawn.Day, spawn.Night, isDayTime))
            .Sum(spawn => (int)MathF.Ceiling(spawn.EarliestSpawnPerHarmony?.SpawnsMinMax.Y ?? 0));
    }

    public sealed class SpawnAssetAreas
    {
        [Authored]
        private List<SpawnAreaList>? _spawnAreas = null;

        [Required, Authored]
        public AssetDBEntryAsset Asset { get; private set; } = null!;

        /// <summary>The item's own, unless the table names others.</summary>
        public IReadOnlyList<SpawnAreaList> SpawnAreas => _spawnAreas ?? Spawn?.SpawnAreas ?? [];

        public AssetDBSpawnComponent? Spawn => Asset?.GetComponent<AssetDBSpawnComponent>();

        public bool IsContainer => Asset.GetComponent<AssetDBContainerComponent>() is not null;
    }
}
