using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>
/// Looks down on the grids while the player decorates. It is dragged over the ground and zoomed, and follows an object that
/// is carried to the edge of the screen.
/// </summary>
public sealed class DecoratorCamera : Component, IInputReceiver
{
    /// <summary>As many pixels of a pinch as one notch of the wheel is worth.</summary>
    private const float PixelsPerNotch = 10;

    private bool _isFingerDown;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    /// <summary>Degrees for each pixel of a pinch.</summary>
    [Authored]
    private float _zoomSpeed = 1;

    [Authored]
    private float _minFoV = 20;

    [Authored]
    private float _maxFoV = 50;

    [Authored]
    private float _moveSpeed = 20;

    /// <summary>The share of the screen, along each edge, in which it follows the object.</summary>
    [Authored]
    private float _followObjectMinMargin = 0.2f;

    /// <summary>From what it looks at to the camera. Without one it takes the view that the player has when first decorating.</summary>
    [Authored]
    private Vector3 _offset;

    public Decorator Decorator { get; set; } = null!;

    /// <summary>Asked for before this wakes, which is when the player first decorates.</summary>
    public VirtualCamera Camera => Get<VirtualCamera>() ?? throw new InvalidOperationException($"{this} needs a {nameof(VirtualCamera)} beside it.");

    public BoxBounds GridCameraBounds { get; private set; } = null!;

    /// <summary>The point of the ground that it looks at.</summary>
    public Vector3 Position
    {
        get => Transform.Position - _offset;
        set => Transform.Position = value + _offset;
    }

    public float FieldOfView
    {
        get => Camera.FieldOfView;
        set => Camera.FieldOfView = value;
    }

    public float MoveSpeedScaledByFoV => _moveSpeed * FieldOfView / _minFoV;

    public Vector3 GetPositionClampedWithinBounds(Vector3 position) => GridCameraBounds.ClosestPoint(position) with { Y = position.Y };

    /// <summary>To the right and ahead, as the camera sees the ground.</summary>
    public void MoveCameraWithinBounds(Vector2 way) => Position = GetPositionClampedWithinBounds(
        Position + (way.X * Transform.Right.Flattened().NormalizedOrZero()) + (way.Y * Transform.Forward.Flattened().NormalizedOrZero()));

    public bool PointIsWithinMargin(Vector3 viewportPoint) =>
        MathF.Max(MathF.Abs(viewportPoint.X - 0.5f), MathF.Abs(viewportPoint.Y - 0.5f)) < 0.5f - _followObjectMinMargin;

    public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList) =>
        _isFingerDown = !UIRaycastUtils.IsBlockedByUI(data.Position);

    public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList) => _isFingerDown = false;

    public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (dataList is [var first, var second, ..])
        {
            Zoom(Vector3.Distance(first.PrevPosition, second.PrevPosition) - Vector3.Distance(first.Position, second.Position));
        }
        else if (_isFingerDown && Decorator.SelectedObject is null)
        {
            var pulled = (data.PrevPosition - data.Position) * Clock.Delta * MoveSpeedScaledByFoV / Display.Height;
            var size = GridCameraBounds.Bounds.Size;
            MoveCameraWithinBounds(new Vector2(pulled.X * size.X, pulled.Y * size.Z));
        }
    }

    protected override void OnWake()
    {
        Zoom(0);
    }

    protected override void OnEnable()
    {
        GridCameraBounds = Decorator.GridController.GetLastRoomsBoxBounds() ?? throw new InvalidOperationException("No unlocked grid has camera bounds.");
        var player = _gameLevel.Player!.Transform.Position;
        if (_offset == Vector3.Zero)
        {
            var view = _cameraManager.PlayerCamera!.Transform;
            (_offset, Transform.Rotation) = (view.Position - player, view.Rotation);
        }

        Position = GetPositionClampedWithinBounds(player);
        _inputManager.Register(this, additiveReceiver: true);
    }

    protected override void OnDisable() => _inputManager.Unregister(this);

    protected override void OnStep()
    {
        // Over the menu the wheel scrolls its list.
        if (Devices.Wheel != 0 && _inputManager.IsEnabled && !UIRaycastUtils.IsBlockedByUI(new Vector3(Devices.MousePosition, 0)))
        {
            Zoom(-Devices.Wheel * PixelsPerNotch);
        }

        if (Decorator.SelectedObject?.Transform.Position is { } held && !PointIsWithinMargin(_cameraManager.RenderingCamera!.Camera!.WorldToViewport(held)))
        {
            var way = (held - Position).Flattened();
            Position = GetPositionClampedWithinBounds(Position + (way.NormalizedOrZero() * MathF.Min(way.Length(), Clock.Delta * MoveSpeedScaledByFoV)));
        }
    }

    private void Zoom(float pixels) => FieldOfView = Math.Clamp(FieldOfView + (pixels * _zoomSpeed), _minFoV, _maxFoV);
}
