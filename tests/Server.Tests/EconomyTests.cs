/*
 * Exercises buying, ordering, rewards, daily gifts, seasons, pocket money and limited offers by
 * sending requests to a running server and reading the balances back. A test starts a TestServer
 * of its own and logs in as Ada, who begins with 100 coins, 10 gems and no carrots. Where time
 * matters, it sets test.UtcNow by hand. Owned is a snapshot taken at login, so a balance is read
 * through a fresh login under the same name. Ask shows a rejected request as "refused: Code",
 * while Result shows a function's numeric error code.
 */
using System.Text.Json.Nodes;
using Bramblemane.Protocol;

namespace Bramblemane.Server.Tests;

public class EconomyTests
{
    /// <summary>
    /// The last column is what the player owns afterwards, so a refused case must still read
    /// 100/10/0. The bundle costs 10 gems and gives 200 coins, hence 300/0/0, and "market" sells it
    /// at its catalog price because that store sets none. The same store has carrots for 5 coins,
    /// but only from hooves level 2, which a new player has not reached.
    /// </summary>
    [Theory]
    [InlineData("carrot at its price", TestServer.Carrot, 8, "CC", null, "{}", "92/10/1")]
    [InlineData("a stale price", TestServer.Carrot, 7, "CC", null, "refused: WrongPrice", "100/10/0")]
    [InlineData("a bundle", "soft_purse", 10, "GC", null, "{}", "300/0/0")]
    [InlineData("a bundle in its store", "soft_purse", 10, "GC", "market", "{}", "300/0/0")]
    [InlineData("no price in that currency", TestServer.Carrot, 0, "GC", null, "refused: ItemNotFound", "100/10/0")]
    [InlineData("pocket money is for the desk alone", "adventure_pass_consumable", 499, "RM", null, "refused: ItemNotFound", "100/10/0")]
    [InlineData("an offer not yet open to the player", TestServer.Carrot, 5, "CC", "market", "refused: ItemNotFound", "100/10/0")]
    [InlineData("nothing the server knows", "crown", 0, "CC", null, "refused: ItemNotFound", "100/10/0")]
    public async Task Buying_takes_the_price_and_gives_the_thing_or_changes_nothing(
        string why, string item, int price, string currency, string? store, string reply, string left)
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");

        // Comparing pairs puts the case's description into the failure message; it has no part in
        // the result.
        Assert.Equal((why, reply), (why, await player.Ask("BuyItem", new { ItemId = item, Price = price, Currency = currency, StoreId = store })));
        Assert.Equal(left, (await test.LogInAsync("Ada")).Owned);
    }

    [Fact]
    public async Task An_order_costs_nothing_until_it_is_confirmed()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");

        async Task<string> Order(int quantity)
        {
            var reply = await player.Ask("StartPurchase", new { ItemId = TestServer.Carrot, Quantity = quantity });
            return (string?)JsonNode.Parse(reply)!["OrderId"] ?? reply;
        }

        // 13 carrots at 8 coins cost 104, more than the 100 at hand. The refusal comes at payment,
        // not at the start of the order, and an order that was never paid cannot be confirmed.
        var tooMany = await Order(13);
        Assert.Equal("refused: InsufficientFunds", await player.Ask("PayForPurchase", new { OrderId = tooMany, Currency = "CC" }));
        Assert.Equal("refused: ItemNotFound", await player.Ask("ConfirmPurchase", new { OrderId = tooMany }));

        var some = await Order(3);
        await player.Ask("PayForPurchase", new { OrderId = some, Currency = "CC" });
        // Paying has taken nothing yet. The new login also shows that an open order outlives the
        // session that started it: confirming through it takes 3 x 8 = 24 coins and leaves 76. The
        // order is then gone, so a second confirmation cannot charge again.
        Assert.Equal("100/10/0", (player = await test.LogInAsync("Ada")).Owned);
        await player.Ask("ConfirmPurchase", new { OrderId = some });
        Assert.Equal("refused: OrderNotFound", await player.Ask("ConfirmPurchase", new { OrderId = some }));
        Assert.Equal("76/10/3", (await test.LogInAsync("Ada")).Owned);
    }

    [Fact]
    public async Task A_request_sent_again_after_a_lost_reply_changes_nothing_more()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");
        test.Server.Faults.LoseNextReplies("AddCurrency");

        // The server applies the request and only the reply is lost, so the caller sees a failure
        // although the 50 coins were added. The restart then proves that the request number "one"
        // was saved along with them.
        await Assert.ThrowsAsync<HttpRequestException>(() => player.Ask("AddCurrency", new { amount = 50 }, "one"));
        await test.RestartAsync();
        player = await test.LogInAsync("Ada");

        Assert.Equal(["one"], player.Login.Payload.AppliedRequests);
        // Sent again under the same number, the request succeeds but adds nothing, which keeps the
        // coins at 150 instead of 200.
        Assert.Equal("{}", await player.Ask("AddCurrency", new { amount = 50 }, "one"));
        Assert.Equal("{}", await player.Ask("AddItems", new { items = new[] { new { Id = TestServer.Carrot, Count = 2 } } }, "two"));
        // A negative count takes items away, so 2 - 1 leaves one carrot. The unknown "moon" is
        // skipped without failing the rest of the request.
        Assert.Equal("{}", await player.Ask("AddItems", new { items = new[] { new { Id = TestServer.Carrot, Count = -1 }, new { Id = "moon", Count = 1 } } }, "three"));
        Assert.DoesNotContain("moon", await player.Ask("GetInventory"));
        Assert.Equal("150/10/1", (await test.LogInAsync("Ada")).Owned);
    }

    [Fact]
    public async Task A_reward_is_paid_once_for_each_time_it_was_earned()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");
        object Package(string id) => new { package = RewardPackageCode.Encode(id, player.Login.PlayerId, player.Login.EntityToken.EntityId) };
        // Names index 1 in the levelDatas of hooves, the entry worth 40 coins. It pays once, and
        // the second try gets 1401.
        const string Level = "hr_33333333-3333-3333-3333-333333333333_1";

        Assert.Equal("{}", (await player.Result("CollectRewardPackage", Package(Level)))!.ToJsonString());
        Assert.Equal(1401, (int)(await player.Result("CollectRewardPackage", Package(Level)))!);
        Assert.Equal(1402, (int)(await player.Result("CollectRewardPackage", Package("soft_purse")))!);
        Assert.Equal(1400, (int)(await player.Result("CollectRewardPackage", new { package = "bm9uc2Vuc2U=" }))!);

        // The third argument is the request number. The repeated "monday" counts as the same
        // request and pays nothing, while "tuesday" is a new finish of the same quest. Two
        // payments of 25 coins, 1 gem and 2 carrots, on top of the 40 coins for the level, make
        // 190/12/4.
        foreach (var finish in new[] { "monday", "monday", "tuesday" })
        {
            await player.Result("CollectRewardPackage", Package("qr_" + TestServer.Daily), finish);
        }

        Assert.Equal("190/12/4", (await test.LogInAsync("Ada")).Owned);
    }

    [Fact]
    public async Task The_daily_gift_opens_at_six_in_the_players_own_morning_whatever_the_clock_is_set_to()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");
        await player.Ask("ServerTimeTicksLocal", new { timeDiff = TimeSpan.FromHours(2).Ticks });

        var first = (await player.Result("CollectDailyCurrency"))!;
        // The clock stands at 09:00 UTC on 14 March, which is 11:00 for a player two hours ahead.
        // The next local six o'clock is 06:00 on the 15th, or 04:00 UTC. The checks below take one
        // second before it and the exact moment, which already counts as open.
        var opens = new DateTime(2026, 3, 15, 4, 0, 0, DateTimeKind.Utc);
        Assert.Equal((4, opens.Ticks), ((int)first["hard"]!, long.Parse((string)first["newtime"]!)));

        test.UtcNow = opens.AddSeconds(-1);
        Assert.Equal(1410, (int)(await player.Result("CollectDailyCurrency"))!);
        test.UtcNow = opens;
        Assert.Equal(4, (int)(await player.Result("CollectDailyCurrency"))!["hard"]!);

        // Even with the clock set back by years and a restart, the server must not report a time
        // earlier than one it has already reached. The reply is a quoted string with one leading
        // character before the ticks, hence the trimming.
        test.UtcNow = new DateTime(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        await test.RestartAsync();
        var time = await (await test.LogInAsync("Ada")).Ask("ServerTimeTicks");
        Assert.True(long.Parse(time.Trim('"')[1..]) >= opens.Ticks);
    }

    [Fact]
    public async Task Two_days_bring_three_daily_gifts_at_most_however_often_the_time_zone_changes()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");
        var gifts = 0;
        for (var hour = 0; hour < 48; hour++)
        {
            // Tries 14 time zones in every one of the 48 hours, so some local morning is nearly
            // always on offer. Without a limit that ignores the zone, the player could collect far
            // more than three gifts.
            for (var zone = -12; zone <= 14; zone += 2)
            {
                await player.Ask("ServerTimeTicksLocal", new { timeDiff = TimeSpan.FromHours(zone).Ticks });
                // A gift arrives as an object and a refusal as a bare number, so the type alone
                // tells them apart.
                gifts += await player.Result("CollectDailyCurrency") is JsonObject ? 1 : 0;
            }

            test.UtcNow = test.UtcNow.AddHours(1);
        }

        Assert.Equal(3, gifts);
    }

    [Fact]
    public async Task A_dye_gives_another_colour_of_hair_that_the_player_has_and_nothing_else()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");
        Task<string> Dye(string item) => player.Ask("BuyItem", new { ItemId = "hd_common", Price = 20, Currency = "CC", DyedHair = item });

        // Both buns carry the tag HairStyleBun, and a dye only turns hair into another colour of a
        // style the player owns. Black is therefore refused until the red bun is bought. The coins
        // go 100 - 30 - 20 = 50, as the refused dyes cost nothing.
        Assert.Equal("refused: ItemNotFound", await Dye(TestServer.BlackBun));
        await player.Ask("BuyItem", new { ItemId = TestServer.RedBun, Price = 30, Currency = "CC" });
        Assert.Equal(("{}", "refused: ItemNotFound"), (await Dye(TestServer.BlackBun), await Dye(TestServer.Carrot)));
        Assert.Equal("50/10/0", (await test.LogInAsync("Ada")).Owned);
    }

    [Fact]
    public async Task A_season_pays_its_rewards_and_can_be_finished_for_gems_when_it_is_over()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");
        var passes = JsonNode.Parse(player.Login.Payload.TitleData["adventure_pass"])!.AsArray();
        var now = test.UtcNow.Ticks;
        var season = (string)passes.Single(pass => (long)pass!["StartDateTicks"]! <= now && (long)pass["EndDateTicks"]! >= now)!["Id"]!;

        Assert.Equal(1700, (int)(await player.Result("CollectAdventurePassReward", new { passId = season, rewardId = 0, free = false }))!);
        // BuyProduct carries no season, so the season is named in this call, which has to come
        // before the purchase.
        await player.Result("CanBuyAdventurePass", new { passId = season });
        Assert.Equal("{}", await player.Ask("BuyProduct", new { ProductId = "adventure_pass_consumable" }, "desk"));
        await player.Result("CollectAdventurePassReward", new { passId = season, rewardId = 0, free = false });
        Assert.Equal(1700, (int)(await player.Result("CollectAdventurePassReward", new { passId = season, rewardId = 0, free = false }))!);
        // The pass gives 20 gems and its first premium reward 3, so 10 becomes 33. The repeated
        // claim adds nothing.
        Assert.Equal("100/33/0", (player = await test.LogInAsync("Ada")).Owned);

        // By now the season has ended. Finishing it costs 5 gems, 33 to 28, and hands out what was
        // still unclaimed: 30 coins and 2 carrots from the free track and 9 coins from the premium
        // one, giving 139/28/2. In Claimed, a "p" before the index marks a premium reward.
        test.UtcNow = test.UtcNow.AddDays(28);
        var user = (await player.Result("PurchaseAdventurePassLevels", new { passId = season, expectedPrice = 5 }))!["user"]!;
        Assert.Equal(["0", "1", "p0", "p1"], user["Claimed"]!.AsObject().Select(claim => claim.Key).Order(StringComparer.Ordinal));
        Assert.Equal("139/28/2", (await test.LogInAsync("Ada")).Owned);
    }

    /// <summary>
    /// The seasons change at midnight on 25 March by the player's clock. One hour before midnight
    /// UTC it is already 07:00 on the 25th at zone 8, so season 16 runs; one hour after, it is
    /// still 17:00 on the 24th at zone -8, so season 15 does.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, "15")]
    [InlineData(-1, 8, "16")]
    [InlineData(1, 0, "16")]
    [InlineData(1, -8, "15")]
    public async Task A_new_season_begins_at_the_players_own_midnight(int hoursAfterMidnight, int zone, string season)
    {
        await using var test = await TestServer.StartAsync();
        await (await test.LogInAsync("Ada")).Ask("ServerTimeTicksLocal", new { timeDiff = TimeSpan.FromHours(zone).Ticks });
        test.UtcNow = new DateTime(2026, 3, 25, 0, 0, 0, DateTimeKind.Utc).AddHours(hoursAfterMidnight);
        Assert.Equal(season, (await test.LogInAsync("Ada")).Login.Payload.TitleData["season"]);
    }

    [Fact]
    public async Task Only_the_season_that_is_played_pays_and_there_is_no_way_back_to_an_earlier_one()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");
        async Task<bool> Pays(string name, object request) => await player.Result(name, request) is JsonObject;
        Task<bool> Claim(string passId) => Pays("CollectAdventurePassReward", new { passId, rewardId = 0, free = true });
        Task<bool> BuyOut(string passId) => Pays("PurchaseAdventurePassLevels", new { passId, expectedPrice = 10 });

        Assert.Equal((false, false, false, false, true),
            (await Claim("s14"), await Claim("s16"), await BuyOut("s14"), await BuyOut("s16"), await Claim("s15")));
        test.UtcNow = test.UtcNow.AddDays(28);
        // The tuple is evaluated from left to right, so s16 is claimed first, and from then on s15
        // neither pays nor can be bought out. The two successful claims give 30 coins each, hence
        // 160.
        Assert.Equal((true, false, false), (await Claim("s16"), await Claim("s15"), await BuyOut("s15")));
        Assert.Equal("160/10/0", (await test.LogInAsync("Ada")).Owned);
    }

    [Fact]
    public async Task The_desk_takes_pocket_money_which_comes_weekly_and_is_saved_up_to_a_limit()
    {
        await using var test = await TestServer.StartAsync();
        var left = new List<string>();
        // Pairs of days to wait and purchases to try, at 499 out of a weekly 500. One purchase
        // leaves 1; 6.9 days bring nothing, and the next 0.1 completes the week: 501 - 499 = 2.
        // Seventy days would bring 5000, but savings stop at 2000, enough for four purchases with
        // 4 left. One more week makes 504.
        foreach (var (days, purchases) in new[] { (0, 2), (6.9, 1), (0.1, 1), (70, 5), (7, 0) })
        {
            test.UtcNow = test.UtcNow.AddDays(days);
            var player = await test.LogInAsync("Ada");
            for (var count = 0; count < purchases; count++)
            {
                left.Add(await player.Ask("BuyProduct", new { ProductId = "hard_bag" }));
            }

            left.Add(await player.Ask("GetPocketMoney"));
        }

        const string Refused = "refused: InsufficientFunds";
        Assert.Equal(["{}", Refused, "1", Refused, "1", "{}", "2", "{}", "{}", "{}", "{}", Refused, "4", "504"], left);
        Assert.Equal("100/130/0", (await test.LogInAsync("Ada")).Owned);
    }

    [Fact]
    public async Task An_offer_is_sold_once_within_its_dates_and_from_its_level()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");
        async Task<bool> Buy(string id) => await player.Ask("BuyProduct", new { ProductId = id }) == "{}";

        // "starter" sells once, "later" has not been unlocked, "over" stopped long ago, and "high"
        // needs level 4 in hooves, which the statistics update below provides.
        Assert.Equal((true, false, false, false, false),
            (await Buy("starter"), await Buy("starter"), await Buy("later"), await Buy("over"), await Buy("high")));
        await player.Ask("UpdateStatistics", new { Statistics = new[] { new { Name = "hooves", Value = 4 } } });
        Assert.True(await Buy("high"));
    }

    [Theory]
    [InlineData(1, "{}")]
    [InlineData(3, "refused: ItemNotFound")]
    public async Task A_timed_offer_runs_from_its_first_showing(int daysLater, string reply)
    {
        await using var test = await TestServer.StartAsync();
        // The store is shown twice, and only the first showing starts the offer's one-day time
        // frame. After exactly one day it can still be bought. After three it is refused, although
        // the second showing has only just happened.
        foreach (var days in new[] { 10, daysLater })
        {
            test.UtcNow = test.UtcNow.AddDays(days);
            await (await test.LogInAsync("Ada")).Ask("GetStore", new { StoreId = "stall" });
        }

        Assert.Equal(reply, await (await test.LogInAsync("Ada")).Ask("BuyProduct", new { ProductId = "brief" }));
    }

    [Fact]
    public async Task Of_too_many_open_orders_the_oldest_are_forgotten()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");
        var orders = new List<string>();
        // All seven orders are opened before any is paid. Five stay open, so the two oldest, at
        // indexes 0 and 1, are no longer found.
        while (orders.Count < 7)
        {
            orders.Add((string)JsonNode.Parse(await player.Ask("StartPurchase", new { ItemId = TestServer.Carrot, Quantity = 2 }))!["OrderId"]!);
        }

        foreach (var (index, order) in orders.Index())
        {
            Assert.Equal(index < 2 ? "refused: OrderNotFound" : "{}", await player.Ask("PayForPurchase", new { OrderId = order, Currency = "CC" }));
        }
    }
}
