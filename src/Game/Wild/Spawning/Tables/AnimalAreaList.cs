namespace Bramblemane.Game;

/// <summary>A part of the world in which wild animals are met; each of its spawn points is one <see cref="HorseSpawner"/>.</summary>
public sealed class AnimalAreaList : SpawnArea
{
    private List<AnimalBreed>? _spawnList;

    /// <summary>The breeds that name this area as theirs.</summary>
    public IReadOnlyList<AnimalBreed> SpawnList => _spawnList ??=
        [.. Assets.AllOf<AnimalBreed>().Where(breed => breed.SpawnComponent?.SpawnAreas.Contains(this) == true)];

    public void ResetSpawnList() => _spawnList = [];
}
