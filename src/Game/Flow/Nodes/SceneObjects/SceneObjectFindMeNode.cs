namespace Bramblemane.Game;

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
