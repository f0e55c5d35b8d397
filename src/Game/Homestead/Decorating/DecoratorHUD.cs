/*
 * Each button acts on the decorator's selected object through one guard, which does nothing while
 * the hand is empty and refreshes the view straight after the act. The same refresh runs in each
 * late step: it shows or hides the buttons, moves them over the object and checks whether it fits.
 * SetupDecoratorHUD has to come first, as it supplies the decorator that all of this reads.
 */
namespace Bramblemane.Game;

/// <summary>The buttons that hover over the object in the hand: turn it, set it down, put it away.</summary>
[OnRectangle]
public sealed class DecoratorHUD : Component
{
    private Decorator _decorator = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Authored]
    [Required]
    private Button _placeButton = null!;

    /// <summary>Says why the object cannot be set down.</summary>
    [Authored]
    [Required]
    private SceneObject _noRoomNotice = null!;

    /// <summary>Anchored in the middle of the screen.</summary>
    [Authored]
    [Required]
    private RectTransform _hudParent = null!;

    public void SetupDecoratorHUD(Decorator decorator)
    {
        _decorator = decorator;
        UpdatePositionAndStatus();
    }

    public void RotateLeft() => WithSelected(selected => _decorator.RotateObject(selected, rotateLeft: true));

    public void RotateRight() => WithSelected(selected => _decorator.RotateObject(selected, rotateLeft: false));

    /// <summary>
    /// Asks again at the press, since the button's state only dates from the last refresh.
    /// </summary>
    public void Place() => WithSelected(selected =>
    {
        if (_decorator.CanPlaceObject(selected))
        {
            _decorator.PlaceObject(selected);
        }
    });

    public void Remove() => WithSelected(selected =>
    {
        if (_decorator.IsPlacingFromUI)
        {
            _decorator.CancelObjectPlacement(destroy: true);
        }
        else
        {
            _decorator.RemoveObjectFromGrid(selected, destroy: true);
        }
    });

    /// <summary>After the object and the camera have moved, whatever moved them.</summary>
    protected override void OnLateStep() => UpdatePositionAndStatus();

    /// <summary>
    /// The refresh reads SelectedObject anew, so the buttons vanish at once if the act emptied the
    /// hand.
    /// </summary>
    private void WithSelected(Action<PlaceableGridObject> act)
    {
        if (_decorator.SelectedObject is { } selected)
        {
            act(selected);
            UpdatePositionAndStatus();
        }
    }

    private void UpdatePositionAndStatus()
    {
        _hudParent.SceneObject.ActiveSelf = _decorator.SelectedObject is not null;
        if (_decorator.SelectedObject is { } selected)
        {
            AdjustPosition(selected);
            _placeButton.Interactable = _decorator.CanPlaceObject(selected);
            _noRoomNotice.ActiveSelf = !_placeButton.Interactable;
        }
    }

    private void AdjustPosition(GridObject gridObject)
    {
        var height = gridObject.Get<Collider>()?.WorldBounds.Size.Y ?? 0;
        var seen = _cameraManager.PlayerCamera!.Camera!.WorldToScreen(gridObject.Transform.Position + new Vector3(0, height + 1, 0));
        var middle = new Vector2(Display.Width, Display.Height) / 2;
        var room = middle - (_hudParent.Size / 2);
        // Keeps the whole panel on the screen. At 1920 by 1080 with a panel of 400 by 200, room is
        // (760, 440), so a point seen at (1900, 500) gives (940, -40) and ends at (760, -40).
        _hudParent.SeenPosition = Vector2.Clamp(new Vector2(seen.X, seen.Y) - middle, -room, room);
    }
}
