namespace Bramblemane.Game;

/// <summary>Takes another object along the spline that lies beside this component: once, back, to and fro or round and round.</summary>
public sealed class SplineMover : Component
{
    private readonly List<Action> _onStopped = [];
    private readonly List<Action> _onFinished = [];

    [Sibling]
    private BezierSpline _spline = null!;

    private SplineMovementType _movementType;
    private float _period;

    /// <summary>Null while nothing moves.</summary>
    private double? _startTime;
    private bool _isStopping;

    [Authored]
    [Required]
    public SceneObject? MoverObject { get; set; }

    public bool IsMoving => _startTime is not null;

    /// <summary>Lets it wait where it is, and go on from there afterwards.</summary>
    public bool IsHeld { get; set; }

    /// <summary>
    /// Begins anew, also in the middle of a way; the object takes its place in the next step. One of the two is called when
    /// the way is over. To and fro and round and round it goes until <see cref="Stop"/>.
    /// </summary>
    /// <param name="period">Seconds for the whole spline; with 0 the object halts where it is.</param>
    public void Move(SplineMovementType movementType, float period, Action? onStopped = null, Action? onFinished = null)
    {
        if (period <= 0)
        {
            _startTime = null;
            return;
        }

        if (onStopped is not null)
        {
            _onStopped.Add(onStopped);
        }

        if (onFinished is not null)
        {
            _onFinished.Add(onFinished);
        }

        (_movementType, _period, _startTime) = (movementType, period, Clock.Time);
    }

    /// <summary>Leaves the object where it is. It takes effect in the next step, for whatever moves then.</summary>
    public void Stop() => _isStopping = IsMoving;

    public Vector3 GetStartPosition(bool isReversed) => _spline.GetPoint(isReversed ? 1 : 0);

    public Quaternion GetStartRotation(bool isReversed) =>
        Turn.Look(isReversed ? -_spline.GetDirection(1) : _spline.GetDirection(0));

    /// <summary>The place on the spline after so many periods.</summary>
    public float GetRelativePosition(float relativeTime) => _movementType.PlaceAfter(relativeTime);

    protected override void OnStep()
    {
        if (_startTime is not { } start)
        {
            return;
        }

        if (_isStopping)
        {
            End(_onStopped);
            return;
        }

        if (IsHeld)
        {
            start += Clock.Delta;
            _startTime = start;
        }

        var relativeTime = (float)((Clock.Time - start) / _period);
        Place(GetRelativePosition(relativeTime));
        if (relativeTime >= 1 && !_movementType.IsEndless())
        {
            End(_onFinished);
        }
    }

    private void Place(float place)
    {
        var direction = _spline.GetDirection(place);
        MoverObject.OrNone()?.Transform.SetPose(
            _spline.GetPoint(place), Turn.Look(_movementType == SplineMovementType.Reverse ? -direction : direction));
    }

    /// <summary>Everything is at rest before anybody hears of it, because a handler may begin the next way.</summary>
    private void End(List<Action> handlers)
    {
        var called = handlers.ToArray();
        _onStopped.Clear();
        _onFinished.Clear();
        (_startTime, _isStopping) = (null, false);
        foreach (var handler in called)
        {
            handler();
        }
    }
}
