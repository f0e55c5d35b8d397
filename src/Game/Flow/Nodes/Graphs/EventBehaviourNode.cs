namespace Bramblemane.Game;

/// <summary>Begins when the runner itself is switched on or off or goes away.</summary>
public sealed class EventBehaviourNode : FlowEntryNode
{
    public RunnerOutput OnEnabled;
    public RunnerOutput OnDisabled;
    public RunnerOutput OnDestroyed;

    public void Enable(IFlowState state) => Begin(state, OnEnabled);

    public void Disable(IFlowState state) => Begin(state, OnDisabled);

    public void Destroy(IFlowState state) => Begin(state, OnDestroyed);
}
