/*
 * Gives the base mover the walking, running and fleeing speeds of the horse's breed, or 0 while
 * HorseData holds no data. On each step it also raises a noise event for a moving horse whenever
 * the pause between footfalls has passed.
 */
namespace Bramblemane.Game;

/// <summary>Walks a horse at the paces of its species; its steps can be heard.</summary>
public sealed class HorseMover : MoverBehaviour
{
    private HorseData _horseData = null!;
    private double _stepTime;

    [Authored]
    private float _secondsBetweenSneeksteps = 0.5f;

    [Authored]
    private float _secondsBetweenFootsteps = 0.25f;

    public override float SpeedWalking => Breed?.SpeedWalking ?? 0;

    public override float SpeedRunning => Breed?.SpeedRunning ?? 0;

    public override float SpeedFleeing => Breed?.SpeedFleeing ?? 0;

    private HorseBreed? Breed => _horseData.Data?.Breed;

    protected override void OnWake()
    {
        base.OnWake();
        _horseData = Get<HorseData>()!;
        SpeedType = MoverSpeedType.Walking;
    }

    protected override void OnStep()
    {
        base.OnStep();
        if (IsStandingStill)
        {
            // Keeps the timer at the present, so the first step after a rest is heard without a
            // pause.
            _stepTime = Clock.Time;
        }
        else if (Clock.Time > _stepTime && SpeedType != MoverSpeedType.None)
        {
            // Whatever is not Walking, fleeing included, sounds like running.
            var isWalking = SpeedType == MoverSpeedType.Walking;
            _stepTime = Clock.Time + (isWalking ? _secondsBetweenSneeksteps : _secondsBetweenFootsteps);
            EventManager<World.NoiseEvent>.Invoke(new(isWalking ? NoiseType.HorseWalkStep : NoiseType.HorseRunStep, SceneObject));
        }
    }
}
