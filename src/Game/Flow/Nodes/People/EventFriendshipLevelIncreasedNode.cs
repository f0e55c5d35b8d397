namespace Bramblemane.Game;

/// <summary>A friendship has grown by a level.</summary>
public sealed class EventFriendshipLevelIncreasedNode : ActorEventNode<NPCFriendship.NewFriendLevel>
{
    protected override void HandleEvent(NPCFriendship.NewFriendLevel ev) => ExecuteFor(ev.Actor);
}
