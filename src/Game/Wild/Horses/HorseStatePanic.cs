namespace Bramblemane.Game;

/// <summary>Runs off, and grazes again where it arrives; one that has been frightened too often is gone.</summary>
public sealed class HorseStatePanic : HorseStateBase
{
    /// <summary>How far a horse runs that has no spawner to tell it where.</summary>
    [Authored]
    private float _range = 16;

    [Authored]
    private AudioEvent? _cry;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        if (!Wild.IsGivenUp)
        {
            Wild.CountFail();
        }

        Wild.RunOff(Mover, _range);
        if (_cry is not null)
        {
            Horse.HorseData.Animator?.Get<AnimationEventListener>()?.PlayAudio(_cry);
        }
    }

    public override void OnExitState(HorseFSM.AIStates toState) => Wild.SetDetectionTriggerNormalRadius();

    protected override void OnEnable() => this.ListenWhileEnabled<World.NoiseEvent>(HandleDefaultNoise);

    protected override void OnStep()
    {
        // A way that ends short of its goal is never complete.
        if (!Mover.IsPathComplete() && !Mover.IsStandingStill)
        {
            return;
        }

        if (Nerves.NumberOfTimesCanFail > 0 && Wild.CounterFails > Nerves.NumberOfTimesCanFail)
        {
            SceneObject.Destroy();
        }
        else
        {
            FSM.SetState(HorseFSM.AIStates.Gracing);
        }
    }
}
