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
        ? Filter!.RunFilter(GetObject(SceneObject, "SceneObject is undefined."))
        : Filter!.RunFilter(GetAnimalId());

    private int GetAnimalId() => AnimalId.Read() is not 0 and var id
        ? id
        : throw NodeError(AnimalId.IsConnected ? "AnimalId is invalid value zero." : "Neither SceneObject or AnimalId is connected.");
}
