namespace Bramblemane.Game;

/// <summary>A horse that the store sells.</summary>
public sealed class AssetDBIAPMountComponent : AssetDBEntryComponent
{
    [Required]
    public MountBreed? Breed;
}

/// <summary>A quest that the store sells, and what the player sees of its rewards beforehand.</summary>
public sealed class AssetDBIAPQuestComponent : AssetDBEntryComponent
{
    [Required]
    public Quest2Asset? IapQuest;

    /// <summary>Says whether the offer is shown.</summary>
    public FlowConditionalGraph? IapCardConditional;

    public FlowOverrides IapCardOverrides = new();

    public MountBreed? RewardBreed;

    public List<AssetDBEntryAsset> Rewards = [];

    public BaseScreenshotterAsset? RewardBreedCloseupScreenshot;

    public List<LocalizationKey> DescriptionKeys = [];
}
