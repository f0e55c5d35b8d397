namespace Bramblemane.Game;

/// <summary>
/// Turns a steered direction into steps. Characters walk where they face, so one that is steered elsewhere turns first.
/// Since steering by hand is imprecise, trunks are passed and walls followed unless they are met head-on. A gap that is
/// only just wide enough has no straight way through: there the walker follows a path, slowly.
/// </summary>
internal sealed class Steering(NavigationAgent agent, float headRoom)
{
    /// <summary>Degrees beside the wanted direction that are looked at, and how closely.</summary>
    private const float Furthest = 64;
    private const float Finely = 4;

    private const float SpeedInAGap = 1.6f;

    private readonly List<Vector3> _corners = [];

    /// <summary>Degrees beside the wanted direction where the way is free, and how far the body has come round to that.</summary>
    private float _freeSide;
    private float _swerve;
    private long _lastStep;
    private long _turnedAt = -2;
    private long _searchedAt;

    /// <summary>The corner of a gap to which it is threading its way.</summary>
    private Vector3? _gap;

    /// <summary>True while the agent is being turned, whether it gets anywhere or not.</summary>
    public bool IsTurning => Clock.Step - _turnedAt <= 1;

    /// <summary>Turns the agent's object for one step, and answers how many degrees lay before it.</summary>
    public float TurnTo(float yaw)
    {
        var heading = Turn.YawOf(agent.Transform.Forward);
        var left = Turn.Difference(heading, yaw);
        var most = agent.AngularSpeed * Clock.Delta;
        agent.Transform.Rotation = Turn.Yaw(heading + Math.Clamp(left, -most, most));
        _turnedAt = MathF.Abs(left) > most / 4 ? Clock.Step : _turnedAt;
        return left;
    }

    /// <summary>Turns the agent's object for one step, and answers its new velocity.</summary>
    public Vector3 Follow(Vector3 direction)
    {
        const float SharpTurn = 60;
        const float LeastShare = 0.25f;
        var swerved = SwerveFrom(Turn.YawOf(direction));
        LookForGap(direction);
        var left = TurnTo(_gap is { } gap ? Turn.YawOf(gap - agent.Transform.Position) : swerved);

        var forward = agent.Transform.Forward;
        var speed = MathF.Max(0, Vector3.Dot(agent.Velocity, forward));
        var wanted = agent.Speed * direction.Length() * Math.Clamp(SharpTurn / MathF.Max(1, MathF.Abs(left)), LeastShare, 1);
        var change = agent.Acceleration * Clock.Delta;
        speed += Math.Clamp(wanted - speed, -change, change);
        return forward * MathF.Min(speed, _gap is not null ? SpeedInAGap : headRoom > 0 ? SpeedToStopInTime(forward, speed) : speed);
    }

    /// <summary>
    /// Only for an agent that was stopped by the room that its head needs, and only if the way leads on in the wanted direction and
    /// is hardly longer than a straight one: round a corner, through a gap, or out of a nook and along the wall beside it.
    /// </summary>
    private void LookForGap(Vector3 direction)
    {
        const int StepsBetweenSearches = 6;
        const float Ahead = 3;
        const float Beside = 2.2f;
        const float LeastGain = 0.8f;
        const float Detour = 1.6f;
        const float Passed = 0.2f;
        if (headRoom <= 0 || Clock.Step - _searchedAt < StepsBetweenSearches)
        {
            return;
        }

        _searchedAt = Clock.Step;
        var (here, wanted) = (agent.Transform.Position, Vector3.Normalize(direction));
        var isHemmedIn = (_gap is not null || agent.Velocity.Length() < SpeedInAGap) && !IsFree(Turn.YawOf(direction), agent.Radius + headRoom);
        _gap = null;
        if (!isHemmedIn
            || !Navigation.TryFindNearest(here + (wanted * Ahead), Beside, out var beyond, agent.Areas, agent.Radius)
            || Vector3.Dot(beyond - here, wanted) < LeastGain
            || Navigation.FindPath(here, beyond, _corners, agent.Areas, agent.Radius) != PathKind.Complete)
        {
            return;
        }

        var length = 0f;
        for (var index = _corners.Count - 1; index > 0; index--)
        {
            length += Vector3.Distance(_corners[index], _corners[index - 1]);
            _gap = (_corners[index] - here).Flattened().Length() > Passed ? _corners[index] : _gap;
        }

        // A straight way ahead without a corner is blocked by another agent, not by walls.
        var isStraight = _corners.Count == 2 && Vector3.Distance(beyond, here + (wanted * Ahead)) < 1;
        _gap = length <= (Detour * Vector3.Distance(here, beyond)) + 0.3f && !isStraight ? _gap : null;
    }

    private float SwerveFrom(float yaw)
    {
        // How much of the correction is made in each step: away from an obstacle quickly, back slowly.
        const float Away = 0.15f;
        const float Back = 0.05f;
        if (Clock.Step - _lastStep > 1)
        {
            _freeSide = _swerve = 0;
            _gap = null;
        }

        _lastStep = Clock.Step;
        _freeSide = FindFreeSide(yaw) ?? _freeSide;
        _swerve += (_freeSide - _swerve) * (MathF.Abs(_freeSide) < MathF.Abs(_swerve) ? Back : Away);
        return yaw + _swerve;
    }

    /// <summary>Keeps to the side that was chosen unless another way is clearly free, so that the agent does not waver.</summary>
    private float? FindFreeSide(float yaw)
    {
        const float Clearly = 1.6f;
        var secondsToTurn = 90 / agent.AngularSpeed;
        var ahead = agent.Radius + headRoom + (agent.Velocity.Length() * secondsToTurn);
        var side = _freeSide < 0 ? -1 : 1;
        for (var aside = 0f; aside <= Furthest; aside += Finely)
        {
            var length = ahead / MathF.Cos(aside * Turn.ToRadians);
            if (IsFree(yaw + (side * aside), aside < MathF.Abs(_freeSide) ? length * Clearly : length))
            {
                return side * aside;
            }

            if (IsFree(yaw - (side * aside), _freeSide == 0 ? length : length * Clearly * Clearly))
            {
                return -side * aside;
            }
        }

        return null;
    }

    private bool IsFree(float yaw, float length) => agent.RoomTowards(Vector3.Transform(Vector3.UnitZ, Turn.Yaw(yaw)), length) >= length;

    private float SpeedToStopInTime(Vector3 forward, float speed)
    {
        // Agents brake harder before a wall than when they stop by themselves.
        var braking = 2 * agent.Acceleration;
        var room = agent.RoomTowards(forward, headRoom + (speed * speed / braking)) - headRoom;
        return MathF.Sqrt(2 * braking * MathF.Max(0, room));
    }
}
