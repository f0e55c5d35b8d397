namespace Bramblemane.Game;

/// <summary>Hangs its head and takes no treat; only light whispering helps.</summary>
public sealed class HorseStateSick : HorseStateBase
{
    [Authored]
    [Required]
    private AnimatorAnimationAsset _sickAnimation = null!;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        OSD.Display = HorseOSD.States.Sick;
        Anims.PlayAnimation(_sickAnimation);
    }

    public override void OnExitState(HorseFSM.AIStates toState)
    {
        OSD.Display = HorseOSD.States.None;
        Anims.StopLooping();
    }
}
