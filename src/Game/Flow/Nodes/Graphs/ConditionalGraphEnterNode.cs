namespace Bramblemane.Game;

/// <summary>Begins when the graph is asked.</summary>
public sealed class ConditionalGraphEnterNode : FlowEntryNode
{
    public RunnerOutput OnEnter;

    /// <summary>Part of the chain that asks: an error in the answer ends that chain too.</summary>
    public void Enter(ConditionalFlowGraphNode.ConditionalFlowNeedle needle)
    {
        using (FlowThread.UsingState(needle, this))
        {
            ExecutePort(OnEnter);
        }
    }
}
