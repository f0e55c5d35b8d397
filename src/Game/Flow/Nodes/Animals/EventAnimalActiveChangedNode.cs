namespace Bramblemane.Game;

/// <summary>Another horse or companion is the active one now.</summary>
public sealed class EventAnimalActiveChangedNode : AnimalFilterEventNode<Animal.ActiveChangedEvent>
{
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.ActiveChangedEvent ev)
    {
        if (IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}
