namespace Bramblemane.Game;

/// <summary>A node that finds an object of the world, or something below that object.</summary>
public abstract class SceneObjectLookupNode : FlowRunnerNode
{
    /// <summary>Names from the found object down; empty for the object itself.</summary>
    public string Subpath = "";

    [Output]
    public SceneObject SceneObject
    {
        get
        {
            var root = FindRoot() ?? throw Missing();
            return Below(root) ?? throw NodeError("Subpath is not set:", Subpath, "on", root);
        }
    }

    /// <summary>The object, or null when it is not there now.</summary>
    protected SceneObject? FindSilently() => FindRoot() is { } root ? Below(root) : null;

    protected abstract SceneObject? FindRoot();

    /// <summary>What to say when <see cref="FindRoot"/> found nothing.</summary>
    protected abstract NodeException Missing();

    private SceneObject? Below(SceneObject root) => Subpath.Length == 0 ? root : Utilities.FindSceneObjectByPath(Subpath, root);
}

/// <summary>The object that the graph runs on.</summary>
public sealed class SceneObjectOwnerNode : SceneObjectLookupNode
{
    protected override SceneObject? FindRoot() => GetFlowState().Owner;

    protected override NodeException Missing() => NodeError("Owner is not set.");
}

/// <summary>The player's rider.</summary>
public sealed class SceneObjectPlayerNode : SceneObjectLookupNode
{
    [Output]
    public bool Has => FindSilently() is not null;

    protected override SceneObject? FindRoot() => GameLevel.Instance?.Player.OrNone()?.SceneObject;

    protected override NodeException Missing() => NodeError("Player is not set.");
}

/// <summary>The object with a persistent identity, while its scene is loaded.</summary>
public sealed class SceneObjectGUIDNode : SceneObjectLookupNode
{
    public ObjectReference Target;

    [Output]
    public bool IsLoaded => FindSilently() is not null;

    protected override SceneObject? FindRoot() => Target.Object;

    protected override NodeException Missing() => NodeError("Did not find SceneObject. Guid:", Target.Id);
}

/// <summary>The object that whoever runs the graph handed to it.</summary>
public sealed class SceneObjectOverrideNode : SceneObjectLookupNode
{
    [Required]
    public Input<FlowOverrideId> OverrideId;

    [Output]
    public bool Has => FindSilently() is not null;

    protected override SceneObject? FindRoot() => FindOverride(OverrideId.Read(), static overrides => overrides.SceneObjects).OrNone();

    protected override NodeException Missing() => NodeError("SceneObject with override id", OverrideId.Read()?.Name, "is not set.");
}

/// <summary>The object that carries a marker, and a way to wait until there is one.</summary>
public sealed class SceneObjectFindMeNode : SceneObjectLookupNode
{
    private readonly Injected<FindMeManager> _findMeManager = new();

    [Required]
    public Input<FindMeAsset> Identifier;

    public Input<string> Parameter = "";
    public FindMeManager.SearchingOrder Order;
    public FindMeManager.BehaviourState State = FindMeManager.BehaviourState.Start;

    [Later]
    public RunnerOutput OnWaitComplete;

    [Output]
    public bool Has => FindSilently() is not null;

    [RunnerInput]
    public void WaitFor() => GetFlowState().StartRoutine(CoWaitFor(GetFlowNeedle()));

    protected override SceneObject? FindRoot()
    {
        var identifier = Identifier.Read() ?? throw NodeError("No Find Me identifier defined.");
        var manager = _findMeManager.Get;
        return manager?.Find(identifier, Parameter.Read(), State, Order) ?? manager?.FindInactive(identifier);
    }

    protected override NodeException Missing() => NodeError("Did not find SceneObject. Identifer:", Identifier.Read()?.Name);

    private IEnumerator<Wait?> CoWaitFor(FlowNeedle needle)
    {
        while (!IsThere(needle))
        {
            yield return null;
        }

        ContinuePort(needle, OnWaitComplete);
    }

    private bool IsThere(FlowNeedle needle)
    {
        using (FlowThread.UsingState(needle, this))
        {
            return Has;
        }
    }
}

/// <summary>The object at a path of names that begins with a root of any loaded scene.</summary>
public sealed class SceneObjectPathNode : FlowBaseNode
{
    [Required]
    public string Path = "";

    [Output]
    public SceneObject SceneObject => Utilities.FindSceneObjectByPath(Path) ?? throw NodeError("Did not find SceneObject");
}
