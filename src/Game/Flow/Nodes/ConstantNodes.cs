namespace Bramblemane.Game;

/// <summary>A fixed yes or no that several nodes can read.</summary>
public sealed class BoolNode : FlowBaseNode
{
    public bool IsTrue;

    [Output]
    public bool Value => IsTrue;
}

/// <summary>A fixed whole number that several nodes can read.</summary>
public sealed class IntNode : FlowBaseNode
{
    public int Number;

    [Output]
    public int Value => Number;
}

/// <summary>A fixed number that several nodes can read.</summary>
public sealed class FloatNode : FlowBaseNode
{
    public float Number;

    [Output]
    public float Value => Number;
}
