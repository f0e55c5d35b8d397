namespace Bramblemane.Game;

/// <summary>An animal has joined the player's own.</summary>
public sealed class EventAnimalAddedNode : AnimalFilterEventNode<Animal.AddedEvent>
{
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.AddedEvent ev)
    {
        if (IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}
