/*
 * Turns a comparison picked as an enum value into a yes or no, with the amount on the left and the
 * limit on the right.
 */
namespace Bramblemane.Game;

/// <summary>For nodes that let their author choose how an amount is compared.</summary>
public static class NodeComparisonHelper
{
    public enum Comparisons
    {
        DoNotCompare = 0,
        Less = 1,
        LessEqual = 2,
        Equal = 3,
        GreaterEqual = 4,
        Greater = 5,
    }

    /// <summary>
    /// Less with 3 and 5 gives true, Greater gives false. DoNotCompare lets any amount pass, while
    /// a number outside the enum lets none pass.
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
