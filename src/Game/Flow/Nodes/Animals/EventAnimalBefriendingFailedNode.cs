namespace Bramblemane.Game;

/// <summary>A wild animal has had enough of the player.</summary>
public sealed class EventAnimalBefriendingFailedNode : AnimalFilterEventNode<Animal.BefriendingFailedEvent>
{
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.BefriendingFailedEvent ev)
    {
        if (IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}
