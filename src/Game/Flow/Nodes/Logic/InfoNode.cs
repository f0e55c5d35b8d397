namespace Bramblemane.Game;

/// <summary>A note to whoever reads the graph.</summary>
public sealed class InfoNode : FlowBaseNode
{
    public string Info = "";
}
