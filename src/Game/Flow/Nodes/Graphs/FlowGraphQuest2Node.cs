namespace Bramblemane.Game;

/// <summary>Begins when the quest that owns the graph starts, goes on after a pause of the game, or ends.</summary>
public sealed class FlowGraphQuest2Node : FlowEntryNode
{
    public RunnerOutput OnStarted;
    public RunnerOutput OnResumed;
    public RunnerOutput OnFinished;

    public void ExecuteOnStarted(IFlowState state) => Begin(state, OnStarted);

    public void ExecuteOnResumed(IFlowState state) => Begin(state, OnResumed);

    public void ExecuteOnFinished(IFlowState state) => Begin(state, OnFinished);
}
