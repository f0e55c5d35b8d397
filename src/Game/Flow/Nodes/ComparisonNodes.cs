/*
 * Compares values for flow graphs: whole numbers and floats with one output per relation, enum
 * choices by their number. The nodes read their inputs anew for each output and store no result.
 * NodeComparisonHelper serves nodes that keep the relation as a setting instead.
 */
using System.Globalization;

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

    [Output]
    public bool Equal => A.Read() == B.Read();

    [Output]
    public bool GreaterEqual => A.Read() >= B.Read();

    [Output]
    public bool Greater => A.Read() > B.Read();
}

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
    /// No tolerance applies, so values that differ in the last bit are unequal. With NaN on either
    /// side all five outputs are false.
    /// </summary>
    [Output]
    public bool Equal => A.Read() == B.Read();

    [Output]
    public bool GreaterEqual => A.Read() >= B.Read();

    [Output]
    public bool Greater => A.Read() > B.Read();
}

/// <summary>Compares a choice with another, or with one that is written by name or number.</summary>
public sealed class EnumComparisonsNode : FlowBaseNode
{
    public Input<object> A;
    public Input<object> B;

    [Output]
    public bool Equal
    {
        get
        {
            var (a, b) = (A.Read(), B.Read());
            // Each side also gets the other, whose enum type is needed to parse a name.
            return NumberOf(a, b) == NumberOf(b, a);
        }
    }

    [Output]
    public bool NotEqual => !Equal;

    /// <summary>
    /// Case is ignored: "idle" against an enum with Idle = 2 gives 2. Otherwise Convert decides:
    /// null becomes 0, and text that is neither a member nor a number throws.
    /// </summary>
    private static int NumberOf(object? choice, object? other) =>
        choice is string name && other is Enum && Enum.TryParse(other.GetType(), name, ignoreCase: true, out var named)
            ? Convert.ToInt32(named, CultureInfo.InvariantCulture)
            : Convert.ToInt32(choice, CultureInfo.InvariantCulture);
}

/// <summary>For nodes that let their author choose how an amount is compared.</summary>
public static class NodeComparisonHelper
{
    public enum Comparisons
    {
        /// <summary>
        /// As the zero default it switches the test off, since Compare then returns true.
        /// </summary>
        DoNotCompare = 0,
        Less = 1,
        LessEqual = 2,
        Equal = 3,
        GreaterEqual = 4,
        Greater = 5,
    }

    /// <summary>
    /// The value stands on the left: 3 compared to 5 with Less is true. An undefined type gives
    /// false.
    /// </summary>
    public static bool Compare(int value, int compareTo, Comparisons type) => type switch
    {
        Comparisons.DoNotCompare => true,
        Comparisons.Less => value < compareTo,
        Comparisons.LessEqual => value <= compareTo,
        Comparisons.Equal => value == compareTo,
        Comparisons.GreaterEqual => value >= compareTo,
        Comparisons.Greater => value > compareTo,
        _ => false,
    };
}
