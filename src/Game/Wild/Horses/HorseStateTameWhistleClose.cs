/*
 * Answers a whistle from close by: the horse is told to stop, tosses its head once it stands
 * still, and returns to Tame when the animation is over.
 */
namespace Bramblemane.Game;

/// <summary>Shows that it is here already.</summary>
public sealed class HorseStateTameWhistleClose : HorseStateBase
{
    private bool _startedAnimation;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationWhistleTooClose = null!;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        Mover.Stop();
        _startedAnimation = false;
    }

    public override void OnExitState(HorseFSM.AIStates toState) => Anims.StopLooping();

    protected override void OnStep()
    {
        // It cannot toss its head and gallop at once.
        if (!_startedAnimation && Mover.IsStandingStill)
        {
            Anims.PlayAnimation(_animationWhistleTooClose);
            _startedAnimation = true;
        }

        // Before the start no one-shot is playing either; without the flag a horse still slowing
        // down would go to Tame at once.
        if (_startedAnimation && !Anims.IsInOneShot)
        {
            FSM.SetState(HorseFSM.AIStates.Tame);
        }
    }
}
