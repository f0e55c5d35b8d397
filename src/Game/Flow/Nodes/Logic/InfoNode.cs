namespace Bramblemane.Game;

/// <summary>A note to the readers of the graph.</summary>
public sealed class InfoNode : FlowBaseNode
{
    public string Info = "";
}
