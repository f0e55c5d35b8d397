/*
 * Fetches catalogs, stores, experiments and the inventory from the server, and sends purchases and
 * changes of coins and items. Answers come through callbacks given to Ask, one for success and one
 * for failure. Catalogs, stores and experiments stay in fields after a successful answer and are
 * served from there later. Purchases pass through Buy, whose routine CoBuy sends the player's
 * earnings before it starts the purchase itself. Buying several pieces takes the three calls of
 * BuyByOrder, which remembers in _unconfirmedOrders what a later attempt has to finish.
 */
using System.Collections.Concurrent;
using System.Text.Json;
using static Bramblemane.Game.AnalyticsConstants.Events.Backend;

namespace Bramblemane.Game;

/// <summary>Catalog, stores, and buying for currencies; and the changes of coins and items that the game decides itself.</summary>
public sealed partial class BackendManager
{
    public const string CurrencyCodeSoft = CurrencyCodes.Soft;
    public const string CurrencyCodeHard = CurrencyCodes.Hard;
    public const string CurrencyCodeRealMoney = CurrencyCodes.RealMoney;
    public const string CurrencyCodeEvent = CurrencyCodes.Event;
    public const string DefaultCatalogVersion = "AssetDB";
    public const string DefaultIAPStore = "IAP Store 1";
    public const string OverrideIAPStoreTitleDataKey = "override_iap_store";
    public const string ItemClassAssetDBItem = "AssetDB Item";
    public const string ItemClassAdventurePassReward = "AP Reward";
    public const string ItemClassQuestReward = "Quest Reward";
    public const string ItemClassHarmonyReward = "Harmony Reward";
    public const string ItemClassIAPSubscription = "IAP Subscription";
    public const string ItemClassIAPCurrency = "IAP Currency";
    public const string ItemClassIAPSpecialOffer = "IAP Special Offer";
    public const string ItemClassIAPItem = "IAP Item";
    public const string ItemClassIAPQuest = "IAP Quest";
    public const string ItemClassPickUpItem = "Pick Up Item";
    public const string TagAssetDBItem = "AssetDBItem";
    public const string FeatureDisabledAds = "FEATURE_DISABLED_ADS";
    public const string FeatureDisabledReviewPrompt = "FEATURE_DISABLED_REVIEW_PROMPT";
    public const int ErrorCodeSwapItemWithTicketNoTicket = 1600;

    /// <summary>
    /// An entry exists from the moment a catalog is asked for. While its Catalog is null the answer
    /// is still on its way; a failed request removes the entry, so the next call asks again.
    /// </summary>
    private readonly Dictionary<string, CacheCatalog> _cacheCatalogs = [];
    /// <summary>
    /// Keyed by catalog version and store id, as in "AssetDB_IAP Store 1". Written only on success,
    /// so a failure is not remembered.
    /// </summary>
    private readonly Dictionary<string, IReadOnlyList<StoreItem>> _cacheCatalogStores = [];
    /// <summary>
    /// Maps amount, item and currency to the order id that still awaits an answer. It is concurrent
    /// because BuyByOrder goes on after ConfigureAwait(false) and may touch it from another thread
    /// than its caller's.
    /// </summary>
    private readonly ConcurrentDictionary<string, string> _unconfirmedOrders = new();
    /// <summary>
    /// Null until the first successful answer. An empty list counts as known and is not asked for
    /// again.
    /// </summary>
    private IReadOnlyList<string>? _cacheExperiments;

    /// <summary>
    /// The catalog is null exactly when success is false.
    /// </summary>
    public delegate void OnGetCatalog(bool success, IReadOnlyList<CatalogItem>? catalog);

    public delegate void OnGetCatalogStore(bool success, IReadOnlyList<StoreItem>? items);

    /// <summary>Empty on success, else what went wrong.</summary>
    public delegate void OnBoughtItems(string error);

    public delegate void OnGetExperiments(bool success, IReadOnlyList<string>? experiments);

    /// <summary>
    /// Null means that the request failed; an empty list means that the player owns nothing.
    /// </summary>
    public delegate void OnGetUserInventory(IReadOnlyList<ItemInstance>? items);

    public delegate void OnAddSoftCurrencyComplete(bool success);

    public delegate void OnChangedItems(bool success);

    /// <summary>
    /// The error is the default value on success.
    /// </summary>
    public delegate void OnSwapItemWithTicket(bool success, ErrorData error);

    /// <summary>
    /// A null bundle and null lists count as empty. Only entries are counted, not their amounts: a
    /// currency listed with 0 still makes this true.
    /// </summary>
    public static bool BundleHasContent(CatalogBundle? bundle) =>
        bundle is { BundledItems.Count: > 0 } or { BundledVirtualCurrencies.Count: > 0 };

    /// <summary>
    /// Calls back at once when the catalog is known; otherwise the callback waits for the answer,
    /// so callers must cope with both.
    /// </summary>
    public void GetCatalog(OnGetCatalog onComplete, string catalogVersion = DefaultCatalogVersion)
    {
        TestConnection("Not connected");
        if (_cacheCatalogs.TryGetValue(catalogVersion, out var known))
        {
            if (known.Catalog is not null)
            {
                onComplete(true, known.Catalog);
            }
            else
            {
                // The request is already under way, so this caller joins those waiting and
                // Complete answers them together. Two calls in a row thus cost one request.
                known.OnComplete += onComplete;
            }

            return;
        }

        var asked = new CacheCatalog { OnComplete = onComplete };
        // Entered before the request starts, so that a second call in the meantime finds it and
        // does not ask again.
        _cacheCatalogs.Add(catalogVersion, asked);
        Ask(Connection.Call<CatalogItem[]>(new Request.GetCatalog(catalogVersion)), FunctionTimeGetCatalog,
            catalog =>
            {
                asked.Catalog = catalog;
                asked.Complete();
            },
            _ =>
            {
                // Must come before Complete: a waiting caller that asks again from its callback
                // would otherwise join an entry that nobody completes any more.
                _cacheCatalogs.Remove(catalogVersion);
                asked.Complete();
            });
    }

    /// <summary>
    /// Unlike GetCatalog, this does not join requests under way: two calls before the first answer
    /// send two requests, and the later answer replaces the earlier one in the cache.
    /// </summary>
    public void GetCatalogStore(string storeId, OnGetCatalogStore onComplete, string catalogVersion = DefaultCatalogVersion)
    {
        TestConnection("Not connected");
        if (storeId.Length == 0)
        {
            Log.E("Invalid store id:", storeId);
        }

        // RemoveStoreCache builds the same key, so both must change together.
        var key = $"{catalogVersion}_{storeId}";
        if (_cacheCatalogStores.TryGetValue(key, out var known))
        {
            onComplete(true, known);
            return;
        }

        Ask(Connection.Call<StoreItem[]>(new Request.GetStore(storeId)), FunctionTimeGetCatalogStore,
            items =>
            {
                _cacheCatalogStores[key] = items;
                onComplete(true, items);
            },
            _ => onComplete(false, null));
    }

    /// <summary>
    /// Makes the next GetCatalogStore ask the server again. The version must be the one the store
    /// was fetched with; an unknown key does nothing.
    /// </summary>
    public void RemoveStoreCache(string storeId, string catalogVersion = DefaultCatalogVersion) =>
        _cacheCatalogStores.Remove($"{catalogVersion}_{storeId}");

    public void BuyItem(string itemId, int expectedPrice, string currencyCode, OnBoughtItems onComplete) =>
        BuyItem(itemId, expectedPrice, currencyCode, "", onComplete);

    /// <summary>
    /// The request sits in a lambda because it may only start once CoBuy has sent the earnings.
    /// Passing a running task instead would let the payment overtake them.
    /// </summary>
    public void BuyItem(string itemId, int expectedPrice, string currencyCode, string storeId, OnBoughtItems onComplete) => Buy(onComplete, () =>
        Connection.CallOnceForPlayer<JsonElement>(new Request.BuyItem(itemId, expectedPrice, currencyCode, storeId)));

    /// <summary>The account gets the hair in its new colour with the payment; taking the old colour away is the caller's.</summary>
    public void BuyHairDye(string dyeId, string dyedHairId, int expectedPrice, string currencyCode, OnBoughtItems onComplete) => Buy(onComplete, () =>
        Connection.CallOnceForPlayer<JsonElement>(new Request.BuyItem(dyeId, expectedPrice, currencyCode, DyedHair: dyedHairId)));

    /// <summary>
    /// Too large an amount is refused here without a call. A single piece takes the one-step
    /// BuyItem; larger amounts go through an order.
    /// </summary>
    public void BuyItems(string itemId, int expectedPrice, uint amount, string currencyCode, OnBoughtItems onComplete)
    {
        if (amount > Request.MostQuantity)
        {
            onComplete($"Amount can not be higher than {Request.MostQuantity}");
            return;
        }

        if (amount == 1)
        {
            BuyItem(itemId, expectedPrice, currencyCode, onComplete);
            return;
        }

        Buy(onComplete, () => BuyByOrder(itemId, expectedPrice, amount, currencyCode));
    }

    /// <summary>Answers the cents that the purchase desk can take, or null.</summary>
    public void GetPocketMoney(Action<int?> onComplete) =>
        Ask(Connection.Call<int>(new Request.GetPocketMoney()), "", cents => onComplete(cents), _ => onComplete(null));

    /// <summary>Buys a product for the player's pocket money; the player has said yes. The save learns what is left of that together with the product.</summary>
    public void BuyProduct(string productId, OnBoughtItems onComplete) => Buy(
        error =>
        {
            if (error.Length > 0)
            {
                onComplete(error);
            }
            else
            {
                // Reads the records again before reporting success, so that the callback already
                // finds the new values kept. The result of that reading is ignored: the product is
                // bought even if it fails.
                GetPlayerReadOnlyData((_, _, _) => onComplete(""));
            }
        },
        () => Connection.CallOnceForPlayer<JsonElement>(new Request.BuyProduct(productId)));

    public void GetUserInventory(OnGetUserInventory onComplete) => Ask(
        Connection.Call<ItemInstance[]>(new Request.GetInventory()), FunctionTimeGetUserInventory,
        items => onComplete(items),
        _ => onComplete(null));

    /// <summary>Sends coins earned or spent. The number stays with the change until it is accepted.</summary>
    public void AddSoftCurrency(OnAddSoftCurrencyComplete onComplete, int amount, string requestNumber)
    {
        // A missing connection is answered with false at once, so the caller can keep the change
        // and its number for later.
        if (!IsConnected)
        {
            onComplete(false);
            return;
        }

        // A reply that arrives can still carry an error, so success needs both an answer and no
        // error inside it.
        Ask(Connection.CallOnce<JsonElement>(new Request.AddCurrency(amount), requestNumber), FunctionTimeAddCurrency,
            reply => onComplete(!GetFunctionError(reply, out _, out _)),
            _ => onComplete(false));
    }

    /// <summary>
    /// Works as AddSoftCurrency does, for items: whoever repeats a change must pass the same number
    /// with it.
    /// </summary>
    public void ChangeItems(OnChangedItems onComplete, IReadOnlyList<ItemChange> changes, string requestNumber)
    {
        if (!IsConnected)
        {
            Log.E("Not connected");
            onComplete(false);
            return;
        }

        Ask(Connection.CallOnce<JsonElement>(new Request.AddItems([.. changes]), requestNumber), FunctionTimeAddItems,
            reply => onComplete(!GetFunctionError(reply, out _, out _)),
            _ => onComplete(false));
    }

    /// <summary>
    /// AskFunction separates a good reply from a refusal, so the callback learns the reason and not
    /// only that the swap failed.
    /// </summary>
    public void SwapItemWithTicket(string swapFromId, string swapToId, string ticketId, OnSwapItemWithTicket onComplete) => AskFunction<JsonElement>(
        Connection.CallOnceForPlayer<JsonElement>(new Request.SwapItemWithTicket(swapFromId, swapToId, ticketId)),
        FunctionTimeSwapItemWithTicket,
        _ => onComplete(true, default),
        error => onComplete(false, error));

    public void GetExperiments(OnGetExperiments onComplete)
    {
        TestConnection("Not connected");
        if (_cacheExperiments is not null)
        {
            onComplete(true, _cacheExperiments);
            return;
        }

        // The assignment stores the list and hands the same one to the callback.
        Ask(Connection.Call<string[]>(new Request.GetExperiments()), FunctionTimeGetExperiments,
            experiments => onComplete(true, _cacheExperiments = experiments),
            _ => onComplete(false, null));
    }

    /// <summary>What the player was just paid must be in the account before the account pays.</summary>
    private void Buy(OnBoughtItems onComplete, Func<Task<JsonElement>> buy)
    {
        // Checked before the routine starts, so an offline purchase is refused without trying to
        // send earnings first.
        if (!IsConnected)
        {
            onComplete("Not connected");
            return;
        }

        StartRoutine(CoBuy(onComplete, buy));
    }

    private IEnumerator<Wait?> CoBuy(OnBoughtItems onComplete, Func<Task<JsonElement>> buy)
    {
        // The player may want to pay with coins the account does not know of yet. The purchase
        // goes on once the sending has ended; its outcome is not looked at here.
        yield return _storageManager.StartRoutine(_storageManager.CoSendEarnings());
        Ask(buy(), "", _ => onComplete(""), error => onComplete(error.GenerateErrorReport()));
    }

    /// <summary>Nothing is taken or given before the order is confirmed; one whose confirmation was never answered is confirmed again first.</summary>
    private async Task<JsonElement> BuyByOrder(string itemId, int expectedPrice, uint amount, string currencyCode)
    {
        // Names the purchase for a repeated attempt: 3 pieces of one item in one currency find
        // their old order again, while 4 pieces begin a new one. The price is not part of it,
        // since a remembered order has already been given its price.
        var what = $"{amount} {itemId} for {currencyCode}";
        if (!_unconfirmedOrders.TryGetValue(what, out var orderId))
        {
            // If this call or the payment step fails, nothing has been remembered and the next
            // attempt starts a new order.
            var order = await Connection.Call<OrderReply>(new Request.StartPurchase(itemId, (int)amount)).ConfigureAwait(false);
            orderId = order.OrderId;
            await Connection.Call<JsonElement>(new Request.PayForPurchase(orderId, currencyCode, "Title" + TitleId, expectedPrice)).ConfigureAwait(false);
            // Stored after the payment step and before the confirmation: should the answer to the
            // confirmation get lost, the next attempt skips both earlier calls and confirms this
            // same order.
            _unconfirmedOrders[what] = orderId;
        }

        try
        {
            var reply = await Connection.CallOnceForPlayer<JsonElement>(new Request.ConfirmPurchase(orderId)).ConfigureAwait(false);
            _unconfirmedOrders.TryRemove(what, out _);
            return reply;
        }
        catch (BackendError error) when (error.Code != ServiceErrorCode.ConnectionError)
        {
            // The server answered with a refusal, so the order is finished and the next attempt
            // needs a new one. A ConnectionError does not come here, because the confirmation may
            // have been carried out unheard; the order then stays remembered.
            _unconfirmedOrders.TryRemove(what, out _);
            throw;
        }
    }

    /// <summary>One catalog of the run, and those who wait for it.</summary>
    private sealed class CacheCatalog
    {
        /// <summary>
        /// Holds a chain of callbacks, one added for each caller that asks while the answer is
        /// pending.
        /// </summary>
        public OnGetCatalog? OnComplete { get; set; }

        public IReadOnlyList<CatalogItem>? Catalog { get; set; }

        public void Complete()
        {
            // Taken out and cleared before the call, so that each waiting caller hears the answer
            // once.
            var waiting = OnComplete;
            OnComplete = null;
            waiting?.Invoke(Catalog is not null, Catalog);
        }
    }
}
