namespace Bramblemane.Game;

/// <summary>A node where a chain begins because of something outside the graph.</summary>
public abstract class FlowEntryNode : FlowRunnerNode
{
    /// <summary>Every beginning has a needle of its own, so two of them never mix, however long each waits.</summary>
    protected void Begin(IFlowState state, RunnerOutput port) => ContinuePort(state.NewNeedle(), port);
}
