namespace Bramblemane.Game;

/// <summary>Chooses what a sign shows, again whenever something happens that may change it.</summary>
public abstract class OverheadSignController : Component, IOverheadSignUser
{
    private bool _isHiding;

    [Inject]
    private Quest2Manager _quest2Manager = null!;

    [Inject]
    private NPCFriendsManager _npcFriendsManager = null!;

    [Authored]
    [Required]
    private OverheadSign _overheadSign = null!;

    /// <summary>Shown when there is nothing better.</summary>
    [Authored]
    private NPCInteractionType _fallback = NPCInteractionType.TalkAvailable;

    public OverheadSign OverheadSign => _overheadSign;

    public NPCInteractionType CurrentState => _overheadSign.State;

    protected Quest2Manager Quest2Manager => _quest2Manager;

    protected NPCFriendsManager NPCFriendsManager => _npcFriendsManager;

    /// <summary>Keeps the sign away, whatever happens, until <see cref="ShowSign"/>.</summary>
    public void HideSign()
    {
        _isHiding = true;
        _overheadSign.SetState(NPCInteractionType.None);
    }

    public void ShowSign()
    {
        _isHiding = false;
        ValidateSignState();
    }

    public void ValidateSignState()
    {
        if (_isHiding || !HasSign)
        {
            return;
        }

        var quests = _quest2Manager.GetQuests(waiting: false, available: true, active: true, finished: false);
        _overheadSign.SetState(quests.Select(FindState).Append(FindState()).Append(_fallback).Max());
    }

    /// <summary>False while there is nobody that a sign could speak for.</summary>
    protected abstract bool HasSign { get; }

    /// <summary>What there is besides quests.</summary>
    protected virtual NPCInteractionType FindState() => NPCInteractionType.None;

    protected abstract NPCInteractionType FindState(Quest2Asset quest);

    protected override void OnStart()
    {
        ValidateSignState();
        ValidateOn<NPCFriendship.NewFriendLevel>();
        ValidateOn<NPCFriendship.FinishedQuest>();
        ValidateOn<NPCFriendship.ChangedFriendship>();
        ValidateOn<Player.ItemChangedEvent>();
        ValidateOn<Quest2.ChangedEvent>();
        ValidateOn<NPCFriendship.FriendshipHiddenUpdate>();
        ValidateOn<NPCFriendship.ActorQuestResourcesUpdated>();
    }

    protected void ValidateOn<T>() => this.Listen<T>(_ => ValidateSignState());
}
