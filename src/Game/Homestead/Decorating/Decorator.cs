namespace Bramblemane.Game;

/// <summary>
/// Places, moves and removes decorations for the player. It holds at most one object, new from the menu or lifted from a
/// grid, until that is set down, put away or given up.
/// </summary>
public sealed class Decorator : Component, IInputReceiver
{
    private const float GroundReach = 1000;

    /// <summary>A new piece shows its front to the player, who looks north.</summary>
    private const int TurnsOfNewPiece = 2;

    private readonly List<PlaceableGridObject> _objectsPlacedForAnalytics = new(5);
    private AssetDBEntryAsset? _itemToPlace;
    private VirtualCamera _currentCamera = null!;

    /// <summary>Where a lifted object goes back to.</summary>
    private (Vector3 Position, int Rotations) _startPose;

    /// <summary>The press began on the ground. It keeps the object also when it overtakes the buttons that hover over it.</summary>
    private bool _isDragging;

    /// <summary>The grid on which the hidden player waits.</summary>
    private Grid? _gridOfPlayer;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Sibling]
    private GridController _gridController = null!;

    [Sibling]
    private FootprintFade _footprintFade = null!;

    [Authored]
    [Required]
    private Template _decoratorHUD = null!;

    /// <summary>Names of the layers that objects are dragged over.</summary>
    [Authored]
    [Required]
    private string[] _groundLayer = [];

    [Authored]
    [Required]
    private DecoratorCamera _decoratorCamera = null!;

    [Authored]
    private SpecialTagCamera[] _cameras = [];

    public event Action<PlaceableGridObject>? OnStartPlacingObjectFromHUD;

    public event Action? OnSelectedObject;

    public event Action<PlaceableGridObject>? OnDeselectedObject;

    public event Action<PlaceableGridObject>? OnMovedObject;

    public GridController GridController => _gridController;

    public PlaceableGridObject? SelectedObject { get; private set; }

    /// <summary>The selected object came from the menu and has stood nowhere yet.</summary>
    public bool IsPlacingFromUI { get; private set; }

    /// <summary>None outside decorate mode.</summary>
    public DecoratorHUD? Hud { get; private set; }

    public bool HasSelectedGrid => _gridController.HasSelectedGrid;

    public Grid SelectedGrid => _gridController.SelectedGrid ?? throw new InvalidOperationException("No grid is selected to decorate.");

    public bool IsInterior => SelectedGrid.IsInterior;

    public bool HasHouse => SelectedGrid.HasHouse;

    public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        _isDragging = IsOnWorld(data);
        if (SelectedObject is not null || !_isDragging)
        {
            return;
        }

        if (Physics.Cast(RayThrough(data.Position), out var hit, mask: Layers.Mask(PlaceableGridObject.PlacedLayer))
            && hit.SceneObject.Get<PlaceableGridObject>() is { } touched)
        {
            PickUpAndSelectObject(touched);
        }
        else if (FindGround(data.Position) is { } ground)
        {
            _gridController.SelectGridAtPosition(ground);
            if (_itemToPlace is { } item && _userManager.LocalUser.CountSpare(item) > 0)
            {
                CreateAndSelectObject(item, ground);
            }
        }
    }

    public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (_isDragging && data.Id <= 0)
        {
            MoveSelectedObjectToScreenPos(data.Position);
        }
    }

    public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
    }

    /// <summary>From now on a press on free ground makes one of these, as long as any is spare.</summary>
    public void OnMenuObjectSelected(AssetDBEntryAsset item)
    {
        _itemToPlace = item;
        LeaveObject();
    }

    public void OnMenuObjectDeselected() => _itemToPlace = null;

    /// <summary>The menu stays open while the player wanders to other grids, so the one with the house is selected first.</summary>
    public void ReplaceHouse(AssetDBEntryAsset item)
    {
        LeaveObject();
        if (!HasHouse)
        {
            _gridController.SelectGrid(_gridController.Grids.First(grid => grid.HasHouse).GridData);
        }

        var house = (HouseGridObject)GridObject.Create(item, _gridController);
        Announce(house, Homestead.Decorated.Action.Placed);
        SelectedGrid.ReplaceHouse(house);
    }

    public bool CanPlaceObject(GridObject gridObject) => SelectedGrid.CanPlaceObject(gridObject);

    public void CreateAndSelectObject(AssetDBEntryAsset item, Vector3 position)
    {
        var made = (PlaceableGridObject)GridObject.Create(item, _gridController);
        IsPlacingFromUI = true;
        made.SetRotation(TurnsOfNewPiece);
        MoveObject(made, position);
        SelectObject(made);
        OnStartPlacingObjectFromHUD?.Invoke(made);
    }

    public void PickUpAndSelectObject(PlaceableGridObject placeable)
    {
        _gridController.SelectGridAtPosition(placeable.Transform.Position);
        if (!SelectedGrid.HasObject(placeable))
        {
            return;
        }

        placeable.PickUp();
        _startPose = (placeable.Transform.Position, placeable.Rotations);
        SelectObject(placeable);
        RemoveObjectFromGrid(placeable, destroy: false);

        // The first time it was told, the save still counted it as placed.
        Announce(placeable, Homestead.Decorated.Action.Lifted);
    }

    public void MoveSelectedObjectToScreenPos(Vector3 screenPoint)
    {
        if (SelectedObject is { } selected && FindGround(screenPoint) is { } ground)
        {
            MoveObject(selected, ground);
        }
    }

    /// <summary>Snaps it to the cells there, or to the nearest ones of the selected grid.</summary>
    public void MoveObject(PlaceableGridObject placeable, Vector3 position)
    {
        _gridController.SelectGridAtPosition(position);
        var utils = SelectedGrid.GridUtils;
        var cell = utils.AdjustForFootPrintsOutOfBounds(placeable, utils.GetGridPosition(position));
        placeable.Transform.Position = utils.GetWorldPosition(cell, placeable);
        ShowFreeFeet(placeable);
        OnMovedObject?.Invoke(placeable);
    }

    public void RotateObject(PlaceableGridObject placeable, bool rotateLeft)
    {
        if (CanPlaceObject(placeable))
        {
            _startPose = (placeable.Transform.Position, placeable.Rotations);
        }

        placeable.Rotate(clockwise: rotateLeft);
        SelectedGrid.GridUtils.AdjustPositionAfterRotation(placeable);
        ShowFreeFeet(placeable);
    }

    public void PlaceObject(PlaceableGridObject placeable)
    {
        SetDown(placeable, playAnimation: true);
        if (!_objectsPlacedForAnalytics.Contains(placeable))
        {
            _objectsPlacedForAnalytics.Add(placeable);
        }

        DeselectObject();
        Announce(placeable, Homestead.Decorated.Action.Placed);
    }

    /// <param name="placeable">One that stands on the grid, or with <paramref name="destroy"/> one that was lifted off it.</param>
    /// <param name="destroy">Puts it away instead of keeping it in the hand.</param>
    public void RemoveObjectFromGrid(PlaceableGridObject placeable, bool destroy)
    {
        Announce(placeable, destroy ? Homestead.Decorated.Action.Removed : Homestead.Decorated.Action.Lifted);
        _objectsPlacedForAnalytics.Remove(placeable);
        if (!destroy)
        {
            SelectedGrid.RemoveObject(placeable);
            return;
        }

        if (placeable == SelectedObject)
        {
            DeselectObject();
        }

        placeable.SceneObject.Destroy();
    }

    /// <summary>Whoever goes on to something else means what is in the hand to stay where they see it.</summary>
    public void LeaveObject()
    {
        if (SelectedObject is { } placeable && CanPlaceObject(placeable))
        {
            PlaceObject(placeable);
        }
        else
        {
            CancelObjectPlacement(IsPlacingFromUI);
        }
    }

    /// <summary>Gives up what is in the hand: it vanishes, or goes back to where it last had room.</summary>
    public void CancelObjectPlacement(bool destroy)
    {
        if (SelectedObject is not { } placeable)
        {
            return;
        }

        DeselectObject();
        if (destroy)
        {
            placeable.SceneObject.Destroy();
            return;
        }

        placeable.Transform.Position = _startPose.Position;
        placeable.SetRotation(_startPose.Rotations);
        _gridController.SelectGridAtPosition(_startPose.Position);
        if (CanPlaceObject(placeable))
        {
            SetDown(placeable, playAnimation: false);
        }
        else
        {
            Log.E("Couldn't revert selected object to previous position:", placeable.SceneObject.Name);
        }
    }

    public void SelectObject(PlaceableGridObject placeable)
    {
        placeable.SetFootPrintMatBasedOnState(isPlacing: true);
        SelectedObject = placeable;
        OnSelectedObject?.Invoke();
        _footprintFade.IsStrong = true;
    }

    public void DeselectObject()
    {
        if (SelectedObject is { } selected)
        {
            OnDeselectedObject?.Invoke(selected);
        }

        (SelectedObject, IsPlacingFromUI, _footprintFade.IsStrong) = (null, false, false);
    }

    public void SetCameraByCategory(Tag tag) => SwitchToCamera(Array.Find(_cameras, special => special.Tag.Is(tag))?.Camera ?? _decoratorCamera.Camera);

    public void ResetCamera() => SwitchToCamera(_decoratorCamera.Camera);

    public void SwitchToCamera(VirtualCamera camera)
    {
        if (camera != _currentCamera)
        {
            (camera.Enabled, _currentCamera.Enabled) = (true, false);
            _currentCamera = camera;
        }
    }

    /// <summary>Later than the grid controller, which has hidden the player by the time that the camera changes.</summary>
    protected override void OnStart()
    {
        this.Listen<Homestead.ToggleDecorate>(OnToggleDecorate);
        _decoratorCamera.Decorator = this;
        _currentCamera = _decoratorCamera.Camera;
    }

    private static bool IsOnWorld(InputManager.IInputData data) => data.Id <= 0 && !UIRaycastUtils.IsBlockedByUI(data.Position);

    private static Ray RayThrough(Vector3 screenPoint) => Camera.Main!.RayThrough(new Vector2(screenPoint.X, screenPoint.Y));

    private Vector3? FindGround(Vector3 screenPoint) =>
        Physics.Cast(RayThrough(screenPoint), out var hit, GroundReach, Layers.Mask(_groundLayer)) ? hit.Point : null;

    private void OnToggleDecorate(Homestead.ToggleDecorate toggled)
    {
        _footprintFade.Reset();
        if (toggled.IsDecorating && Hud is null)
        {
            Enter();
        }
        else if (!toggled.IsDecorating && Hud is not null)
        {
            Leave();
        }
    }

    private void Enter()
    {
        _gridOfPlayer = _gridController.SelectedGrid;
        _objectsPlacedForAnalytics.Clear();
        _inputManager.Register(this);
        _decoratorCamera.SceneObject.ActiveSelf = true;
        Hud = _decoratorHUD.Instantiate().Require<DecoratorHUD>();
        Hud.SetupDecoratorHUD(this);
    }

    private void Leave()
    {
        ResetCamera();
        _decoratorCamera.SceneObject.ActiveSelf = false;
        _inputManager.Unregister(this);
        var hud = Hud!;
        Hud = null;
        foreach (var item in _objectsPlacedForAnalytics.Select(placed => placed.AssetData!))
        {
            AnalyticsHelper.Event(AnalyticsConstants.Events.Items.DecorationPlaced, (AnalyticsConstants.Keys.Id, item.Id), (AnalyticsConstants.Keys.Name, item.HumanName));
        }

        hud.SceneObject.Destroy();
        _itemToPlace = null;
        if (_gridOfPlayer is not null)
        {
            _gridController.SelectGrid(_gridOfPlayer.GridData);
        }
    }

    private void SetDown(PlaceableGridObject placeable, bool playAnimation)
    {
        SelectedGrid.PlaceObject(placeable);
        placeable.Place(playAnimation);
        placeable.ShowFootprint(Hud is not null && _gridController.ShowOccupiedCellsWhenDecorating);
    }

    private void ShowFreeFeet(PlaceableGridObject placeable)
    {
        foreach (var foot in placeable.Feet)
        {
            foot.SceneObject.ActiveSelf = SelectedGrid.IsFreeAt(foot.Transform.Position);
        }
    }

    private void Announce(GridObject gridObject, Homestead.Decorated.Action action) =>
        EventManager<Homestead.Decorated>.Invoke(new(gridObject, SelectedGrid.Id, action));

    /// <summary>A view of its own for one category of the menu; it waits switched off.</summary>
    public sealed class SpecialTagCamera
    {
        [Required]
        public Tag Tag = null!;

        [Required]
        public VirtualCamera Camera = null!;
    }
}
