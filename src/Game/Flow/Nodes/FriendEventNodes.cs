namespace Bramblemane.Game;

/// <summary>Events of a friendship with somebody of the villages; without an actor they answer to everybody.</summary>
public abstract class ActorEventNode<T> : FlowBaseEventManagerNode<T>
{
    public ActorProfile? RequiredActor;
    public RunnerOutput OnEvent;

    protected void ExecuteFor(ActorProfile actor)
    {
        if (RequiredActor is null || RequiredActor == actor)
        {
            ExecutePort(OnEvent);
        }
    }
}

/// <summary>A friendship has grown by a level.</summary>
public sealed class EventFriendshipLevelIncreasedNode : ActorEventNode<NPCFriendship.NewFriendLevel>
{
    protected override void HandleEvent(NPCFriendship.NewFriendLevel ev) => ExecuteFor(ev.Actor);
}

/// <summary>The player brought a friend what the friend had asked for.</summary>
public sealed class EventGiftGivenToNPCNode : ActorEventNode<NPCFriendship.FinishedQuest>
{
    protected override void HandleEvent(NPCFriendship.FinishedQuest ev) => ExecuteFor(ev.Actor);
}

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

/// <summary>The player turns to somebody or something.</summary>
public sealed class EventNpcAgentActivatedNode : FlowBaseEventManagerNode<Player.PlayerActivatedNPCEvent>
{
    /// <summary>The one to be turned to, in whatever scene.</summary>
    public ObjectReference Guid;

    /// <summary>The one to be turned to, when no <see cref="Guid"/> names it.</summary>
    public Input<SceneObject> NPCSceneObject;

    public Input<bool> Condition = true;
    public RunnerOutput OnTapped;

    protected override void HandleEvent(Player.PlayerActivatedNPCEvent ev)
    {
        var npc = ev.Npc.SceneObject;
        if (Condition.Read() && (Guid.IsAssigned ? Guid.IsTo(npc) : NPCSceneObject.Read() == npc))
        {
            ExecutePort(OnTapped);
        }
    }
}
