/*
 * Tests accounts, files, friends, time and the lifetime of the server from outside, by the answers
 * it gives to requests. Most tests start a TestServer, log players in by name and compare answers,
 * often across a restart that must preserve them; ChangeDatabase edits the stored data while the
 * server is down. The tests of own servers start real processes on a shared folder through
 * StartOwn and reach them with OwnServer. Ask returns the text of an answer, or "refused: " and
 * the error code, and Owned sums up what a player has.
 */
using System.Diagnostics;
using System.Net;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Bramblemane.Protocol;
using Microsoft.Data.Sqlite;

namespace Bramblemane.Server.Tests;

public class AccountTests
{
    /// <summary>
    /// Follows one account through a gift, a restart and a second login. A fresh account owns
    /// 100/10/0, so 150/15/0 shows that the gift was credited once, although it was asked for
    /// twice.
    /// </summary>
    [Fact]
    public async Task A_device_finds_its_account_again_and_a_newer_login_ends_the_older()
    {
        await using var test = await TestServer.StartAsync();
        var first = await test.LogInAsync("Ada");
        Assert.True(first.Login.NewlyCreated);
        Assert.Contains("Welcome", await first.Ask("GateKeeper", new { version = "1.0" }));
        Assert.Contains("Welcome", await first.Ask("GateKeeper", new { version = "1.0" }));
        await first.Ask("UpdatePlayerData", new { Data = new { outfit_1 = "{}" }, DataVersion = 7 });
        // Version 6 arrives after version 7 and must be dropped without harm: after the restart
        // the value is still "{}" and the version 7.
        await first.Ask("UpdatePlayerData", new { Data = new { outfit_1 = "long on its way" }, DataVersion = 6 });

        await test.RestartAsync();
        var again = await test.LogInAsync("Ada");

        Assert.Equal((first.Login.PlayerId, false, "150/15/0"), (again.Login.PlayerId, again.Login.NewlyCreated, again.Owned));
        Assert.Equal((7u, "{}"), (again.Login.Payload.UserDataVersion, again.Login.Payload.UserData["outfit_1"].Value));
        // Data is sent only if its version is above the one the player already knows: 7 is newer
        // than 6, but not newer than 7.
        Assert.Contains("outfit_1", await again.Ask("GetPlayerData", new { IfChangedFromDataVersion = 6 }));
        Assert.DoesNotContain("outfit_1", await again.Ask("GetPlayerData", new { IfChangedFromDataVersion = 7 }));
        // The gate keeper goes on reporting the credited gift, even after a restart, until the
        // player confirms that it is stored. After that it has nothing more to say.
        Assert.Contains("\"is_credited\":true", await again.Ask("GateKeeper", new { version = "1.0" }));
        await again.Ask("GiftIsStored");
        Assert.Equal("{}", await again.Ask("GateKeeper", new { version = "1.0" }));
        // The new login makes the token held by "again" worthless, which the next request shows.
        await test.LogInAsync("Ada");
        Assert.Equal("refused: NotLoggedIn", await again.Ask("GetInventory"));
    }

    /// <summary>
    /// An upload takes three steps: ask for an address, send the text there, finalize. Until the
    /// last step readers get the former file.
    /// </summary>
    [Fact]
    public async Task A_file_stays_whole_while_a_new_one_is_on_its_way_and_belongs_to_its_player()
    {
        await using var test = await TestServer.StartAsync();
        var ada = await test.LogInAsync("Ada");
        async Task<string> Start() => (string?)JsonNode.Parse(await ada.Ask("InitiateFileUpload", new { FileName = "save" }))!["Address"] ?? "";
        Task Send(string address, string text) => ada.Http.PutAsync(address, new StringContent(text, Encoding.UTF8));

        await Send(await Start(), "one");
        await ada.Ask("FinalizeFileUpload", new { FileName = "save" });
        // Sent but not finalized, so this upload is still pending. A further one is refused, and
        // "one" is still what can be read.
        await Send(await Start(), "two");

        Assert.Equal("refused: FileOperationPending", await ada.Ask("InitiateFileUpload", new { FileName = "save" }));
        Assert.Equal("one", await ada.Http.GetStringAsync("/file/save"));
        await ada.Ask("AbortFileUpload", new { FileName = "save" });
        // After the abort nothing is left to finalize, and the finished file has not been touched.
        Assert.Equal("refused: NotFound", await ada.Ask("FinalizeFileUpload", new { FileName = "save" }));
        Assert.Equal("one", await ada.Http.GetStringAsync("/file/save"));
        // Bo asks for the same path as Ada but has no such file: the path is looked up for the
        // player who asks.
        Assert.Equal(HttpStatusCode.NotFound, (await (await test.LogInAsync("Bo")).Http.GetAsync("/file/save")).StatusCode);
    }

    [Fact]
    public async Task Friends_are_those_who_both_entered_the_others_code()
    {
        await using var test = await TestServer.StartAsync();
        var ada = await test.LogInAsync("Ada");
        var bo = await test.LogInAsync("Bo");
        async Task<string> Code(TestPlayer player) => (string)JsonNode.Parse(await player.Ask("CreateOrGetFriendPlayerId"))!["friendPlayerId"]!;
        async Task<string> Tags(TestPlayer player) => string.Join(' ', JsonSerializer
            .Deserialize<FriendEntry[]>(await player.Ask("GetFriends"))!.SelectMany(friend => friend.Tags));

        var (adas, bos) = (await Code(ada), await Code(bo));
        Assert.Equal(adas, await Code(ada));
        // One's own code is answered just like a code that nobody has.
        Assert.Equal("refused: PlayerNotFound", await ada.Ask("AddFriend", new { friendPlayerId = adas }));
        Assert.Equal("refused: PlayerNotFound", await ada.Ask("AddFriend", new { friendPlayerId = "00000000" }));

        await ada.Ask("AddFriend", new { friendPlayerId = bos });
        // The tag tells the part of the other one: Ada asked, so her list shows Bo as "Requestee"
        // and his shows her as "Requester".
        Assert.Equal(("Requestee", "Requester"), (await Tags(ada), await Tags(bo)));
        await bo.Ask("AddFriend", new { friendPlayerId = adas });
        Assert.Equal(("Complete", "Complete"), (await Tags(ada), await Tags(bo)));
        Assert.Equal("refused: InvalidRequest", await bo.Ask("AddFriend", new { friendPlayerId = adas }));

        // Cutting off the first character leaves no valid JSON in the state of either account. Bo
        // then has no friends to show until Ada has logged in as well; after that her code and the
        // completed friendship are back.
        await test.RestartAsync(() => ChangeDatabase(test, "UPDATE accounts SET state = substr(state, 2)"));
        bo = await test.LogInAsync("Bo");
        Assert.Equal("", await Tags(bo));
        ada = await test.LogInAsync("Ada");
        Assert.Equal((adas, "Complete", "Complete"), (await Code(ada), await Tags(ada), await Tags(bo)));
    }

    /// <summary>
    /// The cases cover wrong types, numbers beyond their range, broken JSON, halves of surrogate
    /// pairs, bytes that are not UTF-8, paths that lead upwards and a request that does not exist.
    /// </summary>
    [Theory]
    [InlineData("AddCurrency", """{"amount": "much"}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("AddCurrency", """{"amount": 99999999999}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("AddCurrency", "[1]", ServiceErrorCode.InvalidRequest)]
    [InlineData("AddCurrency", "{", ServiceErrorCode.InvalidRequest)]
    [InlineData("AddItems", """{"items": [{"Id": "x"}]}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("ServerTimeTicksLocal", """{"timeDiff": -9223372036854775808}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("UpdateDisplayName", """{"DisplayName": "1 2 <b>"}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("UpdateStatistics", """{"Statistics": [7]}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("StartPurchase", $$"""{"ItemId": "{{TestServer.Carrot}}", "Quantity": 26}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("GetContentAddress", """{"Path": "../world.yaml"}""", ServiceErrorCode.NotFound)]
    [InlineData("GetContentAddress", """{"Path": "a\u0000b"}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("WriteTitleEvent", """{"Name": "\ud800"}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("WriteTitleEvent", """{"Name": "a", "Tags": {"\ud800": null}}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("AddItems", """{"items": [null]}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("GetStore", """{"StoreId": "ÿ"}""", ServiceErrorCode.InvalidRequest)]
    [InlineData("DropTables", "{}", ServiceErrorCode.NotFound)]
    public async Task What_makes_no_sense_is_turned_away_at_the_door(string name, string body, ServiceErrorCode code)
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");

        // Latin-1 turns "ÿ" into the single byte 0xFF, which can never occur in UTF-8. With UTF-8
        // here that case would send valid text. The other bodies are plain ASCII and stay the same
        // either way.
        using var answer = await player.Http.PostAsync($"/call/{name}", new StringContent(body, Encoding.Latin1, "application/json"));

        Assert.Equal(HttpStatusCode.BadRequest, answer.StatusCode);
        Assert.Equal(code, JsonSerializer.Deserialize<ServiceError>(await answer.Content.ReadAsStringAsync())!.Code);
        // None of the refused requests may have changed what the player owns.
        Assert.Equal("100/10/0", (await test.LogInAsync("Ada")).Owned);
    }

    [Fact]
    public async Task A_foreign_host_is_turned_away_and_reports_cannot_fill_the_disk()
    {
        await using var test = await TestServer.StartAsync();
        var player = await test.LogInAsync("Ada");
        // Five tags of 20,000 characters make 100,000 for each event, and 300 events make 30
        // million. The server accepts them all, yet its database must stay below 8 million bytes.
        var tags = Enumerable.Range(0, 5).ToDictionary(number => $"tag {number}", _ => new string('x', 20_000));
        for (var sent = 0; sent < 300; sent++)
        {
            Assert.Equal("{}", await player.Ask("WriteTitleEvent", new { Name = "flood", Tags = tags }));
        }

        // Changes only the Host header; the request still goes to the same server, which must
        // answer 421.
        player.Http.DefaultRequestHeaders.Host = "rebound.example";
        Assert.Equal(HttpStatusCode.MisdirectedRequest, (await player.Http.GetAsync("/")).StatusCode);
        await test.RestartAsync();
        Assert.InRange(new FileInfo(Path.Combine(test.DataFolder, "accounts.db")).Length, 1, 8_000_000);
    }

    [Fact]
    public async Task A_server_for_friends_keeps_names_and_friends_and_nothing_else()
    {
        await using var test = await TestServer.StartAsync(isForFriends: true);
        var guest = await test.LogInAsync("Ada");
        var offered = new List<string>();
        // Goes through the request types by reflection, so a new one is tested without being named
        // here. Any answer but NotFound counts as offered, even a refusal for missing arguments.
        // What friends are meant to use must therefore be added to the sorted list below.
        foreach (var request in typeof(Request).GetNestedTypes().Where(type => type.IsSubclassOf(typeof(Request))))
        {
            offered.AddRange(await guest.Ask(request.Name) == "refused: NotFound" ? [] : [request.Name]);
        }

        Assert.Equal(["AddFriend", "CreateOrGetFriendPlayerId", "GetFriends", "GetRealtimeToken", "UpdateDisplayName"], offered.Order());
        Assert.Equal(HttpStatusCode.NotFound, (await guest.Http.GetAsync("/content/credits.txt")).StatusCode);
        // A code of absurd length is refused for its form, not looked up and reported as an
        // unknown player.
        Assert.Equal("refused: InvalidRequest", await guest.Ask("AddFriend", new { friendPlayerId = new string('1', 100_000) }));
        Assert.Equal(0, guest.Login.Payload.VirtualCurrencies.Values.Sum());
    }

    [Fact]
    public async Task A_full_account_costs_neither_the_disk_nor_the_others_more_for_each_question()
    {
        await using var test = await TestServer.StartAsync();
        var (full, other) = (await test.LogInAsync("Ada"), await test.LogInAsync("Bo"));
        for (var version = 1; version <= 2; version++)
        {
            // Each round stores 20 values of 300,000 characters, 6 million in all. The keys begin
            // with the version, so the second round adds to the first and the account holds 12
            // million. The version must rise, or the second round would be dropped as outdated.
            await full.Ask("UpdatePlayerData", new { Data = Enumerable.Range(0, 20).ToDictionary(number => $"{version} {number}", _ => new string('x', 300_000)), DataVersion = version });
        }

        async Task<double> MeasureCall(TestPlayer player)
        {
            var start = Stopwatch.GetTimestamp();
            await player.Ask("AddCurrency", new { amount = 1 });
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        // A busy machine delays any call, but hardly all of one player's: the quickest of each tells what a question costs.
        var (quickestOfFull, quickestOfOther) = (double.MaxValue, double.MaxValue);
        // The calls of both players alternate, so that a passing load on the machine strikes both
        // alike.
        for (var call = 0; call < 40; call++)
        {
            quickestOfFull = Math.Min(quickestOfFull, await MeasureCall(full));
            quickestOfOther = Math.Min(quickestOfOther, await MeasureCall(other));
        }

        Assert.InRange(quickestOfFull, 0, 10 * quickestOfOther);
        for (var number = 0; number < 6; number++)
        {
            // Each answer carries the whole 12 million characters. Six of them would make 72
            // million, so the upper bound on the database below fails if answers are stored along
            // with the account.
            Assert.InRange((await full.Ask("GetPlayerData", number: $"{number}")).Length, 12_000_000, int.MaxValue);
        }

        await test.RestartAsync();
        Assert.InRange(new FileInfo(Path.Combine(test.DataFolder, "accounts.db")).Length, 12_000_000, 20_000_000);
    }

    /// <summary>
    /// Each step restarts the server with the machine's clock set to a number of days from today,
    /// and expects the days that the server then reports.
    /// </summary>
    [Fact]
    public async Task Time_goes_on_between_starts_after_the_clock_was_once_ahead_or_behind()
    {
        await using var test = await TestServer.StartAsync();
        var today = test.UtcNow;
        async Task<double> DaysAtStart(int machineDays)
        {
            test.UtcNow = today.AddDays(machineDays);
            await test.RestartAsync();
            var ticks = await (await test.LogInAsync("Ada")).Ask("ServerTimeTicks");
            // Strips the quotes and the one character that stands before the ticks.
            return (new DateTime(long.Parse(ticks.Trim('"')[1..])) - today).TotalDays;
        }

        // Server time does not run backwards: at -9000 it stays at 0, and when the clock falls
        // from 365 to 2 it stays at 365. From 2 to 9 seven days pass, which gives 372. The way
        // back from -9000 to 1, however, counts as one day, not as 9001.
        foreach (var (machine, expected) in ((int, int)[])[(0, 0), (-9000, 0), (1, 1), (365, 365), (2, 365), (9, 372)])
        {
            Assert.Equal(expected, await DaysAtStart(machine));
        }
    }

    [Fact]
    public async Task An_older_database_is_brought_up_to_date_and_keeps_its_players()
    {
        await using var test = await TestServer.StartAsync();
        await (await test.LogInAsync("Ada")).Ask("AddCurrency", new { amount = 11 });

        // Turns the current database into one of version 1 by taking away later tables and columns
        // and writing values into the state as that version held them. The next start has to
        // upgrade it. A change to the schema may need a line here as well.
        await test.RestartAsync(() => ChangeDatabase(
            test,
            """
            DROP TABLE room_tokens;
            ALTER TABLE accounts DROP COLUMN checksum;
            ALTER TABLE clock DROP COLUMN lead;
            DROP TABLE records;
            UPDATE accounts SET state = json_set(state, '$.Data', json('{"iap_1": "an offer"}'), '$.WeeksOfPocketMoney', 2, '$.Balances.RM', 700);
            PRAGMA user_version = 1;
            """));

        var ada = await test.LogInAsync("Ada");
        // The 100 of a new account and the 11 added before the upgrade.
        Assert.Equal("111/10/0", ada.Owned);
        Assert.Equal("an offer", ada.Login.Payload.UserData["iap_1"].Value);
        Assert.Equal("700", await ada.Ask("GetPocketMoney"));
        Assert.NotEmpty(JsonSerializer.Deserialize<TokenReply>(await ada.Ask("GetRealtimeToken", new { ApplicationId = "rooms" }))!.Token);
    }

    /// <summary>
    /// The file is replaced by 9000 bytes of nonsense, by an empty file or by nothing at all.
    /// </summary>
    [Theory]
    [InlineData(9000)]
    [InlineData(0)]
    [InlineData(null)]
    public async Task For_a_damaged_or_lost_database_the_last_whole_copy_takes_over(int? bytesOfNonsense)
    {
        await using var test = await TestServer.StartAsync();
        await (await test.LogInAsync("Ada")).Ask("AddCurrency", new { amount = 11 });
        // An undisturbed restart comes before the damage, because the copy that takes over must
        // already hold the 11 added.
        await test.RestartAsync();

        await test.RestartAsync(async () =>
        {
            var file = Path.Combine(test.DataFolder, "accounts.db");
            File.Delete(file);
            if (bytesOfNonsense is { } bytes)
            {
                await File.WriteAllTextAsync(file, new string('x', bytes));
            }
        });

        Assert.Equal("111/10/0", (await test.LogInAsync("Ada")).Owned);
        // A bad file is set aside under another name, even an empty one. Where the file was
        // missing there is nothing to set aside.
        Assert.Equal(bytesOfNonsense is null ? 0 : 1, Directory.GetFiles(test.DataFolder, "*.damaged-*").Length);
    }

    /// <summary>
    /// Port 47315 is filled in only for plain HTTP without a written port. A written 80 is kept,
    /// though the URL does not show it, and HTTPS keeps its own default. The end of "[::80]"
    /// belongs to the address and is no port. What cannot be read, or has another scheme, gives
    /// null.
    /// </summary>
    [Theory]
    [InlineData("192.168.1.5", "http://192.168.1.5:47315/")]
    [InlineData("http://Host", "http://host:47315/")]
    [InlineData("HOST:5000/", "http://host:5000/")]
    [InlineData("http://host:80", "http://host/")]
    [InlineData("[::80]", "http://[::80]:47315/")]
    [InlineData("https://host", "https://host/")]
    [InlineData("host:port", null)]
    [InlineData("ftp://host", null)]
    public void A_server_for_friends_is_on_its_own_port_unless_another_is_written(string address, string? url) =>
        Assert.Equal(url, FriendsServer.Locate(address)?.AbsoluteUri);

    [Fact]
    public async Task Of_two_own_servers_one_gets_the_accounts_and_a_killed_one_is_replaced()
    {
        // Longer than the path of a socket may be.
        var folder = Directory.CreateTempSubdirectory(new string('a', 100)).FullName;
        // The callback does nothing, so that only the servers started below can answer.
        using var http = OwnServer.Reach(folder, "", () => { });
        for (var start = 0; start < 2; start++)
        {
            var servers = Enumerable.Range(0, 2).Select(_ => StartOwn(folder)).ToArray();
            // The inner await gives the task that ended first, the outer one awaits that task
            // itself. One of the two servers has to give way, or the test waits here.
            await await Task.WhenAny(servers.Select(server => server.WaitForExitAsync()));
            Assert.Equal(WireFormat.Greeting, await http.GetStringAsync("/"));
            var keeper = Assert.Single(servers, server => !server.HasExited);
            // A killed server cannot tidy up after itself. The second round shows that what it
            // leaves in the folder does not keep the next pair from starting.
            keeper.Kill();
            await keeper.WaitForExitAsync();
        }

        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task An_own_server_leaves_the_way_to_a_later_one_open_and_ends_for_another_build_when_nobody_else_plays()
    {
        var folder = Directory.CreateTempSubdirectory("bramblemane-server-").FullName;
        using var forgotten = StartOwn(folder, "--linger", "2");
        // Returns only when a server has answered, so the folder is deleted under one that is
        // already running.
        await Greet();
        Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
        using var old = StartOwn(folder, "--build", "old");
        await Greet();
        // The forgotten server ends after its two seconds without players. The greeting that
        // follows shows that it did not take the way to the later server with it, though both used
        // the same path.
        await forgotten.WaitForExitAsync();
        await Greet();

        Process? next = null;
        // The callback may be called more than once; only its first call starts a process.
        using var newer = OwnServer.Reach(folder, "new", () => next ??= StartOwn(folder, "--build", "new"));
        Task<HttpResponseMessage> LogIn() => newer.PostAsync("/login", null);
        using (var player = OwnServer.Reach(folder, "old", () => { }))
        {
            await player.GetStringAsync("/");
            // A login without a body is a bad request, which is enough to show that a server
            // answered. While a player of the old build is connected, the old server stays and no
            // new one is started.
            Assert.Equal(HttpStatusCode.BadRequest, (await LogIn()).StatusCode);
            Assert.Null(next);
        }

        for (var asked = 0; asked < 1000 && next is null; asked++)
        {
            // WhenAny waits for the login without throwing if it fails, as it may while the old
            // server is ending. The loop gives up after 1000 attempts.
            await Task.WhenAny(LogIn());
        }

        Assert.True(old.HasExited);
        Assert.Equal(HttpStatusCode.BadRequest, (await LogIn()).StatusCode);
        next!.Kill();
        await next.WaitForExitAsync();
        Directory.Delete(folder, recursive: true);

        async Task Greet()
        {
            using var player = OwnServer.Reach(folder, "", () => { });
            Assert.Equal(WireFormat.Greeting, await player.GetStringAsync("/"));
        }
    }

    [Fact]
    public async Task A_server_ends_when_its_last_player_is_gone()
    {
        var (folder, linger) = (Directory.CreateTempSubdirectory("bramblemane-server-").FullName, TimeSpan.FromSeconds(2));
        var begin = Environment.TickCount64;
        await using (var server = await GameServer.StartAsync(new ServerOptions { Port = 0, DataFolder = folder, Linger = linger }))
        {
            using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(server.Url) };
            // Visits about every 100 milliseconds for twice the linger time, so a server that
            // ended in spite of its visitors would be noticed.
            for (var lastSeen = begin; SecondsSince(begin) < 2 * linger.TotalSeconds;)
            {
                // Taken before the request, so that the gap measured after a failure is never
                // shorter than the real one.
                var now = Environment.TickCount64;
                try
                {
                    Assert.Equal(WireFormat.Greeting, await http.GetStringAsync("/"));
                }
                catch (HttpRequestException)
                {
                    // A busy machine may not let anybody come in time.
                    Assert.InRange(SecondsSince(lastSeen), linger.TotalSeconds, double.MaxValue);
                    break;
                }

                lastSeen = now;
                await Task.Delay(100);
            }

            // The visits have stopped, so the server must end by itself; after a minute the wait
            // throws.
            await server.Ended.WaitAsync(TimeSpan.FromMinutes(1));
        }

        Directory.Delete(folder, recursive: true);

        static double SecondsSince(long then) => (Environment.TickCount64 - then) / 1000.0;
    }

    private static async Task ChangeDatabase(TestServer test, string sql)
    {
        // Without pooling the file is closed on disposal. A pooled connection would keep it open
        // while the server starts again.
        await using var database = new SqliteConnection($"Data Source={Path.Combine(test.DataFolder, "accounts.db")};Pooling=False");
        await database.OpenAsync();
        await using var command = new SqliteCommand(sql, database);
        await command.ExecuteNonQueryAsync();
    }

    /// <summary>
    /// Runs the server's assembly in a process of its own, which a test can kill. The caller has to
    /// see to its end, by killing it or by letting it linger out.
    /// </summary>
    private static Process StartOwn(string folder, params string[] options) =>
        Process.Start("dotnet", [typeof(GameServer).Assembly.Location, "--own", "--data", folder, .. options]);
}
