namespace Bramblemane.Game.Tests;

public sealed class SceneManagerTests : IDisposable
{
    private readonly List<string> _events = [];
    private readonly GameRun _run = GameRun.OfEmptyScene();
    private readonly SceneManager _sceneManager;

    static SceneManagerTests() => ContentTypes.AddFrom(typeof(SceneManager).Assembly);

    public SceneManagerTests()
    {
        Assets.Use(AssetIndex.Parse(("scenes.yaml", """
            Reset Memory: {is: SceneLayout, objects: {}}
            meadow: {is: SceneLayout, objects: {runner: {FlowGraphBehaviour: {graph: journey, runOnAwake: true}}}}
            pond: {is: SceneLayout, objects: {}}
            fair: {is: SceneLayout, objects: {}}
            meadow-link: {is: SceneLinkAsset, sceneName: meadow}
            pond-link: {is: SceneLinkAsset, sceneName: pond}
            fair-link: {is: SceneLinkAsset, sceneName: fair}
            Meadow: {is: SceneAsset, guid: 00000000-0000-0000-0000-000000000001, analyticsName: meadow, scenes: [meadow-link, pond-link]}
            by-the-pond: {is: WorldPointAsset, guid: 5d0c2f0e-6a57-4f0e-9f0b-3f1f0f6f5a10}
            journey:
              is: FlowGraph
              arrival: {is: EventAreaNode, To: Meadow, OnLoaded: [pond.Unload, fair.Load]}
              pond: {is: AdditiveSceneNode, Scene: pond-link, Order: 5}
              fair: {is: AdditiveSceneNode, Scene: fair-link, Order: 1}
            """)));
        _sceneManager = SceneObject.Create("Core").Add<SceneManager>();
        _sceneManager.SceneObject.KeepForWholeRun();
        DependencyManager.Instance.Bind(_sceneManager);
        EventManager<Scenes.ChangedEvent>.Subscribe(Record);
        EventManager<Scenes.AdditiveChangedEvent>.Subscribe(Record);
    }

    public void Dispose()
    {
        EventManager<Scenes.ChangedEvent>.Unsubscribe(Record);
        EventManager<Scenes.AdditiveChangedEvent>.Unsubscribe(Record);
        _run.Dispose();
    }

    [Fact]
    public void A_journey_ends_when_all_that_the_new_area_asked_for_stands()
    {
        var spawn = Assets.Get<WorldPointAsset>("by-the-pond");
        _sceneManager.SwitchTo(Assets.Get<SceneAsset>("Meadow"), spawn);
        _run.StepUntil(() => _events.Contains("Complete"));

        Assert.Equal(["WillChange", "Unloaded", "Loaded", "fair-link Loaded", "pond-link Unloaded", "Complete"], _events);
        Assert.Equal(["meadow", "fair"], SceneLoader.Loaded.Select(scene => scene.Name));
        Assert.Equal("meadow", SceneLoader.Active.Name);
        Assert.Same(spawn, _sceneManager.NextPlayerSpawn);
        Assert.False(_sceneManager.IsLoading);
    }

    [Fact]
    public void A_later_request_for_the_same_scene_makes_the_earlier_one_pointless()
    {
        var fair = Assets.Get<SceneLinkAsset>("fair-link");
        _sceneManager.AdditiveLoad(fair, () => _events.Add("never"));
        _sceneManager.AdditiveUnload(fair, () => _events.Add("never"));
        _run.Step(5);
        Assert.Empty(_events);
        Assert.False(_sceneManager.IsLoaded(fair));
    }

    private void Record(Scenes.ChangedEvent ev) => _events.Add(ev.Type.ToString());

    private void Record(Scenes.AdditiveChangedEvent ev) => _events.Add($"{ev.Scene.Name} {ev.Type}");
}
