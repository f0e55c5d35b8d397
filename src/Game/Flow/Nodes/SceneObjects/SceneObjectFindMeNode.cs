/*
 * Finds an object by asking the FindMeManager for a marker, then lets the base class go down the
 * Subpath. WaitFor polls the same lookup through Has, and continues at OnWaitComplete once the
 * marker and anything named below it are there.
 */
namespace Bramblemane.Game;

/// <summary>The object that carries a marker, and a way to wait until there is one.</summary>
public sealed class SceneObjectFindMeNode : SceneObjectLookupNode
{
    private readonly Injected<FindMeManager> _findMeManager = new();

    [Required]
    public Input<FindMeAsset> Identifier;

    public Input<string> Parameter = "";
    public Input<bool> DisableInputWhileWaiting;
    public FindMeManager.SearchingOrder Order;
    public FindMeManager.BehaviourState State = FindMeManager.BehaviourState.Start;

    [Later]
    public RunnerOutput OnWaitComplete;

    [Output]
    public bool Has => FindSilently() is not null;

    [RunnerInput]
    public void WaitFor()
    {
        var needle = GetFlowNeedle();
        // The needle is taken now because the condition runs after this call has returned;
        // DisableInputWhileWaiting is read once, here.
        ContinuePortAfter(Wait.Until(() => IsThere(needle)), OnWaitComplete, DisableInputWhileWaiting.Read());
    }

    protected override SceneObject? FindRoot()
    {
        var manager = _findMeManager.Required;
        // Inactive objects are searched only when the first search finds none. Without an
        // identifier the result is null, so Has gives false instead of throwing.
        return Identifier.Read() is { } identifier ? manager.Find(identifier, Parameter.Read(), State, Order) ?? manager.FindInactive(identifier) : null;
    }

    protected override NodeException Missing() =>
        Identifier.Read() is { } identifier ? NodeError("Did not find SceneObject. Identifer:", identifier.Name) : NodeError("No Find Me identifier defined.");

    protected override NodeException MissingBelow() => NodeError("Subpath is not set:", Subpath, "Identifier:", Identifier.Read()?.Name);

    private bool IsThere(FlowNeedle needle)
    {
        using (FlowThread.UsingState(needle, this))
        {
            return Has;
        }
    }
}
