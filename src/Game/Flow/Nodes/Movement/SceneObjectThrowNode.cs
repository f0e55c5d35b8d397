namespace Bramblemane.Game;

/// <summary>Throws a <see cref="LooseBody"/>.</summary>
public sealed class SceneObjectThrowNode : FlowRunnerNode
{
    public Input<SceneObject> SceneObject;
    public Axes Space = Axes.Self;
    public Vector3 Direction = Vector3.UnitZ;

    /// <summary>How far the throw may stray along the axes on which <see cref="Direction"/> is 0; up to 0.9.</summary>
    public float DirectionNoise;

    public float ThrowSpeed = 10;

    /// <summary>Seconds until it is held where it is; it never is with 0 or less.</summary>
    public float SetKinematicAfter = -1;

    /// <summary>Seconds until its collider, which somebody else has switched off, is switched on.</summary>
    public float EnableColliderAfter = -1;

    public RunnerOutput OnThrew;

    [Later]
    public RunnerOutput OnSetKinematic;

    [Later]
    public RunnerOutput OnEnabledCollider;

    public enum Axes
    {
        World,
        Self,
    }

    [RunnerInput]
    public void Throw()
    {
        var body = GetComponent<LooseBody>(SceneObject, "SceneObject is null.", "SceneObject is missing a rigidbody");
        var direction = Direction.Scattered(DirectionNoise);
        body.IsKinematic = false;
        body.Velocity = (Space == Axes.Self ? body.Transform.DirectionToWorld(direction) : direction).NormalizedOrZero() * ThrowSpeed;
        ExecutePort(OnThrew);
        if (SetKinematicAfter > 0)
        {
            GetFlowState().StartRoutine(CoAfter(SetKinematicAfter, () => body.OrNone()?.IsKinematic = true, Continuation(OnSetKinematic)));
        }

        if (EnableColliderAfter > 0)
        {
            var collider = body.Get<Collider>() ?? throw NodeError("No collider found on object");
            GetFlowState().StartRoutine(CoAfter(EnableColliderAfter, () => collider.OrNone()?.Enabled = true, Continuation(OnEnabledCollider)));
        }
    }

    protected override void Check(ContentCheck check) =>
        check.Require(DirectionNoise is >= 0 and <= 0.9f, $"{NodeName}.{nameof(DirectionNoise)}", "must lie between 0 and 0.9");

    private static IEnumerator<Wait?> CoAfter(float seconds, Action change, Action goOn)
    {
        yield return Wait.Seconds(seconds);
        change();
        goOn();
    }
}
