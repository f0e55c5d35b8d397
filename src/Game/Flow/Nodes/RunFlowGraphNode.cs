namespace Bramblemane.Game;

/// <summary>Runs another graph and goes on when that one exits.</summary>
public sealed class RunFlowGraphNode : FlowRunnerNode
{
    [Required]
    public Input<FlowGraph> FlowGraph;

    /// <summary>What this call hands to the other graph, over what it was handed itself.</summary>
    public FlowOverrides Overrides = new();

    [Later]
    public RunnerOutput OnComplete;

    [Later]
    public RunnerOutput OnTrue;

    [Later]
    public RunnerOutput OnFalse;

    [RunnerInput]
    public void OnRun()
    {
        var graph = FlowGraph.Read() ?? throw NodeError("FlowGraph is not set.");
        var entry = graph.FindNode<SubGraphEnterNode>() ?? throw NodeError("Sub-FlowGraph does not contain a", typeof(SubGraphEnterNode));
        entry.Enter(new FlowSubNeedle(GetFlowNeedle(), Overrides, this, graph));
    }

    /// <summary>Goes on with the needle that called; <paramref name="answer"/> is null when the graph gave none.</summary>
    public void Complete(FlowNeedle caller, bool? answer)
    {
        if (answer is { } isTrue)
        {
            ContinuePort(caller, isTrue ? OnTrue : OnFalse);
        }

        ContinuePort(caller, OnComplete);
    }
}

/// <summary>Begins when another graph runs this one.</summary>
public sealed class SubGraphEnterNode : FlowEntryNode
{
    public RunnerOutput OnEnter;

    public void Enter(FlowSubNeedle needle) => ContinuePort(needle, OnEnter);
}

/// <summary>Goes back to the graph that ran this one; only the first exit of a run counts.</summary>
public sealed class SubGraphExitNode : FlowRunnerNode
{
    [RunnerInput]
    public void Exit() => Leave(null);

    [RunnerInput]
    public void True() => Leave(true);

    [RunnerInput]
    public void False() => Leave(false);

    private void Leave(bool? answer)
    {
        var needle = GetFlowNeedle().IsNeedle<FlowSubNeedle>() ?? throw NodeError("Needle is not a SubGraph Needle.");
        if (needle.Use())
        {
            needle.Invoker.Complete(needle.Parent!, answer);
        }
    }
}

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
