namespace Bramblemane.Game;

/// <summary>
/// The one way to move the player: it passes every request on to the mover of the player or of the horse, and raises the
/// events about it. While an animal is befriended it keeps the player at a walk, unless the player runs straight away
/// from it.
/// </summary>
public sealed class PlayerController : Component
{
    /// <summary>So many steps in a row must lead away before they count as running away.</summary>
    private const int RanAwayCount = 16;

    [Sibling]
    private PlayerInput _input = null!;

    [Sibling]
    private PlayerMover _playerMover = null!;

    [Sibling]
    private PlayerNPCS _npcs = null!;

    [Inject]
    private MultiplayerGameManager? _friends;

    private MoverBehaviour _active = null!;
    private Transform? _animalBefriending;
    private Vector3 _previousPosition;
    private bool _isRunningAway;
    private int _runningAwayCounter;

    public MoverSpeedType SpeedType
    {
        get => _active.SpeedType;
        set
        {
            var before = _active.SpeedType;
            _active.SpeedType = value;
            if (value != before)
            {
                EventManager<Player.ChangedSpeedEvent>.Invoke(new(value));
            }
        }
    }

    public PlayerMoveType MovementType => _active == _playerMover ? PlayerMoveType.Foot : PlayerMoveType.Riding;

    public bool MoverEnabled
    {
        set => _active.MoverEnabled = value;
    }

    public bool IsStandingStill => _active.IsStandingStill;

    public float SpeedBy01 => _active.SpeedBy01;

    public float RunningSpeed => _active.SpeedRunning;

    public float DistanceToGoal => _active.DistanceToGoal;

    public bool PathPending => _active.PathPending;

    public bool IsPathComplete() => _active.IsPathComplete();

    /// <summary>The player has come up to a friend, and no more of the way than that is left.</summary>
    public bool IsAtFriendOnWay(float mostLeft) =>
        !IsPathComplete() && _friends?.IsFriendAt(_active, _active.Transform.Position) == true && _active.CanGetTo(_active.Destination, mostLeft);

    /// <summary>Lets another mover, such as the horse's, move the player; null returns to the player's own.</summary>
    public void SetOverrideMover(MoverBehaviour? mover)
    {
        var (movementBefore, speedBefore) = (MovementType, _active.SpeedType);
        _active = mover ?? _playerMover;
        _active.SpeedType = speedBefore;
        _playerMover.MoverEnabled = mover is null;
        if (MovementType != movementBefore)
        {
            EventManager<Player.ChangedMovementEvent>.Invoke(new(MovementType));
        }
    }

    public void Stop()
    {
        _npcs.ResetNPC();
        _active.Stop();
        EventManager<Player.StoppedEvent>.Invoke(new(Transform.Position));
    }

    public void WalkDirection(Vector3 direction)
    {
        _active.WalkDirection(direction);
        EventManager<Player.WalkingDirectionEvent>.Invoke(new(direction));
    }

    /// <param name="psuedoPosition">The point of the ground that the player points at.</param>
    public void WalkDirection(Vector3 direction, Vector3 psuedoPosition)
    {
        _active.WalkDirection(direction);
        EventManager<Player.WalkingDirectionEvent>.Invoke(new(direction, psuedoPosition));
    }

    public bool WalkToSceneObject(SceneObject other) =>
        _active.WalkToSceneObject(other, out var final, place => _friends?.IsFriendAt(_active, place) == true) && TellWay(final);

    public bool WalkToPosition(Vector3 position) => WalkToPosition(position, out _);

    public bool WalkToPosition(Vector3 position, out Vector3 finalPosition) =>
        _active.WalkToPosition(position, out finalPosition) && TellWay(finalPosition);

    /// <summary>See <see cref="MoverBehaviour.FindRoomAt"/>; nor does anybody stop inside a friend.</summary>
    public Vector3 FindRoomAt(Vector3 point)
    {
        var place = _active.FindRoomAt(point);
        return _friends?.FindRoomBesideFriends(_active, place) ?? place;
    }

    public bool TeleportTo(Vector3 position)
    {
        if (!_active.TeleportTo(position, out var final))
        {
            return false;
        }

        _input.StopInput();
        Stop();
        EventManager<Player.TeleportedToEvent>.Invoke(new(final));
        return true;
    }

    protected override void OnWake() => _active = _playerMover;

    protected override void OnStart()
    {
        this.Listen<Animal.ToggleBefriending>(OnToggleBefriending);
        this.Listen<Input.ChangedEvent>(OnInputChanged);
        this.Listen<UI.ScreenFreeEvent>(OnScreenFree);
        EventManager<Player.ChangedSpeedEvent>.Invoke(new(SpeedType));
        EventManager<Player.ChangedMovementEvent>.Invoke(new(MovementType));
    }

    protected override void OnStep()
    {
        if (_animalBefriending is not { } animal || !animal.SceneObject.IsAlive() || IsStandingStill)
        {
            return;
        }

        var position = Transform.Position;
        var away = (position - animal.Position).NormalizedOrZero();
        var moved = (position - _previousPosition).NormalizedOrZero();
        _previousPosition = position;
        if (Vector3.Dot(away, moved) <= 0.7f)
        {
            ResetRunningAway();
            _active.SpeedType = MoverSpeedType.Walking;
        }
        else if (++_runningAwayCounter > RanAwayCount && !_isRunningAway)
        {
            _isRunningAway = true;
            _active.SpeedType = MoverSpeedType.Running;
            _playerMover.SetPlayerRunningAway(true);
        }
    }

    private static bool TellWay(Vector3 point)
    {
        EventManager<Player.WalkingToPositionEvent>.Invoke(new(point));
        return true;
    }

    private void OnToggleBefriending(Animal.ToggleBefriending toggled)
    {
        ResetRunningAway();
        _animalBefriending = toggled.Befriending ? toggled.Animal.Transform : null;
        SpeedType = toggled.Befriending ? MoverSpeedType.Walking : MoverSpeedType.Running;
    }

    private void ResetRunningAway()
    {
        (_isRunningAway, _runningAwayCounter) = (false, 0);
        _playerMover.SetPlayerRunningAway(false);
    }

    private void OnInputChanged(Input.ChangedEvent changed)
    {
        if (!changed.Enabled)
        {
            LoseInput();
        }
    }

    private void OnScreenFree(UI.ScreenFreeEvent changed)
    {
        if (!changed.IsFree)
        {
            LoseInput();
        }
    }

    private void LoseInput()
    {
        _input.StopInput();
        Stop();
    }
}
