/*
 * Runs a real GameServer inside the test process and gives tests a client to talk to it.
 * StartAsync writes a small world into a temporary folder and starts the server on it, LogInAsync
 * returns a TestPlayer bound to the server running at that moment, and DisposeAsync removes
 * everything. RestartAsync replaces the server but keeps the folder and the clock, so saved data
 * survives while earlier players still point at the old address and must log in again.
 */
using System.Net.Http.Json;
using System.Text.Json;
using System.Text.Json.Nodes;
using Bramblemane.Protocol;

namespace Bramblemane.Server.Tests;

/// <summary>A server on a port of its own with a small world to sell, a clock to turn and a folder that goes with it.</summary>
internal sealed class TestServer : IAsyncDisposable
{
    /// <summary>
    /// These ids are inserted into the content below and sent in requests by the tests, so both
    /// sides always agree.
    /// </summary>
    public const string Carrot = "11111111-1111-1111-1111-111111111111";
    public const string RedBun = "44444444-4444-4444-4444-444444444444";
    public const string BlackBun = "55555555-5555-5555-5555-555555555555";
    public const string Daily = "22222222-2222-2222-2222-222222222222";

    /// <summary>
    /// With three dollar signs only triple braces insert a value, which leaves the single braces to
    /// the YAML. Expected balances in the tests are worked out from these numbers, so changing a
    /// price or reward breaks them. An entry with "extends" takes over what it does not set itself:
    /// "brief" is sold at the 99 of "once". Its timeFrame is in ticks, and 864000000000 of them are
    /// one day.
    /// </summary>
    private const string Content = $$$"""
        carrot: {is: AssetDBEntryAsset, guid: {{{Carrot}}}, components: [{is: AssetDBShoppingComponent, priceSoftCurrency: 8}]}
        feed_them: {is: Quest2Asset, guid: {{{Daily}}}, type: DailyQuest, rewards: {sc: 25, hc: 1, items: [{item: carrot, count: 2}]}}
        hooves: {is: Harmony, guid: 33333333-3333-3333-3333-333333333333, backendStatisticKey: hooves, levelDatas: [{}, {softCurrencyReward: 40}]}
        HairStyleBun: {is: Tag, parent: HairStyle}
        red_bun: {is: AssetDBEntryAsset, guid: {{{RedBun}}}, tags: [HairStyleBun], components: [{is: AssetDBShoppingComponent, priceSoftCurrency: 30}]}
        black_bun: {is: AssetDBEntryAsset, guid: {{{BlackBun}}}, tags: [HairStyleBun]}
        dye: {is: CatalogProduct, id: hd_common, class: Hair Dye, prices: {CC: 20}}
        start: {is: NewAccount, balances: {CC: 100, GC: 10}, pocketMoney: {weekly: 500, most: 2000}, gift: {soft: 50, hard: 5, message: Welcome}}
        purse: {is: CatalogProduct, id: soft_purse, class: IAP Currency, prices: {GC: 10}, gives: {CC: 200}}
        gems: {is: CatalogProduct, id: hard_bag, class: IAP Currency, prices: {RM: 499}, gives: {GC: 20}}
        gift: {is: CatalogProduct, id: daily, class: Collect Daily Currency, gives: {GC: 4}}
        pass: {is: CatalogProduct, id: adventure_pass_consumable, class: IAP Subscription, prices: {RM: 499}, gives: {GC: 20}}
        once: {is: CatalogProduct, id: starter, class: IAP Special Offer, prices: {RM: 99}, gives: {GC: 1}}
        later: {is: CatalogProduct, id: later, class: IAP Special Offer, prices: {RM: 99}, data: {unlockDate: 700000000000000000}}
        over: {is: CatalogProduct, id: over, class: IAP Special Offer, prices: {RM: 99}, data: {stopDate: 1}}
        high: {extends: once, id: high, data: {harmonyId: 33333333-3333-3333-3333-333333333333, requiredLevel: 4}}
        brief: {extends: once, id: brief, data: {timeFrame: 864000000000}}
        stall: {is: BackendStore, id: stall, offers: [{product: brief}]}
        market: {is: BackendStore, id: market, offers: [{item: carrot, prices: {CC: 5}, harmony: hooves, level: 2}, {product: purse}]}
        gates: {is: PassSeason, pricePerLevel: 5, levels: [{points: 10, free: {CC: 30}, premium: {GC: 3}}, {points: 20, free: {items: {carrot: 2}}, premium: {CC: 9}}]}
        """;

    private readonly string _folder;
    private readonly bool _isForFriends;

    private TestServer(string folder, bool isForFriends) => (_folder, _isForFriends) = (folder, isForFriends);

    public GameServer Server { get; private set; } = null!;

    /// <summary>
    /// The server reads this through a delegate, so a new value takes effect at once, without a
    /// restart.
    /// </summary>
    public DateTime UtcNow { get; set; } = new(2026, 3, 14, 9, 0, 0, DateTimeKind.Utc);

    public string DataFolder => Path.Combine(_folder, "data");

    public static async Task<TestServer> StartAsync(bool isForFriends = false)
    {
        var test = new TestServer(Directory.CreateTempSubdirectory("bramblemane-server-").FullName, isForFriends);
        // The content has to be on disk before the server starts, since it is handed the folder at
        // that point.
        Directory.CreateDirectory(Path.Combine(test._folder, "content", "downloads"));
        await File.WriteAllTextAsync(Path.Combine(test._folder, "content", "world.yaml"), Content);
        await File.WriteAllTextAsync(Path.Combine(test._folder, "content", "downloads", "credits.txt"), "Everybody");
        await test.RestartAsync();
        return test;
    }

    /// <summary>
    /// Stops the running server, if there is one, before starting the next on the same data folder.
    /// The optional callback runs in between, when no server is using the files.
    /// </summary>
    public async Task RestartAsync(Func<Task>? meanwhile = null)
    {
        if (Server is not null)
        {
            await Server.DisposeAsync();
        }

        if (meanwhile is not null)
        {
            await meanwhile();
        }

        // Port 0 lets the system pick a free port, so servers of several tests can run side by
        // side. The address may therefore change with a restart.
        Server = await GameServer.StartAsync(new ServerOptions
        {
            Port = 0,
            DataFolder = DataFolder,
            ContentFolder = Path.Combine(_folder, "content"),
            Linger = TimeSpan.Zero,
            IsForTesting = true,
            IsForFriends = _isForFriends,
            UtcNow = () => UtcNow,
        });
    }

    public async Task<TestPlayer> LogInAsync(string name)
    {
        var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = new Uri(Server.Url) };
        // The name padded with dots to 32 characters is the device key, so the same name reaches
        // the same account, even after a restart. The token from the reply then goes out with all
        // later requests of this client.
        var answer = await http.PostAsJsonAsync("/login", new { DeviceKey = name.PadRight(32, '.') }, WireFormat.Options);
        var reply = (await answer.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<LoginReply>())!;
        http.DefaultRequestHeaders.Authorization = new("Bearer", reply.EntityToken.Token);
        return new TestPlayer(http, reply);
    }

    public async ValueTask DisposeAsync()
    {
        // The server has to stop first, because it may still be using files in the folder that is
        // deleted next.
        await Server.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }
}

/// <summary>Talks to the server as any program could, not only as the game does.</summary>
internal sealed record TestPlayer(HttpClient Http, LoginReply Login)
{
    /// <summary>Coins, gems and carrots at the login, as "100/10/0".</summary>
    public string Owned
    {
        // Reads the login reply only, so later requests do not change it. A player without carrots
        // has no such item in the inventory and counts as 0.
        get
        {
            var carrots = Login.Payload.Inventory.SingleOrDefault(item => item.ItemId == TestServer.Carrot)?.RemainingUses ?? 0;
            return $"{Login.Payload.VirtualCurrencies["CC"]}/{Login.Payload.VirtualCurrencies["GC"]}/{carrots}";
        }
    }

    /// <summary>The reply, or "refused: Code" for a request that was turned down.</summary>
    public async Task<string> Ask(string name, object? arguments = null, string number = "")
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, $"/call/{name}") { Content = JsonContent.Create(arguments ?? new object(), options: WireFormat.Options) };
        if (number.Length > 0)
        {
            // The number identifies a request when it is sent again. Without one the header is
            // left out.
            request.Headers.Add(WireFormat.RequestNumberHeader, number);
        }

        using var answer = await Http.SendAsync(request);
        var text = await answer.Content.ReadAsStringAsync();
        return answer.IsSuccessStatusCode ? text : $"refused: {JsonSerializer.Deserialize<ServiceError>(text)!.Code}";
    }

    /// <summary>The result inside a function's reply, or its error code.</summary>
    public async Task<JsonNode?> Result(string name, object? arguments = null, string number = "")
    {
        // Works only for calls the server accepts: the text "refused: Code" is not JSON and makes
        // the parser throw. The result is itself a string holding JSON and is parsed a second
        // time; if it is missing, null comes back.
        var reply = JsonNode.Parse(await Ask(name, arguments, number))!;
        return reply["error_code"] ?? JsonNode.Parse((string?)reply["result"] ?? "null");
    }
}
