/*
 * Compares the current values of both inputs anew on each read of an output.
 */
namespace Bramblemane.Game;

/// <summary>Compares two whole numbers.</summary>
public sealed class IntComparisonsNode : FlowBaseNode
{
    public Input<int> A;
    public Input<int> B;

    [Output]
    public bool Less => A.Read() < B.Read();

    [Output]
    public bool LessEqual => A.Read() <= B.Read();

    /// <summary>
    /// Exactly one of Less, Equal and Greater holds for a pair; for 3 and 3, LessEqual and
    /// GreaterEqual are true as well.
    /// </summary>
    [Output]
    public bool Equal => A.Read() == B.Read();

    [Output]
    public bool GreaterEqual => A.Read() >= B.Read();

    [Output]
    public bool Greater => A.Read() > B.Read();
}
