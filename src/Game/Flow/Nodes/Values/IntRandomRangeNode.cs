namespace Bramblemane.Game;

/// <summary>A whole number by chance, another on every read; both ends can come up.</summary>
public sealed class IntRandomRangeNode : FlowBaseNode
{
    public Input<int> Min;
    public Input<int> Max;

    [Output]
    public int Random => (int)Chance.Source.NextInt64(Min.Read(), Math.Max(Min.Read(), (long)Max.Read()) + 1);
}
