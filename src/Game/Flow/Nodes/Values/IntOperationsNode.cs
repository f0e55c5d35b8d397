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
