namespace Bramblemane.Game;

/// <summary>A season: levels that playing leads through, and what they bring.</summary>
public sealed partial class AdventurePass(string id, IReadOnlyList<AdventurePass.Level> levels)
{
    public string Id => id;

    public int NumLevels => levels.Count;

    public Level LastLevel => levels[^1];

    /// <summary>Levels count from 0.</summary>
    public Level GetLevel(int index) => levels[index];

    /// <summary>What it takes to pass a level.</summary>
    public sealed record Level(int PointsToNextLevel);

    /// <summary>An item of a reward and how many of it.</summary>
    public sealed record BundledItem(AssetDBEntryAsset Asset, int Count);
}
