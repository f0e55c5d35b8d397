using System.Globalization;

namespace Bramblemane.Game;

/// <summary>The game's own store: it turns the server's catalog into products and says which are on sale.</summary>
public sealed partial class IAPManager : Component
{
    [Authored]
    [Required]
    private IAPManagerSettings _settings = null!;

    /// <summary>The top categories of the store's tab of things.</summary>
    [Authored]
    [Required]
    private Tag[] _itemTabCategories = [];

    [Authored]
    [Required]
    private Tag[] _companionTabCategories = [];

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private AssetDBManager _assetDBManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private CDNManager _cdnManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    [Inject]
    private LocalizationManager _localizationManager = null!;

    private StoreCatalogue _catalogue = new();

    public delegate void GetThumbnailDelegate(bool success, Sprite? sprite);

    public bool IsInitialized { get; private set; }

    /// <summary>The purchase desk is open as soon as there is a catalogue.</summary>
    public bool IsAvailable => IsInitialized;

    public bool CanNotShowRealMoneyBundles => !IsAvailable;

    public string ActiveIAPStore => _backendManager.TitleData.GetValueOrDefault(BackendManager.OverrideIAPStoreTitleDataKey) is { Length: > 0 } store
        ? store
        : BackendManager.DefaultIAPStore;

    public IAPManagerSettings Settings => _settings;

    public SpecialOfferBundle? SubscriptionItem => _catalogue.SubscriptionItem;

    /// <summary>The product that opens the premium track of the running season.</summary>
    public SpecialOfferBundle? AdventurePassItem => _catalogue.AdventurePassItem;

    private User User => _userManager.LocalUser;

    /// <summary>Part of every start. After it answered false it can be run again.</summary>
    public void Initialize(Action<bool> onComplete)
    {
        if (IsInitialized)
        {
            Log.E("Already initialized.");
            return;
        }

        _backendManager.GetCatalog((_, catalog) =>
        {
            if (catalog is null)
            {
                onComplete(false);
                return;
            }

            _backendManager.GetCatalogStore(ActiveIAPStore, (_, store) =>
            {
                if (store is not null)
                {
                    _catalogue = new StoreCatalogue(catalog, store, _assetDBManager, _horseManager);
                    IsInitialized = true;
                    DeliverMissedPurchases();
                    UpdateAllOffers();
                }

                onComplete(store is not null);
            });
        });
    }

    /// <summary>The packs that give that currency and are on sale now, the cheapest first.</summary>
    public List<IAPItemBundle> GetCurrencyCatalog(CurrencyType currencyType) => [.. _catalogue.Packs(currencyType).Where(IsOnSale)];

    /// <summary>The things of a top category that are on sale now, the most common first.</summary>
    public List<IAPConsumable> GetItemsCatalog(Tag tag) => [.. _catalogue.Items(tag).Where(IsOnSale)];

    public IAPItemBundle? GetSmallestCurrencyPackage(CurrencyType currencyType, int minimumAmount) =>
        _catalogue.Packs(currencyType).Where(pack => AmountOf(pack, currencyType) >= minimumAmount).MinBy(pack => AmountOf(pack, currencyType));

    public IAPItemBundle? GetBiggestCurrencyPackage(CurrencyType currencyType) => _catalogue.Packs(currencyType).MaxBy(pack => AmountOf(pack, currencyType));

    /// <summary>What is inside a thing found in the world; most hold nothing.</summary>
    public IAPItemBundle? GetPickUpItemById(string id) => _catalogue.PickUpItems.FirstOrDefault(item => item.Id == id);

    public List<IAPQuest> GetIAPQuests() => [.. _catalogue.Bundles.OfType<IAPQuest>()];

    public bool IsQuestBought(IAPQuest iapQuest) => User.Items.HasItem(iapQuest.Asset);

    public void QuestPurchased(IAPQuest iapQuest) => User.Quests2.StartQuest(iapQuest.Quest);

    /// <summary>What can be bought many times is never owned in this sense.</summary>
    public bool IsOwned(IAPConsumable consumable) => !consumable.CanBuyMultiple && User.Items.HasItem(consumable.Asset);

    /// <summary>The product that colours a hair style of that rarity.</summary>
    public CatalogItem? GetHairDyeBy(ItemRarityType rarity)
    {
        if (!_catalogue.HairDyes.TryGetValue(rarity, out var dye))
        {
            Log.E("Missing Hair dye for rarity type", rarity);
        }

        return dye;
    }

    public string GetLocalizedPrice(IAPItem item) => item switch
    {
        { IsFree: true } => _settings.LocaFree.Text,
        IAPItemBundle { IsRealMoney: true, LocalizedPrice.Length: > 0 } bundle => bundle.LocalizedPrice,
        IAPItemBundle { IsRealMoney: true } => FormatMoney(item.Price),
        _ => item.Price.ToString(CultureInfo.InvariantCulture),
    };

    public string FormatMoney(float cents)
    {
        var format = (NumberFormatInfo)_localizationManager.Culture.NumberFormat.Clone();
        format.CurrencySymbol = "$";
        return (cents / 100).ToString("C", format);
    }

    /// <summary>An item's icon, or the picture of any other product from the content server.</summary>
    public void GetThumbnail(IAPItem item, GetThumbnailDelegate onComplete)
    {
        if (item is IAPConsumable consumable)
        {
            GetIcon(consumable.Asset, sprite => onComplete(sprite is not null, sprite));
        }
        else if (item.ThumbnailPath.Length > 0)
        {
            _cdnManager.LoadImage(item.ThumbnailPath, onComplete.Invoke);
        }
        else
        {
            onComplete(false, null);
        }
    }

    public bool HasUnseenConsumables(Tag tag) => GetItemsCatalog(tag).Exists(IsUnseen);

    public bool HasUnseenItems() => _itemTabCategories.Any(HasUnseenConsumables);

    public bool HasUnseenCompanions() => _companionTabCategories.Any(HasUnseenConsumables);

    /// <summary>Also those that are not on sale now.</summary>
    public void SetConsumableSeen(Tag tag) => SetSeen(_catalogue.Items(tag));

    public void SetItemsSeen() => Array.ForEach(_itemTabCategories, SetConsumableSeen);

    public void SetCompanionsSeen() => Array.ForEach(_companionTabCategories, SetConsumableSeen);

    public void SetCurrencyBundlesSeen() => SetSeen(_catalogue.Packs(CurrencyType.Hard).Concat(_catalogue.Packs(CurrencyType.Soft)));

    /// <summary>The player has pressed its card; every pip looks again.</summary>
    public void SetSeen(IAPItem item)
    {
        User.IAPLocal.AddSeenId(item.Id);
        EventManager<IAP.IAPUpdateIndicatorEvent>.Invoke(default);
    }

    public bool IsUnseen(IAPItem item) => !User.IAPLocal.HasSeenId(item.Id);

    /// <summary>A horse's card shows the very horse that its buy window does.</summary>
    private static void GetIcon(AssetDBEntryAsset item, Action<Sprite?> onComplete)
    {
        var pictures = Core.Require<ObjectScreenshotterManager>();
        if (item.GetComponent<AssetDBIAPMountComponent>() is { } mount && item.Screenshot is HorseScreenshotterAsset portrait)
        {
            pictures.GetAsyncSprite(pictures.GetCreateCachedBy(portrait, mount.HorseData), onComplete);
        }
        else
        {
            pictures.GetAsyncSprite(item, onComplete);
        }
    }

    private static uint AmountOf(IAPItemBundle pack, CurrencyType type) => type == CurrencyType.Hard ? pack.CurrencyHard : pack.CurrencySoft;

    private bool IsOnSale(IAPItem item) => _timeManager.UtcNowTicks() is var now && now >= item.UnlockDateTicks && !HasStopped(item, now);

    private static bool HasStopped(IAPItem item, long now) => item.StopDateTicks > 0 && item.StopDateTicks < now;

    private void SetSeen(IEnumerable<IAPItem> items)
    {
        foreach (var item in items)
        {
            User.IAPLocal.AddSeenId(item.Id);
        }
    }
}
