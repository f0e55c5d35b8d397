namespace Bramblemane.Game;

/// <summary>A note to whoever reads the graph.</summary>
public sealed class InfoNode : FlowBaseNode
{
    public string Info = "";
}

/// <summary>A note that another graph belongs to this one.</summary>
public sealed class LinkFlowGraphNode : FlowBaseNode
{
    public string Info = "";
    public FlowGraph? FlowGraph;
}

/// <summary>Reads a text, so that what the text is made of is worked out, and ends the chain.</summary>
public sealed class LogNode : FlowRunnerNode
{
    public Input<string> Text = "";

    [RunnerInput]
    public void OnRun() => Text.Read();
}
