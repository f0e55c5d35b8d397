namespace Bramblemane.Game;

/// <summary>What the nodes share that place one object by another.</summary>
public abstract class TransformNode : FlowRunnerNode
{
    /// <summary>The one that is moved or turned.</summary>
    public Input<SceneObject> Source;

    public Input<SceneObject> Target;

    protected (Transform Source, Transform Target) GetTransforms() =>
        (GetObject(Source, "Did not find SceneObject Source").Transform, GetObject(Target, "Did not find SceneObject Target").Transform);
}
