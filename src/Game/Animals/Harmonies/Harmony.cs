namespace Bramblemane.Game;

/// <summary>A track of trust with one kind of animal: levels, the points they take and what they give.</summary>
public sealed partial class Harmony : IdentifiedAsset
{
    [Authored]
    private LocalizationKey? _humanName;

    [Authored]
    private LocalizationKey? _tiersHeader;

    /// <summary>Level 0 first.</summary>
    [Required]
    public HarmonyLevelData[] LevelDatas = [];

    /// <summary>The statistic under which the backend knows the level.</summary>
    public string BackendStatisticKey = "";

    public string HumanName => _humanName?.Text ?? "";

    public string TiersHeader => _tiersHeader?.Text ?? "";

    public int MaxLevel => LevelDatas.Length - 1;

    /// <summary>What the last level takes.</summary>
    public int MaxLevelPoints => LevelDatas[^1].RequiredPoints;

    public int GetNextHarmonyLevel(int current) => Math.Min(current + 1, MaxLevel);

    /// <summary>What it takes to get there from the level before.</summary>
    public int GetRequiredPointsByLevel(int level) => GetLevelDataByLevel(level).RequiredPoints;

    public HarmonyLevelData GetLevelDataByLevel(int level) => LevelDatas[Math.Clamp(level, 0, MaxLevel)];

    /// <summary>How far that many points bring a player who begins at nothing.</summary>
    public int GetLevelByPoints(int points)
    {
        var level = 0;
        while (level < MaxLevel && points >= GetRequiredPointsByLevel(level + 1))
        {
            points -= GetRequiredPointsByLevel(++level);
        }

        return level;
    }

    public HarmonyLevelData GetLevelDataByPoints(int points) => LevelDatas[GetLevelByPoints(points)];

    /// <summary>The bundle that the server credits for a level.</summary>
    public string RewardBundleIdByLevel(int level) => $"hr_{Id}_{level}";

    protected override void Check(ContentCheck check) =>
        check.Require(LevelDatas.Length > 0, nameof(LevelDatas), "must have at least one level");

    /// <summary>What a level takes and what reaching it gives.</summary>
    public sealed class HarmonyLevelData : IBackendReward
    {
        public int RequiredPoints;

        public LocalizationKey? DescriptionKey;

        public int SoftCurrencyReward;

        public int HardCurrencyReward;

        public ItemAndAmount[] ItemRewards = [];

        int IBackendReward.SoftCurrency
        {
            get => SoftCurrencyReward;
            set => SoftCurrencyReward = value;
        }

        int IBackendReward.HardCurrency
        {
            get => HardCurrencyReward;
            set => HardCurrencyReward = value;
        }

        bool IBackendReward.HasItems => ItemRewards.Length > 0;

        void IBackendReward.ClearItems() => ItemRewards = [];

        public sealed class ItemAndAmount
        {
            [Required]
            public AssetDBEntryAsset? Item;

            public int Amount = 1;
        }
    }
}
