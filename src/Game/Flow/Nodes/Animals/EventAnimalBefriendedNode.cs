/*
 * Runs OnEvent when the befriended animal passes the filter, and offers that animal to the nodes
 * that follow.
 */
namespace Bramblemane.Game;

/// <summary>A wild animal has become a friend.</summary>
public sealed class EventAnimalBefriendedNode : AnimalFilterEventNode<Animal.BefriendEvent>
{
    public RunnerOutput OnEvent;

    [Output]
    public SceneObject? Animal => GetEventData().Animal;

    protected override void HandleEvent(Animal.BefriendEvent ev)
    {
        if (IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}
