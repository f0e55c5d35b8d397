namespace Bramblemane.Game;

/// <summary>Changes the object that the graph was handed by its caller.</summary>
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
