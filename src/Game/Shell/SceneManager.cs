namespace Bramblemane.Game;

/// <summary>
/// Takes the player from one area to another behind a loading screen, and puts single scenes on top of the area the
/// player is in.
/// </summary>
public sealed class SceneManager : Component
{
    /// <summary>Stands alone for a moment, so that an old area is gone before anything of the next one wakes.</summary>
    private const string EmptyScene = "Reset Memory";

    private readonly List<AdditiveLoadInstruction> _additiveQueue = [];
    private readonly Stack<Scene> _pushedScenes = [];
    private bool _canLoadAdditive = true;
    private bool _isOverWorldMapProcessing;
    private (SceneAsset Scene, WorldPointAsset? PlayerSpawn)? _nextSwitch;

    /// <summary>Counts the changes of area, so that a routine that began in an earlier area notices and stops.</summary>
    private int _switchCount;
    private Routine? _serving;
    private int _pushesUnderWay;

    [Authored]
    private Template? _templateLoadingScreen;

    /// <summary>Without one, the overworld has no map.</summary>
    [Authored]
    public SceneLinkAsset? SceneOverWorldMap { get; set; }

    /// <summary>The area the player is in, or on the way to.</summary>
    public SceneAsset? CurrentSceneInfo { get; private set; }

    /// <summary>Where the player appears in the next area; the code that places the player there clears it.</summary>
    public WorldPointAsset? NextPlayerSpawn { get; set; }

    public bool IsLoading { get; private set; }

    /// <summary>True from the moment an area is left until it is gone.</summary>
    public bool IsUnloading { get; private set; }

    public bool IsLoadingAdditive => IsServing || _pushesUnderWay > 0;

    public bool IsOverWorldMapOpen { get; private set; }

    /// <summary>While set, requests for additive scenes are ignored.</summary>
    public bool DiscardAdditiveScenes { get; set; }

    /// <summary>True from the request until the player sees the new area.</summary>
    public bool IsSwitching { get; private set; }

    /// <summary>The loaded scenes, as reports of errors tell them.</summary>
    public string DebugLoadedScenes { get; private set; } = "";

    private bool IsServing => _serving is { HasEnded: false };

    /// <summary>Leaves everything behind. Asked during a switch, it follows at once; of several the last one counts.</summary>
    public void SwitchTo(SceneAsset info, WorldPointAsset? playerSpawn = null)
    {
        if (!info.Scenes.OfType<SceneLinkAsset>().All(RequireScene))
        {
            return;
        }

        _nextSwitch = (info, playerSpawn);
        if (!IsSwitching)
        {
            StartRoutine(CoSwitch());
        }
    }

    /// <summary>
    /// Adds a scene to the area when its turn comes, lower priorities first. <paramref name="onComplete"/> is not called
    /// if the scene is there already, or if a later request concerns the same scene.
    /// </summary>
    public void AdditiveLoad(SceneLinkAsset scene, Action? onComplete = null, int priority = 0) =>
        Enqueue(new AdditiveLoadInstruction(scene, IsLoad: true, priority, onComplete));

    public void AdditiveUnload(SceneLinkAsset scene, Action? onComplete = null, int priority = 0) =>
        Enqueue(new AdditiveLoadInstruction(scene, IsLoad: false, priority, onComplete));

    /// <summary>Puts a scene on top and makes it the active one, until it is popped.</summary>
    public Routine PushAdditiveScene(SceneLinkAsset link, Action<Scene>? onComplete = null) =>
        StartRoutine(CoPushAdditiveScene(link, onComplete));

    public Routine PopAdditiveScene(SceneLinkAsset link, Action? onComplete = null) =>
        StartRoutine(CoPopAdditiveScene(link, onComplete));

    public void ShowOverWorldMap(Action? onOverWorldMapLoaded = null)
    {
        if (IsOverWorldMapOpen || _isOverWorldMapProcessing || SceneOverWorldMap is null || !RequireScene(SceneOverWorldMap))
        {
            return;
        }

        IsOverWorldMapOpen = true;
        _isOverWorldMapProcessing = true;
        PushAdditiveScene(SceneOverWorldMap, _ =>
        {
            _isOverWorldMapProcessing = false;
            EventManager<Scenes.OverworldMapChangedEvent>.Invoke(new(Opened: true));
            onOverWorldMapLoaded?.Invoke();
        });
    }

    public void HideOverWorldMap()
    {
        if (!IsOverWorldMapOpen || _isOverWorldMapProcessing)
        {
            return;
        }

        _isOverWorldMapProcessing = true;
        PopAdditiveScene(SceneOverWorldMap!, () =>
        {
            IsOverWorldMapOpen = false;
            _isOverWorldMapProcessing = false;
            EventManager<Scenes.OverworldMapChangedEvent>.Invoke(new(Opened: false));
        });
    }

    public bool IsActive(SceneAsset? scene) => scene == CurrentSceneInfo;

    public bool IsLoaded(SceneAsset scene) => IsLoaded(scene.MainScene);

    public bool IsLoaded(SceneLinkAsset link) => SceneLoader.Find(link.SceneName) is { IsLoaded: true };

    private static bool RequireScene(SceneLinkAsset link)
    {
        var exists = Assets.Find<SceneLayout>(link.SceneName) is not null;
        if (!exists)
        {
            Log.OE(link, "There is no scene", link.SceneName);
        }

        return exists;
    }

    /// <summary>One handler that fails must not leave the player behind the loading screen.</summary>
    private void Announce<T>(T news) => Guard.Run(this, () => EventManager<T>.Invoke(news));

    private void ReportScenes(string prefix = "")
    {
        DebugLoadedScenes = prefix + string.Concat(SceneLoader.Loaded.Select(scene => scene.Name + ","));
        CrashReportHelper.SetCustomKey("scenes", DebugLoadedScenes);
        CrashReportHelper.SetCustomKey("active_scene", SceneLoader.Active.Name);
    }

    private IEnumerator<Wait?> CoSwitch()
    {
        IsSwitching = true;
        var loadingScreen = _templateLoadingScreen?.Instantiate(Transform);
        while (_nextSwitch is { } next)
        {
            _nextSwitch = null;
            yield return StartRoutine(CoSwitchTo(next.Scene, next.PlayerSpawn));
        }

        loadingScreen?.Destroy();
        IsSwitching = false;
    }

    private IEnumerator<Wait?> CoSwitchTo(SceneAsset info, WorldPointAsset? playerSpawn)
    {
        var stopwatch = AnalyticsHelper.TimedEventStart();
        var from = CurrentSceneInfo;
        CurrentSceneInfo = info;
        NextPlayerSpawn = playerSpawn;
        ForgetRequests();
        IsUnloading = true;
        Raise(Scenes.ChangedEvent.EventType.WillChange);
        yield return null;
        yield return null;

        ReportScenes("UNLOADING:");
        yield return SceneLoader.Load(EmptyScene);
        IsUnloading = false;
        ReportScenes();
        Raise(Scenes.ChangedEvent.EventType.Unloaded);

        // The loading screen hides the pause of a garbage collection, and the next area starts with a clean heap.
        GC.Collect();
        IsLoading = true;
        for (var index = 0; index < info.Scenes.Length; index++)
        {
            if (info.Scenes[index]?.SceneName is not { } name)
            {
                continue;
            }

            var loading = (index == 0 ? SceneLoader.Load(name) : SceneLoader.LoadAdditive(name))!;
            while (!loading.IsDone)
            {
                AnnounceLoaded(index + loading.Progress);
                yield return null;
            }

            ReportScenes();
            AnnounceLoaded(index + 1);
            yield return null;
        }

        AnalyticsHelper.TimedEventStop(AnalyticsConstants.Events.SceneManager.SceneLoadTime, info.AnalyticsName, stopwatch);
        _canLoadAdditive = true;
        Raise(Scenes.ChangedEvent.EventType.Loaded);
        yield return Wait.While(() => IsServing);

        // The first picture of an area takes long: it is drawn while the loading screen still hides it.
        yield return Display.NextPicture();

        // Building an area leaves as much garbage as it keeps, and the loading screen still hides the pause of collecting it.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        NativeHeap.Trim();
        IsLoading = false;
        Raise(Scenes.ChangedEvent.EventType.Complete);
        AnalyticsHelper.SetScreen(info.AnalyticsName);

        void Raise(Scenes.ChangedEvent.EventType type) => Announce(new Scenes.ChangedEvent(type, from, info));

        void AnnounceLoaded(float count) => Announce(new Scenes.LoadingPercentEvent(count / (info.Scenes.Length + 1)));
    }

    private void ForgetRequests()
    {
        _switchCount++;
        _serving?.Stop();
        _canLoadAdditive = false;
        _additiveQueue.Clear();
        _pushedScenes.Clear();
        IsOverWorldMapOpen = false;
        _isOverWorldMapProcessing = false;
    }

    private void Enqueue(AdditiveLoadInstruction instruction)
    {
        if (DiscardAdditiveScenes || !RequireScene(instruction.Scene))
        {
            return;
        }

        var place = _additiveQueue.FindIndex(other => other.Priority > instruction.Priority);
        _additiveQueue.Insert(place < 0 ? _additiveQueue.Count : place, instruction);
        if (!IsServing)
        {
            _serving = StartRoutine(CoServeAdditiveQueue());
        }
    }

    private IEnumerator<Wait?> CoServeAdditiveQueue()
    {
        // Requests made in the same step compete by priority, and a later one can make an earlier one pointless.
        yield return null;
        while (_additiveQueue.Count > 0)
        {
            yield return Wait.Until(() => _canLoadAdditive);
            if (_additiveQueue.Count == 0)
            {
                yield break;
            }

            var instruction = _additiveQueue[0];
            _additiveQueue.RemoveAt(0);
            if (IsLoaded(instruction.Scene) == instruction.IsLoad || _additiveQueue.Exists(later => later.Scene == instruction.Scene))
            {
                continue;
            }

            var name = instruction.Scene.SceneName;
            yield return instruction.IsLoad ? SceneLoader.LoadAdditive(name) : SceneLoader.Unload(name);
            if (IsLoaded(instruction.Scene) != instruction.IsLoad)
            {
                continue;
            }

            ReportScenes();
            var type = instruction.IsLoad ? Scenes.AdditiveChangedEvent.EventType.Loaded : Scenes.AdditiveChangedEvent.EventType.Unloaded;
            Announce(new Scenes.AdditiveChangedEvent(type, instruction.Scene));
            Guard.Run(this, () => instruction.OnComplete?.Invoke());
        }
    }

    private IEnumerator<Wait?> CoPushAdditiveScene(SceneLinkAsset link, Action<Scene>? onComplete)
    {
        if (!RequireScene(link))
        {
            yield break;
        }

        if (IsLoaded(link))
        {
            Log.OE(link, "Scene", link.SceneName, "is already loaded.");
        }

        var switchCount = _switchCount;
        _pushedScenes.Push(SceneLoader.Active);
        _pushesUnderWay++;
        var loading = SceneLoader.LoadAdditive(link.SceneName)!;
        yield return loading;
        _pushesUnderWay--;
        if (loading.Scene is not { } scene || switchCount != _switchCount)
        {
            yield break;
        }

        SceneLoader.Active = scene;
        ReportScenes();
        onComplete?.Invoke(scene);
    }

    private IEnumerator<Wait?> CoPopAdditiveScene(SceneLinkAsset link, Action? onComplete)
    {
        var switchCount = _switchCount;
        yield return SceneLoader.Unload(link.SceneName);
        if (switchCount != _switchCount)
        {
            yield break;
        }

        if (_pushedScenes.TryPop(out var former) && former.IsLoaded)
        {
            SceneLoader.Active = former;
        }

        ReportScenes();
        onComplete?.Invoke();
    }

    private sealed record AdditiveLoadInstruction(SceneLinkAsset Scene, bool IsLoad, int Priority, Action? OnComplete);
}
