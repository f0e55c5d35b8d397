namespace Bramblemane.Game;

/// <summary>Draws the arc of a far jump for a horse that can take it.</summary>
public sealed class FarJumpIndicator : SkillIconIndicator
{
    private static readonly Vector3 IconAboveTakeOff = new(0, 3, 0);

    /// <summary>One curve from the take-off to the landing.</summary>
    [Authored]
    [Required]
    private BezierSpline _spline = null!;

    /// <summary>The end of the arc is moved there, so that an area need only say where the horse lands.</summary>
    [Authored]
    private Transform? _landing;

    [Authored]
    [Required]
    private SceneObject _jumpStartParticles = null!;

    [Authored]
    [Required]
    private SceneObject _jumpEndParticles = null!;

    [Authored]
    [Required]
    private LineRenderer _lineRenderer = null!;

    [Authored]
    private int _lineSteps = 24;

    /// <summary>Fades the arc in and out.</summary>
    [Authored]
    [Required]
    private Animator _farJumpAnimator = null!;

    public void UpdateFXPositions() => SetupEffects(true);

    public override void SetupEffects(bool active)
    {
        if (_landing is not null)
        {
            _spline.SetControlPoint(_spline.ControlPointCount - 1, _spline.Transform.ToLocal(_landing.Position));
        }

        _jumpStartParticles.Transform.Position = _spline.GetPoint(0);
        _jumpEndParticles.Transform.Position = _spline.GetPoint(1);
        SkillIconObject.Transform.Position = _spline.GetPoint(0) + IconAboveTakeOff;
        _farJumpAnimator.SetBool("IndicatorActive", active);
        _jumpStartParticles.ActiveSelf = _jumpEndParticles.ActiveSelf = active;
        if (active)
        {
            _lineRenderer.Points = [.. Enumerable.Range(0, _lineSteps + 1).Select(step => _spline.GetPoint(step / (float)_lineSteps))];
        }
    }
}
