namespace Bramblemane.Game;

/// <summary>A breed of small animals that can walk beside the player.</summary>
public sealed class CompanionBreed : AnimalBreed
{
    /// <summary>The item that stands for the companion in the bag and in the rider's place for pets.</summary>
    [Required]
    public AssetDBEntryAsset? CustomizationAsset;
}
