namespace Bramblemane.Game;

/// <summary>Which parts of each place the player has seen, as its map shows them.</summary>
public sealed class LevelMapModel
{
    public List<LevelMapDiscoveries> DetectedCells = [];
}

/// <summary>The cells of one place, 64 to a number.</summary>
public sealed class LevelMapDiscoveries
{
    [IdOf(typeof(SceneAsset))]
    public string Id = "";

    public List<long> Maps = [];
}

public class LevelMapView(LevelMapModel model)
{
    public const int BITMASK_SIZE = 64;

    protected LevelMapModel Model => model;

    public LevelMapDiscoveries? GetDiscoveries(SceneAsset scene) => model.DetectedCells.Find(place => place.Id == scene.Id);

    public bool IsCellDiscoveredInScene(SceneAsset scene, int cellId) => GetDiscoveries(scene) is { } place && IsCellDiscovered(cellId, place.Maps);

    public static bool IsCellDiscovered(int cellId, IReadOnlyList<long> maps) =>
        cellId / BITMASK_SIZE < maps.Count && (maps[cellId / BITMASK_SIZE] & (1L << (cellId % BITMASK_SIZE))) != 0;

    /// <summary>In rising order.</summary>
    public IReadOnlyList<int> GetDiscoveredCells(SceneAsset scene) => GetDiscoveries(scene) is { } place
        ? [.. Enumerable.Range(0, place.Maps.Count * BITMASK_SIZE).Where(cell => IsCellDiscovered(cell, place.Maps))]
        : [];
}

public sealed class LevelMapController(LevelMapModel model, DataMonitor monitor) : LevelMapView(model)
{
    public void AddDiscoveredCell(SceneAsset scene, int cellId)
    {
        if (IsCellDiscoveredInScene(scene, cellId))
        {
            return;
        }

        if (GetDiscoveries(scene) is not { } place)
        {
            place = new LevelMapDiscoveries { Id = scene.Id };
            Model.DetectedCells.Add(place);
        }

        while (place.Maps.Count <= cellId / BITMASK_SIZE)
        {
            place.Maps.Add(0);
        }

        place.Maps[cellId / BITMASK_SIZE] |= 1L << (cellId % BITMASK_SIZE);

        // Walking uncovers cells all the time: the server gets them with the next greater change.
        monitor.SetChanged(upload: false);
    }
}
