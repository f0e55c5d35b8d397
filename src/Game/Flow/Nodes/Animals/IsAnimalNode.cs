namespace Bramblemane.Game;

/// <summary>Whether an animal of the world, or else one of the player's own, fits a description.</summary>
public sealed class IsAnimalNode : FlowBaseNode
{
    [Required]
    public AnimalFilterNode? Filter;

    public Input<SceneObject> SceneObject;

    public Input<int> AnimalId;

    [Output]
    public bool IsType => SceneObject.IsConnected
        ? Filter!.RunFilter(SceneObject.Read() ?? throw NodeError("SceneObject is undefined."))
        : Filter!.RunFilter(AnimalId.Read());
}
