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
