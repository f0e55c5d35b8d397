namespace Bramblemane.Game;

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
