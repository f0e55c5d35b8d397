namespace Bramblemane.Game;

/// <summary>
/// Lets the player drag the map of the whole country about, and travel by a click on an open place. A place that has just
/// opened is shown first.
/// </summary>
public sealed class OverWorldMapCameraController : CameraController, IInputReceiver
{
    /// <summary>The map lies well above the area that it covers.</summary>
    private const float GroundY = 100;

    /// <summary>A quick press that goes further than this is a drag.</summary>
    private const float ClickReach = 20;

    [Authored]
    [Required]
    private HUDHandle _mapHud = null!;

    /// <summary>Names of the layers that a click may hit.</summary>
    [Authored]
    [Required]
    private string[] _raycastLayer = [];

    [Authored]
    [Required]
    private Template _templatePlayer = null!;

    /// <summary>Of the glide to a new place.</summary>
    [Authored]
    private Ease _ease = Ease.InOutCubic;

    [Authored]
    private float _duration = 1.2f;

    [Authored]
    private float _delay = 0.5f;

    [Sibling]
    private Camera _camera = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    /// <summary>The box that the places span; the middle of the view stays in it.</summary>
    private Bounds _extent;
    private Vector3 _cameraOffset;
    private int? _fingerId;
    private bool _lockInput;

    public override IReadOnlyList<Transform> Targets => [];

    /// <summary>The point of the map in the middle of the view.</summary>
    public Vector3 CameraTarget
    {
        get;
        set
        {
            field = _extent.Nearest(value) with { Y = GroundY };
            Transform.Position = field + _cameraOffset;
        }
    }

    private bool TakesInput => !_lockInput && !_sceneManager.IsSwitching;

    public override void AddTarget(Transform target, float radius)
    {
    }

    public override void RemoveTarget(Transform target)
    {
    }

    public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (TakesInput && !UIRaycastUtils.IsBlockedByUI(data.Position))
        {
            _fingerId ??= data.Id;
        }
    }

    public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (TakesInput && data.Id == _fingerId)
        {
            CameraTarget += FindGround(data.PrevPosition.AsVector2()) - FindGround(data.Position.AsVector2());
        }
    }

    public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (data.Id != _fingerId)
        {
            return;
        }

        _fingerId = null;
        if (TakesInput && !data.Canceled && data.TimeSinceDown <= _inputManager.StandardClickDuration && data.DeltaDistanceSinceDown < ClickReach)
        {
            ProcessClick(data.Position.AsVector2());
        }
    }

    protected override void OnWake()
    {
        this.Listen<Scenes.OverworldMapChangedEvent>(OnOverworldMapChangedEvent);
    }

    protected override void OnStart()
    {
        _inputManager.Register(this);
        var ground = FindGround(_camera.ScreenSize / 2);
        var items = SceneLoader.FindAll<OverWorldMapItem>().ToList();
        var current = items.Find(item => item.IsPlayerOn);
        _cameraOffset = Transform.Position - ground;
        _extent = items.Select(item => Bounds.Around(item.Transform.Position, Vector3.Zero)).DefaultIfEmpty().Aggregate((all, next) => all.Join(next));
        CameraTarget = current?.Transform.Position ?? ground;
        _camera.Cut();
        if (current is not null)
        {
            StartRoutine(CoPlaceRider(current));
        }

        if (items.Find(item => item.SceneInfo == _userManager.LocalUser.Areas.SceneToPromote) is { } promoted)
        {
            Promote(promoted);
        }
    }

    protected override void OnStep()
    {
        if (_inputManager.IsAndroidBackButtonDown && !_sceneManager.IsSwitching)
        {
            _sceneManager.HideOverWorldMap();
        }
    }

    protected override void OnDestroy()
    {
        _inputManager.Unregister(this);
        _uiManager.OrNone()?.CloseHUD(_mapHud);
    }

    /// <summary>The scene starts before this news, which hides every HUD that is open by then.</summary>
    private void OnOverworldMapChangedEvent(Scenes.OverworldMapChangedEvent changed)
    {
        if (changed.Opened)
        {
            _uiManager.OpenHUD(_mapHud, HUD.State.OverworldMap);
        }
    }

    private IEnumerator<Wait?> CoPlaceRider(OverWorldMapItem item)
    {
        var rider = _templatePlayer.Instantiate(item.PlayerAnchor);

        // It dresses in its first step.
        yield return null;
        rider.SetLayerOfAll(item.SceneObject.Layer);
    }

    private Vector3 FindGround(Vector2 screenPoint)
    {
        var ray = _camera.RayThrough(screenPoint);
        return ray.Origin + (ray.Direction * ((GroundY - ray.Origin.Y) / ray.Direction.Y));
    }

    private void Promote(OverWorldMapItem item)
    {
        _lockInput = true;
        Tweens.Move(this, () => CameraTarget, value => CameraTarget = value, item.Transform.Position, _duration).Eased(_ease).After(_delay).OnComplete(() =>
        {
            (_lockInput, _userManager.LocalUser.Areas.SceneToPromote) = (false, null);
            item.Transform.PunchScale(new Vector3(0.3f), seconds: 0.8f, vibrato: 4);
        });
    }

    private void ProcessClick(Vector2 position)
    {
        if (!Physics.Cast(_camera.RayThrough(position), out var hit, mask: Layers.Mask(_raycastLayer), triggersToo: true)
            || hit.SceneObject.Get<OverWorldMapItem>() is not { IsUnlocked: true } item)
        {
            return;
        }

        if (item.IsPlayerOn)
        {
            _sceneManager.HideOverWorldMap();
        }
        else if (item.SceneInfo.OverWorldMap.CanTravelTo)
        {
            _sceneManager.SwitchTo(item.SceneInfo);
        }
    }
}
