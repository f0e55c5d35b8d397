using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Bramblemane.Game;

/// <summary>
/// The game's clock: the server's time in the device's zone. Turning the device's clock does not change it; a journey and
/// summer time do. It also tells when days and weeks turn.
/// </summary>
public sealed class TimeManager : Component, IPreInjectable
{
    /// <summary>Monday first. Exactly the one of this day is set, for graphs that ask.</summary>
    [Required]
    public StorageParameterBool[] WeekdayParameters = [];

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    private bool _isDayKnown;
    private DateTime _utcAtSetup;
    private TimeSpan _utcOffset;
    private double _setupAt;
    private DateTime _deviceAtSetup;

    /// <summary>The end of this day.</summary>
    public EventTime TimeDaily { get; private set; } = new(0);

    /// <summary>The end of this week.</summary>
    public EventTime TimeWeekly { get; private set; } = new(0);

    /// <summary>The player's first run, by the account if there is a connection.</summary>
    public bool IsFirstSession => _backendManager.IsConnected ? _backendManager.IsNewlyCreated : UserTime.IsFirstInstalledSession;

    public bool IsFirstDay =>
        IsFirstSession || (_backendManager.IsConnected
            ? _backendManager.IsFirstDayPlaying
            : new DateTime(UserTime.TicksFirstSession).Date == UtcNow().Date);

    public int ElapsedMinutesPlayedInSession => (int)((UtcNowTicks() - UserTime.TicksCurrentSession) / TimeSpan.TicksPerMinute);

    /// <summary>By how much the device's date was changed since the clock was last set.</summary>
    public TimeSpan DeviceDrift => Clock.UtcNow - _deviceAtSetup - SinceSetup;

    private TimeSpan SinceSetup => TimeSpan.FromSeconds(Clock.RealTime - _setupAt);

    private TimeController UserTime => _userManager.LocalUser.Time;

    /// <summary>Until the server has answered, the device's own clock must do.</summary>
    public void OnPreBindComplete() => Setup(Clock.LocalNow);

    /// <summary>Takes the server's time; answers false and changes nothing when there is none.</summary>
    public void LoadServerTime(Action<bool> onComplete) => _backendManager.GetServerTimeUTCLocal((success, time) =>
    {
        if (success)
        {
            Setup(time);
        }

        onComplete(success);
    });

    public void Setup(DateTime now)
    {
        _utcOffset = Clock.UtcOffset;
        _utcAtSetup = now - _utcOffset;
        _setupAt = Clock.RealTime;
        _deviceAtSetup = Clock.UtcNow;
        SetEnds(now);
    }

    /// <summary>Local time in spite of its name: days turn at the player's own midnight.</summary>
    public DateTime UtcNow() => _utcAtSetup + SinceSetup + _utcOffset;

    public long UtcNowTicks() => UtcNow().Ticks;

    protected override void OnStep()
    {
        if (_utcOffset != Clock.UtcOffset)
        {
            MoveToZone(Clock.UtcOffset);
        }

        var now = UtcNow();
        if (now.Ticks >= TimeDaily.EndTime)
        {
            SetEnds(now);
        }

        TimeDaily.UpdateTimeToEnd(now.Ticks);
        TimeWeekly.UpdateTimeToEnd(now.Ticks);
        if (_userManager.LocalUser.IsLoaded)
        {
            AnnounceNewDay(now);
        }
    }

    private void MoveToZone(TimeSpan utcOffset)
    {
        _utcOffset = utcOffset;
        SetEnds(UtcNow());
        if (_backendManager.IsConnected)
        {
            // The server learns the zone by the question, and opens the free gems in the player's morning.
            _backendManager.GetServerTimeUTCLocal((_, _) => { });
        }
    }

    private void AnnounceNewDay(DateTime now)
    {
        var lastDay = new DateTime(UserTime.TicksDaily);
        var isNewDay = UserTime.EvaluateNewDay(now.Ticks);
        if (isNewDay)
        {
            EventManager<Bramblemane.Game.Time.NewDayEvent>.Invoke(default);
        }

        if (isNewDay || !_isDayKnown)
        {
            _isDayKnown = true;
            SetWeekday(now.DayOfWeek);
        }

        if (isNewDay && GameWeek.HasTurned(lastDay, now))
        {
            EventManager<Bramblemane.Game.Time.NewWeekEvent>.Invoke(default);
        }
    }

    private void SetWeekday(DayOfWeek today)
    {
        for (var index = 0; index < WeekdayParameters.Length; index++)
        {
            _storageParametersManager.SetValue(WeekdayParameters[index], (index + 1) % 7 == (int)today);
        }
    }

    private void SetEnds(DateTime now)
    {
        TimeDaily = new EventTime(now.Date.AddDays(1).Ticks);
        TimeWeekly = new EventTime(GameWeek.EndAfter(now).Ticks);
    }

    /// <summary>A moment to come and the time left until then.</summary>
    public sealed class EventTime(long endTime)
    {
        public long EndTime { get; } = endTime;

        public TimeSpan TimeToEndTime { get; private set; }

        public void UpdateTimeToEnd(long ticks) => TimeToEndTime = new TimeSpan(EndTime - ticks);
    }

    /// <summary>A time of the day, written "6:30".</summary>
    public readonly record struct Time(int Hour, int Minute) : IParsable<Time>
    {
        public int MinutesSinceMidnight => (Hour * 60) + Minute;

        public static Time Parse(string s, IFormatProvider? provider) =>
            TryParse(s, provider, out var time) ? time : throw new FormatException($"\"{s}\" is no time of the day.");

        public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out Time result)
        {
            var isTime = TimeOnly.TryParseExact(s?.Trim(), "H:mm", provider, DateTimeStyles.None, out var read);
            result = new Time(read.Hour, read.Minute);
            return isTime;
        }
    }

    /// <summary>A part of the day, both ends included, written "6:30 - 20:00"; it never reaches over midnight.</summary>
    public readonly record struct BetweenTime(Time Start, Time End) : IParsable<BetweenTime>
    {
        public static BetweenTime Parse(string s, IFormatProvider? provider) =>
            TryParse(s, provider, out var between) ? between : throw new FormatException($"\"{s}\" is no part of the day.");

        public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, out BetweenTime result)
        {
            result = default;
            if (s?.Split('-') is not [var first, var last] || !Time.TryParse(first, provider, out var start) || !Time.TryParse(last, provider, out var end))
            {
                return false;
            }

            result = new BetweenTime(start, end);
            return start.MinutesSinceMidnight <= end.MinutesSinceMidnight;
        }

        public bool IsBetween(Time now) =>
            Start.MinutesSinceMidnight <= now.MinutesSinceMidnight && now.MinutesSinceMidnight <= End.MinutesSinceMidnight;
    }
}
