/*
 * Fades its canvas group in each time it is enabled. An Icon button waits for Delay first, while a
 * Menu button starts at once and also slides from the middle to its own place.
 */
namespace Bramblemane.Game;

/// <summary>One button of the wheel, which fades in after its neighbour.</summary>
[OnRectangle]
public sealed class EmojiIcon : Component
{
    public float Delay;

    [Sibling]
    private CanvasGroup _group = null!;

    [Authored]
    private float _fadeTime = 1;

    [Authored]
    private ButtonType _buttonType = ButtonType.Icon;

    [Authored]
    private SceneObject? _boostAnimation;

    public enum ButtonType
    {
        /// <summary>Chooses what the wheel shows, and moves out from the middle.</summary>
        Menu,
        Icon,
    }

    [Authored]
    [Required]
    public Image Image { get; private set; } = null!;

    public RectTransform Rectangle => (RectTransform)Transform;

    public void ShowBoostAnimation() => _boostAnimation?.ActiveSelf = true;

    protected override void OnEnable()
    {
        // Enabling switches the boost off, so ShowBoostAnimation has to be called afterwards.
        _boostAnimation?.ActiveSelf = false;
        _group.Alpha = 0;
        var fade = Tweens.Move(this, () => _group.Alpha, alpha => _group.Alpha = alpha, 1, _fadeTime).Eased(Ease.InOutCubic);
        if (_buttonType == ButtonType.Icon)
        {
            fade.After(Delay);
            return;
        }

        // Read before the move to the middle, because it is the goal of the slide.
        var place = Rectangle.AnchoredPosition;
        Rectangle.AnchoredPosition = Vector2.Zero;
        Tweens.Move(this, () => Rectangle.AnchoredPosition, value => Rectangle.AnchoredPosition = value, place, _fadeTime).Eased(Ease.InOutCubic);
    }

    /// <summary>
    /// Ends running tweens, so that the next enable does not take a half-way position for the goal.
    /// </summary>
    protected override void OnDisable() => Tweens.CompleteAll(this);
}
