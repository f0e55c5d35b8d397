namespace Bramblemane.Game;

/// <summary>Walks a horse at the paces of its species; its steps can be heard.</summary>
public sealed class HorseMover : MoverBehaviour
{
    private HorseData _horseData = null!;
    private double _stepTime;

    /// <summary>Standing, it gives way to nobody.</summary>
    [Authored]
    private int _priorityStatic = 5;

    [Authored]
    private int _priorityMoving = 90;

    [Authored]
    private float _secondsBetweenSneeksteps = 0.5f;

    [Authored]
    private float _secondsBetweenFootsteps = 0.25f;

    public override float SpeedWalking => Species?.SpeedWalking ?? 0;

    public override float SpeedRunning => Species?.SpeedRunning ?? 0;

    public override float SpeedFleeing => Species?.SpeedFleeing ?? 0;

    private Species? Species => _horseData.Data?.Breed.Species;

    public override bool WalkToPosition(Vector3 point, out Vector3 finalPosition)
    {
        Agent.AvoidancePriority = _priorityMoving;
        return base.WalkToPosition(point, out finalPosition);
    }

    public override bool WalkDirection(Vector3 direction)
    {
        Agent.AvoidancePriority = _priorityMoving;
        return base.WalkDirection(direction);
    }

    protected override void OnWake()
    {
        base.OnWake();
        _horseData = Get<HorseData>()!;
        Agent.AvoidancePriority = _priorityStatic;
        SpeedType = MoverSpeedType.Walking;
    }

    protected override void OnStep()
    {
        if (IsStandingStill)
        {
            Agent.AvoidancePriority = _priorityStatic;
            _stepTime = Clock.Time;
        }
        else if (Clock.Time > _stepTime && SpeedType != MoverSpeedType.None)
        {
            var isWalking = SpeedType == MoverSpeedType.Walking;
            _stepTime = Clock.Time + (isWalking ? _secondsBetweenSneeksteps : _secondsBetweenFootsteps);
            EventManager<World.NoiseEvent>.Invoke(new(isWalking ? NoiseType.HorseWalkStep : NoiseType.HorseRunStep, SceneObject));
        }
    }
}
