namespace Bramblemane.Game;

/// <summary>
/// Buying at the purchase desk, and delivering what only the game can make: animals, their places, quests. The server counts
/// what was paid and the save counts what was delivered, so a game that dies between the two makes up for it at its next start.
/// </summary>
public sealed partial class IAPManager
{
    /// <summary>The answer to a purchase that the player called off at the desk.</summary>
    public const string Cancelled = "Cancelled";

    private readonly Dictionary<string, Request> _requests = [];

    /// <summary>Asks before anything that is priced in real money is handed over.</summary>
    [Authored]
    [Required]
    [Opens<PurchaseDeskWindow>]
    private WindowHandle _purchaseDesk = null!;

    public enum PurchaseType
    {
        Unknown,
        Shop,
        Popup,
        AdventurePass,
    }

    /// <summary>The server has been asked and has not answered yet.</summary>
    public bool IsPurchaseInProgress => _requests.Count > 0;

    /// <summary>Answers once: with null when the product has been granted, else with why not.</summary>
    public void BuyProductID(string productId, PurchaseType purchaseType, string popupId, Action<string?> onCompleted)
    {
        var product = FindProduct(productId);
        var desk = Core.Require<UIManager>().OpenWindow<PurchaseDeskWindow>(_purchaseDesk, window => window.Setup(product));
        desk.OnWindowClosed += _ =>
        {
            if (!_requests.TryAdd(productId, new Request(purchaseType, popupId, onCompleted)))
            {
                onCompleted(Cancelled);
            }
            else if (desk.Confirmed)
            {
                _backendManager.BuyProduct(productId, error => OnProductAnswered(productId, error));
            }
            else
            {
                TrySendCallback(productId, Cancelled);
            }
        };
    }

    /// <summary>Shows what the server has put into the account for a product.</summary>
    public void OnProductPurchased(string productId)
    {
        var product = FindProduct(productId);
        if (product.CatalogItem?.Bundle is { } bundle)
        {
            _backendManager.GiveBundleContentToUser(bundle);
        }

        Deliver(product);
    }

    public void TrySendCallback(string productId, string? error)
    {
        var success = string.IsNullOrEmpty(error);
        if (_requests.Remove(productId, out var request))
        {
            request.OnCompleted(success ? null : error);
            EventManager<IAP.IAPPurchaseProcessedEvent>.Invoke(new(success, productId));
        }

        if (success)
        {
            AnalyticsHelper.TransactionSuccessful((request?.Type ?? PurchaseType.Unknown).ToString(), request?.PopupId ?? "");
        }
        else
        {
            AnalyticsHelper.TransactionFailed(request?.PopupId ?? "");
        }
    }

    /// <summary>Hands over the very horse that was shown, with its place and a name by chance.</summary>
    public HorseEntry DeliverHorse(AssetDBEntryAsset item)
    {
        var mount = item.GetComponent<AssetDBIAPMountComponent>() ?? throw new InvalidOperationException($"No mount breed found for asset: {item}");
        var horse = User.Horses.Add(mount.Sell(), item, AnimalSourceType.Bought);
        User.Horses.SetName(horse, HorseNames.GetRandomHorseName());
        AddPlaceFor(item);
        User.Deliveries.Record(item.Id);
        return horse;
    }

    /// <summary>Makes the companion that was paid for, with its place and a name by chance.</summary>
    public CompanionEntry DeliverCompanion(AssetDBEntryAsset item)
    {
        var breed = _companionManager.GetBreedBy(item) ?? throw new InvalidOperationException($"No type found for asset: {item}");
        var companion = _companionManager.AddCompanion(breed, "", item, AnimalSourceType.Bought);

        // One that cannot be released gets its place wherever it is bought, when the purchase is announced.
        if (!breed.IsUndeletable)
        {
            AddPlaceFor(item);
        }

        User.Deliveries.Record(item.Id);
        return companion;
    }

    /// <summary>Makes the horse or the companion that an item stands for; false for other items, which need nothing.</summary>
    public bool DeliverAnimal(AssetDBEntryAsset item)
    {
        if (item.GetComponent<AssetDBIAPMountComponent>() is not null)
        {
            DeliverHorse(item);
            return true;
        }

        if (_companionManager.GetBreedBy(item) is null)
        {
            return false;
        }

        DeliverCompanion(item);
        return true;
    }

    private IAPItemBundle FindProduct(string productId) => _catalogue.Bundles.FirstOrDefault(product => product.Id == productId)
        ?? throw new InvalidOperationException($"Couldn't find matching IAP Bundle to product: {productId}");

    private void OnProductAnswered(string productId, string error)
    {
        if (error.Length == 0)
        {
            OnProductPurchased(productId);
        }

        TrySendCallback(productId, error);
    }

    /// <summary>What a product brings beside the contents of its bundle.</summary>
    private void Deliver(IAPItemBundle product)
    {
        User.Deliveries.Record(product.Id);
        foreach (var item in ItemsOf(product))
        {
            AddPlaceFor(item);
        }

        if (product is SpecialOfferBundle offer)
        {
            OnOfferPurchased(offer);
        }
        else if (product is IAPQuest quest)
        {
            QuestPurchased(quest);
        }
    }

    private void AddPlaceFor(AssetDBEntryAsset item)
    {
        if (item.GetComponent<AssetDBIAPMountComponent>() is not null)
        {
            _horseManager.AddSlot();
        }
        else if (_companionManager.GetBreedBy(item) is not null)
        {
            _companionManager.AddSlot();
        }
    }

    /// <summary>Balances and inventory came with the login and are right already.</summary>
    private void DeliverMissedPurchases()
    {
        foreach (var id in User.Deliveries.Missed(_backendManager.Purchases))
        {
            if (_catalogue.Bundles.FirstOrDefault(product => product.Id == id) is { } product)
            {
                foreach (var item in ItemsOf(product))
                {
                    _backendManager.GiveAnimal(item);
                }

                Deliver(product);
            }
            else if (_assetDBManager.GetById(id) is { } item && DeliverAnimal(item))
            {
                EventManager<Player.PurchasedItemEvent>.Invoke(new(item, 1));
            }
        }
    }

    private IEnumerable<AssetDBEntryAsset> ItemsOf(IAPItemBundle product) => product.Items.Keys.Select(_assetDBManager.GetById).OfType<AssetDBEntryAsset>();

    private sealed record Request(PurchaseType Type, string PopupId, Action<string?> OnCompleted);
}
