/*
 * Keeps a record of one filling of the world: what each kind of spawner held, in which scene and
 * when. The controller takes over the contents of a given model and marks the save as changed, and
 * the view reads them back.
 */
namespace Bramblemane.Game;

/// <summary>What the world was filled with last, for the report on it.</summary>
public sealed class RespawnModel
{
    /// <summary>
    /// These lists use the record types of SpawnsModel, so spawner records can be put in without
    /// conversion.
    /// </summary>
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
    /// <summary>
    /// Looks the list up on each read, so after SetRespawnData it gives the new one; a list fetched
    /// earlier stays the old one.
    /// </summary>
    public IReadOnlyList<SpawnsModel.GroundLootsSpawnData> GroundLootSpawners => model.GroundLootSpawners;

    public IReadOnlyList<SpawnsModel.LootContainersSpawnData> ContainerSpawners => model.ContainerSpawners;

    public IReadOnlyList<SpawnsModel.TrapData> TrapSpawners => model.TrapSpawners;

    public IReadOnlyList<SpawnsModel.AnimalData> AnimalSpawners => model.AnimalSpawners;

    public IReadOnlyList<SpawnsModel.TreatThiefData> TreatThiefSpawners => model.TreatThiefSpawners;

    public long LastRespawnTicks => model.LastRespawnTicks;

    public string SceneName => model.SceneName;

    protected RespawnModel Model => model;
}

public sealed class RespawnController(RespawnModel model, DataMonitor monitor) : RespawnView(model)
{
    /// <summary>
    /// Copies field by field, because the view holds on to its own model object. The lists
    /// themselves are shared with the model passed in and not cloned: what is added to one of them
    /// later shows up here too, without the monitor being told.
    /// </summary>
    public void SetRespawnData(RespawnModel respawnModel)
    {
        Model.GroundLootSpawners = respawnModel.GroundLootSpawners;
        Model.ContainerSpawners = respawnModel.ContainerSpawners;
        Model.TrapSpawners = respawnModel.TrapSpawners;
        Model.AnimalSpawners = respawnModel.AnimalSpawners;
        Model.TreatThiefSpawners = respawnModel.TreatThiefSpawners;
        Model.LastRespawnTicks = respawnModel.LastRespawnTicks;
        Model.SceneName = respawnModel.SceneName;
        monitor.SetChanged();
    }
}
