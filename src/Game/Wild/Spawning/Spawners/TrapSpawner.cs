/*
 * Fills spawn points with traps from two sources: the ids saved for this spawner, and a table
 * spread from its area's plan. UpdateSpawns draws up the table before it hands Spawn to the
 * inherited check, because Spawn reads that table.
 */
namespace Bramblemane.Game;

/// <summary>Strews what makes a noise underfoot. It lies there for the whole day, however often it is trodden on.</summary>
public sealed class TrapSpawner : ItemSpawner
{
    private Dictionary<int, string> _spawnTable = [];

    public override SpawnerType Type => SpawnerType.TrapSpawner;

    public override Rgba GizmoColor => Rgba.Black;

    public override SpawnsModel.SpawnData? SpawnData => User.Spawns.GetTrapData(this)?.SpawnData;

    protected override void UpdateSpawns(bool ignoreOutsideCameraFrustumCheck)
    {
        DecideSpawns();
        CheckAllSpawnPointsForSaveData(User.Spawns.GetTrapData(this)?.ItemIds, Spawn, ignoreOutsideCameraFrustumCheck);
    }

    private void DecideSpawns()
    {
        if (SpawnAreaList is not null && User.Spawns.ConsumeTrapAreaSpawns(SpawnAreaList.Id) is { } plan)
        {
            // Replaced only when a plan comes; otherwise the former table stays.
            _spawnTable = Spread(EachOf(plan));
        }
    }

    private void Spawn(SpawnPosition spawnPoint, string? itemToSpawnId)
    {
        var index = SpawnPoints.IndexOf(spawnPoint);
        // The id passed in goes before the table; where neither finds an item, the point gets
        // NothingObject.
        var trap = FindItem(itemToSpawnId) ?? FindItem(_spawnTable.GetValueOrDefault(index)) ?? Items.NothingObject;
        // An empty outcome is saved as well.
        User.Spawns.SaveTrapSpawnedItem(this, index, trap.Id, Day, IsDayTime);
        if (trap != Items.NothingObject)
        {
            spawnPoint.SpawnedObject = trap.WorldSpawnTemplate?.Instantiate(spawnPoint.Transform);
        }
    }
}
