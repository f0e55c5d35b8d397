namespace Bramblemane.Game;

/// <summary>Finds the mistakes in an area's spawners that show only when its land is built.</summary>
public static class SpawnSurvey
{
    /// <summary>How near one has to get to a position. That of a gate may lie in what the gate leads over or through.</summary>
    private const float Reach = 1, ReachOfGate = 6;

    public static IEnumerable<SceneAsset> ScenesWithSpawnAreas() => Assets.AllOf<SpawnArea>().Select(area => area.Scene).OfType<SceneAsset>().Distinct();

    /// <summary>
    /// Loads the area without a player arriving in it, so that nothing is spawned. It needs the run's managers.
    /// </summary>
    public static void Load(SceneAsset area)
    {
        foreach (var link in area.Scenes.OfType<SceneLinkAsset>())
        {
            var loading = link == area.MainScene ? SceneLoader.Load(link.SceneName) : SceneLoader.LoadAdditive(link.SceneName);
            while (loading is { IsDone: false })
            {
                StepLoop.Step();
            }
        }
    }

    /// <summary>Looks at the scenes that are loaded.</summary>
    public static IEnumerable<string> FindMistakes()
    {
        SpawnScatter.ScatterAll();
        var spawners = SceneLoader.FindAll<SpawnerBase>().ToList();
        var troubles = SceneLoader.FindAll<SpawnScatter>().Where(scatter => scatter.Trouble is not null);
        return troubles.Select(scatter => $"{scatter.SceneObject.Path}: {scatter.Trouble}")
            .Concat(spawners.Where(spawner => spawner.SpawnPoints.Count == 0).Select(spawner => $"{spawner}: has no positions"))
            .Concat(spawners.GroupBy(spawner => spawner.GUID).SelectMany(same => same.Skip(same.Key.Length > 0 ? 1 : 0))
                .Select(spawner => $"{spawner}: needs a {nameof(PersistentId)} of its own, by which saves know it"))
            .Concat(FindUnreachable(spawners))
            .Concat(spawners.OfType<ItemSpawner>().GroupBy(spawner => spawner.SpawnAreaList).SelectMany(CheckItemArea))
            .Concat(spawners.OfType<HorseSpawner>().GroupBy(spawner => spawner.SpawnAreaList).SelectMany(CheckAnimalArea));
    }

    /// <summary>The areas of the loaded scene whose plans nobody takes, not even a spawner that waits for its quest.</summary>
    public static IEnumerable<SpawnArea> FindUnfilledAreas(SceneAsset scene) => Assets.AllOf<SpawnArea>()
        .Where(area => area.Scene == scene)
        .Except(SceneLoader.FindAll<ItemSpawner>(inactiveToo: true).Select(spawner => spawner.SpawnAreaList).OfType<SpawnArea>())
        .Except(SceneLoader.FindAll<HorseSpawner>(inactiveToo: true).Select(spawner => spawner.SpawnAreaList).OfType<SpawnArea>());

    private static IEnumerable<string> FindUnreachable(List<SpawnerBase> spawners)
    {
        var arrivals = SceneLoader.FindAll<WorldPoint>().ToList();
        var corners = new List<Vector3>();

        // Scattered positions have asked for themselves, and thieves may perch where they like.
        return spawners.Where(spawner => spawner is not TreatThiefSpawner)
            .SelectMany(spawner => spawner.SpawnPoints)
            .Where(point => point.SceneObject.GetInParents<SpawnScatter>() is null && !arrivals.Exists(arrival => LeadsTo(arrival, point)))
            .Select(point => $"{point.SceneObject.Path}: nobody can get there from a place of arrival");

        bool LeadsTo(WorldPoint arrival, SpawnPosition point)
        {
            Navigation.FindPath(arrival.Transform.Position, point.Transform.Position, corners);
            return corners.Count > 0 && Vector3.Distance(corners[^1], point.Transform.Position) < (point.ChallengeConnection is null ? Reach : ReachOfGate);
        }
    }

    private static IEnumerable<string> CheckItemArea(IGrouping<SpawnAreaList?, ItemSpawner> spawners)
    {
        if (spawners.Key is not { } area)
        {
            yield break;
        }

        foreach (var second in spawners.Skip(1))
        {
            yield return $"{second}: another spawner takes the plan of {area.Name} first";
        }

        if (spawners.First() is var spawner && spawner.SpawnPoints.Count < area.SpawnPoints)
        {
            yield return $"{spawner}: has {spawner.SpawnPoints.Count} positions, but {area.Name} is dealt for {area.SpawnPoints}";
        }
    }

    private static IEnumerable<string> CheckAnimalArea(IGrouping<AnimalAreaList?, HorseSpawner> spawners) => spawners.Key is not { } area
        ? []
        : Enumerable.Range(0, area.SpawnPoints)
            .Except(spawners.Select(spawner => spawner.Transform.SiblingIndex))
            .Select(index => $"{area.Name}: is dealt for {area.SpawnPoints} animals, but child {index + 1} of its spawners' parent is none of them");
}
