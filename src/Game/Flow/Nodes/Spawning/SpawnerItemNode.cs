namespace Bramblemane.Game;

/// <summary>Says whether an item is found in the world, and tells when and how much of it.</summary>
public sealed class SpawnerItemNode : FlowRunnerNode
{
    private readonly Injected<IAPManager> _iapManager = new();

    public Input<AssetDBEntryAsset> Item;

    [Output]
    public bool IsActive => Spawn is { } spawn && spawn.Activated != User.Spawns.HasItemChangedActive(GetItem().Id);

    [Output]
    public bool SpawnDay => Spawn?.Day == true;

    [Output]
    public bool SpawnNight => Spawn?.Night == true;

    [Output]
    public float SpawnMin => FindRow()?.SpawnsMinMax.X ?? 0;

    [Output]
    public float SpawnMax => FindRow()?.SpawnsMinMax.Y ?? 0;

    [Output]
    public int HarmonyLevel => FindRow()?.HarmonyLevel ?? 0;

    [Output]
    public Harmony? Harmony => FindRow()?.Harmony;

    private AssetDBSpawnComponent? Spawn => GetItem().GetComponent<AssetDBSpawnComponent>();

    [RunnerInput]
    public void ActivateItem() => SetActive(true);

    [RunnerInput]
    public void DeactivateItem() => SetActive(false);

    [RunnerInput]
    public void RespawnItem()
    {
        RequireSpawn();
        EventManager<ItemRespawn.ItemRespawnEvent>.Invoke(new(GetItem().Id));
    }

    /// <summary>The player's record keeps only the items that differ from what content says.</summary>
    private void SetActive(bool isActive)
    {
        if (RequireSpawn().Activated == isActive)
        {
            User.Spawns.RemoveChangedItem(GetItem().Id);
        }
        else
        {
            User.Spawns.AddChangedItem(GetItem().Id);
        }
    }

    /// <summary>The earliest row of the main harmony that the player has reached.</summary>
    private AssetDBSpawnComponent.SpawnPerHarmonyLevel? FindRow()
    {
        var harmony = _iapManager.Required.Settings.Harmony;
        var level = User.Harmonies.Level(harmony);
        return Spawn?.SpawnPerHarmonyLevels.Where(row => row.Harmony == harmony && row.HarmonyLevel <= level).MinBy(row => row.HarmonyLevel);
    }

    private AssetDBEntryAsset GetItem() => Item.Read() ?? throw NodeError("Item is not set.");

    private AssetDBSpawnComponent RequireSpawn() => Spawn ?? throw NodeError("Item does not have spawn component.");
}
