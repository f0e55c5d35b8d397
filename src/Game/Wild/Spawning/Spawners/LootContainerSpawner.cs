/*
 * Deals whole containers, each with its items and currency, over the positions of one area. An
 * update consumes a waiting plan into the table, and the base class then runs Spawn for the
 * positions, at once or after a wait. Spawn saves its choice under the position's index before it
 * places anything, and searching the container overwrites that entry.
 */
namespace Bramblemane.Game;

/// <summary>Sets out bushes, stumps and chests with what was dealt into them. A searched one stays away until the next deal.</summary>
public sealed class LootContainerSpawner : ItemSpawner
{
    /// <summary>Containers with this tag tell when they are searched.</summary>
    [Required]
    public Tag LootContainerTag = null!;

    [Required, Authored]
    private Template _pickupItemTemplate = null!;

    private Dictionary<int, SpawnsModel.LootContainer> _spawnTable = [];

    public override SpawnerType Type => SpawnerType.LootContainerSpawner;

    public override Rgba GizmoColor => new(1, 0, 1);

    public override SpawnsModel.SpawnData? SpawnData => User.Spawns.GetContainerSpawnerData(this)?.SpawnData;

    protected override void UpdateSpawns(bool ignoreOutsideCameraFrustumCheck)
    {
        DecideSpawns();
        CheckAllSpawnPointsForSaveData(User.Spawns.GetContainerSpawnerData(this)?.LootContainers, Spawn, ignoreOutsideCameraFrustumCheck);
    }

    private void DecideSpawns()
    {
        // Without a waiting plan the earlier table stays, so positions that are still waiting keep
        // their share.
        if (SpawnAreaList is not null && User.Spawns.ConsumeLootContainerAreaSpawns(SpawnAreaList.Id) is { } plan)
        {
            _spawnTable = Spread(plan.LootContainers);
        }
    }

    private SpawnsModel.LootContainer NoContainer() => new() { ContainerId = Items.NothingObjectId() };

    private void Spawn(SpawnPosition spawnPoint, SpawnsModel.LootContainer? saved)
    {
        var index = SpawnPoints.IndexOf(spawnPoint);
        // A record without an id counts as none, so the table decides, and an index that was dealt
        // nothing gets the empty container.
        var container = saved is { ContainerId.Length: > 0 } ? saved : _spawnTable.GetValueOrDefault(index) ?? NoContainer();
        Save(container);
        // The choice is already saved, so an empty place is on record too; an id that is no longer
        // known also ends here.
        if (FindItem(container.ContainerId) is not { } kind || kind == Items.NothingObject)
        {
            return;
        }

        spawnPoint.SpawnedObject = NPCAgentPickupItem
            .InstantiateInWorld(spawnPoint.Transform, _pickupItemTemplate, kind, container.ItemIds, container.SoftCurrency, OnLooted).SceneObject;

        void OnLooted()
        {
            // Saved under the same index, so a later update that day finds this record and does
            // not turn to the table.
            Save(NoContainer());
            if (kind.HasTag(LootContainerTag))
            {
                EventManager<Player.PlayerLootedContainer>.Invoke(new(kind.Tags));
            }
        }

        void Save(SpawnsModel.LootContainer standing) => User.Spawns.SaveLootContainer(this, index, standing, Day, IsDayTime);
    }
}
