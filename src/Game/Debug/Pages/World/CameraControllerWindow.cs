/*
 * Turns dragging into camera movement. Initialize makes one button per movement state, and the
 * selected state decides which camera setter receives the input and with what factor. Each step
 * compares the grip, the point held by fingers or mouse, with that of the step before and passes
 * the difference to HandleInput. The manager's HasCameraBeenMoved and the reset button's
 * Interactable are kept equal throughout.
 */
using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game.DebugMenu;

/// <summary>Moves the camera freely, by two fingers or with the middle or right mouse button held.</summary>
[OnRectangle]
public sealed class CameraControllerWindow : Window
{
    [Inject]
    private CameraManager _cameraManager = null!;

    [Authored]
    [Required]
    private Button _resetCameraMovementButton = null!;

    [Authored]
    [Required]
    private Template _movementButtonTemplate = null!;

    [Authored]
    [Required]
    private Transform _movementButtonParent = null!;

    /// <summary>
    /// The modifiers scale a drag over the full screen height; a negative one reverses the
    /// direction.
    /// </summary>
    [Authored]
    private float _offsetModifier = -7;

    [Authored]
    private float _panModifier = 20;

    [Authored]
    private float _zoomModifier = 50;

    [Authored]
    private float _distanceModifier = -15;

    [Authored]
    private float _rotationModifier = -50;

    private MovementState _currentState;
    /// <summary>
    /// The button that is disabled at present, to be enabled again when another is chosen.
    /// </summary>
    private Button? _selectedButton;
    /// <summary>
    /// Grip of the previous step, or null if nothing was held then.
    /// </summary>
    private Vector2? _lastGrip;

    public enum MovementState
    {
        Offset,
        Pan,
        Zoom,
        Distance,
        Rotation,
    }

    /// <summary>
    /// Exactly two touches give their midpoint, and they take precedence over the mouse. One finger
    /// or the left button gives null, so neither moves the camera.
    /// </summary>
    private static Vector2? Grip =>
        Devices.Touches is [var first, var second] ? (first.Position + second.Position) / 2
        : Devices.IsHeld(MouseButton.Middle) || Devices.IsHeld(MouseButton.Right) ? Devices.MousePosition
        : null;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        foreach (var state in Enum.GetValues<MovementState>())
        {
            var button = _movementButtonTemplate.Instantiate(_movementButtonParent).Require<Button>();
            // The object and its label both get the name of the state.
            button.SceneObject.Name = button.SceneObject.RequireInChildren<Label>(inactiveToo: true).Text = state.ToString();
            button.Clicked.Add(_ => SetState(button, state));
            // Offset is chosen at the start, so a button is selected before the first input.
            if (state == MovementState.Offset)
            {
                SetState(button, state);
            }
        }

        // The camera may have been moved before this window was opened, so the button starts from
        // the manager's flag.
        _resetCameraMovementButton.Interactable = _cameraManager.HasCameraBeenMoved;
    }

    public void SetState(Button button, MovementState state)
    {
        // The old button is enabled before the new one is disabled; in reverse order, choosing the
        // same button twice would leave it enabled.
        _selectedButton?.Interactable = true;
        button.Interactable = false;
        (_selectedButton, _currentState) = (button, state);
    }

    /// <summary>The input is a share of the screen's height.</summary>
    public void HandleInput(Vector2 input)
    {
        var cameras = _cameraManager;
        // The movement and its factor are picked together; Rotation is the default case.
        cameras.HasCameraBeenMoved = _resetCameraMovementButton.Interactable = true;
        (Action<Vector2> Move, float Factor) movement = _currentState switch
        {
            MovementState.Offset => (cameras.SetCameraOffset, _offsetModifier),
            MovementState.Pan => (cameras.SetCameraPan, _panModifier),
            MovementState.Zoom => (cameras.SetCameraZoom, _zoomModifier),
            MovementState.Distance => (cameras.SetCameraDistance, _distanceModifier),
            _ => (cameras.SetCameraRotation, _rotationModifier),
        };
        movement.Move(input * movement.Factor);
    }

    /// <summary>
    /// Only clears the flag and disables the button; the selected movement stays.
    /// </summary>
    public void ResetCameraMovement() => _cameraManager.HasCameraBeenMoved = _resetCameraMovementButton.Interactable = false;

    protected override void OnStep()
    {
        // Three touches or the Up key close the window, but only with a valid level and not a
        // second time. Returning here keeps the closing gesture from moving the camera.
        if ((Devices.Touches.Count == 3 || Devices.WentDown(Key.Up)) && GameLevel.IsValid && !HasClosed)
        {
            Close();
            return;
        }

        var grip = Grip;
        // The difference is null if either grip is. The first step of a drag therefore moves
        // nothing, and the camera does not jump to where the pointer was set down.
        if (grip - _lastGrip is { } moved)
        {
            // Dividing by the height makes a drag count the same at any resolution: 100 pixels of
            // 1000 give 0.1, which the default zoom factor of 50 turns into 5.
            HandleInput(moved / Display.Height);
        }

        // Stored even when null, so letting go ends the drag.
        _lastGrip = grip;
    }
}
