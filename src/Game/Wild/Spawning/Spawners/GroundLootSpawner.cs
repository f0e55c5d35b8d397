/*
 * Deals an area's planned finds over the positions and records by index what lies at each. An
 * update first moves a waiting plan into the table, then hands Spawn to the base class, which runs
 * it at once or when nobody looks. Spawn prefers today's saved item to the table, saves its
 * choice, then sets up the gate or a pickup.
 */
namespace Bramblemane.Game;

/// <summary>Lays single finds on the ground and rewards behind skill gates. What is taken stays away until the next deal.</summary>
public sealed class GroundLootSpawner : ItemSpawner
{
    [Required, Authored]
    private Template _pickupItemTemplate = null!;

    [Authored]
    private Rgba _spawnGizmoColor = new(0, 1, 1);

    /// <summary>
    /// Keyed by index in SpawnPoints, and kept between updates because a position may be filled
    /// long after the plan was consumed.
    /// </summary>
    private Dictionary<int, string> _spawnTable = [];

    public override SpawnerType Type => SpawnerType.GroundLootSpawner;

    public override Rgba GizmoColor => _spawnGizmoColor;

    public override SpawnsModel.SpawnData? SpawnData => User.Spawns.GetGroundLootSpawnerData(this)?.SpawnData;

    protected override void UpdateSpawns(bool ignoreOutsideCameraFrustumCheck)
    {
        DecideSpawns();
        CheckAllSpawnPointsForSaveData(User.Spawns.GetGroundLootSpawnerData(this)?.ItemIds, Spawn, ignoreOutsideCameraFrustumCheck);
    }

    /// <summary>
    /// An item without a challenge type fits anywhere; otherwise the gate's type must match, so a
    /// position without a gate refuses it.
    /// </summary>
    private static bool CanSpawnInSpawnPoint(AssetDBEntryAsset item, SpawnPosition spawnPoint) =>
        item.GetComponent<AssetDBSkillChallengeComponent>() is not { ChallengeType: not SkillGateType.Undefined and var gate }
        || gate == spawnPoint.ChallengeConnection?.Type;

    private void DecideSpawns()
    {
        if (SpawnAreaList is not null && User.Spawns.ConsumeGroundLootAreaSpawns(SpawnAreaList.Id) is { } plan)
        {
            // Ids A and B with counters 2 and 1 become A, A, B; two positions would get A and A.
            _spawnTable = Spread(EachOf(plan));
        }
    }

    private AssetDBEntryAsset GetItemToSpawn(string? savedId, SpawnPosition spawnPoint, int index) =>
        FindItem(savedId) is { } saved && CanSpawnInSpawnPoint(saved, spawnPoint)
            ? saved
            : FindItem(_spawnTable.GetValueOrDefault(index)) ?? Items.NothingObject;

    private void Spawn(SpawnPosition spawnPoint, string? itemToSpawnId)
    {
        var index = SpawnPoints.IndexOf(spawnPoint);
        var item = GetItemToSpawn(itemToSpawnId, spawnPoint, index);
        Save(item);

        var isReward = item.GetComponent<AssetDBSkillChallengeComponent>() is not null;
        if (spawnPoint.ChallengeConnection is { } gate)
        {
            gate.Guard(isReward ? item : null, OnTaken);
            // Holding the gate's object marks the position as occupied and lets the base class
            // hide it later.
            spawnPoint.SpawnedObject = isReward && !gate.StaysWithoutReward ? gate.SceneObject : null;
        }

        if (!isReward && item != Items.NothingObject)
        {
            spawnPoint.SpawnedObject = NPCAgentPickupItem.InstantiateInWorld(spawnPoint.Transform, _pickupItemTemplate, item, 0, OnTaken).SceneObject;
        }

        void OnTaken() => Save(Items.NothingObject);

        void Save(AssetDBEntryAsset lying) => User.Spawns.SaveGroundLootSpawnedItem(this, index, lying.Id, Day, IsDayTime);
    }
}
