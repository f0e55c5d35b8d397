/*
 * Holds the horse in a short pause between Interested and Alerted. Time running out or any
 * troubling noise but a walking step brings on Alerted; whether Wild is full is left for that
 * state to test.
 */
namespace Bramblemane.Game;

/// <summary>Amber light: the chewing stops and the ears turn. It is the player's warning that the head will come up.</summary>
public sealed class HorseStateSuspicious : HorseStateBase
{
    private Deadline _switchTime;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationSuspicious = null!;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        OSD.Display = HorseOSD.States.None;
        _switchTime = Deadline.In(Nerves.SecondsSuspiciousRandomized);
        if (_switchTime.IsSet)
        {
            Anims.PlayAnimation(_animationSuspicious);
        }
        else
        {
            // Without a set deadline there is no warning at all. The change happens while this
            // state is still being entered, so nothing may follow it here.
            FSM.SetState(HorseFSM.AIStates.Alerted);
        }
    }

    public override void OnExitState(HorseFSM.AIStates toState) => Anims.StopLooping();

    protected override void OnEnable() => this.ListenWhileEnabled<World.NoiseEvent>(OnNoise);

    protected override void OnStep()
    {
        if (_switchTime.HasPassed)
        {
            FSM.SetState(HorseFSM.AIStates.Alerted);
        }
    }

    private void OnNoise(World.NoiseEvent noise)
    {
        // Adds its points before the change, so Alerted already counts them in its first step.
        if (noise.Type != NoiseType.WalkStep && TestNoise(noise, addOnNoise: true))
        {
            FSM.SetState(HorseFSM.AIStates.Alerted);
        }
    }
}
