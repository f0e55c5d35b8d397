using Keys = Bramblemane.Game.AnalyticsConstants.Keys;

namespace Bramblemane.Game;

/// <summary>
/// An item as a vendor sells it to this player. Another colour of a hairstyle that the player owns is sold as a dye, which
/// replaces the old colour. A purchase does not belong to a window: what the server has charged arrives even when that is gone.
/// </summary>
public sealed class VendorOffer
{
    private readonly Tag? _dyedStyle;
    private readonly CatalogItem? _dye;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private CompanionManager _companionManager = null!;

    public VendorOffer(AssetDBEntryAsset item)
    {
        this.Inject();
        Item = item;
        if (FindHairStyle() is { } style && Items.HasItemWithTag(style))
        {
            (_dyedStyle, _dye) = (style, _iapManager.GetHairDyeBy(item.Rarity));
        }
    }

    public AssetDBEntryAsset Item { get; }

    public bool IsHairDye => _dye is not null;

    public Price Price => _dye is null ? Price.Of(Item) : Price.Of(_dye);

    public bool CanBuyMultiple => !IsHairDye && Item.GetComponent<AssetDBShoppingComponent>() is { CanBuyMultiple: true };

    public bool CanBuy => CanBuyMultiple || !Items.HasItem(Item);

    private ItemsController Items => _userManager.LocalUser.Items;

    private VirtualCurrencyController Purse => _userManager.LocalUser.Currency;

    public bool CanAfford(CurrencyType currency, int count) => new Price(Purse.Soft, Purse.Hard, Purse.Event).In(currency) >= Price.In(currency) * count;

    /// <summary>Whether the player can afford it is the caller's to ask. On success, money and item have changed hands before the answer.</summary>
    public void Buy(CurrencyType currency, int count, Action<bool> onComplete)
    {
        var total = Price.In(currency) * count;
        if (!_backendManager.IsConnected)
        {
            onComplete(TryBuyOffline(currency, total, count));
        }
        else if (_dye is not null)
        {
            _backendManager.BuyHairDye(_dye.ItemId, Item.Id, total, CodeOf(currency), OnAnswer);
        }
        else
        {
            _backendManager.BuyItems(Item.Id, total, (uint)count, CodeOf(currency), OnAnswer);
        }

        void OnAnswer(string error)
        {
            if (error.Length > 0)
            {
                Log.W("Could not buy", Item.Name, error);
                onComplete(false);
                return;
            }

            FollowServerBalance(currency, total);
            Receive(count, isKnownToServer: true);
            onComplete(true);
        }
    }

    private static string CodeOf(CurrencyType currency) => currency switch
    {
        CurrencyType.Soft => CurrencyCodes.Soft,
        CurrencyType.Hard => CurrencyCodes.Hard,
        _ => CurrencyCodes.Event,
    };

    /// <summary>Only a change of coins can be sent later; gems and tokens would come back at the next start.</summary>
    private bool TryBuyOffline(CurrencyType currency, int total, int count)
    {
        if (currency != CurrencyType.Soft)
        {
            return false;
        }

        Purse.TakeSoft(total);
        Receive(count, isKnownToServer: false);
        return true;
    }

    private void FollowServerBalance(CurrencyType currency, int paid)
    {
        switch (currency)
        {
            case CurrencyType.Soft:
                Purse.UpdateSoft(Purse.Soft - paid);
                break;
            case CurrencyType.Hard:
                Purse.UpdateHard(Purse.Hard - paid);
                break;
            default:
                Purse.UpdateEvent(Purse.Event - paid);
                break;
        }
    }

    private void Receive(int count, bool isKnownToServer)
    {
        if (IsHairDye)
        {
            foreach (var colour in Items.UniqueItems.Where(owned => owned.HasTag(_dyedStyle!)).ToArray())
            {
                Items.TakeItem(colour, Items.NumberOfItem(colour));
            }
        }

        if (isKnownToServer)
        {
            Items.UpdateItem(Item, count);
        }
        else
        {
            Items.AddItem(Item, count);
        }

        ReceiveCompanions(count, isKnownToServer);
        AnalyticsHelper.Event(AnalyticsConstants.Events.PlayerAction.BoughtItem, (Keys.Id, Item.Id), (Keys.Value, count), (Keys.Name, Item.Name));
        EventManager<Player.PurchasedItemEvent>.Invoke(new(Item, count));
    }

    /// <summary>The server counts them, so one that is not recorded here is delivered at the next start.</summary>
    private void ReceiveCompanions(int count, bool isKnownToServer)
    {
        if (_companionManager.GetBreedBy(Item) is not { } breed)
        {
            return;
        }

        for (var unit = 0; unit < count; unit++)
        {
            _companionManager.AddCompanion(breed, name: "", AnimalSourceType.Bought);
            if (isKnownToServer)
            {
                _userManager.LocalUser.Deliveries.Record(Item.Id);
            }
        }
    }

    private Tag? FindHairStyle()
    {
        var tags = _databaseManager.Tags;
        if (Item.GetComponent<AssetDBCustomizationComponent>()?.SlotCategory != tags.GetTag(TagType.HAIR))
        {
            return null;
        }

        var style = Item.GetChildTagOf(tags.GetTag(TagType.HAIR___HAIRSTYLE));
        if (style is null)
        {
            Log.OE(Item, "Missing Hair Style");
        }

        if (!Item.HasTag(tags.GetTag(TagType.HAIR___HAIRCOLOR)))
        {
            Log.OE(Item, "Missing Hair Color");
        }

        return style;
    }
}
