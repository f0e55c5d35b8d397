namespace Bramblemane.Game;

/// <summary>Knows which event of the calendar is active: of several at once, the first in the database.</summary>
public sealed class HappeningManager : Component, IInjectable
{
    private const float SecondsBetweenChecks = 60;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    private HappeningAsset? _activeHappening;

    /// <summary>A change is announced; the happening before it ends first.</summary>
    public HappeningAsset? ActiveHappening
    {
        get => _activeHappening;
        set
        {
            if (value == _activeHappening)
            {
                return;
            }

            var ended = _activeHappening;
            _activeHappening = value;
            if (ended is not null)
            {
                EventManager<Happening.HappeningEnded>.Invoke(new(ended));
            }

            if (value is not null)
            {
                EventManager<Happening.HappeningStarted>.Invoke(new(value));
            }
        }
    }

    /// <summary>The one whose tokens are collected and spent now. Not every happening has them, and several may run at once.</summary>
    public HappeningAsset? TokenHappening =>
        _databaseManager.Happenings.All.FirstOrDefault(happening => happening.CommunityQuest is { HasEventToken: true } && IsHappeningActive(happening));

    public AssetDBEntryAsset? EventToken => TokenHappening?.CommunityQuest!.EventToken;

    public void OnBindComplete()
    {
        StartRoutine(CoCheck());
    }

    public bool IsHappeningActive(HappeningAsset? happening) =>
        happening is not null && _timeManager.UtcNowTicks() is var now && happening.TicksStart <= now && now <= happening.TicksEnd;

    /// <summary>True between two of its times, not before its first.</summary>
    public bool HasHappeningExpired(HappeningAsset? happening) =>
        happening?.Dates?.FirstDay <= _timeManager.UtcNow() && !IsHappeningActive(happening);

    /// <summary>The next check will notice, too.</summary>
    public bool HasActiveHappeningExpired() => HasHappeningExpired(_activeHappening);

    /// <summary>The smallest time span there is when there is no happening.</summary>
    public TimeSpan TimeLeft(HappeningAsset? happening) =>
        happening is null ? TimeSpan.MinValue
        : HasHappeningExpired(happening) ? TimeSpan.Zero
        : new TimeSpan(happening.TicksEnd - _timeManager.UtcNowTicks());

    public TimeSpan TimeLeftActiveHappening() => TimeLeft(_activeHappening);

    /// <summary>The smallest time span there is when there is no happening.</summary>
    public TimeSpan TimeSinceStart(HappeningAsset? happening) =>
        happening is null ? TimeSpan.MinValue : new TimeSpan(_timeManager.UtcNowTicks() - happening.TicksStart);

    public TimeSpan TimeSinceStartActiveHappening() => TimeSinceStart(_activeHappening);

    /// <summary>"2d 5h", and on the last day "5h 10m".</summary>
    public string TimeLeftAsString(HappeningAsset? happening)
    {
        var left = TimeLeft(happening);
        return left.Days > 0
            ? new LocalizationKey(LocalizationEnum.TIME_DAYS_AND_HOURS).Format(left.Days, left.Hours)
            : new LocalizationKey(LocalizationEnum.TIME_HOURS_AND_MINUTES).Format(left.Hours, left.Minutes);
    }

    public string TimeLeftActiveHappeningAsString() => TimeLeftAsString(_activeHappening);

    private IEnumerator<Wait?> CoCheck()
    {
        while (true)
        {
            ActiveHappening = _databaseManager.Happenings.All.FirstOrDefault(IsHappeningActive);
            yield return Wait.Seconds(SecondsBetweenChecks);
        }
    }
}
