/*
 * Starts a walk or run and, only if OnArrived is connected, watches it with a routine that gives
 * input back, restores the former speed and continues the chain. Without that routine the new
 * speed stays, and a hold on input lasts until Stop releases it.
 */
namespace Bramblemane.Game;

/// <summary>Sends a person or an animal to another object.</summary>
public sealed class MoverNode : FlowRunnerNode
{
    public Input<SceneObject> Owner;
    public Input<SceneObject> Destination;

    /// <summary>Until the arrival; when nobody waits for that, until <see cref="Stop"/>.</summary>
    public bool DisablePlayerInputDuringMovement;

    public RunnerOutput OnStart;

    [Later]
    public RunnerOutput OnArrived;

    [Output]
    public bool IsMoving => !IsNotMoving;

    [Output]
    public bool IsNotMoving => GetMover().IsPathComplete();

    [RunnerInput]
    public void Stop()
    {
        var mover = GetMover();
        mover.Stop();
        if (DisablePlayerInputDuringMovement)
        {
            FlowHold.Release(GetFlowState(), FlowHold.Kind.Input, mover);
        }
    }

    [RunnerInput]
    public void WalkTo() => Move(MoverSpeedType.Walking);

    [RunnerInput]
    public void RunTo() => Move(MoverSpeedType.Running);

    private void Move(MoverSpeedType speed)
    {
        var mover = GetMover();
        var destination = GetObject(Destination, "Destination is null");
        // Mover and destination are resolved before this, so a missing one throws while input is
        // not yet held.
        var input = DisablePlayerInputDuringMovement ? HoldInput(mover) : null;
        // Must be taken before the next line overwrites it, because CoArrive puts it back.
        var formerSpeed = mover.SpeedType;
        mover.SpeedType = speed;
        mover.WalkToSceneObject(destination, out _);
        try
        {
            ExecutePort(OnStart);
        }
        finally
        {
            // A mistake behind OnStart must not leave the player without input.
            if (OnArrived.IsConnected)
            {
                GetFlowState().StartRoutine(CoArrive(GetFlowNeedle(), mover, formerSpeed, input));
            }
        }
    }

    private IEnumerator<Wait?> CoArrive(FlowNeedle needle, MoverBehaviour mover, MoverSpeedType formerSpeed, FlowHold? input)
    {
        try
        {
            yield return Wait.Until(() => mover.IsDestroyed || mover.IsPathComplete());
        }
        finally
        {
            // Being in a finally block, this also runs if the iterator is disposed while it still
            // waits.
            input?.Dispose();
            mover.OrNone()?.SpeedType = formerSpeed;
        }

        // A destroyed mover ends the wait too, but then the chain stops here instead of reporting
        // an arrival.
        if (mover.IsAlive())
        {
            ContinuePort(needle, OnArrived);
        }
    }

    private MoverBehaviour GetMover()
    {
        var owner = GetObject(Owner, "Could not get Owner");
        return owner.Get<MoverBehaviour>() ?? throw NodeError("Could not find Mover on Owner:", owner);
    }
}
