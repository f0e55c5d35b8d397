namespace Bramblemane.Game;

/// <summary>The player's friendships with the people of the villages.</summary>
public static class NPCFriendship
{
    public record struct ChangedFriendship(ChangedFriendship.ChangedType Type, ActorProfile Actor)
    {
        public enum ChangedType
        {
            Added,
            Removed,
        }
    }

    public record struct NewFriendLevel(ActorProfile Actor, int Level);

    public record struct FriendshipHiddenUpdate(ActorProfile Actor, bool Hidden);

    /// <summary>The friend asks for other things now.</summary>
    public record struct ActorQuestResourcesUpdated(ActorProfile Actor, QuestResourcesDictionary Resources);

    public record struct FinishedQuest(ActorProfile Actor);
}
