namespace Bramblemane.Game;

/// <summary>A place in an area where somebody can appear, looking the way it is turned.</summary>
public sealed class WorldPoint : Component
{
    [Authored]
    [Required]
    public WorldPointAsset Identifier { get; private set; } = null!;
}
