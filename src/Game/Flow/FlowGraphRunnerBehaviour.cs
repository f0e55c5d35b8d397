/*
 * Ties the life of a component to a graph: Init registers and starts it, and enabling, disabling
 * and destruction are passed on to it. The graph is shared between runners, so what belongs to one
 * run, its blackboards and sub-needles, is kept here.
 */
namespace Bramblemane.Game;

/// <summary>Runs one flow graph on a scene object.</summary>
public abstract class FlowGraphRunnerBehaviour : Component, IFlowState
{
    private readonly List<FlowSubNeedle> _subNeedles = [];
    private readonly List<FlowBlackboard> _blackboards = [];

    [Authored]
    public FlowOverrides Overrides { get; private set; } = new();

    /// <summary>The running graph, or null before <see cref="Init"/>.</summary>
    public FlowGraph? Target { get; private set; }

    public SceneObject? Owner => IsDestroyed ? null : SceneObject;

    public bool IsEnabled => IsActiveAndEnabled;

    /// <summary>Starts the graph: its event nodes listen first, then its starter nodes run. A runner is started once.</summary>
    public void Init(FlowGraph? graph, FlowOverrides? overrides = null)
    {
        // With both RunOnAwake and RunOnStart set, the second call ends here. After a null graph
        // Target is still null, so a later call can start one.
        if (Target is not null)
        {
            return;
        }

        // Has to precede the starter nodes, since every new needle is given these overrides.
        Overrides = overrides ?? Overrides;
        Target = graph;
        if (HasGraph())
        {
            Target!.RegisterEventListeners(this);
            Target.RunStarterNodes(this);
        }
    }

    public void InvokeSignal(GenericSignal? signal)
    {
        if (HasGraph())
        {
            Target!.InvokeSignal(this, signal);
        }
    }

    public T? FindNode<T>()
        where T : Node => HasGraph() ? Target!.FindNode<T>() : null;

    public IEnumerable<T> FindNodes<T>()
        where T : Node => HasGraph() ? Target!.FindNodes<T>() : [];

    public FlowNeedle NewNeedle() => new(this, Overrides);

    public T GetBlackboard<T>()
        where T : FlowBlackboard, new()
    {
        // One board per type serves the whole run, so nodes asking for the same type share its
        // contents.
        if (_blackboards.OfType<T>().FirstOrDefault() is { } known)
        {
            return known;
        }

        var board = new T();
        _blackboards.Add(board);
        return board;
    }

    public void RegisterSubNeedle(FlowSubNeedle subNeedle)
    {
        _subNeedles.Add(subNeedle);
        subNeedle.RegisterEventListeners();
    }

    public void UnregisterSubNeedle(FlowSubNeedle subNeedle)
    {
        // A needle no longer in the list is ignored, so its listeners are not removed twice.
        if (_subNeedles.Remove(subNeedle))
        {
            subNeedle.UnregisterEventListeners();
        }
    }

    /// <summary>
    /// Without a Target nothing is passed on, so an enabling before Init does not reach the graph.
    /// </summary>
    protected override void OnEnable() => Target?.Enable(this);

    protected override void OnDisable() => Target?.Disable(this);

    protected override void OnDestroy()
    {
        Target?.Destroy(this);
        Target?.UnregisterEventListeners(this);
        // Walks a copy, so that a needle may be unregistered while the loop runs.
        foreach (var subNeedle in _subNeedles.ToArray())
        {
            subNeedle.Use();
        }
    }

    private bool HasGraph()
    {
        if (Target is not null)
        {
            return true;
        }

        Log.OE(SceneObject, "Graph is null");
        return false;
    }
}
