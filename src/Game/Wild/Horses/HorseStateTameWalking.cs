/*
 * Sends a tame horse to a random place nearby and returns it to TameGracing when it arrives or its
 * time is up. A whistle breaks the walk off for TameWhistle.
 */
namespace Bramblemane.Game;

/// <summary>Wanders a little, at a walk or at a run, and eats again.</summary>
public sealed class HorseStateTameWalking : HorseStateBase
{
    private const int MostAttempts = 30;

    private double _timeStartedWalking;

    [Authored]
    private float _maxRoamDistance = 10;

    [Authored]
    private float _maxTimeInWalking = 3;

    public override void OnEnterState(HorseFSM.AIStates fromState, object? extra)
    {
        Mover.SpeedType = Chance.Source.NextSingle() > 0.5f ? MoverSpeedType.Running : MoverSpeedType.Walking;
        _timeStartedWalking = Clock.Time;
        var attempts = 0;
        // Tries new places until the mover accepts one. After 30 refusals the horse gets no new
        // goal, and OnStep still ends the state.
        while (attempts < MostAttempts && !Mover.WalkToPosition(Transform.Position + new Vector3(RandomWay(), 0, RandomWay()), out _))
        {
            attempts++;
        }
    }

    public override void OnNotifyState(bool isActive, string id, object? extra)
    {
        if (isActive && id == HorseFSM.NotifyWhistle)
        {
            FSM.SetState(HorseFSM.AIStates.TameWhistle, extra);
        }
    }

    protected override void OnStep()
    {
        if (Clock.Time > _timeStartedWalking + _maxTimeInWalking)
        {
            // The way may be unfinished here, unlike in the branch below, so the mover has to be
            // halted.
            Mover.Stop();
            FSM.SetState(HorseFSM.AIStates.TameGracing);
        }
        else if (Mover.IsPathComplete())
        {
            FSM.SetState(HorseFSM.AIStates.TameGracing);
        }
    }

    /// <summary>
    /// NextSingle gives 0 up to but not including 1, so with a distance of 10 a draw of 0.25 gives
    /// -5. Each axis is drawn separately, so a corner lies up to about 14 away.
    /// </summary>
    private float RandomWay() => ((Chance.Source.NextSingle() * 2) - 1) * _maxRoamDistance;
}
