/*
 * Starts the approach afresh: entering resets the nerves and both counters, and each step checks
 * whether the player has come too close.
 */
namespace Bramblemane.Game;

/// <summary>A wild horse left in peace: it eats grass, and bolts from whoever comes too close.</summary>
public sealed class HorseStateGracing : HorseStateBase
{
    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationGrazing = null!;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        Anims.PlayAnimation(_animationGrazing);
        Wild.SetupAnxiety(Nerves.HorseCourage);
        (Wild.CounterInterested, Wild.CounterAlerted) = (0, 0);
    }

    public override void OnExitState(HorseFSM.AIStates toState) => Anims.StopLooping();

    protected override void OnStep()
    {
        // A player at any distance is tolerated while befriending, as long as the horse is eating
        // the bait.
        if (Wild.Enabled && RangeToPlayer <= Nerves.ScareHorseDistance && !(Wild.IsPlayerBefriending && BaitController.IsEatingBait))
        {
            FSM.SetState(HorseFSM.AIStates.Panic);
            return;
        }

        // Reached only with no cause to bolt, so a later panic counts as a failure again.
        Wild.IsGivenUp = false;
    }
}
