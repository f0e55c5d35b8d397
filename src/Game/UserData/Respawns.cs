namespace Bramblemane.Game;

/// <summary>What the world was filled with last, for the report on it.</summary>
public sealed class RespawnModel
{
    public List<SpawnsModel.GroundLootsSpawnData> GroundLootSpawners = [];
    public List<SpawnsModel.LootContainersSpawnData> ContainerSpawners = [];
    public List<SpawnsModel.TrapData> TrapSpawners = [];
    public List<SpawnsModel.AnimalData> AnimalSpawners = [];
    public List<SpawnsModel.TreatThiefData> TreatThiefSpawners = [];

    /// <summary>0 when there is nothing to report.</summary>
    public long LastRespawnTicks;

    public string SceneName = "";
}

public class RespawnView(RespawnModel model)
{
    public RespawnModel Last => model;
}

public sealed class RespawnController(RespawnModel model, DataMonitor monitor) : RespawnView(model)
{
    public void SetRespawnData(RespawnModel respawnModel)
    {
        Last.GroundLootSpawners = respawnModel.GroundLootSpawners;
        Last.ContainerSpawners = respawnModel.ContainerSpawners;
        Last.TrapSpawners = respawnModel.TrapSpawners;
        Last.AnimalSpawners = respawnModel.AnimalSpawners;
        Last.TreatThiefSpawners = respawnModel.TreatThiefSpawners;
        Last.LastRespawnTicks = respawnModel.LastRespawnTicks;
        Last.SceneName = respawnModel.SceneName;
        monitor.SetChanged();
    }
}
