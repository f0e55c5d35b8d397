namespace Bramblemane.Game;

/// <summary>A node that finds an object of the world, or something below that object.</summary>
public abstract class SceneObjectLookupNode : FlowRunnerNode
{
    /// <summary>Names from the found object down; empty for the object itself.</summary>
    public string Subpath = "";

    [Output]
    public SceneObject SceneObject
    {
        get
        {
            var root = FindRoot() ?? throw Missing();
            return Below(root) ?? throw MissingBelow();
        }
    }

    /// <summary>The object, or null when it is not there now.</summary>
    protected SceneObject? FindSilently() => FindRoot() is { } root ? Below(root) : null;

    protected abstract SceneObject? FindRoot();

    /// <summary>What to say when <see cref="FindRoot"/> found nothing.</summary>
    protected abstract NodeException Missing();

    /// <summary>What to say when nothing lies at the <see cref="Subpath"/>.</summary>
    protected abstract NodeException MissingBelow();

    private SceneObject? Below(SceneObject root) => Subpath.Length == 0 ? root : Utilities.FindSceneObjectByPath(Subpath, root);
}
