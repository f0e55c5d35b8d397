namespace Bramblemane.Game;

/// <summary>Adds points to a friendship or takes some away. Nothing happens for an actor who is no friend.</summary>
public sealed class AddNpcFriendshipPointsNode : FlowRunnerNode
{
    private readonly Injected<NPCFriendsManager> _npcFriendsManager = new();

    public Input<ActorProfile> Actor;
    public Input<int> PointsAdded;
    public Input<bool> IgnoreFriendshipBoost = true;

    [RunnerInput]
    public void OnRun()
    {
        var actor = Actor.Read() ?? throw NodeError("Actor is undefined.");
        if (User.NPCFriends.IsFriend(actor))
        {
            _npcFriendsManager.Required.AddFriendshipPoints(actor, PointsAdded.Read(), IgnoreFriendshipBoost.Read());
        }
    }
}
