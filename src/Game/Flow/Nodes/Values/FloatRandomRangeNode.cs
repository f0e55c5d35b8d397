namespace Bramblemane.Game;

/// <summary>A number by chance, another on every read.</summary>
public sealed class FloatRandomRangeNode : FlowBaseNode
{
    public Input<float> Min;
    public Input<float> Max;

    [Output]
    public float Random => float.Lerp(Min.Read(), Max.Read(), Chance.Source.NextSingle());
}
