namespace Bramblemane.Game;

/// <summary>The player brought a friend what the friend had asked for.</summary>
public sealed class EventGiftGivenToNPCNode : ActorEventNode<NPCFriendship.FinishedQuest>
{
    protected override void HandleEvent(NPCFriendship.FinishedQuest ev) => ExecuteFor(ev.Actor);
}
