namespace Bramblemane.Game;

/// <summary>Marks where whoever travels to a <see cref="WorldPointAsset"/> arrives, and which way they look.</summary>
public sealed class WorldPoint : Component
{
    [Required]
    [Authored]
    public WorldPointAsset? Identifier { get; private set; }

    /// <summary>The point of that name in the scenes that are loaded, or null.</summary>
    public static WorldPoint? Find(WorldPointAsset identifier) =>
        SceneLoader.FindAll<WorldPoint>().FirstOrDefault(point => point.Identifier == identifier);
}
