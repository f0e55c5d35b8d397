namespace Bramblemane.Game;

/// <summary>A hand that shows where to do something. It follows a control or a thing in the world, and goes when that does.</summary>
[OnRectangle]
public abstract class GestureTutorial : Component
{
    /// <summary>A press this near to a thing in the world counts as one on it.</summary>
    private const float Reach = 70;

    private static readonly Vector3 OffScreen = new(-999999, -999999, 0);

    [Authored]
    [Required]
    private RectTransform _animParent = null!;

    /// <summary>Marks the spot on a thing in the world. On a control it would cover the words.</summary>
    [Authored]
    [Required]
    private SceneObject _ring = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private LevelMapManager _levelMapManager = null!;

    [Inject]
    private SceneManager _sceneManager = null!;

    private Action? _onDestroy;
    private Vector2 _screenSpaceOffset;
    private Vector3 _worldSpaceOffset;
    private bool _allowParentColliderAsClickTarget;
    private bool _allowChildColliderAsClickTarget;
    private bool _displayOnLevelMap;

    /// <summary>The part that moves.</summary>
    public RectTransform AnimParent => _animParent;

    protected Transform? Target { get; private set; }

    /// <param name="allowParent">A press on what holds the target counts.</param>
    /// <param name="allowChild">A press on a part of the target counts.</param>
    public virtual void Setup(
        Transform target, Action? onDestroy, Vector2 screenSpaceOffset, Vector3 worldSpaceOffset, bool allowParent, bool allowChild, bool displayOnLevelMap)
    {
        (Target, _onDestroy, _screenSpaceOffset, _worldSpaceOffset) = (target, onDestroy, screenSpaceOffset, worldSpaceOffset);
        (_allowParentColliderAsClickTarget, _allowChildColliderAsClickTarget, _displayOnLevelMap) = (allowParent, allowChild, displayOnLevelMap);
        _ring.ActiveSelf = target is not RectTransform;
        if (target is RectTransform)
        {
            _animParent.SetParent(target, keepWorld: false);
            _animParent.AnchorMin = _animParent.AnchorMax = _animParent.Pivot = new Vector2(0.5f);
            _animParent.SeenPosition = screenSpaceOffset;
        }
        else
        {
            _animParent.Position = OffScreen;
        }

        this.Listen<Player.FingerDownEvent>(OnFingerDown);
    }

    protected virtual void OnTargetFingerDown()
    {
    }

    protected virtual void FollowTarget()
    {
        if (Target is not RectTransform)
        {
            // What is behind the camera would be shown mirrored, over something else; and the still behind a menu cannot be pressed.
            var point = ScreenPointOf(Target!);
            _animParent.Position = point.Z > 0 && _cameraManager.RenderingCamera!.Camera!.Still is null ? point with { Z = 0 } : OffScreen;
        }
    }

    /// <summary>For a thing in the world, z is how far it is from the camera.</summary>
    protected Vector3 ScreenPointOf(Transform target) => new Vector3(_screenSpaceOffset, 0)
        + (target is RectTransform ? target.Position : _cameraManager.RenderingCamera!.Camera!.WorldToScreen(target.Position + _worldSpaceOffset));

    protected bool IsTarget(SceneObject? pressed) => pressed is not null && Target is not null
        && (pressed.Transform == Target
            || (_allowChildColliderAsClickTarget && pressed.Transform.IsWithin(Target))
            || (_allowParentColliderAsClickTarget && Target.IsWithin(pressed.Transform)));

    protected override void OnStep()
    {
        if (Target?.SceneObject.IsAlive() != true)
        {
            SceneObject.Destroy();
            return;
        }

        _animParent.SceneObject.ActiveSelf = _displayOnLevelMap || !(_levelMapManager.IsShowing || _sceneManager.IsOverWorldMapOpen);
        FollowTarget();
    }

    protected override void OnDestroy()
    {
        _animParent.SceneObject.OrNone()?.Destroy();
        if (GameLevel.IsValid)
        {
            _onDestroy?.Invoke();
        }
    }

    private void OnFingerDown(Player.FingerDownEvent down)
    {
        if (Target?.SceneObject.IsAlive() == true
            && (IsTarget(down.SceneObject) || (Target is not RectTransform && Vector3.Distance(down.Point, ScreenPointOf(Target)) < Reach)))
        {
            OnTargetFingerDown();
        }
    }
}
