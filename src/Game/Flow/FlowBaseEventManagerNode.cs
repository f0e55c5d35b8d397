namespace Bramblemane.Game;

/// <summary>
/// An event node for what is raised on <see cref="EventManager{T}"/>. A node of its own says in <see cref="HandleEvent(T)"/>
/// which outputs to run; all nodes behind them can read what the event told.
/// </summary>
public abstract class FlowBaseEventManagerNode<T> : FlowBaseEventNode
{
    protected sealed override void SubscribeToEvent() => EventManager<T>.Subscribe(InternalHandleEvent);

    protected sealed override void UnsubscribeFromEvent() => EventManager<T>.Unsubscribe(InternalHandleEvent);

    /// <summary>Called for each runner, with its needle executing.</summary>
    protected abstract void HandleEvent(T ev);

    /// <summary>What the event told that the running chain answers to; for the node's outputs.</summary>
    protected T GetEventData() =>
        GetFlowNeedle().IsNeedle<FlowDataNeedle<T>>() is { } needle
            ? needle.Data
            : throw NodeError($"Needle was not a{typeof(FlowDataNeedle<T>)}needle.");

    private void InternalHandleEvent(T ev)
    {
        foreach (var state in GetStatesCopy())
        {
            if (state.IsEnabled)
            {
                HandleEvent(new FlowDataNeedle<T>(state, ev));
            }
        }
    }

    private void HandleEvent(FlowDataNeedle<T> needle)
    {
        try
        {
            using (FlowThread.UsingState(needle, this))
            {
                HandleEvent(needle.Data);
            }
        }
        catch (Exception exception) when (FlowThread.Report(exception, this))
        {
            // One runner's mistake must not keep the event from the others.
        }
    }
}
