namespace Bramblemane.Game;

/// <summary>True when both are; the second is not asked when the first is false.</summary>
public sealed class AndNode : FlowBaseNode
{
    public Input<bool> A;
    public Input<bool> B;

    [Output]
    public bool Value => A.Read() && B.Read();
}

/// <summary>True when one of the two is; the second is not asked when the first is true.</summary>
public sealed class OrNode : FlowBaseNode
{
    public Input<bool> A;
    public Input<bool> B;

    [Output]
    public bool Value => A.Read() || B.Read();
}

/// <summary>Turns an answer round.</summary>
public sealed class NotNode : FlowBaseNode
{
    public Input<bool> In;

    [Output]
    public bool Out => !In.Read();
}

/// <summary>True unless one of the connected values is false.</summary>
public sealed class And2Node : FlowBaseNode
{
    public Input<bool>[] And = [];

    [Output]
    public bool Value => Array.TrueForAll(And, input => !input.IsConnected || input.Read());
}

/// <summary>True when one of the connected values is.</summary>
public sealed class Or2Node : FlowBaseNode
{
    public Input<bool>[] Or = [];

    [Output]
    public bool Value => Array.Exists(Or, input => input.IsConnected && input.Read());
}
