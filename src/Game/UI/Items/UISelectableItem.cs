/*
 * Keeps the overlays of a cell in step with its state. Select and ToggleSelected work only after
 * Enable(true); both lead to SetSelected, which does not check IsSelectable itself. Selected
 * changes at once, but with animation the frame follows halfway through the turn.
 */
namespace Bramblemane.Game;

/// <summary>The frame that shows whether a cell is chosen, marked or out of reach. It turns over like a card.</summary>
[OnRectangle]
public sealed class UISelectableItem : Component
{
    [Authored]
    private Image? _selectedImage;

    [Authored]
    private Image? _markedImage;

    [Authored]
    private Image? _disabledImage;

    [Authored]
    private Ease _easeIn = Ease.InCubic;

    [Authored]
    private float _timeInRotate = 0.15f;

    [Authored]
    private Ease _easeOut = Ease.OutCubic;

    [Authored]
    private float _timeOutRotate = 0.15f;

    public bool Selected { get; private set; }

    /// <summary>Nothing can be chosen before it was allowed.</summary>
    public bool IsSelectable { get; private set; }

    public bool Marked
    {
        // The image's active state is the only store, so without an image this stays false.
        get => _markedImage is { SceneObject.ActiveSelf: true };
        set => _markedImage?.SceneObject.ActiveSelf = value;
    }

    public void Enable(bool enabled)
    {
        // Drops the choice while the cell can still be chosen; afterwards Select would refuse to.
        if (!enabled && IsSelectable && Selected)
        {
            SetSelected(selected: false, animate: false);
        }

        IsSelectable = enabled;
        _disabledImage?.SceneObject.ActiveSelf = !enabled;
    }

    public void Select(bool selected, bool animate)
    {
        if (IsSelectable && selected != Selected)
        {
            SetSelected(selected, animate);
        }
    }

    public void SetSelected(bool selected, bool animate)
    {
        Selected = selected;
        if (_selectedImage?.SceneObject is not { } frame)
        {
            return;
        }

        // Completing a running turn also runs its Call, so the comparison below sees the frame's
        // final state.
        Tweens.CompleteAll(SceneObject);
        if (frame.ActiveSelf == selected)
        {
            return;
        }

        if (!animate)
        {
            frame.ActiveSelf = selected;
            return;
        }

        // At 90 degrees the cell stands edge-on, which hides the switch of the frame. By default
        // the turn takes 0.15 + 0.15 = 0.3 seconds.
        new TweenSequence(SceneObject)
            .Append(Transform.TweenLocalRotation(Turn.FromDegrees(new Vector3(0, 90, 0)), _timeInRotate).Eased(_easeIn))
            .Call(() => frame.ActiveSelf = selected)
            .Append(Transform.TweenLocalRotation(Quaternion.Identity, _timeOutRotate).Eased(_easeOut));
    }

    public void ToggleSelected()
    {
        if (IsSelectable)
        {
            SetSelected(!Selected, animate: false);
        }
    }

    protected override void OnWake()
    {
        _selectedImage?.SceneObject.ActiveSelf = false;
        _markedImage?.SceneObject.ActiveSelf = false;
        _disabledImage?.SceneObject.ActiveSelf = false;
    }
}
