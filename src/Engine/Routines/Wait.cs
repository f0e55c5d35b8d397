namespace Bramblemane.Engine;

/// <summary>
/// What a coroutine yields to say when it goes on; <c>yield return null</c> waits for the next step.
/// Derive from it for waits of your own, such as "until this window closes".
/// </summary>
public abstract class Wait
{
    /// <summary>Goes on after this step has been drawn.</summary>
    public static Wait EndOfStep { get; } = new PhaseWait(WaitPhase.EndOfStep);

    /// <summary>Goes on after the next physics step.</summary>
    public static Wait FixedStep { get; } = new PhaseWait(WaitPhase.AfterPhysics);

    internal virtual WaitPhase Phase => WaitPhase.Step;

    /// <summary>Waits that may already be over are asked at once, so that the coroutine need not lose a step.</summary>
    protected internal virtual bool AsksAtOnce => true;

    /// <summary>Asked once in every step.</summary>
    protected internal abstract bool IsOver();

    /// <summary>Game time, which stands still while the game is paused.</summary>
    public static Wait Seconds(float seconds)
    {
        var end = Clock.Time + seconds;
        return new TimeWait(() => Clock.Time >= end - Clock.Tolerance);
    }

    public static Wait RealSeconds(float seconds)
    {
        var end = Clock.RealTime + seconds;
        return new TimeWait(() => Clock.RealTime >= end - Clock.Tolerance);
    }

    public static Wait Until(Func<bool> condition) => new ConditionWait(condition);

    public static Wait While(Func<bool> condition) => new ConditionWait(() => !condition());

    /// <summary>Waits for work on another thread; read its result afterwards, where its failure surfaces.</summary>
    public static Wait For(Task task) => new TaskWait(task);

    private sealed class PhaseWait(WaitPhase phase) : Wait
    {
        internal override WaitPhase Phase => phase;

        protected internal override bool AsksAtOnce => false;

        protected internal override bool IsOver() => true;
    }

    private sealed class TimeWait(Func<bool> isOver) : Wait
    {
        protected internal override bool AsksAtOnce => false;

        protected internal override bool IsOver() => isOver();
    }

    private sealed class ConditionWait(Func<bool> condition) : Wait
    {
        protected internal override bool IsOver() => condition();
    }

    private sealed class TaskWait(Task task) : Wait
    {
        protected internal override bool AsksAtOnce => false;

        protected internal override bool IsOver()
        {
            Clock.AwaitUnderTest(task);
            return task.IsCompleted;
        }
    }
}

internal enum WaitPhase
{
    Step,
    AfterPhysics,
    EndOfStep,
}
