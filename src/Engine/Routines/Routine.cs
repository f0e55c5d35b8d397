namespace Bramblemane.Engine;

/// <summary>A coroutine: behaviour that runs over many steps; yield one to wait until another has ended.</summary>
public sealed class Routine : Wait
{
    private readonly IEnumerator<Wait?> _steps;
    private Wait? _wait;
    private bool _isRunning;

    internal Routine(Component owner, IEnumerator<Wait?> steps)
    {
        Owner = owner;
        _steps = steps;
    }

    public Component Owner { get; }

    public bool HasEnded { get; private set; }

    internal WaitPhase ResumesIn => _wait?.Phase ?? WaitPhase.Step;

    /// <summary>The step in which the present wait began.</summary>
    internal long WaitsSince { get; private set; }

    /// <summary>Ends the coroutine now. Its <c>finally</c> blocks run before this returns, or right after its current step.</summary>
    public void Stop()
    {
        if (HasEnded)
        {
            return;
        }

        HasEnded = true;
        if (!_isRunning)
        {
            Guard.Run(Owner, _steps.Dispose);
        }
    }

    protected internal override bool IsOver() => HasEnded;

    internal void Resume()
    {
        if (HasEnded || _isRunning)
        {
            return;
        }

        _isRunning = true;
        try
        {
            if (_wait is not null && !_wait.IsOver())
            {
                return;
            }

            do
            {
                if (!_steps.MoveNext())
                {
                    HasEnded = true;
                }

                _wait = HasEnded ? null : _steps.Current;
            }
            while (_wait is { AsksAtOnce: true } wait && wait.IsOver());

            WaitsSince = Clock.Step;
        }
        catch (Exception exception)
        {
            HasEnded = true;
            EngineLog.Exception(exception, Owner);
        }
        finally
        {
            _isRunning = false;
        }

        if (HasEnded)
        {
            Guard.Run(Owner, _steps.Dispose);
        }
    }
}
