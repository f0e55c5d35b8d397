namespace Bramblemane.Game.Tests;

/// <summary>The first area with the workshop's bench beside the player, on which graphs are played.</summary>
internal sealed class Workshop : IDisposable
{
    private readonly Listener<GenericEvent.GenericInstanceEvent> _announcements;

    public Workshop(RunOptions? options = null)
    {
        Run = Meadow.Begin((options ?? new RunOptions()) with { SceneName = "Wetfoot Meadow" });
        Meadow.Rider.Controller.TeleportTo(new Vector3(30.8f, Meadow.Rider.Transform.Position.Y, -94.6f));
        Bench = Assets.Get<Template>("Workshop Bench").Instantiate(Meadow.Beside(0, 4), Quaternion.Identity);
        _announcements = new(ev => Heard.Add(ev.Event.Name));
        Run.Step(2);
    }

    public static bool HasInput => Core.Get<InputManager>()!.IsEnabled;

    public static HUD MainHUD => Meadow.Screens.GetHUD(Assets.Get<HUDHandle>("MainHUD"))!;

    public static string? Word => Core.Get<StorageParametersManager>()!.GetValueOrDefault(Assets.Get<StorageParameterString>("Workshop Word"));

    public GameRun Run { get; }

    public SceneObject Bench { get; }

    /// <summary>The generic events so far, by name.</summary>
    public List<string> Heard { get; } = [];

    public SceneObject this[string prop] => Bench.Transform.Find(prop)!.SceneObject;

    public static AssetDBEntryAsset ItemCalled(string name) => Assets.Get<AssetDBEntryAsset>(name);

    /// <summary>A graph of the test's own, which may name all content of the game.</summary>
    public static FlowGraph Write(string nodes, string kind = nameof(FlowGraph)) =>
        Stage.Add($"FlowGraphBehaviour: {{runOnStart: no, graph: {{is: {kind}, {nodes.ReplaceLineEndings(", ")}}}}}").Get<FlowGraphBehaviour>()!.Graph!;

    /// <summary>Hands an asset to the graphs that are started from now on.</summary>
    public Workshop Hand(string overrideId, DataAsset asset)
    {
        Bench.Get<FlowGraphAddComponentBehaviour>()!.Overrides.Assets[Assets.Get<FlowOverrideId>(overrideId)] = asset;
        return this;
    }

    public Workshop Start(string graph)
    {
        Start(Assets.Get<FlowGraph>(graph));
        return this;
    }

    public FlowGraphRunnerBehaviour Start(FlowGraph graph)
    {
        var runner = Bench.Add<FlowGraphAddComponentBehaviour>();
        runner.Init(graph, Bench.Get<FlowGraphAddComponentBehaviour>()!.Overrides);
        return runner;
    }

    /// <summary>Plays until a graph announces its end.</summary>
    public Workshop Finish(float mostSeconds = 20)
    {
        Run.StepUntil(() => Heard.Remove("Workshop Done"), mostSeconds, "the end of the example");
        return this;
    }

    public Workshop Play(string graph) => Start(graph).Finish();

    public void Dispose()
    {
        _announcements.Dispose();
        Run.Dispose();
    }
}
