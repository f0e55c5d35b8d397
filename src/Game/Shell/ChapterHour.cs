namespace Bramblemane.Game;

/// <summary>
/// Lets a chapter begin at an hour of its own. The sun waits there, over rides and restarts, for half an hour of play at most. Then
/// the hours run until they are the clock's: nobody sees the day jump, and morning always comes.
/// </summary>
public sealed class ChapterHour : Component, IInjectable
{
    private const int MostMinutes = 30;
    private const int MinutesRunPerSecond = 3;
    private const int MinutesPerDay = 1440;

    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    /// <summary>Counted in minutes since midnight.</summary>
    [Authored]
    [Required]
    private StorageParameterInt _hour = null!;

    [Authored]
    [Required]
    private StorageParameterInt _minutesLeft = null!;

    /// <summary>The hours neither pass nor run after the clock.</summary>
    public bool IsWaiting { get; private set; }

    private int MinutesLeft
    {
        get => _storageParametersManager.GetValueOrDefault(_minutesLeft);
        set => _storageParametersManager.SetValue(_minutesLeft, value);
    }

    public void OnBindComplete()
    {
        if (MinutesLeft > 0)
        {
            Show(_storageParametersManager.GetValueOrDefault(_hour));
        }
    }

    public void Begin(TimeManager.Time hour)
    {
        _storageParametersManager.SetValue(_hour, hour.MinutesSinceMidnight);
        MinutesLeft = MostMinutes;
        Show(hour.MinutesSinceMidnight);
        WaitAnew();
    }

    /// <summary>The sun need not wait any longer.</summary>
    public void GoOn()
    {
        MinutesLeft = 0;
        StopRoutines();
        IsWaiting = false;
        StartRoutine(CoRun());
    }

    protected override void OnStart()
    {
        if (MinutesLeft > 0)
        {
            WaitAnew();
        }
    }

    private void WaitAnew()
    {
        StopRoutines();
        IsWaiting = true;
        StartRoutine(CoWait());
    }

    /// <summary>A begun minute counts as a whole one, or whoever often changes places would make it wait for longer.</summary>
    private IEnumerator<Wait?> CoWait()
    {
        while (MinutesLeft > 0)
        {
            MinutesLeft--;
            yield return Wait.Seconds(60);
        }

        IsWaiting = false;
        StartRoutine(CoRun());
    }

    /// <summary>Back only within a day or a night, where the light hardly changes: none passes that the clock doesn't have.</summary>
    private IEnumerator<Wait?> CoRun()
    {
        while (_gameTimeManager.OverrideRelativeTime)
        {
            var shown = _gameTimeManager.RelativeTimeOverride.MinutesSinceMidnight;
            var clock = _gameTimeManager.ClockTimeNow().MinutesSinceMidnight % MinutesPerDay;
            if (shown == clock)
            {
                _gameTimeManager.OverrideRelativeTime = false;
                yield break;
            }

            var runsBack = clock < shown && _gameTimeManager.IsDayTimeByClock == _gameTimeManager.IsDayTime;
            Show((shown + (runsBack ? -1 : 1)) % MinutesPerDay);
            yield return Wait.Seconds(1f / MinutesRunPerSecond);
        }
    }

    private void Show(int minutesSinceMidnight)
    {
        _gameTimeManager.RelativeTimeOverride = new(minutesSinceMidnight / 60, minutesSinceMidnight % 60);
        _gameTimeManager.OverrideRelativeTime = true;
    }
}
