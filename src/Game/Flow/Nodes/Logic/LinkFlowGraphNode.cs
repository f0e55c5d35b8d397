namespace Bramblemane.Game;

/// <summary>A note that another graph belongs to this one.</summary>
public sealed class LinkFlowGraphNode : FlowBaseNode
{
    public string Info = "";
    public FlowGraph? FlowGraph;
}
