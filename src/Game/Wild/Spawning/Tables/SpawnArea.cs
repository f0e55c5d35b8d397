namespace Bramblemane.Game;

/// <summary>A group of spawn points of one kind. It gets a plan of its own at every deal, kept under its id.</summary>
public abstract class SpawnArea : IdentifiedAsset
{
    [Authored]
    public SpawnerType SpawnerType { get; private set; }

    /// <summary>It takes part only while the player may go there.</summary>
    [Authored]
    public SceneAsset? Scene { get; private set; }

    [Authored]
    public int EnabledOnLevel { get; private set; }

    /// <summary>Tables of other tracks pass it by.</summary>
    [Authored]
    public Harmony? Harmony { get; private set; }

    /// <summary>How much it holds, and so its share of what is dealt over several areas.</summary>
    [Authored]
    public int SpawnPoints { get; private set; }
}
