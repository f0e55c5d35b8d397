namespace Bramblemane.Game;

/// <summary>How a friendship with somebody grows: what each level takes, what is asked for and what is given.</summary>
public sealed class NPCFriendLevelAsset : DataAsset
{
    /// <summary>Only items of this track are asked for.</summary>
    public Harmony? Harmony;

    /// <summary>How the friend asks, in words of their own.</summary>
    public LocalizationKey? Wish;

    /// <summary>What the friend says for the rest of the day on which a wish was granted.</summary>
    public LocalizationKey? Thanks;

    [Required]
    public Level[] Levels = [];

    public int MaxLevelIndex => Levels.Length - 1;

    public Level MaxLevel => Levels[^1];

    public int GetLevelIndex(Level? level) => Array.IndexOf(Levels, level);

    /// <summary>The level somebody with so many points is in; those who have passed all stay in the last.</summary>
    public Level? GetLevelByPoints(int points)
    {
        var passed = 0;
        foreach (var level in Levels)
        {
            passed += level.FriendshipPoints;
            if (points < passed)
            {
                return level;
            }
        }

        return Levels.LastOrDefault();
    }

    public int GetLevelIndexByPoints(int points) => GetLevelIndex(GetLevelByPoints(points));

    public int GetPointsToLevel(Level level) =>
        Levels.TakeWhile(earlier => earlier != level).Sum(earlier => earlier.FriendshipPoints);

    public int GetPointsToNextLevel(Level level) => GetPointsToLevel(level) + level.FriendshipPoints;

    protected override void Check(ContentCheck check)
    {
        check.Require(Levels.Length > 0, nameof(Levels), "must have at least one level");
        foreach (var level in Levels)
        {
            foreach (var wish in level.RequiredResources.Where(wish => !CanBeFound(wish.Rarity, level.MaxHarmonyLevel)))
            {
                check.Problem(nameof(Levels), $"no {wish.Rarity} item comes before level {level.MaxHarmonyLevel}");
            }
        }
    }

    private bool CanBeFound(ItemRarityType rarity, int beforeLevel) => Assets.AllOf<AssetDBEntryAsset>().Any(item =>
        item.Rarity == rarity
        && item.TryGetComponent<AssetDBHarmonyComponent>(out var gate)
        && gate.Harmony == Harmony
        && gate.AvailableAtHarmonyLevel < beforeLevel);

    public sealed class Level
    {
        /// <summary>What this level takes, not the sum up to it.</summary>
        public int FriendshipPoints;

        public ResourceEntry[] RequiredResources = [];

        /// <summary>Only items that come before this level of the track are asked for.</summary>
        public int MaxHarmonyLevel;

        /// <summary>In coins.</summary>
        public int ScReward;

        public AssetDBEntryAsset? RecipeReward;
    }

    /// <summary>One item of that rarity, so many times.</summary>
    public sealed class ResourceEntry
    {
        public ItemRarityType Rarity;

        public int Amount;
    }
}
