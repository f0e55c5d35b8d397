namespace Bramblemane.Game;

/// <summary>A horse that the store sells.</summary>
public sealed class AssetDBIAPMountComponent : AssetDBEntryComponent
{
    private HorseDataInstance? _horseData;

    [Required]
    public HorseBreed? Breed;

    /// <summary>The horse that is for sale; it stays the same until it is sold or the game is closed.</summary>
    public HorseDataInstance HorseData => _horseData ??= HorseDataInstance.NewExample(Breed!);

    /// <summary>Answers the horse that was for sale; from then on another is shown.</summary>
    public HorseModel Sell()
    {
        var sold = HorseData.Model;
        _horseData = null;
        return sold;
    }
}

/// <summary>A quest that the store sells, and what the player sees of its rewards beforehand.</summary>
public sealed class AssetDBIAPQuestComponent : AssetDBEntryComponent
{
    private HorseDataInstance? _horseData;

    [Required]
    public Quest2Asset? IapQuest;

    /// <summary>Says whether the offer is shown.</summary>
    public FlowConditionalGraph? IapCardConditional;

    public FlowOverrides IapCardOverrides = new();

    public HorseBreed? RewardBreed;

    /// <summary>A horse to show for <see cref="RewardBreed"/>; it looks the same until the game is closed.</summary>
    public HorseDataInstance? HorseData => RewardBreed is null ? null : _horseData ??= HorseDataInstance.NewExample(RewardBreed);

    public List<AssetDBEntryAsset> Rewards = [];

    public BaseScreenshotterAsset? RewardBreedCloseupScreenshot;

    public List<LocalizationKey> DescriptionKeys = [];
}
