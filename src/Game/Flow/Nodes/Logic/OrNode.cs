namespace Bramblemane.Game;

/// <summary>True when one of the two is; the second is not asked when the first is true.</summary>
public sealed class OrNode : FlowBaseNode
{
    public Input<bool> A;
    public Input<bool> B;

    [Output]
    public bool Value => A.Read() || B.Read();
}
