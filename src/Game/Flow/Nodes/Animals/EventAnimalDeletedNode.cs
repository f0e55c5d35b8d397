/*
 * Filters by animal id, so the animal must still be among the player's when the event arrives, or
 * RunFilter throws.
 */
namespace Bramblemane.Game;

/// <summary>An animal is about to be released.</summary>
public sealed class EventAnimalDeletedNode : FlowBaseEventManagerNode<Animal.DeletedEvent>
{
    public AnimalFilterNode? Filter;

    public RunnerOutput OnEvent;

    protected override void HandleEvent(Animal.DeletedEvent ev)
    {
        if (Filter?.RunFilter(ev.AnimalId) != false)
        {
            ExecutePort(OnEvent);
        }
    }
}
