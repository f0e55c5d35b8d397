namespace Bramblemane.Game;

/// <summary>Shows some objects by day and others by night: an open stall or a covered one, a lamp's light on the ground.</summary>
public sealed class NightTimeMeshSwapper : Component
{
    [Inject]
    private GameTimeManager _gameTimeManager = null!;

    [Authored]
    private List<ObjectContainer> _swapObjects = [];

    protected override void OnEnable()
    {
        Apply();
        this.ListenWhileEnabled<GameTimeOfDay.ChangedEvent>(OnTimeOfDayChanged);
    }

    private void OnTimeOfDayChanged(GameTimeOfDay.ChangedEvent changed) => Apply();

    private void Apply()
    {
        foreach (var swap in _swapObjects)
        {
            swap.DayTimeObject.OrNone()?.ActiveSelf = _gameTimeManager.IsDayTime;
            swap.NightTimeObject.OrNone()?.ActiveSelf = _gameTimeManager.IsNightTime;
        }
    }

    public sealed class ObjectContainer
    {
        public SceneObject? DayTimeObject;
        public SceneObject? NightTimeObject;
    }
}
