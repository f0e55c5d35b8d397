namespace Bramblemane.Game;

/// <summary>
/// Deals some tables a second time at dusk, without which nothing of the night would ever be found. It makes up for a dusk
/// that the player spent elsewhere, and so wakes between the controller beside it and the spawners.
/// </summary>
[CreationOrder(-790)]
public sealed class DuskDeal : Component
{
    [Inject]
    private SpawnAreaController _controller = null!;

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    private List<SpawnAssetsOnAreas> _items = [];

    [Required, Authored]
    private AnimalAssetsOnAreas _animals = null!;

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Scenes.ChangedEvent>(OnScenesChanged);
        this.ListenWhileEnabled<GameTimeOfDay.ChangedEvent>(OnGameTimeOfDayChanged);
    }

    private void OnGameTimeOfDayChanged(GameTimeOfDay.ChangedEvent changed)
    {
        if (changed.ToNightTime)
        {
            Deal();
            foreach (var spawner in FindSpawners())
            {
                spawner.ForceUpdateSpawns(ignoreOutsideCameraFrustumCheck: false);
            }
        }
    }

    private void OnScenesChanged(Scenes.ChangedEvent changed)
    {
        if (changed.Type == Scenes.ChangedEvent.EventType.Loaded && _gameTimeManager.IsNightTime)
        {
            Deal();
            foreach (var spawner in FindSpawners().Where(spawner => spawner.SpawnData is { IsDayTime: true }))
            {
                _userManager.LocalUser.Spawns.ResetSpawnDay(spawner);
            }
        }
    }

    private void Deal()
    {
        _items.ForEach(table => _controller.Distribute(table, isForced: true));
        _controller.DistributeAnimals(_animals, isForced: true);
    }

    /// <summary>An animal that is always there has no part in any deal.</summary>
    private SpawnerBase[] FindSpawners() =>
    [
        .. SceneLoader.FindAll<SpawnerBase>().Where(spawner =>
            spawner is HorseSpawner { HasFixedBreed: false } || (spawner is ItemSpawner item && _items.Exists(table => table.SpawnerType == item.Type))),
    ];
}
