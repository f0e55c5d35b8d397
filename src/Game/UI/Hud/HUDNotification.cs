/*
 * Plays one bubble at a time: Show ends a running one, sets the new text and callbacks, and starts
 * the animation, whose completion hides the object and calls onClose.
 */
namespace Bramblemane.Game;

/// <summary>A bubble beside a HUD element that says what is new there. Its animation decides how long it stays.</summary>
[OnRectangle]
public sealed class HUDNotification : Component
{
    [Required]
    public Label Text = null!;

    [Sibling]
    private UIAnimator _animator = null!;

    private Action? _onClick;
    private bool _isRunning;

    public void Show(string text, Action? onClose = null, Action? onClick = null)
    {
        Finish();
        Text.Text = text;
        _onClick = onClick;
        SceneObject.ActiveSelf = true;
        _isRunning = true;
        _animator.ResetAndPlay(() =>
        {
            // Cleared before the object is switched off, since that leads through OnDisable to
            // Finish, which would otherwise stop the animation a second time.
            _isRunning = false;
            _animator.Stop();
            SceneObject.ActiveSelf = false;
            onClose?.Invoke();
        });
    }

    public void OnClicked() => _onClick?.Invoke();

    protected override void OnWake()
    {
        _animator.Stop();
        SceneObject.ActiveSelf = false;
    }

    protected override void OnDisable() => Finish();

    private void Finish()
    {
        if (_isRunning)
        {
            _animator.StopAndFinish();
        }
    }
}
