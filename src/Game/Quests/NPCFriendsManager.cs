namespace Bramblemane.Game;

/// <summary>Grows the player's friendships with people.</summary>
public sealed class NPCFriendsManager : Component
{
    public NPCInteractionType GetNPCInteractionType(ActorProfile actor) => NPCInteractionType.None;
}
