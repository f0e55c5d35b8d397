namespace Bramblemane.Game;

/// <summary>Eats grass where it is, until it fancies some from elsewhere.</summary>
public sealed class HorseStateTameGracing : HorseStateBase
{
    private double _time;

    [Authored]
    private BetweenValues _eatingTimeSeconds = new(5, 12);

    [Authored]
    [Required]
    private AnimatorAnimationAsset _animationGrazing = null!;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        _time = Clock.Time + _eatingTimeSeconds.Random;
        GrazeOnceStanding();
    }

    public override void OnExitState(HorseFSM.AIStates toState) => Anims.StopLooping();

    public override void OnNotifyState(bool isActive, string id, object? extra)
    {
        if (isActive && id == HorseFSM.NotifyWhistle)
        {
            FSM.SetState(HorseFSM.AIStates.TameWhistle, extra);
        }
    }

    protected override void OnStep()
    {
        if (Clock.Time > _time)
        {
            FSM.SetState(HorseFSM.AIStates.TameWalking);
        }
        else if (!Anims.IsInLooping)
        {
            GrazeOnceStanding();
        }
    }

    /// <summary>A running horse needs some metres to stop, and would slide over them with its head down.</summary>
    private void GrazeOnceStanding()
    {
        if (Mover.IsStandingStill)
        {
            Anims.PlayAnimation(_animationGrazing);
        }
    }
}
