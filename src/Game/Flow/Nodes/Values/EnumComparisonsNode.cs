using System.Globalization;

namespace Bramblemane.Game;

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
            return NumberOf(a, b) == NumberOf(b, a);
        }
    }

    [Output]
    public bool NotEqual => !Equal;

    private static int NumberOf(object? choice, object? other) =>
        choice is string name && other is Enum && Enum.TryParse(other.GetType(), name, ignoreCase: true, out var named)
            ? Convert.ToInt32(named, CultureInfo.InvariantCulture)
            : Convert.ToInt32(choice, CultureInfo.InvariantCulture);
}
