namespace Bramblemane.Game;

/// <summary>Something enters, leaves or touches a volume of the world.</summary>
public sealed class EventTriggerNode : FlowBaseEventManagerNode<World.TriggerEvent>
{
    /// <summary>The volume, in whatever scene.</summary>
    public ObjectReference Guid;

    /// <summary>The volume, when no <see cref="Guid"/> names it.</summary>
    public Input<SceneObject> SceneObject;

    public RunnerOutput OnTriggerEnter;
    public RunnerOutput OnTriggerExit;
    public RunnerOutput OnCollideEnter;
    public RunnerOutput OnCollideExit;

    [Output]
    public SceneObject Other => GetEventData().Other;

    protected override void HandleEvent(World.TriggerEvent ev)
    {
        if (Guid.IsAssigned ? Guid.IsTo(ev.Sender) : SceneObject.Read() == ev.Sender)
        {
            ExecutePort(ev.State switch
            {
                World.TriggerEvent.EventState.TriggerEnter => OnTriggerEnter,
                World.TriggerEvent.EventState.TriggerExit => OnTriggerExit,
                World.TriggerEvent.EventState.CollideEnter => OnCollideEnter,
                _ => OnCollideExit,
            });
        }
    }
}
