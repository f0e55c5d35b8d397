/*
 * Looks up the friendship for the current speaker, first among befriended characters and then
 * among the player's horses, and shows its level and progress. DialogueView passes null when its
 * speakers are hidden.
 */
namespace Bramblemane.Game;

/// <summary>The badge that tells how good a friend the speaker is.</summary>
[OnRectangle]
public sealed class FriendshipIndicator : Component
{
    [Authored]
    [Required]
    private Image _friendshipImageFill = null!;

    [Authored]
    [Required]
    private Label _friendshipLevel = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private NPCFriendsManager _npcFriendsManager = null!;

    /// <summary>Hides itself for anybody who is no friend.</summary>
    public void Show(ActorProfile? actor)
    {
        var friendship = actor is null ? null : FindFriendship(actor);
        SceneObject.ActiveSelf = friendship is not null;
        // Without a friendship the text becomes empty and the fill 0, so no old values remain.
        _friendshipLevel.Text = $"{friendship?.Level}";
        _friendshipImageFill.FillAmount = friendship?.Percent ?? 0;
    }

    private (int Level, float Percent)? FindFriendship(ActorProfile actor)
    {
        var user = _userManager.LocalUser;
        if (user.NPCFriends.IsFriend(actor))
        {
            return (_npcFriendsManager.GetFriendshipLevel(actor), _npcFriendsManager.GetPercentInCurrentLevel(actor));
        }

        // FindHorse gives null for an actor who is no horse, which hides the badge.
        return DialoguePortrait.FindHorse(actor, user) is { } horse ? user.Horses.GetFriendshipLevelAndPercent(horse) : null;
    }
}
