/*
 * Runs the map from opening to closing, with a camera blend at both ends if wanted. Open takes the
 * input and switches the camera at once, but markers, HUD and IsOpen wait until the blend is over;
 * Close gives back input, HUD, camera and markers first and reports the end last. IsShowing
 * therefore spans the blends too, while IsOpen covers only the time in which fingers and wheel
 * move the map. Fingers arrive through the receiver methods and are passed on to the map camera,
 * whose movement goes to the callback given to Open.
 */
namespace Bramblemane.Game;

/// <summary>The area seen from above: it takes the input while it is open, and gives every element a marker.</summary>
public sealed class LevelMap : Component, IInputReceiver
{
    private readonly List<LevelMapMarkerBase> _markers = [];

    [Authored]
    [Required]
    private HUDHandle _levelMapHUD = null!;

    /// <summary>Carries one component of every kind of marker.</summary>
    [Authored]
    [Required]
    private Template _levelMapMarkerTemplate = null!;

    [Authored]
    [Required]
    private RectTransform _markerCanvas = null!;

    /// <summary>What the map shows where there is no land to fit it to.</summary>
    [Sibling]
    private BoxBounds _viewBox = null!;

    [Sibling]
    private LevelMapCamera _levelMapCamera = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    private LevelMapElement[] _elements = [];
    private Action<Vector2>? _onCamPositionUpdate;
    private Routine? _blending;
    /// <summary>
    /// Id of the finger that came down last, if that was on the interface; its drags leave the map
    /// alone.
    /// </summary>
    private int? _fingerOnInterface;

    public bool IsOpen { get; private set; }

    public bool IsShowing { get; private set; }

    public LevelMapCamera Camera => _levelMapCamera;

    /// <summary>The part of the land that can be entered, at its mean height.</summary>
    public Bounds GenerateBounds()
    {
        const int Samples = 9;
        if (Terrain.Current is { Area: var area } terrain)
        {
            // Averages 81 heights on an even 9 by 9 grid that includes the edges: index 40 gives
            // column 4 and row 4, so 4/8 of the size, the middle. The resulting box has no
            // thickness.
            var height = Enumerable.Range(0, Samples * Samples)
                .Select(index => area.Min + (area.Size * new Vector2(index % Samples, index / Samples) / (Samples - 1)))
                .Average(point => terrain.HeightAt(point.X, point.Y));
            _viewBox.Bounds = new Bounds(new Vector3(area.XMin, height, area.YMin), new Vector3(area.XMax, height, area.YMax));
        }

        return _viewBox.Bounds;
    }

    /// <param name="onCamPositionUpdate">Hears how far the middle of the map lies from the camera, whenever that moves.</param>
    public void Open(Action<Vector2> onCamPositionUpdate)
    {
        (IsShowing, _onCamPositionUpdate) = (true, onCamPositionUpdate);
        _inputManager.Register(this);
        _uiManager.OpenHUD(_levelMapHUD, HUD.State.LevelMap);
        // Open but unseen until the blend is over; OnShown brings it in.
        _uiManager.GetHUD(_levelMapHUD)!.Hide(instantTransition: true);
        _levelMapCamera.Activate(OnCameraUpdate);
        AfterBlend(OnShown);
    }

    public void Close(bool animate)
    {
        IsOpen = false;
        // A map closed during its opening blend must not run OnShown afterwards, which would add
        // markers and set IsOpen again.
        _blending?.Stop();
        _inputManager.Unregister(this);
        _uiManager.CloseHUD(_levelMapHUD);
        _levelMapCamera.Inactivate();
        RemoveMarkers();
        if (animate)
        {
            AfterBlend(OnHidden);
        }
        else
        {
            OnHidden();
        }
    }

    public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList) =>
        _fingerOnInterface = UIRaycastUtils.IsBlockedByUI(data.Position) ? data.Id : null;

    public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (!IsOpen || data.Id == _fingerOnInterface)
        {
            return;
        }

        // A pair is handled only on the update of its first finger, so that one pinch is not
        // applied a second time for the other.
        if (dataList is [var first, var second, ..] && data == first)
        {
            _levelMapCamera.UpdateTouchZoom(first, second);
        }

        _levelMapCamera.UpdateCameraPosition(data.Position, data.PrevPosition);
    }

    public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (IsOpen)
        {
            _levelMapCamera.UpdateFieldOfView();
        }
    }

    protected override void OnStep()
    {
        // The wheel comes without a finger, so this asks for itself whether the map has the input
        // and no window is open.
        if (IsOpen && _inputManager.IsInCharge(this) && _uiManager.NumWindowsOpen == 0)
        {
            _levelMapCamera.UpdateMousewheelZoom();
        }
    }

    /// <summary>Friends ride on while the map is open.</summary>
    protected override void OnLateStep() => _markers.ForEach(static marker => marker.Follow());

    private static LevelMapMarkerBase ChooseMarker(SceneObject made, LevelMapElementType type) => type switch
    {
        LevelMapElementType.Player => made.Require<LevelMapMarkerPlayer>(),
        LevelMapElementType.QuestGiver or LevelMapElementType.Objective => made.Require<LevelMapMarkerOverheadSignUser>(),
        LevelMapElementType.QuestArea => made.Require<LevelMapMarkerQuestArea>(),
        LevelMapElementType.Vendor => made.Require<LevelMapMarkerVendor>(),
        LevelMapElementType.MultiplayerFriend => made.Require<LevelMapMarkerMultiplayerFriend>(),
        _ => made.Require<LevelMapMarkerDefault>(),
    };

    private void OnCameraUpdate(Vector2 delta) => _onCamPositionUpdate?.Invoke(delta);

    private void AfterBlend(Action goOn)
    {
        _blending = StartRoutine(CoWait());

        IEnumerator<Wait?> CoWait()
        {
            // IsBlending is first asked after the step in which the camera was switched, not in
            // the middle of it.
            yield return Wait.EndOfStep;
            yield return Wait.While(_cameraManager.IsBlending);
            goOn();
        }
    }

    private void OnShown()
    {
        IsOpen = true;
        AddMarkers();
        _uiManager.GetHUD(_levelMapHUD)?.Show();
        EventManager<LevelMapEvent>.Invoke(new(Open: true));
    }

    private void OnHidden()
    {
        IsShowing = false;
        EventManager<LevelMapEvent>.Invoke(new(Open: false));
    }

    private void AddMarkers()
    {
        _elements = [.. SceneLoader.FindAll<LevelMapElement>()];
        foreach (var element in _elements)
        {
            element.AddToMap();
        }

        // ShowIcon is read only after every element has had AddToMap.
        foreach (var element in _elements.Where(element => element.ShowIcon))
        {
            element.Marker = ChooseMarker(_levelMapMarkerTemplate.Instantiate(_markerCanvas), element.Type);
            element.Marker.Show(element, _levelMapCamera);
            _markers.Add(element.Marker);
        }

        // Needs a second pass, when all markers exist and have been shown.
        _markers.ForEach(marker => marker.HandleDependencies());
        // Lower orders come first and equal ones keep their order: 5, 0, 5 get the indices 1, 0,
        // 2.
        foreach (var (index, marker) in _markers.OrderBy(marker => marker.SortingOrder).Index())
        {
            marker.Transform.SiblingIndex = index;
        }
    }

    private void RemoveMarkers()
    {
        foreach (var marker in _markers)
        {
            marker.Hide();
            marker.SceneObject.Destroy();
        }

        foreach (var element in _elements)
        {
            // An element may have been destroyed while the map was open.
            element.OrNone()?.RemoveFromMap();
        }

        // OnLateStep must not follow destroyed markers, and a repeated call finds nothing left to
        // remove.
        _markers.Clear();
        _elements = [];
    }

    public record struct LevelMapEvent(bool Open);
}
