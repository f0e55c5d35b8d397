/*
 * Checks the client's calls to the backend against a server that can be told to fail: login,
 * purchases, downloads, gifts, friends and bundles. Answers come through callbacks, mostly while
 * the run plays, so a test either waits with player.Ask or collects answers and calls player.Play.
 * Server.Faults loses or replaces replies or takes the server offline, and its Calls show what was
 * asked. Where a second run opens the same folder, it shows what lasted. The last two tests need
 * no run, as they give replies straight to static methods of BackendManager.
 */
using System.Text.Json;
using Bramblemane.Protocol;

namespace Bramblemane.Game.Tests;

public class BackendManagerTests : PlayerTests
{
    [Fact]
    public void Everybody_who_asks_for_the_login_is_answered_once_and_later()
    {
        using var player = new PlayerRun(NewFolder(), load: false);
        Assert.False(player.Backend.HasDataKeySet("boost", checkTitleData: true));
        var answers = new List<string>();
        player.Backend.RequestToken(success => answers.Add($"first {success}"));
        player.Backend.RequestToken(success => answers.Add($"second {success}"));
        // Nobody is answered inside the call itself, and the second request must not push out the
        // first callback.
        Assert.Empty(answers);

        player.Play(1);

        Assert.Equal(["first True", "second True"], answers);
        // "boost" is found in the title data but not in the user's read-only data, so the flags
        // decide where to look. Before the login the same question was answered with false.
        Assert.Equal((true, true, false), (
            player.Backend.IsNewlyCreated,
            player.Backend.HasDataKeySet("boost", checkTitleData: true),
            player.Backend.HasDataKeySet("boost", checkUserReadOnlyData: true)));
        Assert.True(player.Ask<bool>(answer => player.Backend.AskGateKeeper(success => answer(success))));
        Assert.Equal((50, 5), (player.Backend.Gift!.SoftCurrency, player.Backend.Gift.HardCurrency));
    }

    [Fact]
    public void A_purchase_whose_answer_was_lost_is_paid_once_however_often_it_is_pressed()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            string Buy() => player.Ask<string>(answer => player.Backend.BuyItem("soft_purse", 10, "GC", error => answer(error)));
            // Three replies are lost, yet the second press already goes through, so a press must
            // send more than once by itself. The purse costs all 10 gems and brings 200 coins;
            // delivered twice, it would leave 500.
            player.Server.Faults.LoseNextReplies("BuyItem", 3);

            Assert.StartsWith("Connection Error", Buy(), StringComparison.Ordinal);
            Assert.Equal("", Buy());
            Assert.Equal("You do not have enough for this.", Buy());
        }

        using var next = new PlayerRun(folder);
        Assert.Equal(("300/300", 0), (next.Coins, next.User.Currency.Hard));
    }

    [Fact]
    public void Coins_can_be_spent_the_moment_they_are_earned()
    {
        var folder = NewFolder();
        using (var player = new PlayerRun(folder))
        {
            string Buy(uint amount) => player.Ask<string>(answer => player.Backend.BuyItems("hd_super_rare", 90 * (int)amount, amount, "CC", error => answer(error)));
            // The 100 from the start and these 40 make 140, too little for two at 90. The reward
            // collected next must count as well, though no play lies between earning and buying.
            player.User.Currency.AddSoft(40);
            player.User.RewardPackage.Collect("82827415-7f08-5fd9-af63-75b7761fc95e", 1);

            Assert.Equal("", Buy(2));
            Assert.Equal("Amount can not be higher than 25", Buy(26));
            player.User.Currency.UpdateSoft(0);
        }

        using var next = new PlayerRun(folder);
        Assert.Equal("0/0", next.Coins);
    }

    [Fact]
    public void Without_a_connection_play_goes_on_and_catches_up_later()
    {
        using var player = new PlayerRun(NewFolder());
        var changes = new List<bool>();
        void Note(Connection.ConnectionChangedEvent raised) => changes.Add(raised.IsConnected);
        EventManager<Connection.ConnectionChangedEvent>.Subscribe(Note);
        player.Server.Faults.IsOffline = true;

        player.User.Currency.AddSoft(5);
        player.Save();
        Assert.StartsWith("Connection Error", player.Ask<string>(answer => player.Backend.BuyItem("soft_purse", 10, "GC", error => answer(error))), StringComparison.Ordinal);
        Assert.False(player.Ask<bool>(answer => Core.Get<CDNManager>()!.LoadText("faq.txt", (success, _) => answer(success))));
        player.Play(31);

        player.Server.Faults.IsOffline = false;
        player.Play(61);
        // The event comes with a change, not with a failure: a purchase and a download both failed
        // while offline, yet there is a single false.
        Assert.Equal([false, true], changes);
        Assert.True(player.Ask<bool>(answer => Core.Get<CDNManager>()!.LoadText("faq.txt", (success, _) => answer(success))));
        EventManager<Connection.ConnectionChangedEvent>.Unsubscribe(Note);
        Assert.True(player.Storage.IsSaved);
    }

    [Fact]
    public void A_file_is_downloaded_once_for_all_who_ask_until_memory_runs_low()
    {
        using var player = new PlayerRun(NewFolder());
        var downloads = Core.Get<CDNManager>()!;
        var texts = new List<string?>();
        void Load() => downloads.LoadText("credits.txt", (_, text) => texts.Add(text));
        // Counts from the start of the run. It plays a moment first, which also lets waiting loads
        // be answered.
        int Downloads() => player.Play(0.1f).Server.Faults.Calls.Count(call => call.StartsWith("GetContentAddress", StringComparison.Ordinal));

        Load();
        Load();
        // The tuple is built from left to right, so the texts are counted before Downloads()
        // plays.
        Assert.Equal((0, 1), (texts.Count, Downloads()));
        // Nothing plays before the next count, so this load must be answered inside the call, from
        // the text already kept.
        Load();
        Assert.Equal(3, texts.Count);
        Assert.NotNull(Assert.Single(texts.Distinct()));

        downloads.OnLowMemory();
        Load();
        Assert.Equal(2, Downloads());
    }

    [Fact]
    public void The_daily_gift_shows_at_once_and_comes_once_for_a_double_click()
    {
        using var player = new PlayerRun(NewFolder());
        (int Hard, long Next, int Error) Collect() => player.Ask<(int, long, int)>(answer =>
            player.Backend.CollectDailyCurrency(false, (_, hard, next, error) => answer((hard, next, error.ErrorCode))));

        (int Hard, long Next) first = default;
        player.Backend.CollectDailyCurrency(false, (_, hard, next, _) => first = (hard, next));

        // The first request is still under way when this one is sent. This one gets error 1410 and
        // no gems, so 10 from the start and 4 from the first make 14.
        Assert.Equal((0, 0L, 1410), Collect());
        Assert.Equal((4, new DateTime(2026, 3, 15, 6, 0, 0).Ticks), first);
        Assert.Equal(14, player.User.Currency.Hard);
    }

    [Fact]
    public void News_friends_and_reports_are_answered()
    {
        using var player = new PlayerRun(NewFolder());
        Assert.Equal(2, player.Ask<int>(answer => player.Backend.GetNews((_, news) => answer(news!.Count), maxNewsItems: 2)));
        var code = player.Ask<string?>(answer => player.Backend.GetInviteCode((_, code) => answer(code)));
        Assert.All(code!, digit => Assert.True(char.IsAsciiDigit(digit)));
        // This reply holds no code, so the code compared below must come from what the client
        // already has.
        player.Server.Faults.AnswerNext("CreateOrGetFriendPlayerId", "[]");
        Assert.Equal(code, player.Ask<string?>(answer => player.Backend.GetInviteCode((_, again) => answer(again))));
        Assert.False(player.Ask<bool>(answer => player.Backend.AddFriend(code!, success => answer(success))));
        Assert.Equal(0, player.Ask<int>(answer => player.Backend.GetFriends((_, friends) => answer(friends!.Count))));
        Assert.True(player.Ask<bool>(answer => player.Backend.CreateReportTicket(success => answer(success), "a@b.de", "From Game", "The kettle sticks.", "game")));
    }

    [Fact]
    public void What_was_bought_is_there_at_once_and_every_animal_once()
    {
        using var player = new PlayerRun(NewFolder());
        string Id(string name) => Assets.Get<AssetDBEntryAsset>(name).Id;
        // Must take effect during the call, as nothing plays before the checks. "GC" goes to Hard,
        // "CC" to Soft and "E2" to Event, on top of the 10 and 100 from the start. The cat listed
        // twice counts as two items but one companion.
        player.Backend.GiveBundleContentToUser(new CatalogBundle
        {
            BundledVirtualCurrencies = new Dictionary<string, uint> { ["GC"] = 50, ["CC"] = 100, ["E2"] = 3 },
            BundledItems = [Id("Carrot"), Id("Mill cat"), Id("Fair Palomino"), Id("Carrot"), Id("Mill cat")],
        });

        var user = player.User;
        Assert.Equal((60, 200, 3), (user.Currency.Hard, user.Currency.Soft, user.Currency.Event));
        Assert.Equal((2, 2), (user.Items.NumberOfItem(Id("Carrot")), user.Items.NumberOfItem(Id("Mill cat"))));
        var (cat, horse) = (Assert.Single(user.Companions.Befriended), user.Horses.Latest!);
        Assert.Equal((AnimalSourceType.Bought, AnimalSourceType.Bought, Id("Fair Palomino")), (cat.Source, horse.Source, horse.AssetId));
        Assert.DoesNotContain("", new[] { cat.Name, horse.Name });
    }

    /// <summary>
    /// The second code is 2^32 + 1401 and must come out as 1401, its low 32 bits. A result is JSON
    /// text inside a JSON string, so it has to be parsed a second time. A reply with neither, even
    /// a bare 7, is no error and has no data.
    /// </summary>
    [Theory]
    [InlineData("""{"error_code": 1401, "error_message": "Gone"}""", true, 1401, "Gone", null)]
    [InlineData("""{"error_code": 4294968697}""", true, 1401, "", null)]
    [InlineData("""{"result": "{\"hard\": 5}"}""", false, 0, null, 5)]
    [InlineData("{}", false, 0, null, null)]
    [InlineData("7", false, 0, null, null)]
    public void A_functions_reply_holds_an_error_or_a_result(string reply, bool isError, int code, string? message, int? hard)
    {
        using var parsed = JsonDocument.Parse(reply);

        Assert.Equal(isError, BackendManager.GetFunctionErrorOrData<Dictionary<string, int>>(parsed.RootElement, out var readCode, out var readMessage, out var data));
        Assert.Equal((code, message, hard), (readCode, readMessage, data?["hard"]));
    }

    /// <summary>
    /// "tomorrow" begins with the right letter but has no number after it. A failed read leaves the
    /// time at 0 ticks.
    /// </summary>
    [Theory]
    [InlineData("t638000000000000000", 638000000000000000)]
    [InlineData("t", null)]
    [InlineData("", null)]
    [InlineData(null, null)]
    [InlineData("tomorrow", null)]
    public void The_servers_time_is_a_letter_and_ticks(string? reply, long? ticks)
    {
        Assert.Equal(ticks is not null, BackendManager.TryReadTime(reply, out var time));
        Assert.Equal(ticks ?? 0, time.Ticks);
    }
}
