/*
 * Shows the docile sign and animation for a befriended horse. It has no step of its own, so the
 * horse stays like this until something else sets another state.
 */
namespace Bramblemane.Game;

/// <summary>Has been befriended, and waits to be taken home.</summary>
public sealed class HorseStateDocile : HorseStateBase
{
    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationDocile = null!;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        OSD.Display = HorseOSD.States.Docile;
        Anims.PlayAnimation(_animationDocile);
    }

    public override void OnExitState(HorseFSM.AIStates toState)
    {
        OSD.Display = HorseOSD.States.None;
        Anims.StopLooping();
    }
}
