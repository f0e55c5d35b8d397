/*
 * Turns content entries into catalogs, one for each calendar day. The constructor reads what
 * depends on no date: item ids, lasting items and rewards, store offers, hair, news and the terms
 * of a new account. At hands out the catalog of a day; on a miss, Build copies the lasting items
 * and adds the seasons, product rounds and title data of that day, so equal days give equal
 * catalogs. Order matters in the constructor: names are mapped to ids before rewards are read, and
 * lasting items are complete before offers look up prices.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Bramblemane.Server;

/// <summary>
/// Makes catalog, stores and title data out of the content the game itself reads, so prices and rewards are written
/// down once. Dated content repeats on a calendar worked out from the date alone, so it never runs out.
/// </summary>
internal sealed class CatalogSource
{
    /// <summary>Day 0 of every repeating calendar.</summary>
    private static readonly DateTime FirstDay = new(2025, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Quests of these kinds start anew, and pay each time.</summary>
    private static readonly string[] RepeatedQuests =
        ["DailyQuest", "EngagementDaily", "EngagementWeekly", "EngagementTimed", "DailySubQuest", "AnimalQuest", "EventQuest", "EventDailyQuest"];

    /// <summary>
    /// The order is that of the content and has a meaning: Build and ReadPeriod both take the
    /// rotation of the seasons from the order of the PassSeason entries.
    /// </summary>
    private readonly List<Entry> _entries = [];
    /// <summary>
    /// From the name of an item in content to its guid; a later entry of the same name replaces an
    /// earlier one.
    /// </summary>
    private readonly Dictionary<string, string> _itemIds = [];
    /// <summary>
    /// Items that are the same on any day. Build copies this list and never adds to it, as all days
    /// share it.
    /// </summary>
    private readonly List<CatalogItem> _lasting = [];
    private readonly Dictionary<string, IReadOnlyList<StoreOffer>> _stores = [];
    /// <summary>
    /// Filled by ReadQuestReward as a side effect, so it is complete once the constructor has read
    /// the quests.
    /// </summary>
    private readonly HashSet<string> _repeatedPackages = [];
    private readonly HashSet<string> _ownable;
    private readonly Dictionary<string, Hair> _hair = [];
    /// <summary>
    /// Null in normal use; FindFields passes a set here to learn which classes and fields are read.
    /// </summary>
    private readonly HashSet<string>? _read;
    /// <summary>
    /// Keyed by date without time of day, so all calls within one day share a catalog.
    /// </summary>
    private readonly ConcurrentDictionary<DateTime, Catalog> _byDay = new();

    public CatalogSource(string folder, HashSet<string>? read = null)
    {
        // Has to be set before the first call of Of, which adds class names to it.
        _read = read;
        var problems = new List<ContentProblem>();
        var entries = ContentEntries.Load(folder, problems);
        foreach (var (name, node) in entries.All.Where(entry => !entry.Name.StartsWith('_')))
        {
            // Names that begin with an underscore are left out of the entries, though Resolve can
            // still draw on the whole set. The guid is taken off a basis so that it does not pass
            // to what is built on it.
            var entry = new Entry(name, entries.Resolve(name, node, basis => basis.Without("guid"), problems));
            _entries.Add(entry with { Read = read, Way = entry.Class });
        }

        // Comes before the rewards and products below, since ItemId throws for a name that is not
        // mapped yet.
        foreach (var item in Of("AssetDBEntryAsset"))
        {
            _itemIds[item.Name] = item.Guid;
        }

        _lasting.AddRange(Of("AssetDBEntryAsset").Select(ReadItem).OfType<CatalogItem>());
        _lasting.AddRange(Of("Quest2Asset").Select(ReadQuestReward).OfType<CatalogItem>());
        _lasting.AddRange(Of("Harmony").SelectMany(ReadHarmonyRewards));
        // Dated products are left out here, because Build makes them anew for each day with a
        // round number in their id.
        _lasting.AddRange(Of("CatalogProduct").Where(product => !IsDated(product)).Select(ReadProduct));
        // Comes after the lasting items are complete: an offer without prices of its own takes
        // them from there.
        foreach (var store in Of("BackendStore"))
        {
            _stores[store["id"].Text] = [.. store["offers"].Items.Select(ReadOffer)];
        }

        NewAccount = ReadNewAccount(Of("NewAccount").FirstOrDefault());
        News = [.. Of("NewsArticle").Select(article => new NewsArticle(
            article.Name, article["title"].Text, article["body"].Text, article["date"].Date, article["everyDays"].Number))];
        // All items count, priced or not, along with lasting products that are no bundle. Reward
        // packages and the numbered rounds of dated products are not in it.
        _ownable = [.. _itemIds.Values, .. _lasting.Where(item => item.Bundle is null).Select(item => item.ItemId)];
        var styles = Of("Tag").Where(tag => tag["parent"].Text == "HairStyle").Select(tag => tag.Name).ToHashSet();
        foreach (var item in Of("AssetDBEntryAsset"))
        {
            // Without a matching tag FirstOrDefault gives a default Entry, not null, hence the
            // test of IsThere. With several style tags the first one counts.
            if (item["tags"].Items.FirstOrDefault(tag => styles.Contains(tag.Text)) is { IsThere: true } style)
            {
                var rarity = item["rarity"].IsThere ? item["rarity"].Text : "Common";
                // The dye's id is derived from the rarity: "UltraRare" would give "hd_ultra_rare",
                // and hair without a rarity gives "hd_common".
                _hair[item.Guid] = new Hair(style.Text, "hd_" + JsonNamingPolicy.SnakeCaseLower.ConvertName(rarity));
            }
        }
    }

    public NewAccount NewAccount { get; }

    public IReadOnlyList<NewsArticle> News { get; }

    /// <summary>All that the server reads of that content, as "Class.field.inner field"; throws where it cannot.</summary>
    public static IEnumerable<string> FindFields(string folder, DateTime utcNow)
    {
        var read = new HashSet<string>();
        // At is called as well because seasons, rounds and boosts are read only while a day is
        // built; the constructor alone would miss their fields.
        new CatalogSource(folder, read).At(utcNow);
        return read.Order(StringComparer.Ordinal);
    }

    public bool IsRepeated(string packageId) => _repeatedPackages.Contains(packageId);

    /// <summary>The id that saves and inventories know an item by, from its name in content.</summary>
    public string ItemId(string name) => _itemIds.GetValueOrDefault(name[(name.LastIndexOf('/') + 1)..])
        ?? throw new InvalidDataException($"Content has no item named \"{name}\".");

    /// <summary>Whether an inventory can hold something of this id.</summary>
    public bool IsItem(string id) => _ownable.Contains(id);

    /// <summary>A dye is made for hair of one rarity, and gives the player another colour of a style that they wear already.</summary>
    public bool CanDye(string dyeId, string hairId, IEnumerable<string> owned) =>
        _hair.TryGetValue(hairId, out var hair) && hair.DyeId == dyeId && owned.Any(id => _hair.GetValueOrDefault(id)?.Style == hair.Style);

    /// <summary>Whether the item stands for a companion, which only the game can make.</summary>
    public bool IsCompanion(string id) => Of("CompanionBreed").Any(breed => _itemIds.GetValueOrDefault(breed["customizationAsset"].Text) == id);

    /// <summary>The name under which accounts keep the level of that harmony track.</summary>
    public string StatisticOf(string harmonyId) => Of("Harmony").FirstOrDefault(track => track.Guid == harmonyId)["backendStatisticKey"].Text;

    /// <summary>Kept for the days on which players live now: most of the time there are two on earth.</summary>
    public Catalog At(DateTime now)
    {
        // Days next to the one asked for stay. Asked for day 10, it keeps 9, 10 and 11 and drops
        // 8, so the cache stays small however long the server runs.
        foreach (var day in _byDay.Keys.Where(day => Math.Abs((day - now.Date).Days) > 1))
        {
            _byDay.TryRemove(day, out _);
        }

        // Two threads that miss at once may both run Build, but GetOrAdd keeps one result and
        // gives it to both.
        return _byDay.GetOrAdd(now.Date, Build);
    }

    private IEnumerable<Entry> Of(string className)
    {
        // The class is noted even if no entry has it, so FindFields also lists classes that the
        // content lacks.
        _read?.Add(className);
        return _entries.Where(entry => entry.Class == className);
    }

    private Catalog Build(DateTime day)
    {
        // A copy, as the items of this day are appended to it. Lasting items come first, and so
        // win in Catalog if an id occurs twice.
        var items = new List<CatalogItem>(_lasting);
        var seasons = new List<Season>();
        var titleData = Of("TitleText").ToDictionary(text => text["key"].Text, text => text["text"].Text);
        var passes = new JsonArray();
        var kinds = Of("PassSeason").ToList();
        // Stays empty without seasons or during the first one; offers bound to an ended season are
        // then left out of the stores.
        var endedKind = "";
        if (kinds.Count > 0)
        {
            // A day's margin on both sides serves players whose own date is ahead or behind, and the last ended pass can be bought out.
            var length = kinds[0]["days"].NumberOr(28);
            // Whole days are divided as integers: with 28-day seasons, day 59 falls in season 2,
            // which began on day 56, and the loop then lists seasons 0 to 3.
            var current = (int)(day - FirstDay).TotalDays / length;
            for (var number = Math.Max(0, current - 2); number <= current + 1; number++)
            {
                // The kinds take turns for ever: with three of them, season 4 is of the second
                // kind.
                var kind = kinds[number % kinds.Count];
                var season = ReadSeason(kind, number, length);
                seasons.Add(season);
                passes.Add(DescribePass(kind, season));
                items.AddRange(ReadPassRewards(kind, season));
            }

            endedKind = current > 0 ? kinds[(current - 1) % kinds.Count].Name : "";
            titleData["adventure_pass"] = passes.ToJsonString();
            titleData["season"] = current.ToString(CultureInfo.InvariantCulture);
        }

        foreach (var happening in Of("HappeningAsset"))
        {
            titleData[$"round_{happening["id"].Text}"] = RoundOf(happening["dates"], day).ToString(CultureInfo.InvariantCulture);
        }

        foreach (var boost in Of("RepeatingBoost"))
        {
            // There is one key for the boost, so with several RepeatingBoost entries the last one
            // stands.
            titleData["boost"] = DescribeBoost(boost, day);
        }

        // ToArray runs ReadRounds once for each product, so that the catalog items and the store
        // offers below come from the same rounds. Two dated products with the same id would make
        // ToDictionary throw.
        var rounds = Of("CatalogProduct").Where(IsDated).ToDictionary(product => product["id"].Text, product => ReadRounds(product, day).ToArray());
        items.AddRange(rounds.Values.SelectMany(round => round));
        var stores = _stores.ToDictionary(store => store.Key, IReadOnlyList<StoreOffer> (store) =>
            [.. store.Value.Where(offer => offer.AfterSeason.Length == 0 || offer.AfterSeason == endedKind).SelectMany(InEveryRound)]);
        return new Catalog(items, stores, seasons, titleData);

        // An offer of a dated product becomes one offer for each listed round, so "x" with rounds
        // 2 to 4 is sold as "x_2", "x_3" and "x_4". Any other offer passes unchanged.
        IEnumerable<StoreOffer> InEveryRound(StoreOffer offer) =>
            rounds.GetValueOrDefault(offer.Item.ItemId)?.Select(round => offer with { Item = offer.Item with { ItemId = round.ItemId } }) ?? [offer];
    }

    private static bool IsDated(Entry product) => product["happening"].IsThere || product["season"].IsThere;

    /// <summary>An offer that comes back is a new product each time. Players whose date is another need the rounds beside the one of that day.</summary>
    private IEnumerable<CatalogItem> ReadRounds(Entry product, DateTime day)
    {
        var (first, every, length) = ReadPeriod(product);
        // Floor, unlike a cast, rounds down before the first day too and gives -1 there; the
        // bounds of the loop then leave just round 0, which is still to come. With a first day of
        // 0 and 28 days between, day 100 gives 3, so rounds 2 to 4 are made.
        var current = (int)Math.Floor((day - first).TotalDays / every);
        for (var round = Math.Max(0, current - 1); round <= Math.Max(0, current + 1); round++)
        {
            var item = ReadProduct(product);
            var start = first.AddDays(round * (double)every);
            // The dates are added to the product's own data, which is parsed anew for each round
            // so that none shares a node with another. The stop is the last tick of the period: 7
            // days from day 84 end one tick before day 91.
            var data = item.CustomData.Length > 0 ? JsonNode.Parse(item.CustomData)! : new JsonObject();
            (data["unlockDate"], data["stopDate"]) = (start.Ticks, start.AddDays(length).Ticks - 1);
            yield return item with { ItemId = $"{item.ItemId}_{round}", CustomData = data.ToJsonString() };
        }
    }

    private (DateTime First, int EveryDays, int Days) ReadPeriod(Entry product)
    {
        if (product["happening"].IsThere)
        {
            // First throws if no happening has the name that the product gives.
            var dates = Of("HappeningAsset").First(happening => happening.Name == product["happening"].Text)["dates"];
            return (dates["firstDay"].Date, dates["everyDays"].NumberOr(28), dates["days"].NumberOr(28));
        }

        var kinds = Of("PassSeason").ToList();
        var length = kinds[0]["days"].NumberOr(28);
        // Has to agree with the rotation in Build. With three kinds of 28 days, the second first
        // runs on day 28, comes back every 84 days and lasts 28.
        return (FirstDay.AddDays(kinds.FindIndex(kind => kind.Name == product["season"].Text) * length), kinds.Count * length, length);
    }

    /// <summary>
    /// The number of the round that runs or comes next, from 1. Between two rounds it changes halfway, so that no player whose date is
    /// ahead or behind begins anew in the middle of one.
    /// </summary>
    private static int RoundOf(Entry dates, DateTime day)
    {
        var every = Math.Max(1, dates["everyDays"].NumberOr(28));
        var pause = Math.Max(0, every - dates["days"].NumberOr(28));
        // Adding half the pause moves the change forward. Rounds of 8 days every 28 leave a pause
        // of 20: day 17 gives 27 / 28 and so round 1, day 18 gives 28 / 28 and so round 2, ten
        // days before that round starts on day 28.
        return (Math.Max(0, (int)(day - dates["firstDay"].Date).TotalDays + (pause / 2)) / every) + 1;
    }

    private static Season ReadSeason(Entry kind, int number, int length)
    {
        var start = FirstDay.AddDays(number * (double)length);
        // The end is one tick before the next season's start, so two seasons never overlap. The
        // number in the id grows with every season, so a kind that comes back gets new reward ids.
        return new Season(
            $"s{number.ToString(CultureInfo.InvariantCulture)}", start, start.AddDays(length).AddTicks(-1),
            kind["pricePerLevel"].Number, kind["levels"].Items.Count());
    }

    private static JsonObject DescribePass(Entry kind, Season season) => new()
    {
        ["Id"] = season.Id,
        ["Title"] = kind["title"].Text,
        ["Description"] = kind["description"].Text,
        ["StartDateTicks"] = season.Start.Ticks,
        ["EndDateTicks"] = season.End.Ticks,
        ["Thumbnail"] = kind["thumbnail"].Text,
        ["PointsToLevelUpPerLevel"] = new JsonArray([.. kind["levels"].Items.Select(level => (JsonNode)level["points"].Number)]),
        ["HardCurrencyPricePerLevel"] = season.PricePerLevel,
        ["EndingPopupDateTicks"] = season.End.AddDays(-kind["endingNoticeDays"].NumberOr(5)).Ticks,
    };

    private static string DescribeBoost(Entry boost, DateTime day)
    {
        var first = boost["firstDay"].Date;
        var every = Math.Max(1, boost["everyDays"].NumberOr(14));
        var length = Math.Max(1, boost["days"].NumberOr(2));
        var rounds = Math.Max(0, (int)(day - first).TotalDays / every);
        var start = first.AddDays(rounds * (double)every);
        // A round that is over gives way to the next. Every 14 days for 2 days, day 15 is still in
        // the round that began on day 14, while day 16 already announces the one of day 28. Before
        // the first day, the first round is announced.
        if (day >= start.AddDays(length))
        {
            start = start.AddDays(every);
        }

        return new JsonObject
        {
            ["Title"] = boost["title"].Text,
            ["Body"] = boost["body"].Text,
            ["StartDateTicks"] = start.Ticks,
            ["EndDateTicks"] = start.AddDays(length).AddTicks(-1).Ticks,
            ["HarmonyMultiplier"] = boost["harmony"].NumberOr(100),
            ["FriendshipMultiplier"] = boost["friendship"].NumberOr(100),
        }.ToJsonString();
    }

    private static CatalogItem? ReadItem(Entry item)
    {
        var shopping = item["components"].Items.FirstOrDefault(part => part.Class == "AssetDBShoppingComponent");
        var prices = new Dictionary<string, uint>();
        foreach (var (code, field) in new[]
        {
            (CurrencyCodes.Soft, "priceSoftCurrency"), (CurrencyCodes.Hard, "priceHardCurrency"), (CurrencyCodes.Event, "priceEventCurrency"),
        })
        {
            // Only prices above zero are kept, which also makes the cast to uint sound.
            if (shopping[field].NumberOr(0) > 0)
            {
                prices[code] = (uint)shopping[field].Number;
            }
        }

        // An item without a price gets no catalog entry, yet it keeps its id and can be owned, as
        // both come from the content entry itself.
        return prices.Count == 0 || item.Guid.Length == 0
            ? null
            : new CatalogItem { ItemId = item.Guid, ItemClass = "AssetDB Item", DisplayName = item.Name, VirtualCurrencyPrices = prices };
    }

    private NewAccount ReadNewAccount(Entry account)
    {
        if (!account.IsThere)
        {
            // Where friends only meet, nobody is given anything.
            return new NewAccount([], 0, 0, null);
        }

        var (money, gift) = (account["pocketMoney"], account["gift"]);
        return new NewAccount(
            account["balances"].Amounts() ?? [],
            money["weekly"].Number,
            money["most"].Number,
            gift.IsThere ? new WelcomeGift(gift["message"].Text, gift["soft"].Number, gift["hard"].Number, [.. gift["items"].Items.Select(item => ItemId(item.Text))]) : null);
    }

    private CatalogItem? ReadQuestReward(Entry quest)
    {
        var id = "qr_" + quest.Guid;
        // Spaces and case do not matter, so "Daily quest" matches "DailyQuest". The id is noted
        // before the reward is built, and so even if the quest gives nothing.
        if (RepeatedQuests.Contains(quest["type"].Text.Replace(" ", "", StringComparison.Ordinal), StringComparer.OrdinalIgnoreCase))
        {
            _repeatedPackages.Add(id);
        }

        var rewards = quest["rewards"];
        return Reward(id, "Quest Reward", quest.Name, rewards["sc"].NumberOr(0), rewards["hc"].NumberOr(0),
            rewards["items"].Items.Select(row => (row["item"].Text, row["count"].NumberOr(1))));
    }

    /// <summary>
    /// Levels are numbered from 0 before the empty ones are dropped, so a level that gives nothing
    /// leaves a gap and the ids of later levels do not shift.
    /// </summary>
    private IEnumerable<CatalogItem> ReadHarmonyRewards(Entry track) => track["levelDatas"].Items.Select((level, number) => Reward(
            $"hr_{track.Guid}_{number}", "Harmony Reward", $"{track.Name} {number}",
            level["softCurrencyReward"].NumberOr(0), level["hardCurrencyReward"].NumberOr(0),
            level["itemRewards"].Items.Select(row => (row["item"].Text, row["amount"].NumberOr(1)))))
        .OfType<CatalogItem>();

    private IEnumerable<CatalogItem> ReadPassRewards(Entry kind, Season season)
    {
        // Counted from 0, while RewardId adds 1: the first level of season s3 gives
        // "ap_s3_reward_1_free" and "ap_s3_reward_1".
        var number = 0;
        foreach (var level in kind["levels"].Items)
        {
            foreach (var isFree in new[] { true, false })
            {
                var reward = level[isFree ? "free" : "premium"];
                yield return new CatalogItem
                {
                    ItemId = season.RewardId(number, isFree),
                    ItemClass = "AP Reward",
                    CustomData = new JsonObject { ["ChestLevel"] = reward["chestLevel"].NumberOr(0) }.ToJsonString(),
                    Bundle = ReadBundle(reward),
                };
            }

            number++;
        }
    }

    /// <summary>Null for a reward that gives nothing: an empty bundle could never be collected.</summary>
    private CatalogItem? Reward(string id, string itemClass, string name, int soft, int hard, IEnumerable<(string Name, int Count)> items)
    {
        var currencies = new Dictionary<string, uint>();
        if (soft > 0)
        {
            currencies[CurrencyCodes.Soft] = (uint)soft;
        }

        if (hard > 0)
        {
            currencies[CurrencyCodes.Hard] = (uint)hard;
        }

        var units = Units(items);
        return currencies.Count == 0 && units.Count == 0
            ? null
            : new CatalogItem
            {
                ItemId = id,
                ItemClass = itemClass,
                DisplayName = name,
                Bundle = new CatalogBundle { BundledItems = units, BundledVirtualCurrencies = currencies },
            };
    }

    /// <summary>
    /// A product that stands for an item takes that item's id, so buying either gives the same
    /// thing. Missing data becomes an empty text, which ReadRounds tests for before it parses.
    /// </summary>
    private CatalogItem ReadProduct(Entry product) => new()
    {
        ItemId = product["item"].IsThere ? ItemId(product["item"].Text) : product["id"].Text,
        ItemClass = product["class"].Text,
        DisplayName = product["title"].Text,
        Description = product["description"].Text,
        CustomData = product["data"].IsThere ? ToJson(product["data"].Node!).ToJsonString() : "",
        VirtualCurrencyPrices = product["prices"].Amounts(),
        Bundle = product["gives"].IsThere ? ReadBundle(product["gives"]) : null,
    };

    /// <summary>Currencies under their codes, and <c>items</c> as names with counts.</summary>
    private CatalogBundle ReadBundle(Entry bundle) => new()
    {
        BundledItems = Units(bundle["items"].Fields.Select(item => (item.Name, item.Number))),
        BundledVirtualCurrencies = new Entry("", bundle.Node?.Without("items").Without("chestLevel")).Amounts(),
    };

    /// <summary>
    /// A bundle holds no counts, so an item with a count of 3 is listed three times, and one with a
    /// count of zero or less not at all. A name without an id makes ItemId throw.
    /// </summary>
    private List<string> Units(IEnumerable<(string Name, int Count)> items) =>
        [.. items.SelectMany(item => Enumerable.Repeat(ItemId(item.Name), Math.Max(0, item.Count)))];

    private StoreOffer ReadOffer(Entry offer)
    {
        var product = _entries.Find(entry => entry.Class == "CatalogProduct" && entry.Name == offer["product"].Text);
        var track = _entries.Find(entry => entry.Class == "Harmony" && entry.Name == offer["harmony"].Text);
        // A product goes before an item, and its id is worked out by ReadProduct so that offer and
        // catalog agree.
        var id = product.IsThere ? ReadProduct(product).ItemId : ItemId(offer["item"].Text);
        // The offer's own prices go before those of the first lasting item with that id; dated
        // products are not among these. Level 0 opens the offer to everyone, so the statistic then
        // plays no part.
        return new StoreOffer(
            new StoreItem
            {
                ItemId = id,
                VirtualCurrencyPrices = offer["prices"].Amounts() ?? _lasting.Find(item => item.ItemId == id)?.VirtualCurrencyPrices,
                CustomData = offer["data"].IsThere ? JsonSerializer.SerializeToElement(ToJson(offer["data"].Node!)) : null,
            },
            track["backendStatisticKey"].Text,
            offer["level"].NumberOr(0),
            offer["afterSeason"].Text);
    }

    private sealed record Hair(string Style, string DyeId);

    /// <summary>
    /// The order of the cases decides the type: "007" turns into the number 7 and "True" into a
    /// flag, while "1.5" is no whole number and stays a text.
    /// </summary>
    private static JsonNode ToJson(ContentNode node) => node.Kind switch
    {
        ContentKind.Map => new JsonObject(node.Fields.Select(field => KeyValuePair.Create(field.Key, (JsonNode?)ToJson(field.Value)))),
        ContentKind.List => new JsonArray([.. node.Items.Select(ToJson)]),
        _ when long.TryParse(node.Text, CultureInfo.InvariantCulture, out var number) => number,
        _ when bool.TryParse(node.Text, out var flag) => flag,
        _ => node.Text,
    };
}
