namespace Bramblemane.Game;

/// <summary>A spawner that takes no part in the deal but draws from the designers' weighted tables by itself.</summary>
public abstract class TweakTableSpawner : SpawnerBase
{
    [Required, Authored]
    protected TweaktableAsset Tweaktable { get; private set; } = null!;

    /// <summary>Its level chooses the rows.</summary>
    [Required, Authored]
    protected Harmony Herd { get; private set; } = null!;
}
