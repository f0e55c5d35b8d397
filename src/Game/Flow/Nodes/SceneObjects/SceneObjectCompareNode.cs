namespace Bramblemane.Game;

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
