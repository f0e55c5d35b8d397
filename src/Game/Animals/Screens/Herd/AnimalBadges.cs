namespace Bramblemane.Game;

/// <summary>An animal's skill and the heart of its friendship, on its card and in its window.</summary>
[OnRectangle]
public sealed class AnimalBadges : Component
{
    [Authored]
    [Required]
    private Image _skillIcon = null!;

    [Authored]
    [Required]
    private Image _friendshipFillIcon = null!;

    [Authored]
    [Required]
    private Label _friendshipText = null!;

    public void Show(AnimalSummary animal)
    {
        _skillIcon.Sprite = animal.Skill.Icon;
        _skillIcon.SceneObject.ActiveSelf = animal.Skill.Icon is not null;
        _friendshipFillIcon.FillAmount = animal.FriendshipPercent;
        _friendshipText.Text = $"{animal.FriendshipLevel}";
    }
}
