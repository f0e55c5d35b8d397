namespace Bramblemane.Game;

/// <summary>Fills a few places of the world with something, and remembers what is there.</summary>
public abstract class SpawnerBase : Component
{
    /// <summary>Saves know them by their place in this list.</summary>
    public List<SpawnPosition> SpawnPoints = [];

    /// <summary>How saves know the spawner.</summary>
    public string GUID => Get<PersistentId>()?.Id.ToString() ?? "";
}

/// <summary>A place where something may be.</summary>
public sealed class SpawnPosition : Component;
