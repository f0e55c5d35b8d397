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
    private Routine? _switching;
    private Routine? _serving;

    [Authored]
    private Template? _templateLoadingScreen;

    [Authored]
    private SceneLinkAsset? _sceneOverWorldMap;

    private SceneObject? _loadingScreen;

    /// <summary>The area the player is in, or on the way to.</summary>
    public SceneAsset? CurrentSceneInfo { get; private set; }

    /// <summary>Where the player appears in the next area; whoever places the player there clears it.</summary>
    public WorldPointAsset? NextPlayerSpawn { get; set; }

    public bool IsLoading { get; private set; }

    public bool IsUnloading { get; private set; }

    public bool IsLoadingAdditive => _serving is { HasEnded: false };

    public bool IsOverWorldMapOpen { get; private set; }

    /// <summary>While set, requests for additive scenes are ignored.</summary>
    public bool DiscardAdditiveScenes { get; set; }

    /// <summary>Leaves everything behind, an unfinished journey included.</summary>
    public Routine SwitchTo(SceneAsset info, WorldPointAsset? playerSpawn = null)
    {
        _switching?.Stop();
        IsOverWorldMapOpen = false;
        _isOverWorldMapProcessing = false;
        _additiveQueue.Clear();
        _pushedScenes.Clear();
        NextPlayerSpawn = playerSpawn;
        return _switching = StartRoutine(CoSwitchTo(info));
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
        if (IsOverWorldMapOpen || _isOverWorldMapProcessing || _sceneOverWorldMap is null)
        {
            return;
        }

        IsOverWorldMapOpen = true;
        _isOverWorldMapProcessing = true;
        PushAdditiveScene(_sceneOverWorldMap, _ =>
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
        PopAdditiveScene(_sceneOverWorldMap!, () =>
        {
            IsOverWorldMapOpen = false;
            _isOverWorldMapProcessing = false;
            EventManager<Scenes.OverworldMapChangedEvent>.Invoke(new(Opened: false));
        });
    }

    public bool IsActive(SceneAsset? scene) => scene == CurrentSceneInfo;

    public bool IsLoaded(SceneAsset scene) => IsLoaded(scene.MainScene);

    public bool IsLoaded(SceneLinkAsset link) => SceneLoader.Find(link.SceneName) is { IsLoaded: true };

    private static void ReportScenes(string prefix = "")
    {
        CrashReportHelper.SetCustomKey("scenes", prefix + string.Concat(SceneLoader.Loaded.Select(scene => scene.Name + ",")));
        CrashReportHelper.SetCustomKey("active_scene", SceneLoader.Active.Name);
    }

    private IEnumerator<Wait?> CoSwitchTo(SceneAsset info)
    {
        var stopwatch = AnalyticsHelper.TimedEventStart();
        var from = CurrentSceneInfo;
        CurrentSceneInfo = info;
        _canLoadAdditive = false;
        Raise(Scenes.ChangedEvent.EventType.WillChange);
        _loadingScreen ??= _templateLoadingScreen?.Instantiate(Transform);
        yield return null;
        yield return null;

        IsUnloading = true;
        ReportScenes("UNLOADING:");
        yield return SceneLoader.Load(EmptyScene);
        IsUnloading = false;
        ReportScenes();
        Raise(Scenes.ChangedEvent.EventType.Unloaded);

        IsLoading = true;
        for (var index = 0; index < info.Scenes.Length; index++)
        {
            var name = info.Scenes[index].SceneName;
            yield return index == 0 ? SceneLoader.Load(name) : SceneLoader.LoadAdditive(name);
            ReportScenes();
            EventManager<Scenes.LoadingPercentEvent>.Invoke(new((index + 1f) / (info.Scenes.Length + 1)));
            yield return null;
        }

        AnalyticsHelper.TimedEventStop(AnalyticsConstants.Events.SceneManager.SceneLoadTime, info.AnalyticsName, stopwatch);
        _canLoadAdditive = true;
        Raise(Scenes.ChangedEvent.EventType.Loaded);
        yield return Wait.Until(() => _additiveQueue.Count == 0 && !IsLoadingAdditive);

        IsLoading = false;
        Raise(Scenes.ChangedEvent.EventType.Complete);
        _loadingScreen?.Destroy();
        _loadingScreen = null;
        AnalyticsHelper.SetScreen(info.AnalyticsName);

        void Raise(Scenes.ChangedEvent.EventType type) => EventManager<Scenes.ChangedEvent>.Invoke(new(type, from, info));
    }

    private void Enqueue(AdditiveLoadInstruction instruction)
    {
        if (DiscardAdditiveScenes)
        {
            return;
        }

        var place = _additiveQueue.FindIndex(other => other.Priority > instruction.Priority);
        _additiveQueue.Insert(place < 0 ? _additiveQueue.Count : place, instruction);
        if (!IsLoadingAdditive)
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
            ReportScenes();
            var type = instruction.IsLoad ? Scenes.AdditiveChangedEvent.EventType.Loaded : Scenes.AdditiveChangedEvent.EventType.Unloaded;
            EventManager<Scenes.AdditiveChangedEvent>.Invoke(new(type, instruction.Scene));
            instruction.OnComplete?.Invoke();
        }
    }

    private IEnumerator<Wait?> CoPushAdditiveScene(SceneLinkAsset link, Action<Scene>? onComplete)
    {
        _pushedScenes.Push(SceneLoader.Active);
        var loading = SceneLoader.LoadAdditive(link.SceneName);
        yield return loading;
        if (loading?.Scene is not { } scene)
        {
            yield break;
        }

        SceneLoader.Active = scene;
        ReportScenes();
        onComplete?.Invoke(scene);
    }

    private IEnumerator<Wait?> CoPopAdditiveScene(SceneLinkAsset link, Action? onComplete)
    {
        yield return SceneLoader.Unload(link.SceneName);
        if (_pushedScenes.TryPop(out var former) && former.IsLoaded)
        {
            SceneLoader.Active = former;
        }

        ReportScenes();
        onComplete?.Invoke();
    }

    private sealed record AdditiveLoadInstruction(SceneLinkAsset Scene, bool IsLoad, int Priority, Action? OnComplete);
}
