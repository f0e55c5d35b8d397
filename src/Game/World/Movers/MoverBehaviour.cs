namespace Bramblemane.Game;

/// <summary>
/// Walks a character over the navigation mesh: to a place, beside somebody, or wherever a hand steers it. The object also
/// carries a <see cref="NavigationAgent"/>, whose acceleration and angular speed say how nimble the character is.
/// </summary>
public abstract class MoverBehaviour : Component
{
    private const float LowerSpeedMeansStopped = 0.1f;
    private const float SampleDistance = 4;

    private readonly List<Vector3> _way = [];
    private MoverSpeedType _speedType;

    /// <summary>The avoidance priority while it stands: it then gives way to nobody.</summary>
    [Authored]
    private int _priorityStatic = 5;

    [Authored]
    private int _priorityMoving = 90;

    private int _walkableArea;
    private Steering _steering = null!;

    /// <summary>How far the head reaches beyond the agent's radius: so much earlier it stops before walls and people.</summary>
    [Authored]
    public float HeadRoom { get; private set; }

    public abstract float SpeedWalking { get; }

    public abstract float SpeedRunning { get; }

    public abstract float SpeedFleeing { get; }

    /// <summary>Switching either way makes the character stop.</summary>
    public bool MoverEnabled
    {
        get => Agent.Enabled;
        set
        {
            if (value)
            {
                Agent.Enabled = true;
                Stop();
            }
            else
            {
                Stop();
                Agent.Enabled = false;
            }
        }
    }

    /// <summary>Setting it always tells the others, also when nothing changes; <see cref="MoverSpeedType.None"/> keeps the pace.</summary>
    public MoverSpeedType SpeedType
    {
        get => _speedType;
        set
        {
            _speedType = value;
            Agent.Speed = value switch
            {
                MoverSpeedType.Walking => SpeedWalking,
                MoverSpeedType.Running => SpeedRunning,
                MoverSpeedType.Fleeing => SpeedFleeing,
                _ => Agent.Speed,
            };
            EventManager<Mover.ChangedSpeedEvent>.Invoke(new(this, value));
        }
    }

    public bool IsStandingStill =>
        !Agent.HasPath
        && Agent.DesiredVelocity.Length() <= LowerSpeedMeansStopped
        && Agent.Velocity.Length() < LowerSpeedMeansStopped;

    /// <summary>What animators show: 0 stands, 0.5 walks or turns on the spot, 1 runs.</summary>
    public float SpeedBy01 => OverrideSpeedBy01 ?? this switch
    {
        { MoverEnabled: false } => 0,
        { IsStandingStill: true } => _steering.IsTurning ? 0.5f : 0,
        { SpeedType: MoverSpeedType.Walking } => 0.5f,
        _ => 1,
    };

    /// <summary>Where its way leads; without one, where it is.</summary>
    public Vector3 Destination => Agent.Destination;

    public float DistanceToGoal => Agent.RemainingDistance;

    public bool PathPending => Agent.IsPathPending;

    protected NavigationAgent Agent { get; private set; } = null!;

    protected float? OverrideSpeedBy01 { get; set; }

    /// <summary>The player runs straight away from the animal it befriends, which must not count as noise.</summary>
    protected bool PlayerRunningAway { get; private set; }

    public void SetPlayerRunningAway(bool isRunningAway) => PlayerRunningAway = isRunningAway;

    /// <summary>Stops beside <paramref name="other"/>, unless that names a spot.</summary>
    /// <param name="isTaken">Tells where somebody stands who is no obstacle, but not to be walked into.</param>
    public bool WalkToSceneObject(SceneObject other, out Vector3 finalPosition, Func<Vector3, bool>? isTaken = null) => WalkToPosition(
        NPCAgentUtils.PlacedInteractionOf(other) is { } placed ? placed.InteractionPosition : FindPlaceBeside(other, isTaken), out finalPosition);

    /// <summary>False, and nobody is told, when there is nothing to walk on near the point.</summary>
    public virtual bool WalkToPosition(Vector3 point, out Vector3 finalPosition)
    {
        if (!MoverEnabled
            || !Navigation.TryFindNearest(point, SampleDistance, out finalPosition, radius: Agent.Radius)
            || !Agent.SetDestination(finalPosition))
        {
            finalPosition = default;
            return false;
        }

        Agent.AvoidancePriority = _priorityMoving;
        EventManager<Mover.WalkingToPositionEvent>.Invoke(new(this, finalPosition));
        return true;
    }

    /// <summary>
    /// Steers one step in a direction of unit length. Called in every step it makes the character turn and gather speed as
    /// it can; left alone the character slows down and stands.
    /// </summary>
    public virtual bool WalkDirection(Vector3 direction)
    {
        if (!MoverEnabled)
        {
            return false;
        }

        Agent.DropPath();
        Agent.Velocity = _steering.Follow(direction);
        Agent.AvoidancePriority = _priorityMoving;
        EventManager<Mover.WalkingDirectionEvent>.Invoke(new(this, direction));
        return true;
    }

    /// <summary>Lets the character slow down and stand, as soon as its weight allows.</summary>
    public virtual bool Stop()
    {
        if (!MoverEnabled)
        {
            return false;
        }

        if (Agent.IsOnMesh)
        {
            Agent.DropPath();
            EventManager<Mover.StoppedEvent>.Invoke(new(this, Transform.Position));
        }

        return true;
    }

    /// <summary>There is room for it, and a whole way from where it is.</summary>
    public bool CanGetTo(Vector3 place, float longestWay = float.PositiveInfinity) =>
        HasRoomAt(place) && TryMeasureWay(place, out var length) && length <= longestWay;

    /// <summary>Where to stand for somebody who points at a place: short of it when the head would end up in a wall there.</summary>
    public Vector3 FindRoomAt(Vector3 point)
    {
        if (HeadRoom <= 0
            || !Navigation.TryFindNearest(point, SampleDistance, out var place, Agent.Areas, Agent.Radius)
            || Navigation.FindPath(Transform.Position, place, _way, Agent.Areas, Agent.Radius) != PathKind.Complete
            || _way.Count < 2)
        {
            return point;
        }

        var lastLeg = (place - _way[^2]).Flattened();
        var ahead = lastLeg.NormalizedOrZero() * HeadRoom;
        return HasRoomAt(place + ahead) ? place : place - (lastLeg.Length() < HeadRoom ? lastLeg : ahead);
    }

    public virtual bool IsPathComplete()
    {
        const float Near = 0.1f;
        return !Agent.IsPathPending
            && Vector3.Distance(Agent.Destination, Transform.Position) <= Agent.StoppingDistance + Near
            && (!Agent.HasPath || Agent.Velocity == Vector3.Zero);
    }

    public bool TeleportTo(Vector3 position, out Vector3 finalPosition)
    {
        if (!Navigation.TryFindNearest(position, SampleDistance, out finalPosition, radius: Agent.Radius))
        {
            finalPosition = default;
            return false;
        }

        Agent.Warp(finalPosition);
        EventManager<Mover.TeleportedToEvent>.Invoke(new(this, finalPosition));
        return true;
    }

    /// <summary>A place to flee to, further away where there is none so near; its own place when there is none at all.</summary>
    public Vector3 GetRandomPointOnNavMesh(Vector3 center, Vector3 direction, float range)
    {
        const int MostAttempts = 10;
        for (var attempt = 0; attempt < MostAttempts; attempt++)
        {
            center += direction * range;
            if (Navigation.TryFindNearest(center + VectorUtils.RandomInSphere(), 1, out var found, _walkableArea, Agent.Radius))
            {
                return found;
            }
        }

        return Transform.Position;
    }

    /// <summary>
    /// On the side that the walker comes from; and where a bench, a fence, a friend or the width of the thing itself is in the way there,
    /// on the side to which the way round is shortest.
    /// </summary>
    private Vector3 FindPlaceBeside(SceneObject other, Func<Vector3, bool>? isTaken)
    {
        const int Sides = 12;
        var (middle, here) = (other.Transform.Position, Transform.Position);
        var near = VectorUtils.FlatDirection(middle, here) * (NPCAgentUtils.CalcWidth(SceneObject) + HeadRoom + NPCAgentUtils.CalcWidth(other));
        var (best, shortest) = (middle, float.MaxValue);
        for (var side = 0; side < Sides; side++)
        {
            var place = middle + Vector3.Transform(near, Turn.Yaw(360f / Sides * side));
            if (!HasRoomAt(place) || isTaken?.Invoke(place) == true)
            {
                continue;
            }

            if (side == 0)
            {
                return place;
            }

            if (TryMeasureWay(place, out var length) && length < shortest)
            {
                (best, shortest) = (place, length);
            }
        }

        return best;
    }

    /// <summary>Turns on the spot for one step; false once it faces there.</summary>
    protected bool TurnTo(float yaw)
    {
        const float NearEnough = 1;
        return MathF.Abs(_steering.TurnTo(yaw)) > NearEnough;
    }

    private bool TryMeasureWay(Vector3 place, out float length)
    {
        var isWhole = Navigation.FindPath(Transform.Position, place, _way, Agent.Areas, Agent.Radius) == PathKind.Complete;
        length = _way.Zip(_way.Skip(1), Vector3.Distance).Sum();
        return isWhole;
    }

    private bool HasRoomAt(Vector3 place)
    {
        const float Exactly = 0.05f;
        return Navigation.TryFindNearest(place, SampleDistance, out var nearest, Agent.Areas, Agent.Radius)
            && (nearest - place).Flattened().Length() < Exactly;
    }

    protected override void OnWake()
    {
        Agent = Get<NavigationAgent>() ?? throw new InvalidOperationException($"{this} needs a {nameof(NavigationAgent)} beside it.");
        _steering = new Steering(Agent, HeadRoom);
        _walkableArea = Navigation.AreaMask(Navigation.WalkableArea);
        Agent.AvoidancePriority = _priorityStatic;
    }

    protected override void OnStep()
    {
        if (IsStandingStill)
        {
            Agent.AvoidancePriority = _priorityStatic;
        }
    }
}
