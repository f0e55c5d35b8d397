namespace Bramblemane.Game;

/// <summary>
/// Keeps the hours of the world's day, which passes several times in one of the player's and is the same for everybody
/// but for those whose story has just skipped some of it.
/// It lights the world by them and says when night falls. It also holds the game's time when something pauses it.
/// </summary>
public sealed class GameTimeManager : Component, IInjectable, IChecksContent
{
    private const int LightStepsPerDay = 1000;

    /// <summary>About an hour and a half, as from the evening to the night.</summary>
    private const int LightStepsOfDusk = 60;
    private const int MinutesPerDay = 1440;

    /// <summary>Chapters never bring the world farther ahead. Being whole days, they don't change the hour.</summary>
    private const int MostDaysAhead = 4;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    private float _defaultTimeScale = 1;

    [Required]
    [Authored]
    private DayCycle? _light;

    /// <summary>
    /// Above 0 the world is always lit as at this hour, for authors who build a scene. Leaving it so logs an error.
    /// </summary>
    [Authored]
    private float _testTimeOfDay;

    /// <summary>Must divide the hours of a day.</summary>
    [Authored]
    private int _inGameDaysPer24h = 12;

    /// <summary>The rest of the day is night.</summary>
    [Authored]
    private TimeManager.BetweenTime _dayTime;

    private float _timeScale;
    private int _pauseCount;
    private int _shownLightStep = -1;
    private bool _wasDayTime;

    /// <summary>The world stands at <see cref="RelativeTimeOverride"/>, whatever the clock says.</summary>
    public bool OverrideRelativeTime { get; set; }

    public TimeManager.Time RelativeTimeOverride { get; set; }

    /// <summary>For testers: the clock is ahead by <see cref="TimeAdded"/>, a time of the real day.</summary>
    public bool AddTime { get; set; }

    public TimeManager.Time TimeAdded { get; set; }

    public bool IsDayTime => _dayTime.IsBetween(RelativeTimeNow());

    public bool IsNightTime => !IsDayTime;

    /// <summary>Counts the days of the world. It steps when a new one begins.</summary>
    public int Day => (int)(Moment / TicksPerDay);

    private long TicksPerDay => TimeSpan.TicksPerDay / _inGameDaysPer24h;

    /// <summary>
    /// The clock's or, after a chapter has skipped hours, a later one. It then passes at half the pace until the clock has caught
    /// up: the hours neither run nor go back, and friends soon have the same sky again.
    /// </summary>
    private long Moment => Math.Max(Clocked, (Clocked + CaughtUp) / 2);

    private long Clocked => _timeManager.UtcNowTicks();

    /// <summary>One that no chapter can have brought about was saved while the date was wrong, and counts for nothing.</summary>
    private long CaughtUp =>
        _userManager.LocalUser is { IsLoaded: true, Spawns.TicksCaughtUp: var ticks } && ticks - Clocked < 2 * MostDaysAhead * TicksPerDay ? ticks : 0;

    public void OnBindComplete()
    {
        _timeScale = _defaultTimeScale;
        _wasDayTime = IsDayTime;
        if (_testTimeOfDay > 0)
        {
            Log.OE(this, "Test Time of Day should not be commited above 0f");
        }

        UpdateTime();
    }

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        if (_inGameDaysPer24h <= 0 || 24 % _inGameDaysPer24h != 0)
        {
            report("inGameDaysPer24h", "must leave whole hours for a day of the world");
        }
    }

    public TimeManager.Time RelativeTimeNow()
    {
        if (OverrideRelativeTime)
        {
            return RelativeTimeOverride;
        }

        var minutes = (int)(Moment % TicksPerDay * _inGameDaysPer24h / TimeSpan.TicksPerMinute);
        var added = AddTime ? ScaleTimeToIngameDays(TimeAdded) : default;
        return new TimeManager.Time((minutes / 60) + added.Hour, (minutes % 60) + added.Minute);
    }

    /// <summary>The share of the day that has passed.</summary>
    public float RelativeTime01Now() => RelativeTimeNow().MinutesSinceMidnight / (float)MinutesPerDay;

    /// <summary>How much of the world's time passes in <paramref name="time"/>.</summary>
    public TimeManager.Time ScaleTimeToIngameDays(TimeManager.Time time) =>
        new(_inGameDaysPer24h * time.Hour, _inGameDaysPer24h * time.Minute);

    /// <summary>Real hours and minutes until the world's next day, a begun minute counted as a whole one.</summary>
    public TimeManager.Time TimeLeftUntilTimeChange()
    {
        var dawn = (Day + 1) * TicksPerDay;
        var minutes = (int)((Math.Min(dawn, (2 * dawn) - CaughtUp) - Clocked) / TimeSpan.TicksPerMinute) + 1;
        return new TimeManager.Time(minutes / 60, minutes % 60);
    }

    /// <summary>Goes on from the next time that it is <paramref name="hour"/>. A morning on the way comes with all that it brings.</summary>
    public void SkipTo(TimeManager.Time hour)
    {
        var today = Day;
        var moment = (today * TicksPerDay) + (hour.MinutesSinceMidnight * TicksPerDay / MinutesPerDay);
        moment += moment < Moment ? TicksPerDay : 0;
        _userManager.LocalUser.Spawns.SetTicksCaughtUp((2 * moment) - Clocked);
        if (Day != today)
        {
            Announce(isDayTime: true);
        }
    }

    /// <summary>Shows the light of this moment again after something else has lit the world.</summary>
    public void ForceUpdateAmbientLight() => Daylight.ShowHour(_light!, RelativeTime01Now() * 24);

    /// <summary>Pauses the game's time until <see cref="Unpause"/> was called as often.</summary>
    public void Pause()
    {
        _pauseCount++;
        UpdateTime();
    }

    public void Unpause()
    {
        _pauseCount = Math.Max(0, _pauseCount - 1);
        UpdateTime();
    }

    public void IncreaseTimeScale(float amount)
    {
        _timeScale += amount;
        UpdateTime();
    }

    public void DecreaseTimeScale(float amount)
    {
        _timeScale = Math.Max(1, _timeScale - amount);
        UpdateTime();
    }

    public void UpdateTime() => Clock.Scale = _pauseCount > 0 ? 0 : _timeScale;

    protected override void OnStep()
    {
        var lightStep = (int)((_testTimeOfDay > 0 ? _testTimeOfDay / 24 : RelativeTime01Now()) * LightStepsPerDay);
        if (lightStep != _shownLightStep)
        {
            // Where a chapter skips to its dusk, night falls before the player's eyes and not between two pictures.
            var isDusk = _shownLightStep >= 0 && lightStep > _shownLightStep && lightStep - _shownLightStep <= LightStepsOfDusk;
            _shownLightStep = isDusk ? _shownLightStep + 1 : lightStep;
            Daylight.ShowHour(_light!, _shownLightStep * 24f / LightStepsPerDay);
        }

        if (IsDayTime != _wasDayTime)
        {
            Announce(IsDayTime);
        }
    }

    private void Announce(bool isDayTime)
    {
        _wasDayTime = isDayTime;
        EventManager<SpawnResults.BeforeRespawnEvent>.Invoke(new(isDayTime));
        EventManager<GameTimeOfDay.ChangedEvent>.Invoke(new(isDayTime));
    }
}
