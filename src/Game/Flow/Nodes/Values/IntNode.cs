namespace Bramblemane.Game;

/// <summary>A fixed whole number that several nodes can read.</summary>
public sealed class IntNode : FlowBaseNode
{
    public int Number;

    [Output]
    public int Value => Number;
}
