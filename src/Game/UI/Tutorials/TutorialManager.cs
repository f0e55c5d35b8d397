/*
 * Opens a window that shows a copy of a control, and creates gesture hints from templates. The
 * three Show methods ignore a missing target, and otherwise go through Replace, which destroys the
 * earlier hint of that kind, and then set up the new one. Hints of different kinds can be shown
 * together. A hint can also end by itself, so the fields may refer to objects that are already
 * destroyed and are read through OrNone.
 */
namespace Bramblemane.Game;

/// <summary>Lets tutorials point at things: it highlights a control, and keeps at most one gesture hint of each kind.</summary>
public sealed class TutorialManager : Component
{
    /// <summary>Turns the hand so that it does not cover what it points at.</summary>
    private const float HandTurn = -130;

    [Authored]
    [Required]
    [Opens<TutorialButtonWindow>]
    private WindowHandle _windowButtonTutorial = null!;

    [Authored]
    [Required]
    private Template _pressGestureTemplate = null!;

    [Authored]
    [Required]
    private Template _longPressGestureTemplate = null!;

    [Authored]
    [Required]
    private Template _dragGestureTutorialTemplate = null!;

    [Inject]
    private UIManager _uiManager = null!;

    private SceneObject? _pressGestureTutorial;
    private SceneObject? _longPressGestureTutorial;
    private SceneObject? _dragGestureTutorial;

    /// <summary>Dims all but one button or toggle. With <paramref name="removeListeners"/> a press only closes the window.</summary>
    public TutorialButtonWindow HighlightUIButtonOrToggle(SceneObject element, LocalizationKey? txtkey, bool removeListeners, bool addPointerGesture) =>
        HighlightUIButtonOrToggleStringVersion(element, txtkey?.Text, removeListeners, addPointerGesture);

    public TutorialButtonWindow HighlightUIButtonOrToggleStringVersion(SceneObject element, string? txtString, bool removeListeners, bool addPointerGesture) =>
        _uiManager.OpenWindow<TutorialButtonWindow>(_windowButtonTutorial, window =>
        {
            // A null text, as from a missing key, becomes an empty one.
            window.Text = txtString ?? "";
            window.CopyFrom(element, removeListeners);
            window.TrySetShowing();
            window.TrySetFlashingButton();
            if (addPointerGesture)
            {
                // The hand points at the window's own object, not at the element passed in. This
                // also replaces a press hint shown elsewhere.
                ShowPressGestureOverTransform(window.Obj.Transform, addedZRotation: HandTurn);
            }
        });

    /// <summary>Without a target, a hint that is shown stays.</summary>
    public void ShowPressGestureOverTransform(
        Transform? target,
        Action? onDestroy = null,
        Vector2 screenSpaceoffset = default,
        Vector3 worldSpaceOffset = default,
        bool displayOnMap = false,
        float addedZRotation = 0)
    {
        if (target is null)
        {
            return;
        }

        // Destroying the earlier hint also runs its onDestroy callback if the level is valid, so
        // showing a new hint can trigger the follow-up of the old one.
        var hint = Replace<PressGestureTutorial>(ref _pressGestureTutorial, _pressGestureTemplate);
        hint.Setup(target, onDestroy, screenSpaceoffset, worldSpaceOffset, allowParent: true, allowChild: true, displayOnMap);
        // Only the moving part is turned, by degrees about z, so the offset given to Setup is not
        // rotated.
        hint.AnimParent.LocalRotation = Turn.FromDegrees(new Vector3(0, 0, addedZRotation));
    }

    public void ShowLongPressGestureOverTransform(
        Transform? target, Action? onDestroy = null, Vector2 screenSpaceoffset = default, Vector3 worldSpaceOffset = default)
    {
        if (target is not null)
        {
            // Unlike the press hint, which takes a parameter for it, this one is set to stay
            // visible over the level map.
            Replace<LongPressGestureTutorial>(ref _longPressGestureTutorial, _longPressGestureTemplate)
                .Setup(target, onDestroy, screenSpaceoffset, worldSpaceOffset, allowParent: true, allowChild: true, displayOnLevelMap: true);
        }
    }

    public void ShowDragGestureTutorial(
        Transform? startDragTarget,
        Transform? endDragTarget,
        Action? onDestroy = null,
        Vector2 screenSpaceOffset = default,
        Vector3 worldSpaceOffset = default)
    {
        // Both ends are needed; if one is missing, a drag hint already shown stays.
        if (startDragTarget is not null && endDragTarget is not null)
        {
            Replace<DragGestureTutorial>(ref _dragGestureTutorial, _dragGestureTutorialTemplate)
                .Setup(startDragTarget, endDragTarget, onDestroy, screenSpaceOffset, worldSpaceOffset);
        }
    }

    /// <summary>
    /// Does nothing if no hint was shown or the last one has already gone. The field is not
    /// cleared, which OrNone allows for.
    /// </summary>
    public void DestroyPressGestureTutorial() => _pressGestureTutorial.OrNone()?.Destroy();

    public void DestroyLongPressGestureTutorial() => _longPressGestureTutorial.OrNone()?.Destroy();

    public void DestroyDragGestureTutorial() => _dragGestureTutorial.OrNone()?.Destroy();

    /// <summary>
    /// The field is passed by ref so that it holds the new object afterwards. The caller must call
    /// Setup straight away, because a hint without a target destroys itself in its next OnStep.
    /// </summary>
    private T Replace<T>(ref SceneObject? shown, Template template)
        where T : GestureTutorial
    {
        shown.OrNone()?.Destroy();
        shown = template.Instantiate();
        // Puts the hint into the scene of this manager, whichever scene it was created in.
        shown.MoveTo(SceneObject.Scene);
        return shown.Require<T>();
    }
}
