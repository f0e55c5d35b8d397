namespace Bramblemane.Game;

/// <summary>
/// Decides what is to appear where, and leaves a plan for every area in the player's data. It wakes before all spawners, so
/// that it hears of an arrival or a dawn first and they find their plans ready.
/// </summary>
[CreationOrder(-800)]
public sealed class SpawnAreaController : Component
{
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Inject]
    private HappeningManager _happeningManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Authored]
    private List<SpawnAssetsOnAreas> _spawnAreaAssets = [];

    [Authored]
    private AnimalAssetsOnAreas? _animalAreaAsset = null;

    /// <summary>Opens the areas of an item that is dealt by itself.</summary>
    [Required, Authored]
    private Harmony _mainHarmony = null!;

    /// <param name="outsideCamOnly">Is handed to the spawners as their leave to change what the player sees.</param>
    /// <param name="forceRespawn">The spawners give up what they hold.</param>
    /// <param name="forceRespawnDistribution">Plans of the same day are replaced.</param>
    public void DistributeAllSpawns(bool outsideCamOnly, bool forceRespawn, bool forceRespawnDistribution)
    {
        foreach (var table in _spawnAreaAssets)
        {
            Distribute(table, forceRespawnDistribution);
        }

        if (_animalAreaAsset is not null)
        {
            DistributeAnimals(_animalAreaAsset, forceRespawnDistribution);
        }

        if (forceRespawn)
        {
            StartRoutine(CoForceRespawn(_ => true, outsideCamOnly));
        }
    }

    public void RespawnSpecific(SpawnAssetsOnAreas spawnAssetOnAreas, bool outsideCamOnly)
    {
        Distribute(spawnAssetOnAreas, isForced: true);
        StartRoutine(CoForceRespawn(spawner => spawner is ItemSpawner item && item.Type == spawnAssetOnAreas.SpawnerType, outsideCamOnly));
    }

    public void RespawnAnimalsSpecific(AnimalAssetsOnAreas spawnAssetOnAreas, bool outsideCamOnly)
    {
        DistributeAnimals(spawnAssetOnAreas, isForced: true);
        StartRoutine(CoForceRespawn(spawner => spawner is HorseSpawner, outsideCamOnly));
    }

    /// <summary>Deals one item by itself, at any time of day; its areas get plans that hold nothing else.</summary>
    public void OnSetSpecificSpawnChanged(string itemId)
    {
        var deal = Begin(_mainHarmony, isForced: true);
        if (_assetDBManager.GetById(itemId)?.GetComponent<AssetDBSpawnComponent>() is not { } item
            || !deal.IsActive(item.Owner, item.Activated)
            || !IsInSeason(item))
        {
            return;
        }

        deal.User.Spawns.RemoveGroundLootSpawnerItems(itemId);
        deal.User.Spawns.RemoveGroundLootSpawnerItems(_assetDBManager.NothingObjectId());
        var shares = new ItemShares(deal);
        shares.Deal(item, item.SpawnAreas);
        shares.SaveAsGroundLoot();
        if (shares.ByArea.Count > 0)
        {
            StartRoutine(CoForceRespawn(spawner => spawner is GroundLootSpawner, outsideCamOnly: false));
        }
    }

    /// <summary>Only writes the plans; spawners take them when they next update.</summary>
    public void Distribute(SpawnAssetsOnAreas table, bool isForced)
    {
        var deal = Begin(table.Harmony, isForced);
        var entries = table.SpawnAssetOnAreas.FindAll(SaysHowItSpawns);
        switch (table.SpawnerType)
        {
            case SpawnerType.GroundLootSpawner:
                Share(deal, entries.Where(entry => IsInSeason(entry.Spawn!)), _sceneManager.CurrentSceneInfo).SaveAsGroundLoot();
                break;
            case SpawnerType.TrapSpawner:
                Share(deal, entries, visited: null).SaveAsTraps();
                break;
            case SpawnerType.LootContainerSpawner:
                new LootContainerDistribution(deal, _assetDBManager.SoftCurrencyId()).Distribute(entries);
                break;
        }
    }

    public void DistributeAnimals(AnimalAssetsOnAreas table, bool isForced) => new AnimalDistribution(Begin(table.Harmony, isForced)).Distribute(table);

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Scenes.ChangedEvent>(OnScenesChanged);
        this.ListenWhileEnabled<GameTimeOfDay.ChangedEvent>(OnGameTimeOfDayChanged);
        this.ListenWhileEnabled<Harmony.LevelChangedEvent>(OnHarmonyLevelChanged);
        this.ListenWhileEnabled<ItemRespawn.ItemRespawnEvent>(OnItemRespawn);
    }

    private static ItemShares Share(SpawnDeal deal, IEnumerable<SpawnAssetsOnAreas.SpawnAssetAreas> entries, SceneAsset? visited)
    {
        var shares = new ItemShares(deal);
        foreach (var entry in entries.Where(entry => deal.IsDealt(entry.Spawn!)))
        {
            shares.Deal(entry.Spawn!, entry.SpawnAreas, visited);
        }

        return shares;
    }

    private static IEnumerator<Wait?> CoForceRespawn(Func<SpawnerBase, bool> isMeant, bool outsideCamOnly)
    {
        yield return null;
        foreach (var spawner in SceneLoader.FindAll<SpawnerBase>().Where(isMeant).ToArray())
        {
            spawner.ForceUpdateSpawns(outsideCamOnly);
        }
    }

    private SpawnDeal Begin(Harmony harmony, bool isForced) => new(_userManager.LocalUser, harmony, _gameTimeManager.Day, _gameTimeManager.IsDayTime, isForced);

    private bool IsInSeason(AssetDBSpawnComponent item) => item.Happening is null || _happeningManager.IsHappeningActive(item.Happening);

    private bool SaysHowItSpawns(SpawnAssetsOnAreas.SpawnAssetAreas entry)
    {
        if (entry.Spawn is null)
        {
            Log.OE(this, "An item in a spawn table has no spawn component", entry.Asset?.Name ?? "");
        }

        return entry.Spawn is not null;
    }

    private void OnScenesChanged(Scenes.ChangedEvent changed)
    {
        if (changed.Type == Scenes.ChangedEvent.EventType.Loaded)
        {
            DistributeAllSpawns(outsideCamOnly: false, forceRespawn: false, forceRespawnDistribution: false);
        }
    }

    private void OnGameTimeOfDayChanged(GameTimeOfDay.ChangedEvent changed)
    {
        if (changed.ToDayTime)
        {
            DistributeAllSpawns(outsideCamOnly: false, forceRespawn: false, forceRespawnDistribution: false);
        }
    }

    private void OnHarmonyLevelChanged(Harmony.LevelChangedEvent changed)
    {
        DistributeAllSpawns(outsideCamOnly: false, forceRespawn: false, forceRespawnDistribution: true);

        // The spawners here hear of it themselves. Places that the player has been to today would keep the newcomers out until dusk.
        if (_animalAreaAsset is { } animals && animals.Harmony == changed.Harmony && animals.HasNewcomersAt(changed.Level))
        {
            _userManager.LocalUser.Spawns.ResetAnimalDays();
        }
    }

    private void OnItemRespawn(ItemRespawn.ItemRespawnEvent raised) => OnSetSpecificSpawnChanged(raised.ItemId);
}
