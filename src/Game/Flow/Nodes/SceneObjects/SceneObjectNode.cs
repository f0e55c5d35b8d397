/*
 * Reads the target anew at each port and passes it through GetTarget, which throws a node error
 * when the object is missing. Only the SceneObject output skips that check and may give null.
 */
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
