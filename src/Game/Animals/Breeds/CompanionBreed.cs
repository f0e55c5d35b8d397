namespace Bramblemane.Game;

/// <summary>A breed of small animals that can walk beside the player.</summary>
public sealed class CompanionBreed : AnimalBreed
{
    /// <summary>The item that stands for the companion in the bag and in the rider's place for pets.</summary>
    [Required]
    public AssetDBEntryAsset? CustomizationAsset;

    [Required, Authored]
    private WeakTemplate? _wildTemplate;

    [Authored]
    [Required]
    private WeakTemplate? _companionTemplate;

    [Required, Authored]
    private WeakTemplate? _displayTemplate;

    /// <summary>The model that a wild one is given.</summary>
    public Template? WildTemplate => _wildTemplate?.Template;

    /// <summary>The whole object of one that belongs to the player.</summary>
    public Template? CompanionTemplate => _companionTemplate?.Template;

    /// <summary>The model for previews and pictures.</summary>
    public Template? DisplayTemplate => _displayTemplate?.Template;
}
