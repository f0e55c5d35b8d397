namespace Bramblemane.Game;

/// <summary>Switches between states named by an enumeration whose zero value means "none".</summary>
public sealed class FSM<T>
    where T : struct, Enum
{
    private readonly OrderedDictionary<T, IFSM<T>> _states = [];
    private IFSM<T>? _active;

    public T CurrentState { get; private set; }

    public T PreviousState { get; private set; }

    public void Register(T stateId, IFSM<T>? state)
    {
        if (state is null)
        {
            Log.E("State component is null on", stateId);
            return;
        }

        SetEnabled(state, false);
        _states.Add(stateId, state);
    }

    /// <summary>Asking for the current state leaves and enters it again. An unknown state leaves none active.</summary>
    public void SetState(T newState, object? extra = null)
    {
        if (_active is not null)
        {
            _active.OnExitState(newState);
            SetEnabled(_active, false);
        }

        if (!_states.TryGetValue(newState, out var next))
        {
            _active = null;
            CurrentState = default;
            return;
        }

        PreviousState = CurrentState;
        CurrentState = newState;
        _active = next;
        SetEnabled(next, true);
        next.OnEnterState(PreviousState, extra);
    }

    public void Notify(string id, object? extra = null)
    {
        // A state that this notification makes current must not be notified a second time.
        var active = _active;
        foreach (var state in _states.Values)
        {
            state.OnNotifyState(state == active, id, extra);
        }
    }

    private static void SetEnabled(IFSM<T> state, bool enabled) => ((IEnableableComponent)state).Enabled = enabled;
}
