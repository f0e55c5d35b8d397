namespace Bramblemane.Game;

/// <summary>A part of the world in which items, containers or traps are found.</summary>
public sealed class SpawnAreaList : SpawnArea
{
    private List<AssetDBEntryAsset>? _spawnList;

    /// <summary>The items that name this area as theirs.</summary>
    public IReadOnlyList<AssetDBEntryAsset> SpawnList => _spawnList ??=
        [.. Assets.AllOf<AssetDBEntryAsset>().Where(item => item.GetComponent<AssetDBSpawnComponent>()?.SpawnAreas.Contains(this) == true)];

    public void ResetSpawnList() => _spawnList = [];
}
