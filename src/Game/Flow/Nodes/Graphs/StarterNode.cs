namespace Bramblemane.Game;

/// <summary>Begins when a runner starts the graph.</summary>
public sealed class StarterNode : FlowEntryNode
{
    public RunnerOutput Run;

    public void Start(IFlowState state) => Begin(state, Run);
}
