/*
 * Supplies leaves that act, ask or wait through a function handed to them. ActionTask and IfTask
 * end within one Process call, while UntilTask and WhileTask ask again in each call until the
 * answer lets them succeed. The two WaitFor tasks ask only in OnEnter and keep the deadline, so
 * repeating them without a new OnEnter does not wait again.
 */
namespace Bramblemane.Game;

/// <summary>A node that does something itself.</summary>
public abstract class BaseTask : BaseLeaf;

public sealed class ActionTask(Action action) : BaseTask
{
    public override ReturnState Process()
    {
        action();
        return ReturnState.Success;
    }
}

public sealed class DoTask(Func<ReturnState> action) : BaseTask
{
    public override ReturnState Process() => action();
}

/// <summary>A question within a sequence; unlike a condition it interrupts nothing.</summary>
public sealed class IfTask(Func<bool> condition) : BaseTask
{
    public override ReturnState Process() => condition() ? ReturnState.Success : ReturnState.Failure;
}

public sealed class UntilTask(Func<bool> untilCondition) : BaseTask
{
    public override ReturnState Process() => untilCondition() ? ReturnState.Success : ReturnState.Running;
}

public sealed class WhileTask(Func<bool> whileCondition) : BaseTask
{
    public override ReturnState Process() => whileCondition() ? ReturnState.Running : ReturnState.Success;
}

public sealed class WaitForFramesTask(Func<int> waitFor) : BaseTask
{
    private long _timeStamp;

    public override void OnEnter() => _timeStamp = Clock.Step + waitFor();

    /// <summary>
    /// Entered at step 100 with 3 to wait, it runs while the step is 100 to 102 and succeeds at
    /// 103; zero succeeds at once.
    /// </summary>
    public override ReturnState Process() => Clock.Step < _timeStamp ? ReturnState.Running : ReturnState.Success;
}

public sealed class WaitForSecondsTask(Func<float> waitFor) : BaseTask
{
    private double _timeStamp;

    public override void OnEnter() => _timeStamp = Clock.Time + waitFor();

    public override ReturnState Process() => Clock.Time < _timeStamp ? ReturnState.Running : ReturnState.Success;
}
