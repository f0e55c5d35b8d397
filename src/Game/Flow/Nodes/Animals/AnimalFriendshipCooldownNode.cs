namespace Bramblemane.Game;

/// <summary>Whether doing something with an animal would earn no friendship at the moment.</summary>
public sealed class AnimalFriendshipCooldownNode : AnimalIdNode
{
    private readonly Injected<TimeManager> _timeManager = new();

    public Input<EmoteInteractions> FriendshipEventIndex;

    /// <summary>The numbers are those under which the player's record keeps the waits.</summary>
    public enum EmoteInteractions
    {
        Brush = 0,
        Treat = 1,
        Pet = 2,
        Hug = 3,
        MountQuest = 4,
        Talk = 5,
    }

    [Output]
    public bool InteractionPointsOnCooldown => GetAnimal("Could not get animal with id") switch
    {
        (AnimalsType.Mount, var id) => !User.Horses.EmoteFriendshipable(GetHorseEntry(id), (int)FriendshipEventIndex.Read()),
        var (_, id) => !User.Companions.EmoteFriendshipable(id, (int)FriendshipEventIndex.Read(), _timeManager.Required.UtcNow()),
    };
}
