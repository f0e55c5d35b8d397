namespace Bramblemane.Game;

/// <summary>Holds the game's time. Each pause needs an end of its own.</summary>
public sealed class TimeNode : FlowRunnerNode
{
    private readonly Injected<GameTimeManager> _timeManager = new();

    /// <summary>Seconds since the game was started, without the pauses.</summary>
    [Output]
    public float GameTime => (float)Clock.Time;

    [RunnerInput]
    public void Pause() => _timeManager.Get?.Pause();

    [RunnerInput]
    public void Unpause() => _timeManager.Get?.Unpause();
}

/// <summary>Tells the hour of the world's day.</summary>
public sealed class TimeOfDayNode : FlowBaseNode
{
    private readonly Injected<GameTimeManager> _gameTimeManager = new();

    /// <summary>Written "6:30 - 20:00".</summary>
    public TimeManager.BetweenTime BetweenTime;

    [Output]
    public bool IsDayTime => _gameTimeManager.Get?.IsDayTime == true;

    [Output]
    public bool IsNightTime => _gameTimeManager.Get?.IsNightTime == true;

    [Output]
    public bool IsNowBetweenTimes => _gameTimeManager.Get is { } manager && BetweenTime.IsBetween(manager.RelativeTimeNow());
}

/// <summary>Stops the world's day at an hour, or lets it go on from the hour that it would be.</summary>
public sealed class OverrideRelativeTimeNode : FlowRunnerNode
{
    private readonly Injected<GameTimeManager> _gameTimeManager = new();

    public bool OverrideRelativeTime;

    public TimeManager.Time RelativeTimeOverride;

    [RunnerInput]
    public void OnRun()
    {
        if (_gameTimeManager.Get is not { } manager)
        {
            return;
        }

        if (OverrideRelativeTime)
        {
            manager.RelativeTimeOverride = RelativeTimeOverride;
        }

        manager.OverrideRelativeTime = OverrideRelativeTime;
    }
}
