namespace Bramblemane.Game;

/// <summary>True when both are; the second is not asked when the first is false.</summary>
public sealed class AndNode : FlowBaseNode
{
    public Input<bool> A;
    public Input<bool> B;

    [Output]
    public bool Value => A.Read() && B.Read();
}
