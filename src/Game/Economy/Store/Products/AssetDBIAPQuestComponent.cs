namespace Bramblemane.Game;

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
