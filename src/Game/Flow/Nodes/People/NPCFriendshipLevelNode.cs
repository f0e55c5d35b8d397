/*
 * Compares the level that NPCFriendsManager holds for an actor with Level, or writes Level to it
 * and then runs OnSet; both paths throw when Actor is empty.
 */
namespace Bramblemane.Game;

/// <summary>Tests or sets the level of a friendship.</summary>
public sealed class NPCFriendshipLevelNode : FlowRunnerNode
{
    private readonly Injected<NPCFriendsManager> _npcFriendsManager = new();

    public Input<ActorProfile> Actor;
    public Input<int> Level;
    public RunnerOutput OnSet;

    /// <summary>
    /// FindLevel gives null for somebody who is no friend, and comparing null with a number is
    /// false, so even a Level of 0 does not pass.
    /// </summary>
    [Output]
    public bool Has => FindLevel() >= Level.Read();

    [Output]
    public bool Equal => FindLevel() == Level.Read();

    [RunnerInput]
    public void Set()
    {
        var actor = GetActor();
        if (!User.NPCFriends.IsFriend(actor))
        {
            throw NodeError("Not friends with", actor);
        }

        _npcFriendsManager.Required.SetFriendshipLevel(actor, Level.Read());
        ExecutePort(OnSet);
    }

    private ActorProfile GetActor() => Actor.Read() ?? throw NodeError("Actor is not defined.");

    /// <summary>Null for somebody who is no friend.</summary>
    private int? FindLevel() => GetActor() is var actor && User.NPCFriends.IsFriend(actor) ? _npcFriendsManager.Required.GetFriendshipLevel(actor) : null;
}
