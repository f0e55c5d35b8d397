namespace Bramblemane.Game;

/// <summary>How far two objects are from each other; 0 when one is missing.</summary>
public sealed class SceneObjectDistanceNode : FlowBaseNode
{
    public Input<SceneObject> A;
    public Input<SceneObject> B;

    [Output]
    public float Distance =>
        A.Read().OrNone() is { } a && B.Read().OrNone() is { } b ? Vector3.Distance(a.Transform.Position, b.Transform.Position) : 0;
}
