namespace Bramblemane.Game;

/// <summary>Deepens a friendship, or lets it cool; whoever is no friend gets nothing.</summary>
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
