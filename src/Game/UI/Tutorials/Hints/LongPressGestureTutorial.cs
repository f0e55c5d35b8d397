/*
 * Ends on a long press on the target, on the back key or when the target is gone, which the base
 * class checks in OnStep. Setup hides the HUDs and OnDestroy shows them again while the level is
 * valid. In between, finger events drive PressedOnTarget, which switches the hint's own object.
 */
namespace Bramblemane.Game;

/// <summary>Shows where to press and hold. The HUDs are away until the player has or presses the back key, and the hint itself during a try.</summary>
public sealed class LongPressGestureTutorial : GestureTutorial
{
    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    public bool PressedOnTarget
    {
        get;
        // Storing true switches the object off and false switches it on, so every assignment also
        // sets whether the hint is active.
        private set => SceneObject.ActiveSelf = !(field = value);
    }

    public override void Setup(
        Transform target, Action? onDestroy, Vector2 screenSpaceOffset, Vector3 worldSpaceOffset, bool allowParent, bool allowChild, bool displayOnLevelMap)
    {
        base.Setup(target, onDestroy, screenSpaceOffset, worldSpaceOffset, allowParent, allowChild, displayOnLevelMap);
        _uiManager.HideAllHUDs(instantTransition: true);
        this.Listen<Player.BegunLongPressEvent>(OnBegunLongPress);
        this.Listen<Player.LongPressEvent>(OnLongPress);
        this.Listen<Player.FingerUpEvent>(OnFingerUp);
        this.Listen<Player.InputDragEvent>(OnDrag);
    }

    protected override void OnStep()
    {
        base.OnStep();
        if (_inputManager.IsAndroidBackButtonDown)
        {
            SceneObject.Destroy();
        }
    }

    protected override void OnDestroy()
    {
        // Target is set by Setup, so a hint that was not set up has hidden no HUDs and shows none.
        if (GameLevel.IsValid && Target is not null)
        {
            _uiManager.ShowAllHUDs();
        }

        base.OnDestroy();
    }

    /// <summary>
    /// An earlier hit is kept by |=; lifting the finger or dragging clears it.
    /// </summary>
    private void OnBegunLongPress(Player.BegunLongPressEvent begun) => PressedOnTarget |= IsTarget(begun.SceneObject);

    private void OnFingerUp(Player.FingerUpEvent up) => PressedOnTarget = false;

    private void OnDrag(Player.InputDragEvent drag) => PressedOnTarget = false;

    private void OnLongPress(Player.LongPressEvent pressed)
    {
        if (IsTarget(pressed.SceneObject))
        {
            SceneObject.Destroy();
        }
    }
}
