namespace Bramblemane.Game;

/// <summary>Tells a chain whether another graph called it. Chains that events begin in a sub-graph were not called.</summary>
public sealed class IsSubGraphNode : FlowRunnerNode
{
    public RunnerOutput OnSubgGraph;

    [Output]
    public bool IsSubGraph => GetFlowNeedle().IsNeedle<FlowSubNeedle>() is not null;

    [RunnerInput]
    public void Run()
    {
        if (IsSubGraph)
        {
            ExecutePort(OnSubgGraph);
        }
    }
}
