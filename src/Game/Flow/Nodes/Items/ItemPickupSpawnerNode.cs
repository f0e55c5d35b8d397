namespace Bramblemane.Game;

/// <summary>Lays an item into the world for the player to pick up.</summary>
public sealed class ItemPickupSpawnerNode : FlowRunnerNode
{
    private SceneObject? _spawned;

    /// <summary>Something with an <see cref="NPCAgentPickupItem"/>; the item gives it its looks.</summary>
    [Required]
    public Input<Template> PickupItem;

    [Required]
    public Input<AssetDBEntryAsset> Item;

    [Required]
    public Input<SceneObject> SpawnPoint;

    public RunnerOutput OnSpawned;

    /// <summary>The latest one, whichever runner made it.</summary>
    [Output]
    public SceneObject? SpawnedSceneObject => _spawned.OrNone();

    [RunnerInput]
    public void Spawn()
    {
        var template = PickupItem.Read() ?? throw NodeError("PickupItem is not set.");
        var item = Item.Read() ?? throw NodeError("No item");
        var point = GetObject(SpawnPoint, "SpawnPoint is not set.").Transform;
        if (template.Pattern.Get<NPCAgentPickupItem>() is null)
        {
            throw NodeError(template.Name, "is missing a", nameof(NPCAgentPickupItem));
        }

        _spawned = template.Instantiate(point.Position, point.Rotation);
        item.WorldSpawnTemplate?.Instantiate(_spawned.Transform);
        _spawned.Require<NPCAgentPickupItem>().Setup([new() { Item = item }], canClickToCollect: true, softCurrencyToGive: 0, [_spawned]);
        ExecutePort(OnSpawned);
    }
}
