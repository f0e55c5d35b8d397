/*
 * Keeps the horse eating for a random time, then hands over to Suspicious, from which Alerted
 * follows and leads back here. A noise other than a walking step cuts the time short, and a full
 * Wild sends the horse into Panic.
 */
namespace Bramblemane.Game;

/// <summary>Green light: the horse is busy with its treat and does not hear the player walk.</summary>
public sealed class HorseStateInterested : HorseStateBase
{
    private Deadline _switchTime;

    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationGrazing = null!;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        OSD.Display = HorseOSD.States.Eating;
        Anims.PlayAnimation(_animationGrazing);
        Wild.CounterInterested++;
        _switchTime = Deadline.In(Nerves.SecondsInterestedRandomized);
    }

    public override void OnExitState(HorseFSM.AIStates toState)
    {
        OSD.Display = HorseOSD.States.None;
        Anims.StopLooping();
    }

    protected override void OnEnable() => this.ListenWhileEnabled<World.NoiseEvent>(OnNoise);

    protected override void OnStep()
    {
        // Tested before the deadline, so panic wins when both are due.
        if (Wild.IsFull)
        {
            FSM.SetState(HorseFSM.AIStates.Panic);
        }
        else if (_switchTime.HasPassed)
        {
            FSM.SetState(HorseFSM.AIStates.Suspicious);
        }
    }

    private void OnNoise(World.NoiseEvent noise)
    {
        // The type is tested first, so a walking step adds no points either.
        if (noise.Type != NoiseType.WalkStep && TestNoise(noise, addOnNoise: true))
        {
            FSM.SetState(HorseFSM.AIStates.Suspicious);
        }
    }
}
