/*
 * Reads both inputs again for each output that is asked for and keeps no result in between.
 */
namespace Bramblemane.Game;

/// <summary>Compares two numbers exactly as they are stored.</summary>
public sealed class FloatComparisonsNode : FlowBaseNode
{
    public Input<float> A;
    public Input<float> B;

    [Output]
    public bool Less => A.Read() < B.Read();

    [Output]
    public bool LessEqual => A.Read() <= B.Read();

    /// <summary>
    /// If either side is NaN, all five outputs are false, so a false Less does not mean that
    /// GreaterEqual is true.
    /// </summary>
    [Output]
    public bool Equal => A.Read() == B.Read();

    [Output]
    public bool GreaterEqual => A.Read() >= B.Read();

    [Output]
    public bool Greater => A.Read() > B.Read();
}
