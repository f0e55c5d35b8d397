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

    public bool IsPaused => IsStarted && _pauseTimeTimerDuration >= 0;

    private static long Now => Core.Get<TimeManager>()!.UtcNowTicks();

    /// <summary>Begins from zero; a pause stays in force, so that a timer can be paused before it starts.</summary>
    public void Start() => _startTimeTicks = Now;

    public void Stop() => _startTimeTicks = Stopped;

    public void Pause() => _pauseTimeTimerDuration = Now - _startTimeTicks;

    public void UnPause()
    {
        _startTimeTicks = Now - _pauseTimeTimerDuration;
        _pauseTimeTimerDuration = NotPaused;
    }

    /// <summary>Lets the timer count as that much further along.</summary>
    public void MoveTimer(float seconds) => _startTimeTicks -= FromSecondsToTicks(seconds);

    public bool HasPassedDuration(float seconds) =>
        IsStarted && !IsPaused && Now > _startTimeTicks + FromSecondsToTicks(seconds);

    private static long FromSecondsToTicks(float seconds) => (long)MathF.Round(seconds * 1000) * TimeSpan.TicksPerMillisecond;
}
