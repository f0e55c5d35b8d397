/*
 * Leaves the movement to the CharacterMover and only starts, pauses or stops it, running the
 * matching output straight after the call. OnFinished is handed over as a callback, so the mover
 * decides when it runs.
 */
namespace Bramblemane.Game;

/// <summary>Sends a person along a spline.</summary>
public sealed class NPCSplineMoverNode : FlowRunnerNode
{
    public Input<SceneObject> CharacterMover;
    public Input<SceneObject> Spline;
    public SplineMovementType MovementType;
    public float MoveSpeed = 3.5f;
    public RunnerOutput OnStarted;

    [Later]
    public RunnerOutput OnFinished;

    public RunnerOutput OnPaused;
    public RunnerOutput OnStopped;

    [Output]
    public SceneObject MoverObject => GetMover().SceneObject;

    /// <summary>Also goes on after a pause.</summary>
    [RunnerInput]
    public void Walk() => Move(isWalk: true);

    [RunnerInput]
    public void Run() => Move(isWalk: false);

    [RunnerInput]
    public void Pause()
    {
        GetMover().PauseMoveOnSpline();
        ExecutePort(OnPaused);
    }

    [RunnerInput]
    public void Stop()
    {
        GetMover().StopMoveOnSpline();
        ExecutePort(OnStopped);
    }

    private void Move(bool isWalk)
    {
        var mover = GetMover();
        // Mover and spline are both looked up first, so a missing one throws before any movement
        // is started.
        var spline = GetComponent<BezierSpline>(Spline, "No spline is connected", "SceneObject is missing a BezierSpline script");
        // The movement is requested before OnStarted runs, so an error in the chain behind that
        // output comes too late to prevent it.
        mover.MoveOnSpline(spline, isWalk, MovementType, MoveSpeed, Continuation(OnFinished));
        ExecutePort(OnStarted);
    }

    private CharacterMover GetMover() =>
        GetComponent<CharacterMover>(CharacterMover, "No character is connected", "SceneObject is missing a CharacterMover script");
}
