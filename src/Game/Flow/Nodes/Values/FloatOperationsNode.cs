/*
 * Works out a result from both inputs each time an output is read and stores none.
 */
namespace Bramblemane.Game;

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

    /// <summary>
    /// Dividing by 0 does not throw: 1 / 0 gives infinity and 0 / 0 gives NaN.
    /// </summary>
    [Output]
    public float Divide => A.Read() / B.Read();
}
