namespace Bramblemane.Game;

/// <summary>One season as the server lists it. Times are ticks of the game's clock, texts are keys.</summary>
public sealed record AdventurePassTitleData
{
    public const string TitleDataKey = "adventure_pass";

    public string Id { get; init; } = "";

    public string Title { get; init; } = "";

    public string Description { get; init; } = "";

    public long StartDateTicks { get; init; }

    public long EndDateTicks { get; init; }

    public string Thumbnail { get; init; } = "";

    public IReadOnlyList<int> PointsToLevelUpPerLevel { get; init; } = [];

    public string MinimumAppVersion { get; init; } = "";

    public int HardCurrencyPricePerLevel { get; init; }

    /// <summary>From then on the season counts as ending soon; 0 for never.</summary>
    public long EndingPopupDateTicks { get; init; }

    /// <summary>Levels count from 1 here.</summary>
    public static string ToRewardBundleId(string adventurePassId, int level, bool isFree) => $"ap_{adventurePassId}_reward_{level}{(isFree ? "_free" : "")}";

    /// <summary>What the catalog says of a reward beside its contents.</summary>
    public sealed record BundleCustomData(int ChestLevel);
}
