namespace Bramblemane.Game;

/// <summary>Calculates with whole numbers; what grows too large starts again from the other end.</summary>
public sealed class IntOperationsNode : FlowBaseNode
{
    public Input<int> A;
    public Input<int> B;

    [Output]
    public int Add => A.Read() + B.Read();

    [Output]
    public int Subtract => A.Read() - B.Read();

    [Output]
    public int Multiply => A.Read() * B.Read();

    /// <summary>Whatever is divided by 0 gives 0.</summary>
    [Output]
    public int Divide => B.Read() switch
    {
        0 => 0,
        -1 => -A.Read(),
        var divisor => A.Read() / divisor,
    };
}

/// <summary>Calculates with numbers.</summary>
public sealed class FloatOperationsNode : FlowBaseNode
{
    public Input<float> A;
    public Input<float> B;

    [Output]
    public float Add => A.Read() + B.Read();

    [Output]
    public float Subtract => A.Read() - B.Read();

    [Output]
    public float Multiply => A.Read() * B.Read();

    [Output]
    public float Divide => A.Read() / B.Read();
}

/// <summary>A whole number by chance, another on every read; both ends can come up.</summary>
public sealed class IntRandomRangeNode : FlowBaseNode
{
    public Input<int> Min;
    public Input<int> Max;

    [Output]
    public int Random => (int)System.Random.Shared.NextInt64(Min.Read(), Math.Max(Min.Read(), (long)Max.Read()) + 1);
}

/// <summary>A number by chance, another on every read.</summary>
public sealed class FloatRandomRangeNode : FlowBaseNode
{
    public Input<float> Min;
    public Input<float> Max;

    [Output]
    public float Random => float.Lerp(Min.Read(), Max.Read(), System.Random.Shared.NextSingle());
}
