namespace Bramblemane.Game;

/// <summary>True unless one of the connected values is false.</summary>
public sealed class And2Node : FlowBaseNode
{
    public Input<bool>[] And = [];

    [Output]
    public bool Value => Array.TrueForAll(And, input => !input.IsConnected || input.Read());
}
