namespace Bramblemane.Game;

/// <summary>
/// Fills a few places of the world with something, and remembers what is there. It fills them at once when the player
/// arrives; later it changes a place only while nobody looks at it.
/// </summary>
public abstract class SpawnerBase : Component
{
    /// <summary>Half the room that whatever appears is taken to need.</summary>
    private static readonly Vector3 Clearance = new(2, 3, 2);

    /// <summary>Saves know them by their place in this list. Left out, it is all positions below the spawner.</summary>
    public List<SpawnPosition> SpawnPoints = [];

    private readonly HashSet<SpawnPosition> _doingFrustumCheck = [];
    private SpawnScatter[] _scatters = [];

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    private bool _ignoreTimeOfDayChanged = false;

    [Authored]
    private bool _forceRespawnOnSceneChange = false;

    /// <summary>Reaching one of these levels, in any harmony, fills it anew.</summary>
    [Authored]
    private int[] _forceRespawnLevels = [];

    /// <summary>How often it waits for the player to look away before it goes ahead all the same.</summary>
    [Authored]
    private int _outsideOfCameraCheckTries = 5;

    [Authored]
    private float _outsideOfCameraRetryWaitTime = 10;

    /// <summary>Costly things come one after the other within this many seconds.</summary>
    [Authored]
    private float _delayedCheckMaxDelay = 3;

    /// <summary>How saves know the spawner.</summary>
    public string GUID => Get<PersistentId>()?.Id.ToString() ?? "";

    /// <summary>The colour of its positions on the authors' map.</summary>
    public abstract Rgba GizmoColor { get; }

    /// <summary>When it last placed something; null if it never has.</summary>
    public abstract SpawnsModel.SpawnData? SpawnData { get; }

    protected User User => _userManager.LocalUser;

    protected int Day => _gameTimeManager.Day;

    protected bool IsDayTime => _gameTimeManager.IsDayTime;

    /// <summary>For spawners that place one thing among several positions.</summary>
    protected SpawnPosition? OccupiedPoint => SpawnPoints.Find(point => !point.Empty);

    protected virtual bool NeverChangesInView => false;

    protected bool RespawnsOnSceneChange => _forceRespawnOnSceneChange;

    public bool HasCurrentSpawnData(SpawnsModel.SpawnData? spawnerData) => spawnerData?.Day == Day;

    public void ForceUpdateSpawns(bool ignoreOutsideCameraFrustumCheck)
    {
        User.Spawns.ResetSpawnDay(this);
        UpdateSpawns(ignoreOutsideCameraFrustumCheck);
    }

    public void UpdateRespawns(bool ignoreOutsideCameraFrustumCheck) => UpdateSpawns(ignoreOutsideCameraFrustumCheck);

    protected abstract void UpdateSpawns(bool ignoreOutsideCameraFrustumCheck);

    /// <summary>Takes away what is there and calls <paramref name="spawn"/>, now or as soon as nobody looks.</summary>
    protected void UpdateSpawnPoint(SpawnPosition spawnPoint, bool ignoreOutsideCameraFrustumCheck, Action spawn, bool randomizeFrustumCheckStartTime = false)
    {
        if (Array.Exists(_scatters, scatter => !scatter.IsScattered))
        {
            SpawnScatter.ScatterAll();
        }

        var isWaiting = _doingFrustumCheck.Contains(spawnPoint);
        if (ignoreOutsideCameraFrustumCheck && !(isWaiting && spawnPoint.Empty))
        {
            RemoveSpawnedObject(spawnPoint);
            spawn();
        }
        else if (!isWaiting && (spawnPoint.Empty || spawnPoint.SpawnedObject!.GetInChildren<Renderer>() is not null))
        {
            StartRoutine(CoReplaceOutsideOfCamera(spawnPoint, spawn, randomizeFrustumCheckStartTime));
        }
    }

    /// <summary>Gives every position what was saved for it today; those without get null and take from the plan.</summary>
    protected void CheckAllSpawnPointsForSaveData<T>(IEnumerable<T>? savedData, Action<SpawnPosition, T?> spawn, bool ignoreOutsideCameraFrustumCheck)
        where T : class
    {
        // A copy, since the first thing that is placed may clear the record.
        var saved = HasCurrentSpawnData(SpawnData) ? savedData?.ToArray() : null;
        foreach (var (index, point) in SpawnPoints.Index())
        {
            var entry = saved?.ElementAtOrDefault(index);
            UpdateSpawnPoint(point, ignoreOutsideCameraFrustumCheck, () => spawn(point, entry));
        }
    }

    /// <summary>Whether the place has to stay as it is for now.</summary>
    protected virtual bool IsWatched(SpawnPosition spawnPoint) =>
        _cameraManager.RenderingCamera is { } camera
        && (camera.IsInsideFrustum(Bounds.Around(spawnPoint.Transform.Position, Clearance))
            || spawnPoint.SpawnedObject?.GetAllInChildren<Renderer>().Any(shown => shown is not ParticleSystem && camera.IsInsideFrustum(shown)) == true);

    protected virtual void OnGameTimeOfDayChanged(GameTimeOfDay.ChangedEvent changed)
    {
        if (changed.ToDayTime && !_ignoreTimeOfDayChanged)
        {
            UpdateSpawns(ignoreOutsideCameraFrustumCheck: false);
        }
    }

    protected virtual void OnHarmonyLevelChanged(Harmony.LevelChangedEvent changed)
    {
        if (_forceRespawnLevels.Contains(changed.Level))
        {
            ForceUpdateSpawns(ignoreOutsideCameraFrustumCheck: false);
        }
    }

    protected override void OnWake()
    {
        _scatters = [.. SceneObject.GetAllInChildren<SpawnScatter>()];
        Array.ForEach(_scatters, scatter => scatter.CreatePositions());
        if (SpawnPoints.Count == 0)
        {
            SpawnPoints = [.. SceneObject.GetAllInChildren<SpawnPosition>(inactiveToo: true)];
        }
    }

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<Scenes.ChangedEvent>(OnScenesChanged);
        this.ListenWhileEnabled<GameTimeOfDay.ChangedEvent>(OnGameTimeOfDayChanged);
        this.ListenWhileEnabled<Harmony.LevelChangedEvent>(OnHarmonyLevelChanged);
    }

    /// <summary>A gate belongs to the scene, so it is only hidden.</summary>
    private static void RemoveSpawnedObject(SpawnPosition spawnPoint)
    {
        if (spawnPoint.SpawnedObject is not { } spawned)
        {
            return;
        }

        spawnPoint.SpawnedObject = null;
        if (spawned == spawnPoint.ChallengeConnection?.SceneObject)
        {
            spawned.ActiveSelf = false;
        }
        else
        {
            spawned.Destroy();
        }
    }

    private IEnumerator<Wait?> CoReplaceOutsideOfCamera(SpawnPosition spawnPoint, Action spawn, bool randomizeCheckStartTime)
    {
        var replaced = spawnPoint.SpawnedObject;
        _doingFrustumCheck.Add(spawnPoint);
        try
        {
            if (randomizeCheckStartTime)
            {
                yield return Wait.Seconds(Chance.Source.NextSingle() * _delayedCheckMaxDelay);
            }

            for (var tries = 1; IsWatched(spawnPoint) && (tries <= _outsideOfCameraCheckTries || NeverChangesInView); tries++)
            {
                yield return Wait.Seconds(_outsideOfCameraRetryWaitTime);
            }

            // Meanwhile it may have been taken, run away, or been replaced by somebody who did not wait.
            if (spawnPoint.SpawnedObject == replaced)
            {
                RemoveSpawnedObject(spawnPoint);
                spawn();
            }
        }
        finally
        {
            _doingFrustumCheck.Remove(spawnPoint);
        }
    }

    private void OnScenesChanged(Scenes.ChangedEvent changed)
    {
        if (changed.Type != Scenes.ChangedEvent.EventType.Loaded)
        {
            return;
        }

        if (_forceRespawnOnSceneChange)
        {
            User.Spawns.ResetSpawnDay(this);
        }

        UpdateSpawns(ignoreOutsideCameraFrustumCheck: true);
    }
}
