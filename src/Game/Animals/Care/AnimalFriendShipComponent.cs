/*
 * While enabled, answers each friendship change of its own horse with a new heart above it. The
 * heart starts from the old level and share, fills towards the new one and destroys itself in the
 * end. A gained level also opens the reward window.
 */
namespace Bramblemane.Game;

/// <summary>Shows above a horse that it has grown fonder of the player, and what a new level of that brings.</summary>
public sealed class AnimalFriendShipComponent : Component
{
    private static readonly Vector3 HeartPlace = new(0, 3.4f, 0);

    [Inject]
    private UIManager _uiManager = null!;

    [Authored]
    [Required]
    private Template _friendshipHeartIconTemplate = null!;

    [Authored]
    [Required]
    [Opens<AnimalFriendshipRewardWindow>]
    private WindowHandle _friendshipRewardWindow = null!;

    protected override void OnEnable() => this.ListenWhileEnabled<Animal.FriendshipChanged>(OnFriendshipChanged);

    private void OnFriendshipChanged(Animal.FriendshipChanged changed)
    {
        if (changed.Animal != SceneObject)
        {
            return;
        }

        var heart = _friendshipHeartIconTemplate.Instantiate(Transform).Require<FriendshipHeartIcon>();
        heart.Transform.LocalPosition = HeartPlace;
        heart.Setup(changed.FromLevel, changed.ToLevel, changed.From01Percent, changed.IsBoosting);
        // Both a gained level and the highest one fill the heart to the top; the callback runs on
        // a gained level alone, when the new number appears.
        heart.SetFriendshipAmount(
            changed.DidLevelUp || changed.IsMaxLevel ? 1 : changed.To01Percent,
            changed.DidLevelUp,
            () => _uiManager.OpenWindow<AnimalFriendshipRewardWindow>(_friendshipRewardWindow, window => window.Setup(changed.ToLevel, Transform)));
    }
}
