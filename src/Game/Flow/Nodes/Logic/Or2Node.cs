namespace Bramblemane.Game;

/// <summary>True when one of the connected values is.</summary>
public sealed class Or2Node : FlowBaseNode
{
    public Input<bool>[] Or = [];

    [Output]
    public bool Value => Array.Exists(Or, input => input.IsConnected && input.Read());
}
