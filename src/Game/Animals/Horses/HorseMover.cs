namespace Bramblemane.Game;

/// <summary>Lets wild animals hear a horse's steps.</summary>
public sealed class HorseMover : HorseCharacterMover
{
    private double _stepTime;

    [Authored]
    private float _secondsBetweenSneeksteps = 0.5f;

    [Authored]
    private float _secondsBetweenFootsteps = 0.25f;

    protected override void OnStep()
    {
        base.OnStep();
        if (IsStandingStill)
        {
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
