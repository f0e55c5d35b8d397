/*
 * Answers a whistle from a player who is already near: the horse stops on entering, plays one
 * animation with its first step, and goes back to Tame once that has run out. A further whistle
 * meanwhile has no effect here.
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
        // It cannot toss its head and gallop at once.
        Mover.Stop();
        // The component is used again for the next whistle, so the flag must be cleared on each
        // entry.
        _startedAnimation = false;
    }

    public override void OnExitState(HorseFSM.AIStates toState) => Anims.StopLooping();

    protected override void OnStep()
    {
        if (!_startedAnimation)
        {
            Anims.PlayAnimation(_animationWhistleTooClose);
            _startedAnimation = true;
        }

        if (!Anims.IsInOneShot)
        {
            FSM.SetState(HorseFSM.AIStates.Tame);
        }
    }
}
