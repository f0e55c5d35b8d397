namespace Bramblemane.Game;

/// <summary>A stopwatch that goes on while the game is closed: it remembers when it began by the server's clock.</summary>
public sealed class Timer
{
    private const long Stopped = 0;
    private const long NotPaused = -1;

    [Authored]
    private long _startTimeTicks = Stopped;

    /// <summary>The time that had passed when the timer was paused.</summary>
    [Authored]
    private long _pauseTimeTimerDuration = NotPaused;

    public bool IsStarted => _startTimeTicks != Stopped;

    public bool IsPaused => IsStarted && IsHeld;

    private static long Now => Core.Require<TimeManager>().UtcNowTicks();

    private bool IsHeld => _pauseTimeTimerDuration != NotPaused;

    /// <summary>Begins from zero; a pause stays in force, so that a timer can be paused before it starts.</summary>
    public void Start()
    {
        _startTimeTicks = Now;
        _pauseTimeTimerDuration = IsHeld ? 0 : NotPaused;
    }

    public void Stop() => _startTimeTicks = Stopped;

    public void Pause()
    {
        if (!IsHeld)
        {
            _pauseTimeTimerDuration = IsStarted ? Now - _startTimeTicks : 0;
        }
    }

    public void UnPause()
    {
        if (IsPaused)
        {
            _startTimeTicks = Now - _pauseTimeTimerDuration;
        }

        _pauseTimeTimerDuration = NotPaused;
    }

    /// <summary>Lets the timer count as that much further along.</summary>
    public void MoveTimer(float seconds)
    {
        var ticks = FromSecondsToTicks(seconds);
        if (IsPaused)
        {
            _pauseTimeTimerDuration += ticks;
        }
        else if (IsStarted)
        {
            _startTimeTicks -= ticks;
        }
    }

    public bool HasPassedDuration(float seconds) =>
        IsStarted && !IsPaused && Now > _startTimeTicks + FromSecondsToTicks(seconds);

    private static long FromSecondsToTicks(float seconds) => (long)MathF.Round(seconds * 1000) * TimeSpan.TicksPerMillisecond;
}
