namespace Bramblemane.Game;

/// <summary>A question at the head of a composite. There it can also interrupt what is less important.</summary>
public abstract class BaseConditional : BaseLeaf
{
    public abstract bool Evaluate();

    public override ReturnState Process() => Evaluate() ? ReturnState.Success : ReturnState.Failure;
}

public sealed class IfConditional(Func<bool> eval) : BaseConditional
{
    public override bool Evaluate() => eval();
}
