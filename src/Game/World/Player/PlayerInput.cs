using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>
/// Turns what the player's finger does into walking, and tells the others of presses and drags, which they may take over.
/// With a pad the finger shows a direction; without one the player walks to where the finger is.
/// </summary>
public sealed class PlayerInput : Component, IInputReceiver
{
    private const int NoFinger = -1;

    private readonly List<NPCAgent> _agents = [];
    private readonly RayHit[] _rayHits = new RayHit[8];

    [Sibling]
    private PlayerController _controller = null!;

    [Sibling]
    private PlayerHorse _horse = null!;

    [Sibling]
    private PlayerNPCS _npcs = null!;

    private DirectionPad? _pad;
    private int _fingerId = NoFinger;
    private SceneObject? _pressed;
    private bool _isOnPlayer;
    private bool _hasBegunLongPress;
    private bool _hasLongPressed;
    private bool _isMeantForWindow;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Inject]
    private InputManager _inputManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    /// <summary>A canvas whose first child is the pad's ground and whose second one is the dot.</summary>
    [Authored]
    private Template? _templateDPad;

    /// <summary>Degrees of view for each unit that two fingers part.</summary>
    [Authored]
    private float _zoomSpeed = 0.1f;

    [Authored]
    private float _maxZoomLevel = 70;

    [Authored]
    private float _minZoomLevel = 20;

    /// <summary>Names of the layers that a finger can touch.</summary>
    [Authored]
    private string[] _raycastLayers = [];

    /// <summary>Set while a click can only be one too many: the player moves by pulling alone.</summary>
    public bool IgnoresClicks { private get; set; }

    private static int DragThreshold => EventSystem.Current?.DragThreshold ?? 5;

    /// <summary>Goes on with a press that began on the interface, for a screen that lets it through.</summary>
    public void StartInputFrom(PointerEvent pointer) => StartInputFrom(pointer.PointerId switch { -1 => 0, -2 => 1, var id => id });

    public void StartInputFrom(int finger)
    {
        if (_fingerId == NoFinger)
        {
            Track(finger);
        }
    }

    public void StopInput()
    {
        _fingerId = NoFinger;
        _pressed = null;
        _pad?.Hide();
    }

    public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (_fingerId != NoFinger || UIRaycastUtils.IsBlockedByUI(data.Position))
        {
            return;
        }

        Track(data.Id);
        _isMeantForWindow = _uiManager.HasJustBeenFreed;
        _pressed = FindUnder(data.Position);
        if (_pressed is { } pressed)
        {
            var down = new Player.FingerDownEvent(pressed, data.PositionAtDown);
            EventManager<Player.FingerDownEvent>.Invoke(down);
            ReleaseIf(down.Used);
        }

        _pad?.PlaceAt(data.Position);
    }

    public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (dataList.Count > 1)
        {
            Pinch(dataList[0], dataList[1]);
            return;
        }

        if (data.Id != _fingerId || IsTakenOver(data))
        {
            return;
        }

        if (_pad is not null)
        {
            SteerByPad(_pad.Follow(data));
        }
        else
        {
            SteerByTouch(data.Position);
        }
    }

    public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
    {
        if (data.Id != _fingerId)
        {
            return;
        }

        _pad?.Hide();
        if (!data.Canceled && (_pad is null || IsTap(data)))
        {
            Tap(data);
        }

        EventManager<Player.FingerUpEvent>.Invoke(new(_pressed, data.PositionAtDown));
        StopInput();
    }

    protected override void OnStart()
    {
        _inputManager.Register(this);
        _pad = _templateDPad is null ? null : new DirectionPad(_templateDPad);
    }

    protected override void OnDestroy()
    {
        _inputManager.Unregister(this);
        _pad?.Destroy();
    }

    protected override void OnStep()
    {
        const float NotchesAsUnits = 30;
        if (Devices.Wheel != 0 && _inputManager.IsInCharge(this) && !UIRaycastUtils.IsBlockedByUI(new Vector3(Devices.MousePosition, 0)))
        {
            Zoom(-Devices.Wheel * NotchesAsUnits);
        }
    }

    /// <summary>A short press that stays in place. There are no taps right after a talk or a window, so that the player does not run off by mistake.</summary>
    private bool IsTap(InputManager.IInputData data) =>
        data.TimeSinceDown <= _inputManager.StandardClickDuration
        && data.DeltaDistanceSinceDown <= DragThreshold
        && !_isMeantForWindow
        && !IgnoresClicks;

    private void Track(int finger)
    {
        _fingerId = finger;
        _pressed = null;
        _isOnPlayer = _hasBegunLongPress = _hasLongPressed = false;
    }

    private SceneObject? FindUnder(Vector3 position) => CastAt(position) > 0 ? _rayHits[0].SceneObject : null;

    /// <summary>Whoever clicks from the saddle means what lies behind the own horse.</summary>
    private bool TryFindPlace(Vector3 position, out Vector3 point)
    {
        var place = Array.FindIndex(_rayHits, 0, CastAt(position), hit => hit.SceneObject != _horse.MountedHorse?.SceneObject);
        point = place < 0 ? default : _rayHits[place].Point;
        return place >= 0;
    }

    /// <summary>How many things lie there, the nearest first.</summary>
    private int CastAt(Vector3 position) => !UIRaycastUtils.IsBlockedByUI(position) && RayThrough(position) is { } ray
        ? Physics.CastAll(ray, _rayHits, mask: Layers.Mask(_raycastLayers), triggersToo: true)
        : 0;

    private Ray? RayThrough(Vector3 position) => _cameraManager.RenderingCamera?.Camera?.RayThrough(new Vector2(position.X, position.Y));

    /// <summary>Tells of long presses and drags, and answers whether somebody wanted the finger for itself.</summary>
    private bool IsTakenOver(InputManager.IInputData data)
    {
        var isDragged = data.DeltaDistanceSinceDown > DragThreshold;
        if (!_hasBegunLongPress && !isDragged && data.TimeSinceDown > _inputManager.StandardClickDuration)
        {
            _hasBegunLongPress = true;
            if (_pressed is { } pressed)
            {
                var begun = new Player.BegunLongPressEvent(pressed, data.PositionAtDown);
                EventManager<Player.BegunLongPressEvent>.Invoke(begun);
                ReleaseIf(begun.Used);
            }
        }

        if (!_hasLongPressed && !isDragged && data.TimeSinceDown >= _inputManager.LongPressDuration)
        {
            _hasLongPressed = true;
            if (_pressed is { } pressed)
            {
                var held = new Player.LongPressEvent(pressed, data.Position);
                EventManager<Player.LongPressEvent>.Invoke(held);
                ReleaseIf(held.Used);
            }
        }

        if (isDragged)
        {
            var drag = new Player.InputDragEvent(data.PositionAtDown, data.Position);
            EventManager<Player.InputDragEvent>.Invoke(drag);
            ReleaseIf(drag.Used);
        }

        return _fingerId == NoFinger;
    }

    private void ReleaseIf(bool isUsed)
    {
        if (isUsed)
        {
            StopInput();
            _controller.Stop();
        }
    }

    private void SteerByPad(Vector2 direction)
    {
        if (direction == Vector2.Zero || _cameraManager.RenderingCamera?.Transform is not { } camera)
        {
            _controller.Stop();
            return;
        }

        _controller.WalkDirection(
            (camera.Forward.Flattened().NormalizedOrZero() * direction.Y) + (camera.Right.Flattened().NormalizedOrZero() * direction.X));
    }

    private void SteerByTouch(Vector3 position)
    {
        const float Near = 0.1f;
        const float FarAgain = 2;
        if (UIRaycastUtils.IsBlockedByUI(position))
        {
            return;
        }

        if (FindUnder(position) is { } touched && HasAgents(touched) && _npcs.TalkToNPC(touched, canWalk: false))
        {
            StopInput();
            return;
        }

        var ground = Transform.Position.Y;
        if (RayThrough(position) is not { } ray || ray.Direction.Y == 0 || (ground - ray.Origin.Y) / ray.Direction.Y is not (> 0 and var far))
        {
            _npcs.ResetNPC();
            return;
        }

        var point = ray.Origin + (ray.Direction * far);
        var way = (point - Transform.Position).Flattened();
        if (_isOnPlayer && way.LengthSquared() < FarAgain)
        {
            return;
        }

        _isOnPlayer = way.LengthSquared() < Near;
        if (_isOnPlayer)
        {
            _controller.Stop();
            return;
        }

        _controller.WalkDirection(way.NormalizedOrZero(), point);
        _npcs.ResetNPC();
    }

    /// <summary>Turns to whoever was tapped, or walks to the tapped place. Somebody who creeps up to a shy animal stops first.</summary>
    private void Tap(InputManager.IInputData data)
    {
        var canWalk = data.TimeSinceDown <= _inputManager.StandardClickDuration
            && (_controller.SpeedType != MoverSpeedType.Walking || _controller.IsStandingStill);
        if (!canWalk)
        {
            _controller.Stop();
        }

        if (TryTurnToAgent(data.Position, canWalk) || !TryFindPlace(data.Position, out var point))
        {
            return;
        }

        _npcs.ResetNPC();
        if (canWalk && !_befriendingManager.IsAnimalLookingUp)
        {
            _controller.WalkToPosition(_controller.FindRoomAt(point));
        }
    }

    private bool TryTurnToAgent(Vector3 position, bool canWalk)
    {
        if (UIRaycastUtils.IsBlockedByUI(position) || !_npcs.FindNPCAgentOnScreenPosition(_agents, position))
        {
            return false;
        }

        foreach (var agent in _agents.ToArray())
        {
            if (!agent.CanClickOn)
            {
                continue;
            }

            EventManager<Input.TappedNPCEvent>.Invoke(new(agent));
            if (_npcs.TalkToNPC(agent.SceneObject, canWalk))
            {
                return true;
            }
        }

        return false;
    }

    private bool HasAgents(SceneObject sceneObject)
    {
        NPCAgentUtils.GetAgents(_agents, sceneObject);
        return _agents.Count > 0;
    }

    private void Pinch(InputManager.IInputData first, InputManager.IInputData second)
    {
        _pad?.Hide();
        Zoom(Vector3.Distance(first.PrevPosition, second.PrevPosition) - Vector3.Distance(first.Position, second.Position));
    }

    /// <param name="units">How much nearer two fingers came to each other; the view gets wider by it.</param>
    private void Zoom(float units)
    {
        if (_cameraManager.ActiveVirtualCamera is { } camera)
        {
            camera.FieldOfView = Math.Clamp(camera.FieldOfView + (units * _zoomSpeed), _minZoomLevel, _maxZoomLevel);
        }
    }
}
