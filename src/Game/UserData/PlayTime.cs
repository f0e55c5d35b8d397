namespace Bramblemane.Game;

/// <summary>When the player first played here, last began, and last saw a new day; ticks of the server's clock.</summary>
public sealed class TimeModel
{
    public long TimeFirstSession;
    public long TimeLastSession;
    public long TimeDaily;
}

public class TimeView
{
    protected TimeView(TimeModel model)
    {
        Model = model;
        IsFirstInstalledSession = model.TimeFirstSession == 0;
    }

    /// <summary>The first run on this device.</summary>
    public bool IsFirstInstalledSession { get; }

    public long TicksFirstSession => Model.TimeFirstSession;

    public long TicksCurrentSession => Model.TimeLastSession;

    /// <summary>When the run before this one began.</summary>
    public long TicksLastSession { get; protected set; }

    /// <summary>When a new day was last noticed; 0 before the first.</summary>
    public long TicksDaily => Model.TimeDaily;

    protected TimeModel Model { get; }
}

public sealed class TimeController : TimeView
{
    private readonly DataMonitor _monitor;

    [Inject]
    private TimeManager _timeManager = null!;

    public TimeController(TimeModel model, DataMonitor monitor)
        : base(model)
    {
        _monitor = monitor;
        this.Inject();
        var now = _timeManager.UtcNowTicks();
        model.TimeFirstSession = model.TimeFirstSession == 0 ? now : model.TimeFirstSession;
        TicksLastSession = model.TimeLastSession == 0 ? now : model.TimeLastSession;
        model.TimeLastSession = now;
        monitor.SetChanged();
    }

    /// <summary>True once for every day that begins, whenever it is asked.</summary>
    public bool EvaluateNewDay(long ticks)
    {
        if (Model.TimeDaily / TimeSpan.TicksPerDay >= ticks / TimeSpan.TicksPerDay)
        {
            return false;
        }

        Model.TimeDaily = ticks;
        _monitor.SetChanged();
        return true;
    }

    /// <summary>Lets testers live another day.</summary>
    public void EditorChangeTime(int days, int hours)
    {
        var shift = (days * TimeSpan.TicksPerDay) + (hours * TimeSpan.TicksPerHour);
        Model.TimeFirstSession += shift;
        Model.TimeLastSession += shift;
        Model.TimeDaily += shift;
        TicksLastSession += shift;
        _monitor.SetChanged();
    }
}
