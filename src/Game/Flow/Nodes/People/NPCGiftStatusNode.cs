namespace Bramblemane.Game;

/// <summary>Whether a friend wishes for a gift, and a way to hide that while the story needs the friend.</summary>
public sealed class NPCGiftStatusNode : FlowRunnerNode
{
    private readonly Injected<NPCFriendsManager> _npcFriendsManager = new();

    public Input<ActorProfile> Actor;

    /// <summary>The player carries all that the friend wishes for.</summary>
    [Output]
    public bool HasCurrentGift => _npcFriendsManager.Required.CanFinishFriendQuest(GetActor());

    [Output]
    public bool HasRequestOpen => _npcFriendsManager.Required.GetNPCInteractionType(GetActor()) != NPCInteractionType.None;

    /// <summary>Also true for somebody who is no friend.</summary>
    [Output]
    public bool HidingGifting => User.NPCFriends.IsFriendshipHidden(GetActor());

    [RunnerInput]
    public void HideGifting() => User.NPCFriends.SetHiddenFriendship(GetActor(), true);

    [RunnerInput]
    public void ShowGifting() => User.NPCFriends.SetHiddenFriendship(GetActor(), false);

    private ActorProfile GetActor() => Actor.Read() ?? throw NodeError("Actor is undefined.");
}
