/*
 * Reports to analytics what spawned, in two steps that meet only in the player's Respawn record.
 * Daybreak or a new harmony level starts a routine that waits and then writes the spawners'
 * contents into that record. The next respawn towards day, or the next level change, reads the
 * record back and sends it as counted events. Reading has to come before the following snapshot,
 * which replaces the record.
 */
using System.Globalization;
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>Notes what the spawners hold shortly after each deal, and reports it before the next, in whichever run that comes.</summary>
public sealed class SpawnResultsController : Component
{
    /// <summary>
    /// Spawners take up their plans when they next update, so a snapshot taken at once could still
    /// show the old contents.
    /// </summary>
    private const float SecondsForSpawners = 3;

    /// <summary>
    /// Compared letter for letter with the scene's AnalyticsName, so a name changed there must be
    /// changed here too.
    /// </summary>
    private static readonly string[] ScenesWithoutSpawns = ["saltstone", "homestead", "mystable", "homestead_house"];

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    private Routine? _snapshot;

    public bool TryingSetSpawnResult => _snapshot is { HasEnded: false };

    private string SceneName => _sceneManager.CurrentSceneInfo?.AnalyticsName ?? "";

    public bool ShouldSetSpawnResults() => !ScenesWithoutSpawns.Contains(SceneName);

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<SpawnResults.BeforeRespawnEvent>(OnBeforeRespawn);
        this.ListenWhileEnabled<GameTimeOfDay.ChangedEvent>(OnGameTimeOfDayChanged);
        this.ListenWhileEnabled<Harmony.LevelChangedEvent>(OnHarmonyLevelChanged);
    }

    protected override void OnDisable() => StopRoutines();

    private void OnBeforeRespawn(SpawnResults.BeforeRespawnEvent raised)
    {
        if (raised.ToDayTime)
        {
            SendPreviousSpawnResults();
        }
    }

    private void OnGameTimeOfDayChanged(GameTimeOfDay.ChangedEvent changed)
    {
        if (changed.ToDayTime)
        {
            BeginSnapshot();
        }
    }

    /// <summary>
    /// The old record is sent first, since the snapshot begun here overwrites it once its wait is
    /// over.
    /// </summary>
    private void OnHarmonyLevelChanged(Harmony.LevelChangedEvent changed)
    {
        SendPreviousSpawnResults();
        BeginSnapshot();
    }

    /// <summary>
    /// A snapshot that is still waiting is kept, so a dawn and a level change one second apart lead
    /// to a single record, written three seconds after the first.
    /// </summary>
    private void BeginSnapshot() => _snapshot = TryingSetSpawnResult ? _snapshot : StartRoutine(CoSetSpawnResult());

    private IEnumerator<Wait?> CoSetSpawnResult()
    {
        yield return Wait.RealSeconds(SecondsForSpawners);
        var spawns = _userManager.LocalUser.Spawns;
        // A scene without spawns is recorded as well, but with 0 ticks, which makes
        // SendPreviousSpawnResults skip it.
        _userManager.LocalUser.Respawn.SetRespawnData(new RespawnModel
        {
            GroundLootSpawners = spawns.GroundLootSpawners,
            ContainerSpawners = spawns.ContainerSpawners,
            TrapSpawners = spawns.TrapSpawners,
            AnimalSpawners = spawns.AnimalSpawners,
            TreatThiefSpawners = spawns.TreatThiefSpawners,
            SceneName = SceneName,
            LastRespawnTicks = ShouldSetSpawnResults() ? _timeManager.UtcNowTicks() : 0,
        });
    }

    private void SendPreviousSpawnResults()
    {
        var last = _userManager.LocalUser.Respawn;
        if (last.LastRespawnTicks == 0)
        {
            return;
        }

        // The game's clock runs in the device's time zone.
        var spawnTime = new DateTimeOffset(last.LastRespawnTicks, Clock.UtcOffset).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
        var animals = last.AnimalSpawners.Select(record => record.Id).ToList();
        // Horses and companions share one list of animals, so each report picks out the ids its
        // own manager knows.
        Report(Keys.HorseType, animals.Where(id => !_horseManager.IsNothingBreed(id) && _horseManager.HasBreed(id)));
        Report(Keys.CompanionType, animals.Where(_companionManager.HasBreed));
        Report(Keys.GroundLootType, last.GroundLootSpawners.SelectMany(record => record.ItemIds));
        // Counts the items inside the containers, not the containers themselves.
        Report(Keys.LootContainerType, last.ContainerSpawners.SelectMany(record => record.LootContainers).SelectMany(held => held.ItemIds));
        Report(Keys.TrapType, last.TrapSpawners.SelectMany(record => record.ItemIds));
        Report(Keys.TreatThiefType, last.TreatThiefSpawners.Select(record => record.Id));

        // Place and time are those of the snapshot, not of the moment of sending, when the player
        // may be in another scene.
        void Report(string type, IEnumerable<string> ids)
        {
            // Sends one event per distinct id: a, b, a become a with 2 and b with 1. Ids that
            // stand for nothing are dropped before counting, and an empty list sends no event.
            foreach (var (id, amount) in ids.Where(id => id != _assetDBManager.NothingObjectId()).CountBy(id => id))
            {
                AnalyticsHelper.Event(
                    Events.SpawnAction.SpawnResults,
                    (Keys.Type, type),
                    (Keys.Name, id),
                    (Keys.Amount, amount),
                    (Keys.Location, last.SceneName),
                    (Keys.SpawnTime, spawnTime));
            }
        }
    }
}
