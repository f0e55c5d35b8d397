/*
 * Pins rules that content types work out from their own fields: repeating periods, friendship
 * levels, tag look-ups and the choice of a spawn row. Only the tag test starts a game, because it
 * reads real assets; the others build their objects directly.
 */
using System.Globalization;

namespace Bramblemane.Game.Tests;

public class ContentRuleTests
{
    /// <summary>
    /// The end is exclusive: 21 January 23:59 still belongs to the first period, while 22 January
    /// gives the next, 56 days after 15 January, which is 12 March. Between periods the coming one
    /// is returned. The 2035 row lies 65 rounds on, 3640 days after the first day.
    /// </summary>
    [Theory]
    [InlineData("2024-12-25", "2025-01-15", "2025-01-22")]
    [InlineData("2025-01-15", "2025-01-15", "2025-01-22")]
    [InlineData("2025-01-21 23:59", "2025-01-15", "2025-01-22")]
    [InlineData("2025-01-22", "2025-03-12", "2025-03-19")]
    [InlineData("2035-01-01", "2035-01-03", "2035-01-10")]
    public void Happenings_come_back_at_dates_that_follow_from_the_date_alone(string now, string start, string end)
    {
        var period = new RepeatingPeriod { FirstDay = Date("2025-01-15"), EveryDays = 56, Days = 7 };

        Assert.Equal((Date(start), Date(end)), period.At(Date(now)));
    }

    /// <summary>
    /// Each level's points are what it takes to leave it, and they add up: 10 leads to index 1, and
    /// 10 + 20 = 30 to index 2. The last level's 30 leads nowhere, so 1000 stays at 2, and negative
    /// points count as level 0.
    /// </summary>
    [Theory]
    [InlineData(-5, 0)]
    [InlineData(9, 0)]
    [InlineData(10, 1)]
    [InlineData(29, 1)]
    [InlineData(30, 2)]
    [InlineData(1000, 2)]
    public void Friendship_grows_level_by_level_and_stays_at_the_last(int points, int level)
    {
        var table = new NPCFriendLevelAsset
        {
            Levels = [.. new[] { 10, 20, 30 }.Select(needed => new NPCFriendLevelAsset.Level { FriendshipPoints = needed })],
        };

        Assert.Equal(level, table.GetLevelIndexByPoints(points));
        // Both results are totals from zero: 10 to reach the middle level and 30, not 20, to reach
        // the one after it.
        Assert.Equal((10, 30), (table.GetPointsToLevel(table.Levels[1]), table.GetPointsToNextLevel(table.Levels[1])));
    }

    [Fact]
    public void Items_are_found_by_wider_tags_and_components()
    {
        using var run = GameRun.OfGame().Step(2);
        var (hat, clothes) = (Assets.Get<Tag>("Hat"), Assets.Get<Tag>("Clothes"));
        var straw = Assets.Get<AssetDBEntryAsset>("Straw hat");

        Assert.Equal((true, false, hat), (straw.HasTag(clothes), straw.HasTag(clothes, searchParentTag: false), straw.GetChildTagOf(clothes)));
        // For an empty list, "all of them" holds and "any of them" does not.
        Assert.Equal((true, false), (straw.HasTags([]), straw.HasEitherTag([])));
        Assert.Equal((hat, 60), (straw.GetComponent<AssetDBCustomizationComponent>()!.SlotCategory, straw.GetComponent<AssetDBShoppingComponent>()!.PriceSoftCurrency));
        Assert.Equal("March 5", Assets.Get<MonthLocalizationKeyMap>("Months").GetMonthAndDateStringByTicks(Date("2023-03-05").Ticks));
    }

    [Fact]
    public void Of_spawn_rows_with_the_lowest_level_the_last_counts()
    {
        var spawn = new AssetDBSpawnComponent();
        Assert.Equal(-1, spawn.EarliestSpawnLevel);

        spawn.SpawnPerHarmonyLevels = [new() { HarmonyLevel = 2 }, new() { HarmonyLevel = 2 }, new() { HarmonyLevel = 5 }];
        // Compared by identity, since the first two rows have the same level and only the object
        // tells them apart.
        Assert.Same(spawn.SpawnPerHarmonyLevels[1], spawn.EarliestSpawnPerHarmony);
    }

    /// <summary>
    /// The invariant culture keeps the dates independent of the machine's language settings.
    /// </summary>
    private static DateTime Date(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture);
}
