namespace Bramblemane.Game;

/// <summary>Changes how another node is run, or what its result means.</summary>
public abstract class BaseDecorator(BaseLeaf leaf) : BaseLeaf
{
    protected BaseLeaf Leaf { get; } = leaf;

    public override void OnEnter() => Leaf.OnEnter();

    public override void OnExit() => Leaf.OnExit();
}

/// <summary>Leaves it to a function whether and how the node is run.</summary>
public sealed class DoDecorator(BaseLeaf leaf, Func<BaseLeaf, ReturnState> action) : BaseDecorator(leaf)
{
    public override ReturnState Process() => action(Leaf);
}

public sealed class EnterExitDecorator(BaseLeaf leaf, Action? onEnter, Action? onExit) : BaseDecorator(leaf)
{
    public override void OnEnter()
    {
        base.OnEnter();
        onEnter?.Invoke();
    }

    public override void OnExit()
    {
        base.OnExit();
        onExit?.Invoke();
    }

    public override ReturnState Process() => Leaf.Process();
}

public sealed class InverterDecorator(BaseLeaf leaf) : BaseDecorator(leaf)
{
    public override ReturnState Process() => Leaf.Process() switch
    {
        ReturnState.Success => ReturnState.Failure,
        ReturnState.Failure => ReturnState.Success,
        var running => running,
    };
}

/// <summary>Runs the node again and again, without entering it anew, until the time is up.</summary>
public sealed class RepeatForSecondsDecorator(BaseLeaf leaf, Func<float> forSeconds) : BaseDecorator(leaf)
{
    private float _timeLeft;

    public override void OnEnter()
    {
        base.OnEnter();
        _timeLeft = forSeconds();
    }

    public override ReturnState Process()
    {
        _timeLeft -= Clock.Delta;
        var state = Leaf.Process();
        return _timeLeft > 0 ? ReturnState.Running : state;
    }
}

/// <summary>Runs the node to its end so many times, without entering it anew.</summary>
public sealed class RepeatNrTimesDecorator(BaseLeaf leaf, Func<int> nrTimes) : BaseDecorator(leaf)
{
    private int _timesLeft;

    public override void OnEnter()
    {
        base.OnEnter();
        _timesLeft = nrTimes();
    }

    public override ReturnState Process()
    {
        var state = Leaf.Process();
        return state != ReturnState.Running && --_timesLeft > 0 ? ReturnState.Running : state;
    }
}

public sealed class ReturnFailureDecorator(BaseLeaf leaf) : BaseDecorator(leaf)
{
    public override ReturnState Process()
    {
        Leaf.Process();
        return ReturnState.Failure;
    }
}

public sealed class ReturnSuccessDecorator(BaseLeaf leaf) : BaseDecorator(leaf)
{
    public override ReturnState Process()
    {
        Leaf.Process();
        return ReturnState.Success;
    }
}

/// <summary>Keeps the node going until something is true or the node fails.</summary>
public sealed class UntilDecorator(BaseLeaf leaf, Func<bool> until) : BaseDecorator(leaf)
{
    public ReturnState UntilReturns { get; set; } = ReturnState.Success;

    public override ReturnState Process() =>
        until() ? UntilReturns : Leaf.Process() == ReturnState.Failure ? ReturnState.Failure : ReturnState.Running;
}

/// <summary>Keeps the node going while something is true and the node does not fail.</summary>
public sealed class WhileDecorator(BaseLeaf leaf, Func<bool> test) : BaseDecorator(leaf)
{
    public ReturnState WhileReturns { get; set; } = ReturnState.Success;

    public override ReturnState Process() =>
        !test() ? WhileReturns : Leaf.Process() == ReturnState.Failure ? ReturnState.Failure : ReturnState.Running;
}
