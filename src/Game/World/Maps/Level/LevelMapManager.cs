namespace Bramblemane.Game;

/// <summary>Shows this area's map and what the player has discovered of it. The map is fitted to the land, so an area needs to bring nothing.</summary>
public sealed class LevelMapManager : Component
{
    [Authored]
    [Required]
    private LevelMap _levelMap = null!;

    [Authored]
    [Required]
    private FogOfWarManager _mapFogManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    private bool _wasOnTop;

    public bool HasMap => _gameLevel.SceneInformation!.LevelMap != SceneAsset.LevelMapKind.None;

    /// <summary>It is seen whole and takes input.</summary>
    public bool IsOpen => _levelMap.IsOpen;

    /// <summary>From the moment the camera rises until it is back.</summary>
    public bool IsShowing => _levelMap.IsShowing;

    public bool IsAnimating => HasMap && _cameraManager.IsBlending();

    public FogOfWarManager MapFogManager => _mapFogManager;

    /// <summary>Ignored while a camera blends.</summary>
    public void OpenMap(bool highlightWorldMap)
    {
        if (!HasMap || IsAnimating || IsShowing)
        {
            return;
        }

        _levelMap.Open(_mapFogManager.UpdatePosition);
        _uiManager.EvaluateScreenFree();
        if (highlightWorldMap)
        {
            EventManager<Areas.UnlockedEvent>.Invoke(new(Scene: null));
        }
    }

    /// <summary>Ignored while a camera blends.</summary>
    public void CloseMap(bool animate)
    {
        if (IsShowing && !IsAnimating)
        {
            _levelMap.Close(animate);
        }
    }

    /// <summary>For testers; nothing is saved.</summary>
    public void EditorClearFog() => _mapFogManager.ClearAll();

    protected override void OnStart()
    {
        if (!HasMap)
        {
            return;
        }

        var viewBounds = _levelMap.GenerateBounds();
        _levelMap.Camera.Frame(viewBounds);
        _levelMap.Camera.OnCameraAboveCanvas = _mapFogManager.Show;
        _levelMap.Camera.OnCameraBelowCanvas = _mapFogManager.Hide;
        _mapFogManager.Setup(_levelMap.Camera, viewBounds, clearCenter: _gameLevel.SceneInformation!.LevelMap == SceneAsset.LevelMapKind.Clear);
    }

    protected override void OnStep()
    {
        if (_wasOnTop && _inputManager.IsAndroidBackButtonDown)
        {
            CloseMap(animate: true);
        }
    }

    /// <summary>The press that closes a window over the map must not close the map as well.</summary>
    protected override void OnLateStep() => _wasOnTop = IsOpen && _uiManager.NumWindowsOpen == 0;
}
