namespace Bramblemane.Game;

/// <summary>Announces the named occurrence; all who wait for it have reacted when this is done.</summary>
public sealed class EventInvokeGenericEvent : FlowRunnerNode
{
    [Required]
    public Input<GenericEvent> GenericEvent;

    [RunnerInput]
    public void Invoke()
    {
        if (GenericEvent.Read() is { } announced)
        {
            EventManager<GenericEvent.GenericInstanceEvent>.Invoke(new(announced));
        }
    }
}
