/*
 * Passes on friendship changes that raised the level and whose animal fits; gains within a level
 * are ignored. CurrentLevel is the level reached.
 */
namespace Bramblemane.Game;

/// <summary>The friendship with an animal has grown by a level.</summary>
public sealed class EventAnimalFriendshipLevelUpNode : AnimalFilterEventNode<Animal.FriendshipChanged>
{
    public RunnerOutput OnEvent;

    [Output]
    public SceneObject? Animal => GetEventData().Animal;

    [Output]
    public int CurrentLevel => GetEventData().ToLevel;

    protected override void HandleEvent(Animal.FriendshipChanged ev)
    {
        if (ev.DidLevelUp && IsMeant(ev.Animal))
        {
            ExecutePort(OnEvent);
        }
    }
}
