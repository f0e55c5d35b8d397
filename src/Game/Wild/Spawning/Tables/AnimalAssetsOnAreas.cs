namespace Bramblemane.Game;

/// <summary>The wild animals of the world: how many there are, which of them are certain, and the breeds of the rest.</summary>
public sealed class AnimalAssetsOnAreas : DataAsset
{
    [Authored]
    public SpawnerType SpawnerType { get; private set; } = SpawnerType.HorseSpawner;

    /// <summary>Its level chooses all rows and opens the areas.</summary>
    [Required, Authored]
    public Harmony Harmony { get; private set; } = null!;

    [Authored]
    public List<MinMaxPerLevel> AnimalMinMaxPerLevel { get; private set; } = [];

    [Authored]
    public List<GuaranteePerLevel> AnimalGuaranteePerLevel { get; private set; } = [];

    [Authored]
    public List<AnimalAssetAreas> SpawnAssetOnAreas { get; private set; } = [];

    /// <summary>Whether a breed is met from that level on that was not met before.</summary>
    public bool HasNewcomersAt(int level) =>
        SpawnAssetOnAreas.Exists(entry => entry.AnimalBreed.SpawnComponent?.SpawnWeightPerHarmonyLevels.Any(row => row.HarmonyLevel == level) == true);

    protected override void Check(ContentCheck check)
    {
        foreach (var breed in SpawnAssetOnAreas.Select(entry => entry.AnimalBreed).Where(breed => breed is not null))
        {
            check.Require(breed.SpawnComponent is not null, nameof(SpawnAssetOnAreas), $"{breed.Name} does not say where it lives");
            foreach (var area in breed.SpawnComponent?.SpawnAreas.Where(area => area.Harmony != Harmony) ?? [])
            {
                check.Problem(nameof(SpawnAssetOnAreas), $"{area.Name} follows another harmony and would stay empty");
            }
        }

        foreach (var row in AnimalGuaranteePerLevel)
        {
            foreach (var (area, count) in row.GuranteeAnimalsWithArea.Select(sure => sure.AnimalSpawnArea).OfType<AnimalAreaList>().CountBy(area => area))
            {
                check.Require(count <= area.SpawnPoints, nameof(AnimalGuaranteePerLevel), $"promises {count} to {area.Name}, which holds {area.SpawnPoints}");
            }
        }
    }

    public sealed class MinMaxPerLevel
    {
        public int HarmonyLevel;

        /// <summary>The fewest and the most animals in the whole world.</summary>
        public Vector2 AnimalMinMaxSpawn;
    }

    public sealed class GuaranteePerLevel
    {
        /// <summary>It holds at this level alone.</summary>
        public int HarmonyLevel;

        public List<AnimalAndArea> GuranteeAnimalsWithArea = [];
    }

    public sealed class AnimalAndArea
    {
        [Required]
        public AnimalBreed AnimalBreed = null!;

        /// <summary>Without one, any of the breed's own.</summary>
        public AnimalAreaList? AnimalSpawnArea;
    }

    public sealed class AnimalAssetAreas
    {
        [Required]
        public AnimalBreed AnimalBreed = null!;

        public IReadOnlyList<AnimalAreaList> SpawnAreas => AnimalBreed.SpawnComponent?.SpawnAreas ?? [];
    }
}
