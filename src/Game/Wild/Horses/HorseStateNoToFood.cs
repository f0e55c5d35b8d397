/*
 * Turns the horse to the bait, plays the refusal once, and sends it into Panic.
 */
namespace Bramblemane.Game;

/// <summary>Looks at a treat that its breed does not take, says so, and leaves.</summary>
public sealed class HorseStateNoToFood : HorseStateBase
{
    private bool _startedAnimation;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationNoToFood = null!;

    /// <summary>
    /// Cleared on each entry, or a second refusal would pass without its animation.
    /// </summary>
    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra) => _startedAnimation = false;

    protected override void OnEnable() => this.ListenWhileEnabled<World.NoiseEvent>(HandleDefaultNoise);

    protected override void OnStep()
    {
        if (!BaitController.UpdateAnimalRotationTowardsBait())
        {
            return;
        }

        if (!_startedAnimation)
        {
            Anims.PlayAnimation(_animationNoToFood);
            _startedAnimation = true;
        }

        // Runs in the same step as the start above, so it relies on IsInOneShot being true as soon
        // as PlayAnimation returns.
        if (!Anims.IsInOneShot)
        {
            FSM.SetState(HorseFSM.AIStates.Panic);
        }
    }
}
