namespace Bramblemane.Game;

/// <summary>One reward out of a gift box.</summary>
[OnRectangle]
public sealed class HarmonyLevelUpGiftItem : Component
{
    [Authored]
    [Required]
    private Image _itemImage = null!;

    [Authored]
    [Required]
    private Label _itemCountText = null!;

    [Authored]
    [Required]
    private SceneObject _itemCountPanel = null!;

    /// <summary>What fades before the reward flies away: all but its picture.</summary>
    [Authored]
    [Required]
    public CanvasGroup CanvasGroup { get; private set; } = null!;

    public void Setup(Sprite? sprite, int amount)
    {
        _itemImage.Sprite = sprite;
        _itemCountPanel.ActiveSelf = amount > 1;
        _itemCountText.Text = $"{amount}";
    }
}
