namespace Bramblemane.Game;

/// <summary>A fixed number that several nodes can read.</summary>
public sealed class FloatNode : FlowBaseNode
{
    public float Number;

    [Output]
    public float Value => Number;
}
