/*
 * Scales and moves the content between its resting place and the icon, in unscaled time. OnStart
 * notes that place and hides the content before anything is opened; Open and Close each stop the
 * running tweens first, so that the two do not pull against each other.
 */
namespace Bramblemane.Game;

/// <summary>Opens a panel by letting it grow out of an icon, and shrinks it back into it.</summary>
[OnRectangle]
public sealed class UIToggleAnimation : Component
{
    [Authored]
    private bool _shouldOpenAtStart;

    [Required]
    [Authored]
    private Transform _content = null!;

    [Required]
    [Authored]
    private Transform _icon = null!;

    [Authored]
    private Ease _easingOpen = Ease.OutCubic;

    [Authored]
    private float _animationOpenDuration = 1;

    private Vector3 _startPos;

    public void ToggleVisibility()
    {
        // Content that is still shrinking counts as active, so toggling then closes it again.
        if (_content.SceneObject.IsActive)
        {
            Close();
        }
        else
        {
            Open();
        }
    }

    public void Open()
    {
        Tweens.StopAll(_content.SceneObject);
        _content.SceneObject.ActiveSelf = true;
        _content.TweenScale(1, _animationOpenDuration).Eased(_easingOpen).Unscaled();
        _content.TweenLocalPosition(_startPos, _animationOpenDuration).Unscaled();
    }

    public void Close()
    {
        Tweens.StopAll(_content.SceneObject);
        // It stays active until the shrinking ends, or it would vanish at once.
        _content.TweenScale(0, _animationOpenDuration).Eased(_easingOpen).Unscaled().OnComplete(() => _content.SceneObject.ActiveSelf = false);
        _content.TweenPosition(_icon.Position, _animationOpenDuration).Unscaled();
    }

    protected override void OnStart()
    {
        // Must be read before the next line moves the content onto the icon, or opening would lead
        // nowhere.
        _startPos = _content.LocalPosition;
        _content.Position = _icon.Position;
        _content.LocalScale = Vector3.Zero;
        _content.SceneObject.ActiveSelf = false;
        if (_shouldOpenAtStart)
        {
            Open();
        }
    }
}
