namespace Bramblemane.Game;

/// <summary>Such events that also look at how many items there were.</summary>
public abstract class ItemAmountEventNode<T> : ItemOrTagEventNode<T>
{
    public NodeComparisonHelper.Comparisons AmountComparison;
    public Input<int> AmountRequired;

    protected bool IsAmount(int amount) => NodeComparisonHelper.Compare(amount, AmountRequired.Read(), AmountComparison);
}
