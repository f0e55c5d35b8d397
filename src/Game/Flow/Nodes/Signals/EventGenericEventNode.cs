namespace Bramblemane.Game;

/// <summary>Begins when the named occurrence is announced, by another graph or by the game.</summary>
public sealed class EventGenericEventNode : FlowBaseEventManagerNode<GenericEvent.GenericInstanceEvent>
{
    [Required]
    public Input<GenericEvent> GenericEvent;

    public RunnerOutput OnGenericEvent;

    protected override void HandleEvent(GenericEvent.GenericInstanceEvent ev)
    {
        if (GenericEvent.Read() == ev.Event)
        {
            ExecutePort(OnGenericEvent);
        }
    }
}
