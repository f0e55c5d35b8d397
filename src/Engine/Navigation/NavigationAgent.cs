using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Walks its object over the navigation mesh. While it is enabled it owns the object's position, and a position written
/// by code puts it there; disabled, it leaves the object alone.
/// </summary>
public sealed class NavigationAgent : Component, IMover
{
    /// <summary>
    /// An agent that stands beside the mesh is moved onto it from this far, or from the larger distance when nothing is
    /// nearer.
    /// </summary>
    private const float NearMesh = 4;
    private const float FarFromMesh = 16;

    /// <summary>A moving target is followed by a new search this often; in between only the path's end moves.</summary>
    private const float SecondsBetweenSearches = 0.25f;

    private const float TurningSpeed = 0.5f;

    private static List<Vector3> _found = [];

    private readonly WalkPath _path = new();
    private Vector2 _velocity;
    private Vector3 _goal;
    private Vector3 _placedAt;
    private int _meshVersion = -1;
    private double _searchedAt;
    private bool _isPartial;
    private float _leastRest;
    private double _gainedAt;

    /// <summary>How near others and walls may come.</summary>
    [Authored]
    public float Radius { get; set; } = 0.3f;

    [Authored]
    public float Speed { get; set; } = 3.5f;

    [Authored]
    public float Acceleration { get; set; } = 16;

    /// <summary>Degrees a second at which the object turns along its path.</summary>
    [Authored]
    public float AngularSpeed { get; set; } = 540;

    /// <summary>The agent has arrived when it is this near.</summary>
    [Authored]
    public float StoppingDistance { get; set; }

    /// <summary>The lower, the more others give way.</summary>
    [Authored]
    public int AvoidancePriority { get; set; } = 50;

    /// <summary>The areas it may enter, see <see cref="Navigation.AreaMask"/>.</summary>
    public int Areas { get; set; } = Navigation.AllAreas;

    /// <summary>Makes it stand still and keep its path.</summary>
    public bool IsHeld { get; set; }

    public bool IsOnMesh => !Spot.IsNowhere;

    public bool HasPath { get; private set; }

    /// <summary>Never true: a path is there as soon as it is asked for.</summary>
    public bool IsPathPending { get; }

    /// <summary>Where the path leads; without one, where the agent is.</summary>
    public Vector3 Destination => HasPath ? _goal : Transform.Position;

    public float RemainingDistance => HasPath ? _path.RestFrom(Place) : 0;

    /// <summary>
    /// Setting it moves the agent without a path for one step. When it is not set again, the agent brakes and stands.
    /// </summary>
    public Vector3 Velocity
    {
        get => new(_velocity.X, 0, _velocity.Y);
        set
        {
            if (!IsActiveAndEnabled)
            {
                return;
            }

            _velocity = new Vector2(value.X, value.Z);
            Wanted = _velocity;
            IsSteered = true;
        }
    }

    /// <summary>Where it would like to go, before it gives way to others.</summary>
    public Vector3 DesiredVelocity => new(Wanted.X, 0, Wanted.Y);

    internal WalkSpot Spot { get; private set; }

    internal int Size => NavigationMesh.SizeFor(Radius);

    /// <summary>The position seen from above.</summary>
    internal Vector2 Place => new(_placedAt.X, _placedAt.Z);

    internal float Height => _placedAt.Y;

    internal Vector2 Wanted { get; private set; }

    internal bool IsSteered { get; private set; }

    internal bool IsAtRest => !HasPath && !IsSteered && _velocity == Vector2.Zero;

    internal Vector2 CurrentVelocity => _velocity;

    /// <summary>Finds a way at once and walks it. False when the agent is off, beside the mesh, or there is no way at all.</summary>
    public bool SetDestination(Vector3 target)
    {
        if (!IsActiveAndEnabled || Navigation.Mesh is not { } mesh || !Settle(mesh))
        {
            return false;
        }

        // A point a step beside the mesh means the mesh.
        if (mesh.SpotAt(target, Size).IsNowhere && mesh.TryFindNearest(target, 1, Size, Areas, out var nearest))
        {
            target = nearest;
        }

        return TryFollow(mesh, target) || Search(mesh, target, mayKeepWay: true);
    }

    /// <summary>How far it could walk straight on before the mesh ends or somebody stands there, up to <paramref name="most"/>.</summary>
    public float RoomTowards(Vector3 direction, float most)
    {
        if (!IsActiveAndEnabled || Navigation.Mesh is not { } mesh || !Settle(mesh))
        {
            return most;
        }

        var way = new Vector2(direction.X, direction.Z);
        most = Crowd.RoomAmongOthers(this, way, most);
        return mesh.TryWalkStraight(Spot, Place, Place + (way * most), Size, Areas, out _, out var stop) ? most : Vector2.Distance(Place, stop);
    }

    public void DropPath()
    {
        HasPath = false;
        _isPartial = false;
    }

    /// <summary>Puts the agent on the mesh point nearest to <paramref name="position"/>, standing and without a path.</summary>
    public bool Warp(Vector3 position)
    {
        DropPath();
        Stand();
        Transform.Position = position;
        return IsActiveAndEnabled && Navigation.Mesh is { } mesh && PutOnMesh(mesh, position);
    }

    protected internal override void OnWake() => IMover.Mark(SceneObject);

    protected internal override void OnEnable()
    {
        Crowd.Add(this);
        DropPath();
        Stand();
        _meshVersion = -1;
    }

    protected internal override void OnDisable()
    {
        Crowd.Remove(this);
        DropPath();
        Stand();
        Spot = default;
    }

    /// <summary>Notices when code has moved the object or the mesh has changed, and answers whether the agent stands on the mesh.</summary>
    internal bool Settle(NavigationMesh mesh)
    {
        var position = Transform.Position;
        var isMoved = position != _placedAt;
        if (!isMoved && _meshVersion == mesh.Version)
        {
            return IsOnMesh;
        }

        var isMeshNew = _meshVersion != mesh.Version;
        _meshVersion = mesh.Version;
        var spot = isMoved ? default : mesh.SpotAt(position, Size, 0.6f);
        if (!spot.IsNowhere)
        {
            Spot = spot;
        }
        else if (!PutOnMesh(mesh, position))
        {
            _placedAt = position;
            DropPath();
            Stand();
            return false;
        }

        if (HasPath && (isMoved || isMeshNew))
        {
            HasPath = Search(mesh, _goal, mayKeepWay: false);
        }

        return true;
    }

    /// <summary>Decides where the agent wants to go in this step, and ends its path when it has arrived.</summary>
    internal void Decide(NavigationMesh mesh, float seconds)
    {
        if (IsHeld || !HasPath)
        {
            Wanted = IsSteered && !IsHeld ? _velocity : Vector2.Zero;
            _gainedAt = Clock.Time;
            return;
        }

        GoOnIfHeldUp(mesh);
        PassCorners(mesh);
        var rest = _path.RestFrom(Place);
        if (HasArrived(rest, seconds) || IsStuck(rest))
        {
            DropPath();
            Stand();
            return;
        }

        // Slow enough to stop in time; the last bit keeps it from creeping for ever.
        var speed = MathF.Min(Speed, MathF.Sqrt(Acceleration * MathF.Max(0, rest - StoppingDistance)) + 0.05f);
        var way = _path[_path.Next] - Place;
        way /= MathF.Max(1e-5f, way.Length());

        // Agents do not run sideways or backwards: one that faces elsewhere moves slowly until it has turned.
        var forward = Transform.Forward;
        var facing = (forward.X * way.X) + (forward.Z * way.Y);
        Wanted = way * MathF.Min(speed, MathF.Max(TurningSpeed, Speed * facing));
    }

    /// <summary>Changes the velocity towards <paramref name="aim"/> as fast as the agent can.</summary>
    internal void Accelerate(Vector2 aim, float seconds)
    {
        var change = aim - _velocity;
        var most = Acceleration * seconds;
        _velocity = change.Length() <= most ? aim : _velocity + (Vector2.Normalize(change) * most);
    }

    internal void Stand()
    {
        _velocity = Vector2.Zero;
        Wanted = Vector2.Zero;
        IsSteered = false;
    }

    internal void EndStep() => IsSteered = false;

    /// <summary>An agent that was stopped has also lost its speed, so it does not run on the spot.</summary>
    internal void SlowTo(Vector2 velocity)
    {
        if (velocity.LengthSquared() < _velocity.LengthSquared() * 0.98f)
        {
            _velocity = velocity;
        }
    }

    internal void MoveTo(WalkSpot spot, Vector2 place)
    {
        Spot = spot;
        Transform.Position = new Vector3(place.X, Navigation.HeightAt(spot, place.X, place.Y), place.Y);
        _placedAt = Transform.Position;
    }

    /// <summary>An agent on a path turns towards where it goes; one that is steered by hand is also turned by hand.</summary>
    internal void TurnAlong(float seconds)
    {
        if (!HasPath || _velocity.LengthSquared() < 0.01f)
        {
            return;
        }

        var yaw = Turn.YawOf(Transform.Forward);
        var difference = Turn.Difference(yaw, Turn.YawOf(Velocity));
        var most = AngularSpeed * seconds;
        Transform.Rotation = Turn.Yaw(yaw + Math.Clamp(difference, -most, most));
    }

    private bool PutOnMesh(NavigationMesh mesh, Vector3 position)
    {
        if (!mesh.TryFindNearest(position, NearMesh, Size, Areas, out var nearest)
            && !mesh.TryFindNearest(position, FarFromMesh, Size, Areas, out nearest))
        {
            Spot = default;
            return false;
        }

        _meshVersion = mesh.Version;
        MoveTo(mesh.SpotAt(nearest, Size, 0.5f), new Vector2(nearest.X, nearest.Z));
        return true;
    }

    /// <summary>Follows a target that moved a little by moving the path's end, while its last corner still sees the target.</summary>
    private bool TryFollow(NavigationMesh mesh, Vector3 target)
    {
        if (!HasPath || _isPartial || Clock.Time - _searchedAt >= SecondsBetweenSearches || !SeesFromLastBend(mesh, target))
        {
            return false;
        }

        _path.MoveEnd(target);
        Aim(target);
        return true;
    }

    private bool SeesFromLastBend(NavigationMesh mesh, Vector3 target)
    {
        var (spot, from) = _path.IsOnLastLeg
            ? (Spot, Place)
            : (mesh.SpotAt(_path.LastBend, Size), new Vector2(_path.LastBend.X, _path.LastBend.Z));
        return !spot.IsNowhere
            && mesh.TryWalkStraight(spot, from, new Vector2(target.X, target.Z), Size, Areas, out var last, out _)
            && MathF.Abs(NavigationMesh.HeightAt(last.Floor!, target.X, target.Z) - target.Y) < 1;
    }

    private bool Search(NavigationMesh mesh, Vector3 target, bool mayKeepWay)
    {
        // Two ways round an obstacle are often nearly as long. A new one must be shorter than this share of the old one,
        // or the agent would waver between them.
        const float ClearlyShorter = 0.95f;
        var kind = Navigation.FindPath(_placedAt, target, _found, Areas, Radius);
        if (kind == PathKind.None)
        {
            return false;
        }

        _searchedAt = Clock.Time;
        var end = new Vector2(target.X, target.Z);
        if (mayKeepWay && HasPath && !_isPartial && kind == PathKind.Complete && !_path.IsOnLastLeg
            && WalkPath.LengthOf(_found) > (_path.RestFrom(Place, end) * ClearlyShorter) - 0.1f
            && SeesFromLastBend(mesh, target))
        {
            _path.MoveEnd(target);
        }
        else
        {
            _path.Take(ref _found);
        }

        Aim(target);
        _isPartial = kind == PathKind.Partial;
        HasPath = true;
        return true;
    }

    private void Aim(Vector3 target)
    {
        // An agent that follows a moving target may come no nearer for a long time without being stuck.
        if (!HasPath || Vector3.DistanceSquared(target, _goal) > 1e-4f)
        {
            _leastRest = float.MaxValue;
        }

        _goal = target;
    }

    /// <summary>
    /// An agent that had to avoid others may end in a corner from which it cannot walk straight to the next point of its
    /// path, or face somebody who stands on it.
    /// </summary>
    private void GoOnIfHeldUp(NavigationMesh mesh)
    {
        const float Patience = 0.4f;
        if (Clock.Time - Math.Max(_gainedAt, _searchedAt) <= Patience)
        {
            return;
        }

        _searchedAt = Clock.Time;
        if ((Crowd.FindStandingBeside(this) is not { } other || !TryGoRound(mesh, other))
            && !mesh.TryWalkStraight(Spot, Place, _path[_path.Next], Size, Areas, out _, out _))
        {
            Search(mesh, _goal, mayKeepWay: false);
        }
    }

    /// <summary>Goes round somebody, on the side that is shorter, until a way leads on that does not touch them.</summary>
    private bool TryGoRound(NavigationMesh mesh, NavigationAgent other)
    {
        const int MostSteps = 6;
        const float Step = MathF.PI / 4;
        var (least, start) = (Radius + other.Radius, Place - other.Place);
        List<Vector3>? best = null;
        foreach (var turn in (ReadOnlySpan<float>)[Step, -Step])
        {
            var (spot, place) = (Spot, Place);
            List<Vector3> round = [_placedAt];
            for (var step = 1; step <= MostSteps; step++)
            {
                var away = Vector2.Normalize(Vector2.Transform(start, Matrix3x2.CreateRotation(turn * step))) * least * 1.1f;
                if (!mesh.TryWalkStraight(spot, place, other.Place + away, Size, Areas, out spot, out place))
                {
                    break;
                }

                round.Add(new Vector3(place.X, Navigation.HeightAt(spot, place.X, place.Y), place.Y));
                if (Navigation.FindPath(round[^1], _goal, _found, Areas, Radius) != PathKind.None && !WalkPath.Touches(_found, other.Place, least))
                {
                    round.AddRange(_found.Skip(1));
                    best = best is null || WalkPath.LengthOf(round) < WalkPath.LengthOf(best) ? round : best;
                    break;
                }
            }
        }

        if (best is null)
        {
            return false;
        }

        _path.Take(ref best);
        return true;
    }

    private void PassCorners(NavigationMesh mesh)
    {
        // Until the agent sees the point after the next, it has to go all the way to the next one: turning sooner would
        // press it against the wall.
        const float At = 0.01f;
        const float Near = 0.8f;
        while (!_path.IsOnLastLeg)
        {
            var away = Vector2.Distance(Place, _path[_path.Next]);
            var isPassed = away < At
                || (away < Near && mesh.TryWalkStraight(Spot, Place, _path[_path.Next + 1], Size, Areas, out _, out _));
            if (!isPassed)
            {
                return;
            }

            _path.Pass();
        }
    }

    private bool HasArrived(float rest, float seconds) =>
        rest <= StoppingDistance + 0.001f
        || (_path.IsOnLastLeg && rest <= (1.01f * _velocity.Length() * seconds) + 0.005f);

    /// <summary>
    /// An agent that gets no further for a while counts as arrived, or whatever waits for its arrival would wait for
    /// ever.
    /// </summary>
    private bool IsStuck(float rest)
    {
        const float Gain = 0.1f;
        if (rest < _leastRest - Gain)
        {
            _leastRest = rest;
            _gainedAt = Clock.Time;
            return false;
        }

        var seconds = Clock.Time - _gainedAt;
        return seconds > 6 || (seconds > 2 && rest < (3 * Radius) + 1);
    }
}
