/*
 * Supplies the paces that the base mover asks for and adds a walk along a spline, run as a routine
 * whose stage is held in _splineMoveState. The routine first walks to the spline over the
 * navigation mesh, then switches the agent off and sets the pose itself from the time since
 * _startTime. Pausing and resuming on the spline only change the stage and shift that time, while
 * StopMoveOnSpline ends the routine and gives the character back to the agent.
 */
namespace Bramblemane.Game;

/// <summary>Walks people, who have paces of their own, also along a spline.</summary>
public class CharacterMover : MoverBehaviour
{
    private double _startTime;
    private double _pauseTime;
    private bool _isWalkOnSpline;
    private SplineMoveState _splineMoveState;

    [Authored]
    private float _speedWalking = 1.5f;

    [Authored]
    private float _speedRunning = 5;

    [Authored]
    private float _speedFleeing = 9;

    private enum SplineMoveState
    {
        None,
        MoveToStart,
        MoveOnSpline,
        Paused,
    }

    public override float SpeedWalking => _speedWalking;

    public override float SpeedRunning => _speedRunning;

    public override float SpeedFleeing => _speedFleeing;

    public bool IsMovingOnSpline { get; private set; }

    /// <summary>Walks to the spline and then along it, or goes on after a pause. Ignored while it is under way.</summary>
    public void MoveOnSpline(BezierSpline spline, bool isWalk, SplineMovementType movementType, float moveSpeed, Action? onFinished = null)
    {
        switch (_splineMoveState)
        {
            // Only the waiting routine goes on here: the spline, pace and callback passed with
            // this call are not used.
            case SplineMoveState.Paused:
                _splineMoveState = SplineMoveState.MoveOnSpline;
                // Shifts the start by the length of the pause: started at 1, paused at 3 and
                // resumed at 8, it becomes 6, so 2 seconds still count as walked.
                _startTime += Clock.Time - _pauseTime;
                ShowSplinePace();
                break;
            case SplineMoveState.None:
                StopRoutines();
                _isWalkOnSpline = isWalk;
                ShowSplinePace();
                // Governs the way to the start; on the spline itself moveSpeed decides.
                SpeedType = isWalk ? MoverSpeedType.Walking : MoverSpeedType.Running;
                StartRoutine(CoMoveOnSpline(spline, movementType, spline.ApproximateLength / moveSpeed, onFinished));
                break;
        }
    }

    /// <summary>On the way to the spline's start it gives up altogether.</summary>
    public void PauseMoveOnSpline()
    {
        if (_splineMoveState == SplineMoveState.MoveOnSpline)
        {
            _pauseTime = Clock.Time;
            OverrideSpeedBy01 = null;
            _splineMoveState = SplineMoveState.Paused;
        }
        else if (_splineMoveState == SplineMoveState.MoveToStart)
        {
            StopMoveOnSpline();
        }
    }

    public void StopMoveOnSpline()
    {
        StopRoutines();
        OverrideSpeedBy01 = null;
        Agent.Enabled = true;
        Agent.DropPath();
        _splineMoveState = SplineMoveState.None;
        IsMovingOnSpline = false;
    }

    protected override void OnWake()
    {
        base.OnWake();
        SpeedType = MoverSpeedType.Running;
    }

    protected override void OnDisable()
    {
        if (_splineMoveState != SplineMoveState.None)
        {
            StopMoveOnSpline();
        }
    }

    protected override void OnStep()
    {
        if (_splineMoveState == SplineMoveState.None)
        {
            base.OnStep();
        }
    }

    /// <summary>
    /// Needed because the agent is off on the spline, where SpeedBy01 would otherwise give 0.
    /// </summary>
    private void ShowSplinePace() => OverrideSpeedBy01 = _isWalkOnSpline ? 0.5f : 1;

    private IEnumerator<Wait?> CoMoveOnSpline(BezierSpline spline, SplineMovementType movementType, float seconds, Action? onFinished)
    {
        var isReverse = movementType == SplineMovementType.Reverse;
        var place = isReverse ? 1f : 0f;
        var end = 1 - place;
        Stop();
        _splineMoveState = SplineMoveState.MoveToStart;
        IsMovingOnSpline = true;
        yield return StartRoutine(CoWalkToStart(spline.GetPoint(place)));

        Agent.Enabled = false;
        _startTime = Clock.Time;
        _splineMoveState = SplineMoveState.MoveOnSpline;
        // The comparison is exact, so a walk that ends needs PlaceAfter to return precisely 0 or
        // 1; endless ones go on until they are stopped.
        while (movementType.IsEndless() || place != end)
        {
            while (_splineMoveState == SplineMoveState.Paused)
            {
                IsMovingOnSpline = false;
                yield return null;
            }

            IsMovingOnSpline = true;
            place = movementType.PlaceAfter((float)(Clock.Time - _startTime) / seconds);
            var direction = spline.GetDirection(place);
            Transform.SetPose(spline.GetPoint(place), Turn.Look(isReverse ? -direction : direction));
            yield return null;
        }

        // Comes before the callback, so that onFinished finds the stage at None and can start
        // another walk. A walk stopped from outside does not call it.
        StopMoveOnSpline();
        onFinished?.Invoke();
    }

    /// <summary>A character that cannot get to the start of the spline begins where it stands.</summary>
    private IEnumerator<Wait?> CoWalkToStart(Vector3 start)
    {
        // The routine then goes straight on to the spline, where its first pose puts the character
        // on the starting point.
        if (!WalkToPosition(start, out _))
        {
            yield break;
        }

        // A way just asked for may still be pending, so HasPath is first read one step later.
        yield return null;
        yield return Wait.While(() => Agent.HasPath);
    }
}
