namespace Bramblemane.Game;

/// <summary>What everybody gathers for together while a happening runs, and the rewards along the way.</summary>
public sealed class CommunityQuest : DataAsset
{
    private readonly Injected<StorageParametersManager> _parameters = new();

    /// <summary>The item that stands for the points.</summary>
    [Required]
    public AssetDBEntryAsset CommunityQuestPointAsset = null!;

    public int MaximumPoints = 5000;

    [Required]
    public CommunityQuestLevelReward[] CommunityQuestRewards = [];

    [Required]
    public StorageParameterInt CurrentPointsParam = null!;

    /// <summary>How many of the rewards the player has claimed.</summary>
    [Required]
    public StorageParameterInt ClaimedRewardsParam = null!;

    public StorageParameterInt? TotalAmountOfCollectedTokens;

    public int AutoAccumulatedPointsPerDay = 98973;

    public Template? TopBarDecorationTemplate;

    /// <summary>The rewards unlock evenly up to the maximum, whatever their own marks say.</summary>
    public bool UseAutomaticUnlock;

    [Required]
    [Opens<CommunityQuestWindowBase>]
    public WindowHandle QuestWindow = null!;

    public AssetDBEntryAsset? EventToken;

    [Authored]
    [Required]
    private LocalizationKey _keyQuestName = null!;

    [Authored]
    [Required]
    private LocalizationKey _keyQuestClaimReward = null!;

    /// <summary>Up to four paragraphs, or one long one.</summary>
    [Authored]
    private LocalizationKey[] _bodyTexts = [];

    public string QuestName => _keyQuestName.Text;

    public string ClaimRewardText => _keyQuestClaimReward.Text;

    public IEnumerable<string> BodyTexts => _bodyTexts.Select(key => key.Text);

    public bool HasEventToken => EventToken is not null;

    public int CurrentPoints => _parameters.Required.GetValueOrDefault(CurrentPointsParam);

    public int ClaimedRewards => _parameters.Required.GetValueOrDefault(ClaimedRewardsParam);

    public int AmountOfUnlockedRewards =>
        UseAutomaticUnlock ? CalculateUnlockedRewards() : CommunityQuestRewards.Count(reward => reward.UnlockAtCollectedAmount <= CurrentPoints);

    /// <summary>Unlocked and not yet claimed.</summary>
    public int AvailableRewards => AmountOfUnlockedRewards - ClaimedRewards;

    public int CollectedTokens(HappeningAsset? happening) =>
        happening is not null && HasEventToken && TotalAmountOfCollectedTokens is { } tokens ? _parameters.Required.GetValueOrDefault(tokens) : 0;

    /// <summary>The first is unlocked from the beginning, the last at the maximum.</summary>
    public int CalculateUnlockedRewards()
    {
        var count = CommunityQuestRewards.Length;
        var step = count < 2 ? 0 : MaximumPoints / (count - 1);
        return Math.Clamp((step == 0 ? 0 : CurrentPoints / step) + 1, 0, count);
    }

    protected override void Check(ContentCheck check)
    {
        var marks = CommunityQuestRewards.Select(reward => reward.UnlockAtCollectedAmount).ToArray();
        check.Require(marks.SequenceEqual(marks.Order()), nameof(CommunityQuestRewards), "must stand in the order of their unlockAtCollectedAmount");
        check.Require(marks.All(mark => mark <= MaximumPoints), nameof(MaximumPoints), "lies before the last reward");
        check.Require(!HasEventToken || TotalAmountOfCollectedTokens is not null, nameof(TotalAmountOfCollectedTokens), "must count the eventToken");
    }

    /// <summary>Items, or else coins.</summary>
    public sealed class CommunityQuestLevelReward
    {
        /// <summary>Left out, the first item is pictured.</summary>
        public Sprite? Sprite;

        public Harmony.HarmonyLevelData.ItemAndAmount[] UnlockRewards = [];

        public int UnlockAtCollectedAmount = 1;

        public int SoftCurrencyAmount;

        public AssetDBEntryAsset? FirstItem => UnlockRewards.FirstOrDefault()?.Item;
    }
}
