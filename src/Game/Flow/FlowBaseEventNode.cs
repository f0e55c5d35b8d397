namespace Bramblemane.Game;

/// <summary>
/// A node where chains begin when something happens in the game. All runners of its graph share the node: it listens
/// while at least one of them is registered and then starts a chain for each.
/// </summary>
public abstract class FlowBaseEventNode : FlowEntryNode
{
    private readonly List<StateInfo> _states = [];
    private IFlowState[] _statesCopy = [];
    private bool _isDirty;

    /// <summary>A runner may register more than once, by its own graph and by sub-graphs; it is still woken once per event.</summary>
    public void Register(IFlowState state)
    {
        if (_states.Count == 0)
        {
            SubscribeToEvent();
        }

        if (_states.Find(info => info.State == state) is { } known)
        {
            known.Count++;
            return;
        }

        _states.Add(new StateInfo(state));
        _isDirty = true;
    }

    public void Unregister(IFlowState state)
    {
        var info = _states.Find(info => info.State == state) ?? throw NodeError("State was not registred");
        info.Count--;
        if (info.Count > 0)
        {
            return;
        }

        _states.Remove(info);
        _isDirty = true;
        if (_states.Count == 0)
        {
            UnsubscribeFromEvent();
        }
    }

    /// <summary>Called when the first runner registers.</summary>
    protected abstract void SubscribeToEvent();

    /// <summary>Called when the last runner is gone.</summary>
    protected abstract void UnsubscribeFromEvent();

    /// <summary>The registered runners. An array once given out never changes, so it can be walked while runners come and go.</summary>
    protected IFlowState[] GetStatesCopy()
    {
        if (_isDirty)
        {
            _isDirty = false;
            _statesCopy = [.. _states.Select(info => info.State)];
        }

        return _statesCopy;
    }

    /// <summary>Starts a chain at <paramref name="port"/> for every runner that is enabled.</summary>
    protected void InvokeAllEvents(RunnerOutput port)
    {
        foreach (var state in GetStatesCopy())
        {
            if (state.IsEnabled)
            {
                Begin(state, port);
            }
        }
    }

    private sealed class StateInfo(IFlowState state)
    {
        public IFlowState State { get; } = state;

        public int Count { get; set; } = 1;
    }
}
