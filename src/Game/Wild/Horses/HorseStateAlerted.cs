/*
 * Lets the horse stare while noises add to its nerves. The noise handler only adds points; OnStep
 * then decides between Panic, when Wild is full, and Interested, when the look is over.
 */
namespace Bramblemane.Game;

/// <summary>Red light: the head is up, and every step that the horse hears frightens it.</summary>
public sealed class HorseStateAlerted : HorseStateBase
{
    private readonly LookingUp _lookingUp = new();
    private bool _isFirstLook;

    /// <summary>Throws the head up.</summary>
    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationAlerted = null!;

    /// <summary>Keeps it there.</summary>
    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationStaring = null!;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        // Gracing sets the counter back to 0, so this is true for the first look since the horse
        // last grazed in peace.
        _isFirstLook = ++Wild.CounterAlerted == 1;
        _lookingUp.Begin();
        Anims.PlayAnimation(_animationStaring);
        Anims.PlayAnimation(_animationAlerted);
        OSD.Display = LookingUp.SignFor(BaitController);
    }

    public override void OnExitState(HorseFSM.AIStates toState)
    {
        OSD.Display = HorseOSD.States.None;
        // Interested starts its own grazing animation on entering. Panic starts none, so the stare
        // must be ended here.
        if (toState != HorseFSM.AIStates.Interested)
        {
            Anims.StopLooping();
        }
    }

    protected override void OnEnable() => this.ListenWhileEnabled<World.NoiseEvent>(HandleDefaultNoise);

    protected override void OnStep()
    {
        OSD.Display = LookingUp.SignFor(BaitController);
        if (Wild.IsFull)
        {
            FSM.SetState(HorseFSM.AIStates.Panic);
            return;
        }

        BaitController.UpdateAnimalRotationTowardsBait();
        // Once false it stays false. The first look thus lasts at least until the head has been
        // thrown up, even if LookingUp is over sooner.
        _isFirstLook &= Anims.IsInOneShot;
        if (!_isFirstLook && _lookingUp.IsOver(Wild))
        {
            FSM.SetState(HorseFSM.AIStates.Interested);
        }
    }
}
