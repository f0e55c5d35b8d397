namespace Bramblemane.Game;

/// <summary>Shows above an animal how it feels, one sign at a time.</summary>
public sealed class HorseOSD : Component
{
    [Authored]
    private Dictionary<States, SceneObject> _signs = [];

    private States _display;

    public enum States
    {
        None,
        Alerted,
        Eating,
        InLove,
        NoFood,
        Sick,
        Docile,
    }

    /// <summary>What is shown for good; setting it ends a passing sign.</summary>
    public States Display
    {
        get => _display;
        set
        {
            StopRoutines();
            _display = value;
            Show(value);
        }
    }

    /// <summary>Where the sign of an animal that looks up hangs, shown or not.</summary>
    public Vector3 SignPosition => _signs[States.Alerted].Transform.Position;

    public void SetTemporaryState(States state, float duration)
    {
        StopRoutines();
        StartRoutine(CoShow(state, duration));
    }

    protected override void OnEnable() => Show(_display);

    private IEnumerator<Wait?> CoShow(States state, float duration)
    {
        Show(state);
        yield return Wait.Seconds(duration);
        Show(_display);
    }

    private void Show(States shown)
    {
        foreach (var (state, sign) in _signs)
        {
            sign.ActiveSelf = state == shown;
        }
    }
}
