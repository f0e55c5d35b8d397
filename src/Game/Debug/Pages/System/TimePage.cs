/*
 * Shows the running time and edits the two ways to change it: an override that holds the clock and
 * an amount added to it. Both have a toggle and share AddShifts for hours and minutes. The
 * calendar buttons either shift the time itself or only clear the saved variables and raise the
 * event. The label is refreshed in OnLateStep without rebuilding the rows.
 */
namespace Bramblemane.Game.DebugMenu;

/// <summary>Holds or shifts the time of day, and lets a new day or week begin.</summary>
public sealed class TimePage : Page
{
    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    private Label? _now;

    public override string Title => "Time";

    private GameTimeManager GameTime => _gameTimeManager;

    /// <summary>The saved variables go by the date, which stays, so they are cleared by hand.</summary>
    public void NewDayEvent()
    {
        // Cleared before the event, so its listeners already find the variables reset.
        User.Storage.ClearDaily();
        EventManager<Time.NewDayEvent>.Invoke(default);
    }

    public void NewWeekEvent()
    {
        User.Storage.ClearWeekly();
        EventManager<Time.NewWeekEvent>.Invoke(default);
    }

    public void NewDay()
    {
        // Moves the time on by 25 hours in all, then announces whether it is day or night at the
        // new time.
        User.Time.EditorChangeTime(days: 1, hours: 1);
        EventManager<GameTimeOfDay.ChangedEvent>.Invoke(new(GameTime.IsDayTime));
    }

    protected override void Setup()
    {
        _now = Rows.AddText("");
        // Fills the label at once, so it does not stay empty until the next late step.
        ShowLiveTime();
        Rows.Add("Hold the clock").Toggle("Override", GameTime.OverrideRelativeTime, isOn => GameTime.OverrideRelativeTime = isOn);
        AddShifts("Override", GameTime.RelativeTimeOverride, time => GameTime.RelativeTimeOverride = time);
        Rows.Add("Shift the clock").Toggle("Add time", GameTime.AddTime, isOn => GameTime.AddTime = isOn);
        AddShifts("Added", GameTime.TimeAdded, time => GameTime.TimeAdded = time);
        Rows.Add("Calendar").Button("New day", NewDay).Button("New day event", NewDayEvent).Button("New week event", NewWeekEvent);
    }

    protected override void OnLateStep()
    {
        // The step can run before Setup has made the label or after the label was destroyed.
        if (_now.IsAlive())
        {
            ShowLiveTime();
        }
    }

    private void ShowLiveTime()
    {
        var now = GameTime.RelativeTimeNow();
        // Only the minutes are padded, as in 9:05.
        _now!.Text = $"Now {now.Hour}:{now.Minute:00} {(GameTime.IsDayTime ? "(DAYTIME)" : "(NIGHTTIME)")}";
    }

    /// <summary>Hours and minutes wrap each by themselves.</summary>
    private void AddShifts(string name, TimeManager.Time time, Action<TimeManager.Time> set)
    {
        // Adding 24 before the remainder keeps the result from going negative: hour 2 and -6 give
        // 20. Minutes do the same with 60, so 55 and +10 give 5 with the hour unchanged.
        Rows.Add($"{name} hour: {time.Hour}").Amounts(change => set(time with { Hour = (time.Hour + change + 24) % 24 }), -6, -1, 1, 6);
        Rows.Add($"{name} minute: {time.Minute}").Amounts(change => set(time with { Minute = (time.Minute + change + 60) % 60 }), -10, -1, 1, 10);
    }
}
