namespace Bramblemane.Game;

/// <summary>What may interrupt the child that a selector or sequence is at.</summary>
public enum ObserverType
{
    None,

    /// <summary>The child's own leading conditions, when they hold anew.</summary>
    Self,

    /// <summary>The leading conditions of an earlier child.</summary>
    LowerPriority,
    Both,
}

/// <summary>A node with children, the most important first.</summary>
public abstract class BaseComposite(BaseLeaf?[] leafs) : BaseLeaf
{
    protected BaseLeaf[] Leafs { get; } = [.. leafs.OfType<BaseLeaf>()];

    /// <summary>True when the composite begins with conditions and all of them hold.</summary>
    internal bool GuardHolds()
    {
        var conditions = Leafs.TakeWhile(leaf => leaf is BaseConditional).Cast<BaseConditional>();
        return Leafs.FirstOrDefault() is BaseConditional && conditions.All(condition => condition.Evaluate());
    }
}

/// <summary>Works through its children in order until one of them ends it.</summary>
public abstract class OrderedComposite(ObserverType observerMode, BaseLeaf?[] leafs, ReturnState endedBy) : BaseComposite(leafs)
{
    private const int NotStarted = -1;

    private int _index = NotStarted;

    public ObserverType ObserverMode { get; } = observerMode;

    /// <summary>
    /// A child that ended the composite stays the current one until the composite itself is left, and then gets a second
    /// exit call.
    /// </summary>
    public override void OnExit()
    {
        if (_index != NotStarted && _index != Leafs.Length)
        {
            Leafs[_index].OnExit();
        }

        _index = NotStarted;
    }

    public override ReturnState Process()
    {
        var enters = _index == NotStarted;
        if (!enters && IsInterrupted())
        {
            if (_index < Leafs.Length)
            {
                Leafs[_index].OnExit();
            }

            enters = true;
        }

        for (_index = enters ? 0 : _index; _index < Leafs.Length; _index++)
        {
            var leaf = Leafs[_index];
            if (enters)
            {
                leaf.OnEnter();
            }

            enters = true;
            var state = leaf.Process();
            if (state == ReturnState.Running)
            {
                return state;
            }

            leaf.OnExit();
            if (state == endedBy)
            {
                return state;
            }
        }

        return endedBy == ReturnState.Success ? ReturnState.Failure : ReturnState.Success;
    }

    private bool IsInterrupted() => ObserverMode switch
    {
        ObserverType.Self => GuardHoldsAt(_index),
        ObserverType.LowerPriority => EarlierGuardHolds(),
        ObserverType.Both => GuardHoldsAt(_index) || EarlierGuardHolds(),
        _ => false,
    };

    private bool EarlierGuardHolds() => Leafs.Take(_index).Any(leaf => leaf is BaseComposite composite && composite.GuardHolds());

    private bool GuardHoldsAt(int index) => index < Leafs.Length && Leafs[index] is BaseComposite composite && composite.GuardHolds();
}

/// <summary>Does the first of its children that can be done.</summary>
public sealed class SelectorComposite(ObserverType observerMode, params BaseLeaf?[] leafs)
    : OrderedComposite(observerMode, leafs, ReturnState.Success)
{
    public SelectorComposite(params BaseLeaf?[] leafs)
        : this(ObserverType.None, leafs)
    {
    }
}

/// <summary>Does its children one after the other, as long as all succeed.</summary>
public sealed class SequenceComposite(ObserverType observerMode, params BaseLeaf?[] leafs)
    : OrderedComposite(observerMode, leafs, ReturnState.Failure)
{
    public SequenceComposite(params BaseLeaf?[] leafs)
        : this(ObserverType.None, leafs)
    {
    }
}

/// <summary>Does all its children at once. One that is done begins again while another still runs.</summary>
public sealed class ParallelComposite(params BaseLeaf?[] leafs) : BaseComposite(leafs)
{
    private readonly bool[] _running = new bool[leafs.Length];

    public override void OnExit()
    {
        for (var index = 0; index < Leafs.Length; index++)
        {
            if (_running[index])
            {
                Leafs[index].OnExit();
            }
        }

        Array.Clear(_running);
    }

    public override ReturnState Process()
    {
        var (anyRunning, anyFailed) = (false, false);
        for (var index = 0; index < Leafs.Length; index++)
        {
            if (!_running[index])
            {
                Leafs[index].OnEnter();
            }

            var state = Leafs[index].Process();
            _running[index] = state == ReturnState.Running;
            anyRunning |= _running[index];
            anyFailed |= state == ReturnState.Failure;
            if (!_running[index])
            {
                Leafs[index].OnExit();
            }
        }

        return anyRunning ? ReturnState.Running : anyFailed ? ReturnState.Failure : ReturnState.Success;
    }
}
