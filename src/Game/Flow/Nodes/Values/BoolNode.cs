namespace Bramblemane.Game;

/// <summary>A fixed yes or no that several nodes can read.</summary>
public sealed class BoolNode : FlowBaseNode
{
    public bool IsTrue;

    [Output]
    public bool Value => IsTrue;
}
