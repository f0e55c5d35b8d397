namespace Bramblemane.Game;

/// <summary>Whether no animal stands at any of some spawners.</summary>
public sealed class AreHorseSpawnsEmptyNode : FlowBaseNode
{
    public ObjectReference[] SpawnersGUIDs = [];

    /// <summary>Names from each found object down to its spawner; empty for the object itself.</summary>
    public string Subpath = "";

    [Output]
    public bool AreEmpty => Array.TrueForAll(SpawnersGUIDs, reference => FindSpawner(reference)?.IsEmpty != false);

    private HorseSpawner? FindSpawner(ObjectReference reference)
    {
        var root = reference.Object ?? throw NodeError("Did not find SceneObject. Guid:", reference.Id);
        var found = Subpath.Length == 0 ? root : Utilities.FindSceneObjectByPath(Subpath, root);
        return (found ?? throw NodeError("Subpath is not set:", Subpath, "Guid:", reference.Id)).Get<HorseSpawner>();
    }
}
