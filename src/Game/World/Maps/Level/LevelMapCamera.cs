using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>Looks straight down on the area. Its field of view is the zoom, and it never shows more than it did when the map opened.</summary>
public sealed class LevelMapCamera : Component
{
    private const float SettleSeconds = 0.3f;

    /// <summary>
    /// By then the camera looks straight down and is still below the plane of the fog, which comes into view only as it rises through it.
    /// </summary>
    private const float ShareOfBlendBelowCanvas = 0.5f;

    [Authored]
    [Required]
    private VirtualCamera _levelMapCamera = null!;

    /// <summary>The narrowest view that it rests at.</summary>
    [Authored]
    private float _minFOV = 30;

    /// <summary>The narrowest view while two fingers pull.</summary>
    [Authored]
    private float _minZoomLevel = 20;

    /// <summary>Degrees for each unit that two fingers part.</summary>
    [Authored]
    private float _zoomSpeed = 0.1f;

    /// <summary>Room around the area, as a share of its size.</summary>
    [Authored]
    private float _margin = 0.16f;

    [Authored]
    private int _distanceBetweenCamAndCanvas = 80;

    [Authored]
    private int _minDistanceFromGround = 20;

    [Inject]
    private CameraManager _cameraManager = null!;

    private Action<Vector2>? _onMoved;
    private Bounds _initialBounds;
    private float _groundY;
    private Action? _onHalfWay;

    [Authored]
    public LevelMapAlignment Alignment { get; set; }

    public Action? OnCameraAboveCanvas { get; set; }

    public Action? OnCameraBelowCanvas { get; set; }

    /// <summary>The widest view.</summary>
    public float InitialFieldOfView { get; private set; }

    public float FieldOfView
    {
        get => _levelMapCamera.FieldOfView;
        private set => _levelMapCamera.FieldOfView = value;
    }

    public Vector3 GlobalPosition
    {
        get => _levelMapCamera.Transform.Position;
        private set => _levelMapCamera.Transform.Position = value;
    }

    /// <summary>In degrees; where the top of the screen points.</summary>
    public float Yaw => (int)Alignment * -90;

    /// <summary>Above the ground.</summary>
    public float Height => GlobalPosition.Y - _groundY;

    /// <summary>The height of the plane that the fog lies in.</summary>
    public float CanvasPositionY => MathF.Max(GlobalPosition.Y - _distanceBetweenCamAndCanvas, _groundY + _minDistanceFromGround);

    /// <summary>Metres of ground for a unit of the screen.</summary>
    public float Scale => ViewAt(Height).Y / Display.Height;

    private static Vector2 Screen => new(Display.Width, Display.Height);

    /// <summary>Rises above the middle of <paramref name="view"/> until all of it is seen.</summary>
    public void Frame(Bounds view)
    {
        var size = BoundsHelper.Rotate(Turn.Yaw(Yaw), view.Center, view.HalfSize).Size * (1 + _margin);
        var height = FrustumHelper.CalculateDistance(MathF.Max(size.Z, size.X * Screen.Y / Screen.X), FieldOfView);
        _levelMapCamera.Transform.SetPose(view.Center + new Vector3(0, height, 0), Turn.FromDegrees(new Vector3(90, Yaw, 0)));
        (InitialFieldOfView, _groundY) = (FieldOfView, view.Center.Y);
        _initialBounds = GetBounds();
    }

    /// <param name="onMoved">Hears how far the middle of the map lies from the camera, east and north.</param>
    public void Activate(Action<Vector2> onMoved) => (_onMoved, _onHalfWay, _levelMapCamera.SceneObject.ActiveSelf) = (onMoved, OnCameraAboveCanvas, true);

    public void Inactivate()
    {
        Tweens.StopAll(this);
        (_onMoved, _onHalfWay, _levelMapCamera.SceneObject.ActiveSelf) = (null, OnCameraBelowCanvas, false);
        FieldOfView = InitialFieldOfView;
        UpdateBounds(Vector2.Zero);
    }

    /// <summary>Where a point is seen, without waiting for the rendering camera to follow.</summary>
    public Vector2 WorldToScreen(Vector3 point)
    {
        var seen = _levelMapCamera.Transform.DirectionToLocal(point - GlobalPosition);
        return (Screen / 2) + (new Vector2(seen.X, seen.Y) / ViewAt(seen.Z) * Screen);
    }

    /// <summary>The ground follows the finger.</summary>
    public void UpdateCameraPosition(Vector3 current, Vector3 previous) => UpdateBounds((previous - current).AsVector2() * Scale);

    public void UpdateTouchZoom(InputManager.IInputData first, InputManager.IInputData second)
    {
        var closer = Vector3.Distance(first.PrevPosition, second.PrevPosition) - Vector3.Distance(first.Position, second.Position);
        FieldOfView = Math.Clamp(FieldOfView + (closer * _zoomSpeed), _minZoomLevel, InitialFieldOfView);
    }

    /// <summary>What lies under the mouse stays there. No release follows a turn of the wheel, so it stops where a pinch would settle.</summary>
    public void UpdateMousewheelZoom()
    {
        const float NotchAsUnits = 30;
        if (Devices.Wheel == 0)
        {
            return;
        }

        var before = Scale;
        FieldOfView = Math.Clamp(FieldOfView - (Devices.Wheel * NotchAsUnits * _zoomSpeed), _minFOV, InitialFieldOfView);
        UpdateBounds((Devices.MousePosition - (Screen / 2)) * (before - Scale));
    }

    /// <summary>Lets a view that was pulled too narrow spring back.</summary>
    public void UpdateFieldOfView()
    {
        if (FieldOfView < _minFOV)
        {
            Tweens.Move(this, () => FieldOfView, value => FieldOfView = value, _minFOV, SettleSeconds)
                .Eased(Ease.OutCubic)
                .OnStep(() => UpdateBounds(Vector2.Zero));
        }
    }

    protected override void OnStep()
    {
        if (_onHalfWay is { } tell && _cameraManager.RenderingCamera?.VirtualCameraBrain is var brain
            && (brain is not { IsBlending: true } || brain.SecondsInBlend >= brain.BlendSeconds * ShareOfBlendBelowCanvas))
        {
            _onHalfWay = null;
            tell();
        }
    }

    /// <summary>Width and height of what is seen at that distance.</summary>
    private Vector2 ViewAt(float distance) => Screen / Screen.Y * (2 * distance * MathF.Tan(FieldOfView * Turn.ToRadians / 2));

    private Bounds GetBounds()
    {
        var half = ViewAt(Height) / 2;
        return BoundsHelper.Rotate(Turn.Yaw(Yaw), GlobalPosition, new Vector3(half.X, 0, half.Y));
    }

    /// <param name="delta">In metres, to the right and to the top of the screen.</param>
    private void UpdateBounds(Vector2 delta)
    {
        var wanted = GlobalPosition + Vector3.Transform(new Vector3(delta.X, 0, delta.Y), Turn.Yaw(Yaw));
        var room = Vector3.Max(_initialBounds.HalfSize - GetBounds().HalfSize, Vector3.Zero);
        GlobalPosition = Bounds.Around(_initialBounds.Center, room).Nearest(wanted);
        var toMiddle = _initialBounds.Center - GlobalPosition;
        _onMoved?.Invoke(new Vector2(toMiddle.X, toMiddle.Z));
    }
}
