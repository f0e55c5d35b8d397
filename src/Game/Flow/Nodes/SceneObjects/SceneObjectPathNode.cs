namespace Bramblemane.Game;

/// <summary>The object at a path of names that begins with a root of any loaded scene.</summary>
public sealed class SceneObjectPathNode : FlowBaseNode
{
    [Required]
    public string Path = "";

    [Output]
    public SceneObject SceneObject => Utilities.FindSceneObjectByPath(Path) ?? throw NodeError("Did not find SceneObject");
}
