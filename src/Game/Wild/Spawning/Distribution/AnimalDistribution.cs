/*
 * Chooses which animal breeds appear in which areas and at which spawn points, and saves the
 * result per area for the user. Distribute first gathers candidate breeds with their weights and
 * opens their areas, then places the guaranteed animals, then fills up by weighted draws; both
 * ways go through TryPlace, which keeps the counts. The order matters, because TryPlace accepts
 * only areas opened while gathering. The collections are not cleared, so one instance serves one
 * deal.
 */
namespace Bramblemane.Game;

/// <summary>Deals wild animals over their areas: first those that the level promises, then the rest by weight.</summary>
internal sealed class AnimalDistribution(SpawnDeal deal)
{
    private const int MostFailures = 50;

    private readonly HashSet<AnimalAreaList> _openAreas = [];
    private readonly OrderedDictionary<AnimalAreaList, List<AnimalSpawn>> _animalAreaSpawns = [];
    private readonly Dictionary<AnimalBreed, int> _placed = [];
    /// <summary>
    /// Runs parallel to _weights: an index drawn from the weights names the breed here, so both
    /// must grow together.
    /// </summary>
    private readonly List<AnimalBreed> _breeds = [];
    private readonly List<int> _weights = [];

    public void Distribute(AnimalAssetsOnAreas table)
    {
        foreach (var breed in table.SpawnAssetOnAreas.Select(entry => entry.AnimalBreed).Where(deal.IsDealt))
        {
            AddCandidate(breed, breed.SpawnComponent!);
        }

        var guarantees = table.AnimalGuaranteePerLevel.Find(row => row.HarmonyLevel == deal.Level)?.GuranteeAnimalsWithArea ?? [];
        guarantees.ForEach(PlaceGuaranteed);

        var minMax = SpawnRules.GetCorrectSpawnPerHarmonyLevel(table.AnimalMinMaxPerLevel, row => row.HarmonyLevel, deal.Level)?.AnimalMinMaxSpawn;
        // Guaranteed animals count against the total even if they found no room: of 6 drawn with 2
        // promised, 4 are left, and a result below 1 places none.
        PlaceByWeight(SpawnRules.RandomSpawnCount(minMax ?? Vector2.Zero) - guarantees.Count);

        foreach (var (area, spawns) in _animalAreaSpawns)
        {
            deal.User.Spawns.SaveAnimalSpawnDistribution(
                area.Id, spawns.ConvertAll(spawn => spawn.Id), spawns.ConvertAll(spawn => spawn.SpawnPointIndex), deal.Day, deal.IsDayTime, deal.IsForced);
        }
    }

    private static List<AnimalAreaList> AreasOf(AnimalBreed breed) => breed.SpawnComponent?.SpawnAreas ?? [];

    /// <summary>Its areas are open to guaranteed animals even when it has no weight yet.</summary>
    private void AddCandidate(AnimalBreed breed, AnimalSpawnComponent spawn)
    {
        var rows = spawn.SpawnWeightPerHarmonyLevels.Where(row => row.Harmony == deal.Harmony);
        if (SpawnRules.GetCorrectSpawnPerHarmonyLevel(rows, row => row.HarmonyLevel, deal.Level) is { } reached)
        {
            _breeds.Add(breed);
            _weights.Add(reached.SpawnWeight);
        }

        _openAreas.UnionWith(spawn.SpawnAreas.Where(area => deal.Qualifies(area)));
    }

    private void PlaceGuaranteed(AnimalAssetsOnAreas.AnimalAndArea guarantee)
    {
        var breed = guarantee.AnimalBreed;
        if (!_breeds.Contains(breed))
        {
            _breeds.Add(breed);
            _weights.Add(0);
        }

        TryPlace(breed, guarantee.AnimalSpawnArea is { } area ? [area] : AreasOf(breed));
    }

    private void PlaceByWeight(int count)
    {
        var failures = 0;
        // Failures add up over the whole run and are not reset by a success, so the 51st ends it
        // even when animals are still owed.
        while (count > 0 && failures <= MostFailures && _breeds.Count > 0)
        {
            var breed = _breeds[SpawnRules.DrawIndex(_weights)];
            // The breed's room over its qualifying areas: two areas with 3 and 2 points allow 5,
            // however often either is listed.
            var most = AreasOf(breed).Distinct().Where(area => deal.Qualifies(area)).Sum(area => area.SpawnPoints);
            if (_placed.GetValueOrDefault(breed) < most && TryPlace(breed, AreasOf(breed)))
            {
                count--;
            }
            else
            {
                failures++;
            }
        }
    }

    private bool TryPlace(AnimalBreed breed, List<AnimalAreaList> areas)
    {
        if (SpawnRules.RoundFromAnywhere(areas.Count).Select(index => areas[index]).FirstOrDefault(HasRoom) is not { } area)
        {
            return false;
        }

        _animalAreaSpawns.TryAdd(area, []);
        // The area's list must exist by now, since the search for a free point reads it.
        _animalAreaSpawns[area].Add(new AnimalSpawn(breed.Id, GetAvailableSpawnPointIndex(area)));
        _placed[breed] = _placed.GetValueOrDefault(breed) + 1;
        return true;
    }

    private bool HasRoom(AnimalAreaList area) => _openAreas.Contains(area) && (_animalAreaSpawns.GetValueOrDefault(area)?.Count ?? 0) < area.SpawnPoints;

    /// <summary>
    /// HasRoom has made sure that a point is free, or First would throw: of 3 points with 0 and 2
    /// taken, it finds 1.
    /// </summary>
    private int GetAvailableSpawnPointIndex(AnimalAreaList area) =>
        SpawnRules.RoundFromAnywhere(area.SpawnPoints).First(index => !_animalAreaSpawns[area].Exists(spawn => spawn.SpawnPointIndex == index));

    private readonly record struct AnimalSpawn(string Id, int SpawnPointIndex);
}
