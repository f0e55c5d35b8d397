/*
 * Lets only changes of the Added type through to ExecuteFor, where the base class compares the
 * actor and runs OnEvent.
 */
namespace Bramblemane.Game;

/// <summary>Somebody has become a friend.</summary>
public sealed class EventNpcFriendAddedNode : ActorEventNode<NPCFriendship.ChangedFriendship>
{
    protected override void HandleEvent(NPCFriendship.ChangedFriendship ev)
    {
        if (ev.Type == NPCFriendship.ChangedFriendship.ChangedType.Added)
        {
            ExecuteFor(ev.Actor);
        }
    }
}
