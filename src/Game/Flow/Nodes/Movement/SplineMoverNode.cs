namespace Bramblemane.Game;

/// <summary>Lets a <see cref="SplineMover"/> take its object along its spline.</summary>
public sealed class SplineMoverNode : FlowRunnerNode
{
    private SceneObject? _moverObject;

    public Input<SceneObject> Spline;
    public SplineMovementType MovementType;

    /// <summary>Seconds for one way.</summary>
    public float Period = 5;

    public RunnerOutput OnMoving;

    [Later]
    public RunnerOutput OnStopped;

    [Later]
    public RunnerOutput OnFinished;

    /// <summary>What was moved last, whichever runner did it.</summary>
    [Output]
    public SceneObject? MoverObject => _moverObject.OrNone();

    [RunnerInput]
    public void Move()
    {
        var mover = GetMover();
        _moverObject = mover.MoverObject;
        mover.Move(MovementType, Period, Continuation(OnStopped), Continuation(OnFinished));
        ExecutePort(OnMoving);
    }

    [RunnerInput]
    public void Stop() => GetMover().Stop();

    private SplineMover GetMover() => GetComponent<SplineMover>(Spline, "No spline is connected", "SceneObject is missing a SplineMover script");
}
