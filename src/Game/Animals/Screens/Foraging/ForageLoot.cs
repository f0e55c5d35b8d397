/*
 * Works out a trip's loot in two steps: TableOf gathers a destination's weighted rows, and Draw
 * picks from them at random, by the share of the trip made and the friendship level. Rows without
 * weight or above the horse's level stay in the table until Draw filters them out. Nothing is
 * given to the player here; the caller does that with the result.
 */
namespace Bramblemane.Game;

/// <summary>What a horse brings home from a trip.</summary>
public sealed record ForageLoot(IReadOnlyList<(AssetDBEntryAsset Item, int Count)> Items, int Coins)
{
    public const float LeastShareOfTrip = 0.1f;

    private const float ShareOfTripForCoins = 0.9f;
    private const int FewestCoinsPerLevel = 7;
    private const int MostCoinsPerLevel = 9;
    private const int FriendshipLevelForAreaLoot = 2;

    /// <summary>The destination's own list, and what lies about in its area for a player of that harmony level.</summary>
    public static List<Row> TableOf(ForageDestinationsSettings.ForageDestination destination, int harmonyLevel, Tag excluded)
    {
        var own = destination.OverrideItemsAndWeights.Select(entry => new Row(entry.Item!, entry.Weight, entry.AnimalLevelRequirement)).ToList();
        // An item without a harmony component drops out, because comparing a missing level with <=
        // gives false.
        var ofArea = destination.SpawnAreaLists
            .Where(area => area.EnabledOnLevel <= harmonyLevel)
            .SelectMany(area => area.SpawnList)
            .Where(item => item.Category is not null
                && !item.HasTag(excluded)
                && item.Rarity <= destination.MaxRarity
                && item.GetComponent<AssetDBHarmonyComponent>()?.AvailableAtHarmonyLevel <= harmonyLevel
                && item.GetComponent<AssetDBContainerComponent>() is null)
            .Select(item => new Row(item, WeightOf(item, harmonyLevel), FriendshipLevelForAreaLoot));
        // Rows are compared by all their values, so an area item that is also in the destination's
        // own list is dropped only if weight and level agree; otherwise it stays as a second row.
        return [.. own, .. ofArea.Except(own)];
    }

    /// <param name="done">The share of the trip that the horse has made.</param>
    public static ForageLoot Draw(IEnumerable<Row> table, float done, int friendshipLevel)
    {
        if (done is < LeastShareOfTrip or > 1)
        {
            return new([], 0);
        }

        var rows = table.Where(row => row.Weight > 0 && row.FriendshipLevel <= friendshipLevel).ToArray();
        // Level 3 on a full trip gives 3 or 4 draws, and on 0.4 of a trip ceil(1.2) or ceil(1.6),
        // both 2. Without rows there must be no draw, since Pick would find nothing.
        var draws = rows.Length == 0 ? 0 : (int)MathF.Ceiling(done * (friendshipLevel + Chance.Source.Next(2)));
        var items = Enumerable.Range(0, draws).Select(_ => Pick(rows)).CountBy(item => item).Select(pile => (pile.Key, pile.Value));
        // The upper bound is exclusive, so level 3 brings 21 to 26 coins.
        var coins = done > ShareOfTripForCoins ? Chance.Source.Next(FewestCoinsPerLevel * friendshipLevel, MostCoinsPerLevel * friendshipLevel) : 0;
        return new([.. items], coins);
    }

    private static int WeightOf(AssetDBEntryAsset item, int harmonyLevel)
    {
        var rows = item.GetComponent<AssetDBSpawnComponent>()!.SpawnPerHarmonyLevels;
        var range = rows.Where(row => row.HarmonyLevel <= harmonyLevel).MinBy(row => row.HarmonyLevel)?.SpawnsMinMax ?? Vector2.Zero;
        // A range of 1 to 4 averages 2.5 and weighs 3. Without a matching row the weight is 0,
        // which Draw leaves out.
        return (int)MathF.Ceiling((range.X + range.Y) / 2);
    }

    private static AssetDBEntryAsset Pick(Row[] rows)
    {
        // With weights 2 and 3 the lot is 0 to 4: 0 and 1 drop below zero at the first row, 2 to 4
        // at the second.
        var lot = Chance.Source.Next(rows.Sum(row => row.Weight));
        return rows.First(row => (lot -= row.Weight) < 0).Item;
    }

    /// <summary>Something that a horse can find from a level of friendship on.</summary>
    public readonly record struct Row(AssetDBEntryAsset Item, int Weight, int FriendshipLevel);
}
