namespace Bramblemane.Game;

/// <summary>
/// Turns the direction that a hand shows into steps. Feet go where the face looks, so whoever wants to go elsewhere turns
/// first; and a hand is only roughly right, so trunks are passed and walls followed, unless they are met head-on.
/// </summary>
internal sealed class Steering(NavigationAgent agent, float headRoom)
{
    /// <summary>Degrees beside the wanted direction that are looked at, and how closely.</summary>
    private const float Furthest = 64;
    private const float Finely = 4;

    /// <summary>Degrees beside the wanted direction where the way is free, and how far the body has come round to that.</summary>
    private float _freeSide;
    private float _swerve;
    private long _lastStep;
    private bool _hasTurned;

    /// <summary>The body is being steered round, whether it gets anywhere or not.</summary>
    public bool IsTurning => _hasTurned && Clock.Step - _lastStep <= 1;

    /// <summary>Turns the agent's object for one step, and answers its new velocity.</summary>
    public Vector3 Follow(Vector3 direction)
    {
        const float SharpTurn = 60;
        const float LeastShare = 0.25f;
        var heading = Turn.YawOf(agent.Transform.Forward);
        var left = Turn.Difference(heading, SwerveFrom(Turn.YawOf(direction)));
        var most = agent.AngularSpeed * Clock.Delta;
        agent.Transform.Rotation = Turn.Yaw(heading + Math.Clamp(left, -most, most));
        _hasTurned = MathF.Abs(left) > most / 4;

        var forward = agent.Transform.Forward;
        var speed = MathF.Max(0, Vector3.Dot(agent.Velocity, forward));
        var wanted = agent.Speed * direction.Length() * Math.Clamp(SharpTurn / MathF.Max(1, MathF.Abs(left)), LeastShare, 1);
        var change = agent.Acceleration * Clock.Delta;
        speed += Math.Clamp(wanted - speed, -change, change);
        return forward * (headRoom > 0 ? MathF.Min(speed, SpeedToStopInTime(forward, speed)) : speed);
    }

    private float SwerveFrom(float yaw)
    {
        // Shares in a step: away from an obstacle in haste, back at leisure.
        const float Away = 0.15f;
        const float Back = 0.05f;
        if (Clock.Step - _lastStep > 1)
        {
            _freeSide = _swerve = 0;
        }

        _lastStep = Clock.Step;
        _freeSide = FindFreeSide(yaw) ?? _freeSide;
        _swerve += (_freeSide - _swerve) * (MathF.Abs(_freeSide) < MathF.Abs(_swerve) ? Back : Away);
        return yaw + _swerve;
    }

    /// <summary>A side that was begun is kept, and left only for a way that is clearly free: nobody wavers between two.</summary>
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
        // Before a wall everybody brakes harder than by choice.
        var braking = 2 * agent.Acceleration;
        var room = agent.RoomTowards(forward, headRoom + (speed * speed / braking)) - headRoom;
        return MathF.Sqrt(2 * braking * MathF.Max(0, room));
    }
}
