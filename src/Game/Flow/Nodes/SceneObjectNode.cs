namespace Bramblemane.Game;

/// <summary>Switches an object on or off, or ends it.</summary>
public sealed class SceneObjectNode : FlowRunnerNode
{
    public Input<SceneObject> Target;

    [Output]
    public SceneObject? SceneObject => Target.Read();

    [Output]
    public bool IsActive => GetTarget().ActiveSelf;

    [Output]
    public bool IsActiveInHierarchy => GetTarget().IsActive;

    [RunnerInput]
    public void Activate() => GetTarget().ActiveSelf = true;

    [RunnerInput]
    public void Deactivate() => GetTarget().ActiveSelf = false;

    [RunnerInput]
    public void DestroyNow() => GetTarget().Destroy();

    private SceneObject GetTarget() => Target.Read().OrNone() ?? throw NodeError("SceneObject is null.");
}

/// <summary>Whether two objects are the same; two that are missing are.</summary>
public sealed class SceneObjectCompareNode : FlowBaseNode
{
    public Input<SceneObject> A;
    public Input<SceneObject> B;

    [Output]
    public bool Equal => A.Read().OrNone() == B.Read().OrNone();

    [Output]
    public bool NotEqual => !Equal;
}

/// <summary>How far two objects are from each other; 0 when one is missing.</summary>
public sealed class SceneObjectDistanceNode : FlowBaseNode
{
    public Input<SceneObject> A;
    public Input<SceneObject> B;

    [Output]
    public float Distance =>
        A.Read().OrNone() is { } a && B.Read().OrNone() is { } b ? Vector3.Distance(a.Transform.Position, b.Transform.Position) : 0;
}

/// <summary>Changes the object that whoever runs the graph handed to it.</summary>
public sealed class SceneObjectSetOverrideNode : FlowRunnerNode
{
    [Required]
    public Input<FlowOverrideId> OverrideId;

    public Input<SceneObject> SceneObject;
    public RunnerOutput OnSet;

    [RunnerInput]
    public void Set()
    {
        var id = OverrideId.Read() ?? throw NodeError("Override ID is null.");
        GetFlowNeedle().Overrides.SceneObjects.SetOverride(id, SceneObject.Read());
        ExecutePort(OnSet);
    }
}
