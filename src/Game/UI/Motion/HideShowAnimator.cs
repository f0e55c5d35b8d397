namespace Bramblemane.Game;

/// <summary>Slides an element between a place in view and one out of view. Both are marked in its parent.</summary>
[OnRectangle]
public sealed class HideShowAnimator : Component
{
    [Required]
    [Authored]
    private HideShowPosition _hiddenPosition = null!;

    [Required]
    [Authored]
    private HideShowPosition _visiblePosition = null!;

    [Authored]
    private Ease _easeType = Ease.OutBack;

    [Authored]
    private float _duration = 0.5f;

    [Authored]
    private float _delay;

    public bool Animating { get; private set; }

    /// <summary>The side asked for last, also on the way there.</summary>
    public bool Visible { get; private set; }

    /// <summary>Clear of a cut-out of the screen.</summary>
    public Vector3 VisiblePosition =>
        _visiblePosition?.Get<UISafeAreaHUD>()?.CalculateSafeArea() ?? _visiblePosition?.Transform.LocalPosition ?? Vector3.Zero;

    public Vector3 HiddenPosition => _hiddenPosition?.Transform.LocalPosition ?? Vector3.Zero;

    public Vector3 GlobalVisiblePosition => _visiblePosition?.Transform.Position ?? Vector3.Zero;

    public void SetVisible(bool visible, bool instantTransition, Action? onPlay = null, Action? onComplete = null)
    {
        Visible = visible;
        var target = visible ? VisiblePosition : HiddenPosition;
        if (instantTransition)
        {
            SetPosition(target, onPlay, onComplete);
        }
        else
        {
            GoToPosition(target, onPlay, onComplete);
        }
    }

    public void ToggleVisible(bool instantTransition, Action? onPlay = null, Action? onComplete = null) =>
        SetVisible(!Visible, instantTransition, onPlay, onComplete);

    /// <summary>Jumps there. A slide that runs is completed first, with its callback.</summary>
    public void SetPosition(Vector3 position, Action? onPlay = null, Action? onComplete = null)
    {
        Tweens.CompleteAll(SceneObject);
        Transform.LocalPosition = position;
        onPlay?.Invoke();
        onComplete?.Invoke();
    }

    public void GoToPosition(Vector3 position, Action? onPlay = null, Action? onComplete = null)
    {
        Tweens.CompleteAll(SceneObject);
        onPlay?.Invoke();
        Animating = true;
        Transform.TweenLocalPosition(position, _duration).Eased(_easeType).After(_delay).Unscaled().OnComplete(() =>
        {
            Animating = false;
            onComplete?.Invoke();
        });
    }

    /// <summary>The first thing an element does is to come in.</summary>
    protected override void OnWake() => Transform.LocalPosition = HiddenPosition;
}
