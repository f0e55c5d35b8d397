namespace Bramblemane.Game;

/// <summary>Makes somebody the player's friend.</summary>
public sealed class FriendNode : FlowRunnerNode
{
    public Input<ActorProfile> Actor;

    /// <summary>Does not run for somebody who was a friend already.</summary>
    public RunnerOutput OnSet;

    [Output]
    public bool IsFriend => User.NPCFriends.IsFriend(GetActor());

    [RunnerInput]
    public void SetFriend()
    {
        if (User.NPCFriends.Add(GetActor()))
        {
            ExecutePort(OnSet);
        }
    }

    private ActorProfile GetActor() => Actor.Read() ?? throw NodeError("Actor is null");
}
