/*
 * Checks how the server's catalog changes the prices and rewards that content gives. Two tests
 * build catalog records with PricedAs and Bundle, pass them to FollowCatalog on managers made by
 * hand, and read the result from the assets themselves, which are changed in place. The last test
 * lets the managers of a PlayerRun load the catalog from the server and compares the prices before
 * and after. Records and content meet by guid, so the constants must repeat those in the YAML.
 */
using Bramblemane.Protocol;

namespace Bramblemane.Game.Tests;

public class CatalogTests : PlayerTests
{
    private const string Apple = "00000000-0000-0000-0000-000000000001";
    private const string Quest = "00000000-0000-0000-0000-000000000002";
    private const string Track = "00000000-0000-0000-0000-000000000003";

    [Fact]
    public void Items_cost_what_the_catalog_says_and_exist_from_their_release_on()
    {
        using var run = GameRun.OfEmptyScene();
        // The _item entry only lends its fields through "extends" and does not turn up among the
        // manager's assets.
        SmallContent.Use("""
            Fruit: {is: Tag}
            _item: {is: AssetDBEntryAsset, localizedName: APP_OK, localizedDescription: APP_OK, tags: [Fruit], category: Fruit}
            apple: {extends: _item, guid: 00000000-0000-0000-0000-000000000001, components: [{is: AssetDBShoppingComponent, priceSoftCurrency: 10, priceHardCurrency: 5, priceEventCurrency: 2}]}
            pear: {extends: _item, guid: 00000000-0000-0000-0000-000000000004, releaseDate: 2030-01-01}
            plum: {extends: _item, guid: 00000000-0000-0000-0000-000000000005, releaseDate: 2030-01-02}
            """);
        var manager = new AssetDBManager { Container = new AssetDBAsset() };
        var price = Assets.Get<AssetDBEntryAsset>("apple").GetComponent<AssetDBShoppingComponent>()!;

        // The item class is written differently here, so the record's price of 1 is ignored and
        // 10, 5 and 2 stay. The date decides the list: pear is released on that very day and is
        // in, plum comes a day later and is out.
        manager.FollowCatalog([PricedAs("asset DB item", 1)], new DateTime(2030, 1, 1));
        Assert.Equal((10, 5, 2), (price.PriceSoftCurrency, price.PriceHardCurrency, price.PriceEventCurrency));
        Assert.Equal(["apple", "pear"], manager.Assets.Select(item => item.Name));

        // A record of the right class replaces all three prices at once. It names only soft
        // currency, so 5 and 2 fall to 0 and do not keep their content values.
        manager.FollowCatalog([PricedAs("AssetDB Item", 50)], new DateTime(2030, 1, 1));
        Assert.Equal((50, 0, 0), (price.PriceSoftCurrency, price.PriceHardCurrency, price.PriceEventCurrency));
    }

    /// <summary>
    /// Without a record, money and items are both emptied. With one, the items come from content
    /// but the money comes from the bundle alone: the quest's 50 soft becomes 0 and hard becomes
    /// 10. Harmony points stay 7 either way.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 0, 0)]
    [InlineData(true, 0, 10, 1)]
    public void A_reward_holds_the_catalogs_money_and_is_nothing_without_a_record(bool isListed, int soft, int hard, int items)
    {
        using var run = GameRun.OfEmptyScene();
        SmallContent.Use("""
            Fruit: {is: Tag}
            apple: {is: AssetDBEntryAsset, guid: 00000000-0000-0000-0000-000000000001, localizedName: APP_OK, localizedDescription: APP_OK, tags: [Fruit], category: Fruit}
            quest: {is: Quest2Asset, guid: 00000000-0000-0000-0000-000000000002, type: SideQuest, title: APP_OK, rewards: {sc: 50, harmonyPoints: 7, items: [{item: apple}]}}
            track: {is: Harmony, guid: 00000000-0000-0000-0000-000000000003, levelDatas: [{}, {softCurrencyReward: 5, itemRewards: [{item: apple}]}]}
            """);
        var manager = new DatabaseManager { Quests = new Quest2DBAsset(), Harmonies = new HarmonyDBAsset() };

        // A quest's record is named by "qr_" and its guid, a harmony level's by "hr_", the guid
        // and the level's index in levelDatas, so "_1" is the second level.
        manager.FollowCatalog(isListed ? [Bundle($"qr_{Quest}"), Bundle($"hr_{Track}_1")] : []);

        var reward = Assets.Get<Quest2Asset>("quest").Rewards;
        var level = Assets.Get<Harmony>("track").LevelDatas[1];
        Assert.Equal((soft, hard, items, 7), (reward.SoftCurrency, reward.HardCurrency, reward.Items.Length, reward.HarmonyPoints));
        Assert.Equal((soft, hard, items), (level.SoftCurrencyReward, level.HardCurrencyReward, level.ItemRewards.Length));
    }

    [Fact]
    public void The_server_sells_at_the_prices_that_content_says()
    {
        using var player = new PlayerRun(NewFolder());
        var items = Core.Get<AssetDBManager>()!;
        string PriceList() => string.Join('\n', items.GetManyByFilter<AssetDBShoppingComponent>((item, price) => item.ReleaseDate == default)
            .Select(item => (item.Name, Price: item.GetComponent<AssetDBShoppingComponent>()!))
            .Select(item => $"{item.Name} {item.Price.PriceSoftCurrency} {item.Price.PriceHardCurrency} {item.Price.PriceEventCurrency}"));
        // Kept as text before loading, because loading changes the price components in place and a
        // later reading would compare them with themselves. Items with a release date are left out
        // of the list.
        var written = PriceList();

        Assert.True(player.Ask<bool>(items.LoadBackendCatalogData));
        Assert.True(player.Ask<bool>(Core.Get<DatabaseManager>()!.LoadBackendCatalogData));

        Assert.Equal(written, PriceList());
        Assert.Null(items.Assets.FirstOrDefault(item => item.Name == "Paper crown"));
        // A reward without a record is emptied, so items here and 150 soft currency below show
        // that the server's catalog lists both.
        Assert.NotEmpty(Assets.Get<Harmony>("Hooves").LevelDatas[^1].ItemRewards);
        Assert.Equal(150, Assets.Get<Quest2Asset>("Pedlar's Map").Rewards.SoftCurrency);
    }

    private static CatalogItem PricedAs(string itemClass, uint soft) => new()
    {
        ItemId = Apple,
        ItemClass = itemClass,
        VirtualCurrencyPrices = new Dictionary<string, uint> { [CurrencyCodes.Soft] = soft },
    };

    /// <summary>
    /// Holds hard currency only, so that a soft amount left over from content would show.
    /// </summary>
    private static CatalogItem Bundle(string id) => new()
    {
        ItemId = id,
        Bundle = new CatalogBundle { BundledVirtualCurrencies = new Dictionary<string, uint> { [CurrencyCodes.Hard] = 10 } },
    };
}
