namespace Bramblemane.Game;

public static partial class AdventurePass
{
    /// <summary>An item of a reward and how many of it.</summary>
    public sealed record BundledItem(AssetDBEntryAsset Asset, int Count);
}
