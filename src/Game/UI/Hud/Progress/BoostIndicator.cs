namespace Bramblemane.Game;

/// <summary>One thing that grows faster, and by how much.</summary>
[OnRectangle]
public sealed class BoostIndicator : Component
{
    [Authored]
    [Required]
    private Image _icon = null!;

    [Authored]
    [Required]
    private Label _text = null!;

    public void Setup(Sprite? icon, string boost) => (_icon.Sprite, _text.Text) = (icon, boost);
}
