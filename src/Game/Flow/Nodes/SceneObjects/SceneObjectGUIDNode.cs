namespace Bramblemane.Game;

/// <summary>The object with a persistent identity, while its scene is loaded.</summary>
public sealed class SceneObjectGUIDNode : SceneObjectLookupNode
{
    public ObjectReference Target;

    [Output]
    public bool IsLoaded => FindSilently() is not null;

    protected override SceneObject? FindRoot() => Target.Object;

    protected override NodeException Missing() => NodeError("Did not find SceneObject. Guid:", Target.Id);

    protected override NodeException MissingBelow() => NodeError("Subpath is not set:", Subpath, "with Guid:", Target.Id);
}
