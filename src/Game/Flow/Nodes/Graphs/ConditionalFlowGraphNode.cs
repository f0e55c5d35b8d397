namespace Bramblemane.Game;

/// <summary>Asks another graph a question that it answers at once.</summary>
public sealed class ConditionalFlowGraphNode : FlowRunnerNode
{
    [Required]
    public Input<FlowConditionalGraph> FlowGraph;

    /// <summary>What this question hands to the other graph, over what this one was handed.</summary>
    public FlowOverrides Overrides = new();

    public RunnerOutput OnTrue;
    public RunnerOutput OnFalse;

    [Output]
    public bool Bool => Query(GetFlowNeedle(), FlowGraph.Read() ?? throw NodeError("FlowGraph is not set."), Overrides);

    /// <summary>False also for a graph that does not answer.</summary>
    public static bool Query(FlowNeedle needle, FlowConditionalGraph graph, FlowOverrides overrides)
    {
        if (graph.FindNode<ConditionalGraphEnterNode>() is not { } entry)
        {
            Log.OE(graph, "Conditional FlowGraph does not contain a", typeof(ConditionalGraphEnterNode));
            return false;
        }

        var question = new ConditionalFlowNeedle(needle, overrides);
        entry.Enter(question);
        if (question.Answer is null)
        {
            Log.OE(graph, "Conditional Graph did not answer directly. It can't have delays.");
        }

        return question.Answer ?? false;
    }

    [RunnerInput]
    public void OnRun() => ExecutePort(Bool ? OnTrue : OnFalse);

    /// <summary>Carries a question into a graph and its answer back.</summary>
    public sealed class ConditionalFlowNeedle(FlowNeedle asking, FlowOverrides overrides)
        : FlowNeedle(asking.State, overrides, asking)
    {
        /// <summary>Null until an exit is reached.</summary>
        public bool? Answer { get; private set; }

        public void Use(bool answer)
        {
            if (Answer is not null)
            {
                Log.E("Sequence Needle has already been used.");
            }

            Answer = answer;
        }
    }
}
