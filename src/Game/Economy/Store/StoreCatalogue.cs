/*
 * Turns the raw catalog and store entries into typed products, all within the constructor;
 * afterwards the object is only read. Passes, packs, items, offers and quests go through Matches,
 * which pairs a store entry with its catalog item, while gifts, hair dyes and pick-up items come
 * from the catalog alone. Entries that cannot be used, such as offers without a price or with
 * unknown items, are left out. Packs and Items answer with an empty list for a key that has
 * nothing.
 */
namespace Bramblemane.Game;

/// <summary>The products that the server's catalog and one of its stores describe, sorted by kind. It is built once in a run.</summary>
internal sealed class StoreCatalogue
{
    private const string PremiumId = "adventure_pass_premium";
    private const string PassId = "adventure_pass_consumable";

    private static readonly (ItemRarityType Rarity, string Id)[] DyeIds =
    [
        (ItemRarityType.Common, "hd_common"), (ItemRarityType.Uncommon, "hd_uncommon"),
        (ItemRarityType.Rare, "hd_rare"), (ItemRarityType.SuperRare, "hd_super_rare"),
    ];

    private readonly IReadOnlyList<CatalogItem> _catalog = [];
    private readonly IReadOnlyList<StoreItem> _store = [];
    /// <summary>
    /// Keyed by what the packs give, not by what they cost.
    /// </summary>
    private readonly Dictionary<CurrencyType, IAPItemBundle[]> _packs = [];
    private readonly Dictionary<Tag, IAPConsumable[]> _items = [];
    /// <summary>
    /// Unset in the empty catalogue, where nothing reads them: the managers serve only while the
    /// constructor below runs.
    /// </summary>
    private readonly AssetDBManager _assets = null!;
    private readonly HorseManager _horses = null!;

    /// <summary>One with nothing in it, for the time before the server has answered.</summary>
    public StoreCatalogue()
    {
    }

    /// <summary>
    /// The lists and managers are stored first because the Read methods use them, and Bundles is
    /// put together last from what the steps before it have filled.
    /// </summary>
    public StoreCatalogue(IReadOnlyList<CatalogItem> catalog, IReadOnlyList<StoreItem> store, AssetDBManager assets, HorseManager horses)
    {
        (_catalog, _store, _assets, _horses) = (catalog, store, assets, horses);
        SubscriptionItem = ReadPass(PremiumId, IAPSpecialOfferType.Subscription);
        AdventurePassItem = ReadPass(PassId, IAPSpecialOfferType.AdventurePass);
        DailyGift = ReadGift("Collect Daily Currency");
        DoubleDailyGift = ReadGift("Collect Double Daily Currency");
        OneTimeGift = ReadGift("Collect One Time Currency");
        _packs[CurrencyType.Hard] = ReadPacks(givesGems: true);
        _packs[CurrencyType.Soft] = ReadPacks(givesGems: false);
        // The key is the category's parent, or the category itself where it has none, so Items
        // must be asked with that one. Each asset needs a category. Items of equal rarity keep the
        // store's order.
        _items = ReadItems().GroupBy(item => item.Asset.Category!.Parent ?? item.Asset.Category)
            .ToDictionary(group => group.Key, group => group.OrderBy(item => item.ItemRarityType).ToArray());
        Offers = [.. ReadOffers()];
        HairDyes = ReadHairDyes();
        // The price of 0 and the empty data are given outright; the catalog's own are not read.
        PickUpItems = [.. catalog
            .Where(item => item.ItemClass == BackendManager.ItemClassPickUpItem && assets.GetById(item.ItemId) is not null)
            .Select(item => new IAPItemBundle(item, 0, CurrencyCodes.Hard, new()))];
        // OfType leaves out a pass that was not found. Coin packs, gifts and pick-up items are not
        // in this list.
        Bundles = [.. new[] { SubscriptionItem, AdventurePassItem }.OfType<IAPItemBundle>(), .. Packs(CurrencyType.Hard), .. Offers, .. ReadQuests()];
    }

    public SpecialOfferBundle? SubscriptionItem { get; }

    public SpecialOfferBundle? AdventurePassItem { get; }

    public SpecialOfferBundle? DailyGift { get; }

    public SpecialOfferBundle? DoubleDailyGift { get; }

    public SpecialOfferBundle? OneTimeGift { get; }

    /// <summary>In the order of the store.</summary>
    public SpecialOfferBundle[] Offers { get; } = [];

    public Dictionary<ItemRarityType, CatalogItem> HairDyes { get; } = [];

    public IReadOnlyList<IAPItemBundle> PickUpItems { get; } = [];

    /// <summary>Everything that the purchase desk sells.</summary>
    public IReadOnlyList<IAPItemBundle> Bundles { get; } = [];

    public IReadOnlyList<IAPItemBundle> Packs(CurrencyType gives) => _packs.GetValueOrDefault(gives, []);

    public IReadOnlyList<IAPConsumable> Items(Tag topCategory) => _items.GetValueOrDefault(topCategory, []);

    /// <summary>
    /// Versions compare number by number, so a minimum of 1.10.0 holds a product back from 1.9.0.
    /// Without a readable minimum it counts as 0.0.0 and passes.
    /// </summary>
    private static bool SuitsThisVersion(IAPItem item) => item.MinimumAppVersion <= Version.Parse(Core.Version);

    /// <summary>The store's entries of one class, each with its item of the catalog.</summary>
    private IEnumerable<(CatalogItem Item, StoreOrCatalogItem Pair)> Matches(string itemClass) =>
        from entry in _store
        join item in _catalog.Where(item => item.ItemClass == itemClass) on entry.ItemId equals item.ItemId
        select (item, new StoreOrCatalogItem(item, entry));

    /// <summary>
    /// Without an id there is no track to look up, and RequiredLevel is 0 as well.
    /// </summary>
    private Harmony? HarmonyOf(IAPItem.CustomData data) => data.HarmonyId.Length == 0 ? null : _horses.GetHarmonyBy(data.HarmonyId);

    /// <summary>
    /// A pass without a price is still made, at 0. If the store lists the id twice, the last entry
    /// counts.
    /// </summary>
    private SpecialOfferBundle? ReadPass(string id, IAPSpecialOfferType type) => (
        from match in Matches(BackendManager.ItemClassIAPSubscription)
        where match.Item.ItemId == id
        select new SpecialOfferBundle(match.Item, match.Pair.GetVirtualCurrencyPrice(CurrencyCodes.RealMoney), match.Pair.GetCustomData(), type: type))
        .LastOrDefault();

    /// <summary>
    /// Gifts need no entry in the store and cost 0, whatever the catalog asks. Where several items
    /// share the class, the last one counts.
    /// </summary>
    private SpecialOfferBundle? ReadGift(string itemClass) => _catalog.LastOrDefault(item => item.ItemClass == itemClass) is { } gift
        ? new SpecialOfferBundle(gift, 0, new StoreOrCatalogItem(gift, null).GetCustomData())
        : null;

    /// <summary>Gems cost real money, and coins cost gems.</summary>
    private IAPItemBundle[] ReadPacks(bool givesGems)
    {
        var currency = givesGems ? CurrencyCodes.RealMoney : CurrencyCodes.Hard;
        // An id that starts with hard_ marks a gem pack; any other of this class counts as a coin
        // pack.
        var packs = (
            from match in Matches(BackendManager.ItemClassIAPCurrency)
            where match.Item.ItemId.StartsWith("hard_", StringComparison.Ordinal) == givesGems
            let data = match.Pair.GetCustomData()
            select new IAPItemBundle(match.Item, match.Pair.GetVirtualCurrencyPrice(currency), currency, data, HarmonyOf(data))).ToArray();
        // A pack just made has no start or end time, so the tag is taken over whatever the clock
        // says, and 0 will do. With no packs MaxBy gives null and nothing is tagged.
        packs.MaxBy(pack => pack.Value)?.SetTag(IAPItemTag.BestValue, 0);
        return [.. packs.OrderBy(pack => pack.Price)];
    }

    /// <summary>The catalog's price is what vendors ask; only the store's own counts here.</summary>
    private IEnumerable<IAPConsumable> ReadItems() => (
        from match in Matches(BackendManager.ItemClassAssetDBItem)
        let price = match.Pair.GetVirtualCurrencyPrice(CurrencyCodes.Hard, useCatalogItem: false)
        let asset = _assets.GetById(match.Item.ItemId)
        where price > 0 && asset is not null
        let data = match.Pair.GetCustomData()
        select new IAPConsumable(asset, price, data, HarmonyOf(data))).Where(SuitsThisVersion);

    /// <summary>
    /// All is true for an empty list, so an offer of currencies alone passes, while a single
    /// unknown item drops the offer.
    /// </summary>
    private IEnumerable<SpecialOfferBundle> ReadOffers() => (
        from match in Matches(BackendManager.ItemClassIAPSpecialOffer)
        let price = match.Pair.GetVirtualCurrencyPrice(CurrencyCodes.RealMoney)
        where price > 0 && match.Pair.GetUniqueItems().All(id => _assets.GetById(id) is not null)
        let data = match.Pair.GetCustomData()
        select new SpecialOfferBundle(match.Item, price, data, HarmonyOf(data))).Where(SuitsThisVersion);

    /// <summary>
    /// One price is enough. The asset is the first bundled item that has a quest component; without
    /// one the quest is left out.
    /// </summary>
    private IEnumerable<IAPQuest> ReadQuests() =>
        from match in Matches(BackendManager.ItemClassIAPQuest)
        let gems = match.Pair.GetVirtualCurrencyPrice(CurrencyCodes.Hard)
        let money = match.Pair.GetVirtualCurrencyPrice(CurrencyCodes.RealMoney)
        let asset = match.Pair.GetUniqueItems().Select(_assets.GetById).FirstOrDefault(item => item?.GetComponent<AssetDBIAPQuestComponent>() is not null)
        where (gems > 0 || money > 0) && asset is not null
        select new IAPQuest(asset, gems, match.Item, money, match.Pair.GetCustomData());

    private Dictionary<ItemRarityType, CatalogItem> ReadHairDyes()
    {
        var dyes = new Dictionary<ItemRarityType, CatalogItem>();
        foreach (var (rarity, id) in DyeIds)
        {
            if (_catalog.LastOrDefault(item => item.ItemId == id) is { } dye)
            {
                dyes[rarity] = dye;
            }
            else
            {
                // A missing rarity is only logged and gets no entry, so a reader of HairDyes
                // cannot count on finding each one.
                Log.E($"Hair Dye {rarity.ToString().SplitCase()} is missing.");
            }
        }

        return dyes;
    }
}
