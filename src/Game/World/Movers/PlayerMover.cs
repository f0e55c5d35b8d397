/*
 * Sends out noise events while the player moves, spaced by the interval of the current pace.
 */
namespace Bramblemane.Game;

/// <summary>Walks the player, whose steps wild animals hear.</summary>
public sealed class PlayerMover : CharacterMover
{
    private double _stepTime;

    [Authored]
    private float _secondsBetweenWalkSteps = 0.5f;

    [Authored]
    private float _secondsBetweenRunSteps = 0.25f;

    protected override void OnStep()
    {
        base.OnStep();
        if (IsStandingStill)
        {
            // Keeps the due time current while standing, so that the first step after a rest is
            // heard without delay.
            _stepTime = Clock.Time;
        }
        else if (Clock.Time > _stepTime)
        {
            MakeStepNoise();
        }
    }

    private void MakeStepNoise()
    {
        switch (SpeedType)
        {
            case MoverSpeedType.Walking:
                _stepTime = Clock.Time + _secondsBetweenWalkSteps;
                EventManager<World.NoiseEvent>.Invoke(new(NoiseType.WalkStep, SceneObject));
                break;
            // While the player runs away the due time stays as it is, so a noise follows as soon
            // as that ends.
            case MoverSpeedType.Running or MoverSpeedType.Fleeing when !PlayerRunningAway:
                _stepTime = Clock.Time + _secondsBetweenRunSteps;
                EventManager<World.NoiseEvent>.Invoke(new(NoiseType.RunStep, SceneObject));
                break;
        }
    }
}
