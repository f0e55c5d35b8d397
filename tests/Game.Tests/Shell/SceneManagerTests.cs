/*
 * Checks in which order the scene manager carries out journeys between areas and additive loads,
 * and which requests it drops. xUnit makes a new instance for each test, so the empty run, the
 * assets and the manager are built afresh and Dispose takes them down. Both Record methods write
 * into _events, which therefore holds area changes and additive changes in the order they were
 * raised. A test makes its requests, steps the run until they are settled, and then looks at
 * _events, at the manager or at SceneLoader.
 */
namespace Bramblemane.Game.Tests;

public sealed class SceneManagerTests : IDisposable
{
    private readonly List<string> _events = [];
    private readonly GameRun _run = GameRun.OfEmptyScene();
    private readonly SceneManager _sceneManager;

    /// <summary>
    /// The static constructor runs before the first instance is made, so the content types are
    /// known by the time the constructor below parses its assets.
    /// </summary>
    static SceneManagerTests() => ContentTypes.AddFrom(typeof(SceneManager).Assembly);

    public SceneManagerTests()
    {
        // The Meadow area has an empty entry among its scenes, which loading has to pass over. Its
        // runner starts the journey graph, which on arrival asks for pond to be unloaded (Order 5)
        // and fair to be loaded (Order 1). No layout is called "lost", so lost-link and the Lost
        // area cannot be loaded.
        Assets.Use(AssetIndex.Parse(("scenes.yaml", """
            Reset Memory: {is: SceneLayout, objects: {}}
            meadow: {is: SceneLayout, objects: {runner: {FlowGraphBehaviour: {graph: journey, runOnAwake: true}}}}
            pond: {is: SceneLayout, objects: {}}
            fair: {is: SceneLayout, objects: {}}
            meadow-link: {is: SceneLinkAsset, sceneName: meadow}
            pond-link: {is: SceneLinkAsset, sceneName: pond}
            fair-link: {is: SceneLinkAsset, sceneName: fair}
            Meadow: {is: SceneAsset, guid: 00000000-0000-0000-0000-000000000001, analyticsName: meadow, scenes: [meadow-link, ~, pond-link]}
            Fair: {is: SceneAsset, guid: 00000000-0000-0000-0000-000000000002, analyticsName: fair, scenes: [fair-link]}
            Pond: {is: SceneAsset, guid: 00000000-0000-0000-0000-000000000003, analyticsName: pond, scenes: [pond-link]}
            lost-link: {is: SceneLinkAsset, sceneName: lost}
            Lost: {is: SceneAsset, guid: 00000000-0000-0000-0000-000000000004, analyticsName: lost, scenes: [fair-link, lost-link]}
            Core: {is: Template, SceneManager: {sceneOverWorldMap: pond-link}}
            by-the-pond: {is: WorldPointAsset, guid: 5d0c2f0e-6a57-4f0e-9f0b-3f1f0f6f5a10}
            journey:
              is: FlowGraph
              arrival: {is: EventAreaNode, To: Meadow, OnLoaded: [pond.Unload, fair.Load]}
              pond: {is: AdditiveSceneNode, Scene: pond-link, Order: 5}
              fair: {is: AdditiveSceneNode, Scene: fair-link, Order: 1}
            """)));
        _sceneManager = Assets.Get<Template>("Core").Instantiate().Get<SceneManager>()!;
        // The manager has to outlive the scene it was made in, because the tests switch scenes
        // while using it.
        _sceneManager.SceneObject.KeepForWholeRun();
        DependencyManager.Instance.Bind(_sceneManager);
        // The event type picks the matching overload of Record, here and when unsubscribing in
        // Dispose.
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

        // Complete comes last, after the additive requests that the graph made on Loaded. Fair is
        // served before pond although the graph names pond first, because its Order of 1 is lower
        // than 5.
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
        // The unload cancels the load before the run has stepped, so neither callback is called
        // and no event is raised.
        Assert.Empty(_events);
        Assert.False(_sceneManager.IsLoaded(fair));
    }

    [Fact]
    public void Of_journeys_asked_for_on_the_way_the_last_possible_one_follows()
    {
        foreach (var area in (string[])["Meadow", "Fair", "Pond", "Lost"])
        {
            _sceneManager.SwitchTo(Assets.Get<SceneAsset>(area));
        }

        // Four journeys are asked for in a row but only two complete: the one under way, and Pond,
        // which replaces the waiting Fair. Lost comes last but cannot be followed, which costs the
        // one expected error and leaves Pond in force.
        _run.StepUntil(() => !_sceneManager.IsSwitching).ExpectErrors(1);
        Assert.Equal(2, _events.Count(heard => heard == "Complete"));
        Assert.Equal("pond,", _sceneManager.DebugLoadedScenes);
    }

    [Fact]
    public void A_request_that_fails_holds_up_no_other()
    {
        _sceneManager.AdditiveLoad(Assets.Get<SceneLinkAsset>("lost-link"));
        _sceneManager.AdditiveLoad(Assets.Get<SceneLinkAsset>("fair-link"), () => throw new InvalidOperationException("The tent fell."));
        _sceneManager.AdditiveLoad(Assets.Get<SceneLinkAsset>("pond-link"));
        // One error comes from the missing scene and one from the throwing callback. The fair
        // still counts as loaded, and the pond behind it gets its turn.
        _run.StepUntil(() => !_sceneManager.IsLoadingAdditive).ExpectErrors(2);
        Assert.Equal(["fair-link Loaded", "pond-link Loaded"], _events);
    }

    [Fact]
    public void The_map_lies_on_top_until_it_is_put_away_or_the_player_travels()
    {
        var shown = 0;
        _sceneManager.ShowOverWorldMap(() => shown++);
        _sceneManager.ShowOverWorldMap(() => shown++);
        // Hiding the map while it is still loading does not call it off: five steps later it is
        // open. Of the two requests to show it, one callback has been called.
        _sceneManager.HideOverWorldMap();
        Assert.True(_sceneManager.IsLoadingAdditive);
        _run.Step(5);
        Assert.Equal((1, "pond", false), (shown, SceneLoader.Active.Name, _sceneManager.IsLoadingAdditive));

        _sceneManager.HideOverWorldMap();
        _run.Step(5);
        Assert.Equal((false, "Test"), (_sceneManager.IsOverWorldMapOpen, SceneLoader.Active.Name));

        _sceneManager.ShowOverWorldMap(() => shown++);
        // The journey overtakes the map that was just asked for, so shown stays at 1 and only the
        // fair is loaded at the end.
        _sceneManager.SwitchTo(Assets.Get<SceneAsset>("Fair"));
        _run.StepUntil(() => !_sceneManager.IsSwitching);
        Assert.Equal((1, false, "fair,"), (shown, _sceneManager.IsOverWorldMapOpen, _sceneManager.DebugLoadedScenes));
    }

    private void Record(Scenes.ChangedEvent ev) => _events.Add(ev.Type.ToString());

    private void Record(Scenes.AdditiveChangedEvent ev) => _events.Add($"{ev.Scene.Name} {ev.Type}");
}
