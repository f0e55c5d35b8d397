/*
 * Answers what is for sale and carries out the ways of buying it, together with item and currency
 * changes reported by the game. BuyItem pays at once in a game currency and BuyProduct pays from
 * the pocket money. An order takes three calls: StartPurchase stores it on the account,
 * PayForPurchase settles its currency, and ConfirmPurchase charges and delivers. All of these end
 * in GrantBought, which applies the terms of offers and decides what is counted and granted.
 */
using System.Security.Cryptography;

namespace Bramblemane.Server;

/// <summary>The catalog and its stores, buying for currencies, and the changes a game makes on its own account.</summary>
internal static class PurchaseOperations
{
    /// <summary>
    /// The limit per account, the new order included.
    /// </summary>
    private const int MostOrders = 5;

    public static void AddTo(Operations operations)
    {
        operations.AddQuestion<Request.GetCatalog>((call, _) => call.Services.Catalog.Items);
        operations.AddQuestion<Request.GetStore>(GetStore);
        operations.AddQuestion<Request.GetInventory>((call, _) => call.Account.Items.Select(item => new ItemInstance(item.Key, item.Value)).ToArray());
        // Asking is not a mere look: Collect with no price still books the weeks that have come
        // due.
        operations.Add<Request.GetPocketMoney>((call, _) => PocketMoney.Collect(call));
        operations.Add<Request.BuyItem>(BuyItem);
        operations.Add<Request.BuyProduct>(BuyProduct);
        operations.Add<Request.StartPurchase>(StartPurchase);
        operations.Add<Request.PayForPurchase>(PayForPurchase);
        operations.Add<Request.ConfirmPurchase>(ConfirmPurchase);
        operations.Add<Request.AddCurrency>(AddCurrency);
        operations.Add<Request.AddItems>(AddItems);
        operations.AddFunction<Request.SwapItemWithTicket>(SwapItemWithTicket);
    }

    /// <summary>
    /// Returns the offers open to this account and starts the timers of the special offers among
    /// them, so being shown an offer has a lasting effect.
    /// </summary>
    private static StoreItem[] GetStore(Call call, Request.GetStore request)
    {
        var offers = call.Services.Catalog.Stores.GetValueOrDefault(request.StoreId)
            ?? throw new ServiceException(ServiceErrorCode.StoreNotFound, "There is no such store.");
        StoreItem[] shelf = [.. offers.Where(offer => offer.IsOpenTo(call.Account)).Select(offer => offer.Item)];
        // OfType drops shelf items that the catalog does not know. A timer that already runs is
        // kept, because StartTimer adds only a missing start.
        foreach (var offer in shelf.Select(item => call.Services.Catalog.Find(item.ItemId)).OfType<CatalogItem>().Where(OfferTerms.ApplyTo))
        {
            OfferTerms.StartTimer(call, offer);
        }

        return shelf;
    }

    private static object BuyItem(Call call, Request.BuyItem request)
    {
        var item = call.Services.Catalog.Get(request.ItemId);
        var currency = request.Currency;
        var prices = item.VirtualCurrencyPrices;
        // A named store replaces the catalog prices altogether. If the store is unknown, or does
        // not offer the item to this account, prices becomes null and the purchase is refused
        // below instead of falling back to the catalog.
        if (request.StoreId is { Length: > 0 } storeId)
        {
            prices = call.Services.Catalog.Stores.GetValueOrDefault(storeId)?
                .FirstOrDefault(offer => offer.Item.ItemId == item.ItemId && offer.IsOpenTo(call.Account))?.Item.VirtualCurrencyPrices;
        }

        // Pocket money is spent at the purchase desk alone.
        if (currency == CurrencyCodes.RealMoney || prices is null || !prices.TryGetValue(currency, out var price))
        {
            throw new ServiceException(ServiceErrorCode.ItemNotFound, "This is not for sale.");
        }

        // The game sends the price it showed; a difference is refused rather than charged.
        if (price != request.Price)
        {
            throw new ServiceException(ServiceErrorCode.WrongPrice, "The price has changed.");
        }

        // Tested before payment. An empty DyedHair means that no dyeing was asked for.
        if (request.DyedHair.Length > 0 && !call.Services.Content.CanDye(item.ItemId, request.DyedHair, call.Account.Items.Keys))
        {
            throw new ServiceException(ServiceErrorCode.ItemNotFound, "This cannot be dyed so.");
        }

        call.Account.Pay(currency, price);
        GrantBought(call, item, isFromStore: request.StoreId is { Length: > 0 });
        // The bought dye is not put among the items by GrantBought, so the dyed hair added here is
        // what the player receives.
        if (request.DyedHair.Length > 0)
        {
            call.Account.AddItem(request.DyedHair, 1);
        }

        return new object();
    }

    /// <summary>The purchase desk, where the game has asked the player.</summary>
    private static object BuyProduct(Call call, Request.BuyProduct request)
    {
        var item = call.Services.Catalog.Get(request.ProductId);
        if (item.VirtualCurrencyPrices is not { } prices || !prices.TryGetValue(CurrencyCodes.RealMoney, out var price))
        {
            throw new ServiceException(ServiceErrorCode.ItemNotFound, "This is not for sale.");
        }

        // Collect throws when the money is short, so nothing below is handed over unpaid.
        PocketMoney.Collect(call, price);
        // A subscription is the premium track of the pass, opened for the season chosen beforehand
        // through CanBuyAdventurePass.
        if (item.ItemClass == "IAP Subscription")
        {
            PassOperations.OpenPremiumTrack(call);
        }

        GrantBought(call, item, isFromStore: true);
        return new object();
    }

    private static OrderReply StartPurchase(Call call, Request.StartPurchase request)
    {
        var orders = call.Account.Orders;
        // Without open orders DefaultIfEmpty gives 0, so the first gets number 1. Numbers rise
        // with each new order and thereby tell their age.
        var latest = orders.Values.Select(open => open.Number).DefaultIfEmpty().Max();
        var order = new Order(call.Services.Catalog.Get(request.ItemId).ItemId, request.Quantity, "", latest + 1);
        // Leaves the newest four to make room for this one: with orders 3 to 7 open, 3 is dropped
        // and 8 joins. ToArray ends the walk over the orders before any is removed.
        foreach (var (forgotten, _) in orders.OrderBy(open => open.Value.Number).SkipLast(MostOrders - 1).ToArray())
        {
            orders.Remove(forgotten);
        }

        var id = Convert.ToHexString(RandomNumberGenerator.GetBytes(8));
        orders[id] = order;
        return new OrderReply(id);
    }

    /// <summary>
    /// Takes no money despite its name: it checks price and balance, then notes the currency for
    /// ConfirmPurchase to charge.
    /// </summary>
    private static object PayForPurchase(Call call, Request.PayForPurchase request)
    {
        var order = FindOrder(call, request.OrderId);
        var price = PriceOf(call, order, request.Currency);
        // A request without an expected price skips this comparison.
        if (request.ExpectedPrice is { } expected && expected != price)
        {
            throw new ServiceException(ServiceErrorCode.WrongPrice, "The price has changed.");
        }

        if (call.Account.Balance(request.Currency) < price)
        {
            throw new ServiceException(ServiceErrorCode.InsufficientFunds, "You do not have enough for this.");
        }

        call.Account.Orders[request.OrderId] = order with { Currency = request.Currency };
        return new object();
    }

    private static object ConfirmPurchase(Call call, Request.ConfirmPurchase request)
    {
        var order = FindOrder(call, request.OrderId);
        // The price is worked out anew from the catalog, and payment comes before the first unit
        // is granted.
        call.Account.Pay(order.Currency, PriceOf(call, order, order.Currency));
        for (var unit = 0; unit < order.Quantity; unit++)
        {
            GrantBought(call, call.Services.Catalog.Get(order.ItemId), isFromStore: false);
        }

        // Once removed, the order cannot be confirmed again; a repeated call ends in
        // OrderNotFound.
        call.Account.Orders.Remove(request.OrderId);
        return new object();
    }

    private static object AddCurrency(Call call, Request.AddCurrency request)
    {
        call.Account.AddCurrency(CurrencyCodes.Soft, request.Amount);
        return new object();
    }

    private static object AddItems(Call call, Request.AddItems request)
    {
        foreach (var change in request.Items)
        {
            AddItem(call, change.Id, change.Count);
        }

        return new object();
    }

    private static object SwapItemWithTicket(Call call, Request.SwapItemWithTicket request)
    {
        if (!call.Account.Items.ContainsKey(request.Ticket) || !call.Account.Items.ContainsKey(request.From))
        {
            throw new FunctionRefusal(1600, "You have no ticket for this.");
        }

        // Has to come before the ticket and the old item are taken, or a refusal would follow a
        // loss.
        if (!call.Services.Content.IsItem(request.To))
        {
            throw new ServiceException(ServiceErrorCode.ItemNotFound, "There is no such item.");
        }

        call.Account.AddItem(request.Ticket, -1);
        call.Account.AddItem(request.From, -1);
        call.Account.AddItem(request.To, 1);
        return new object();
    }

    /// <summary>Vendors name no store; of what they sell, only companions need a delivery of their own.</summary>
    private static void GrantBought(Call call, CatalogItem item, bool isFromStore)
    {
        // The terms are tested before the purchase is counted, because Require refuses an offer
        // already listed among the account's purchases.
        var isOffer = OfferTerms.ApplyTo(item);
        if (isOffer)
        {
            OfferTerms.Require(call, item);
        }

        if (isOffer || isFromStore || call.Services.Content.IsCompanion(item.ItemId))
        {
            call.Account.CountPurchase(item.ItemId);
        }

        // A dye may still be counted above, but never enters the items.
        if (!IsHairDye(item))
        {
            call.Account.Grant(item);
        }
    }

    /// <summary>A dye is used up in the buying.</summary>
    private static bool IsHairDye(CatalogItem item) => item.ItemId.StartsWith("hd_", StringComparison.Ordinal);

    /// <summary>
    /// Applies one reported change; a negative count takes items away, and an id that is no item is
    /// skipped.
    /// </summary>
    private static void AddItem(Call call, string id, int count)
    {
        // Refusing would hold up all other changes of the list for ever.
        if (!call.Services.Content.IsItem(id))
        {
            return;
        }

        call.Account.AddItem(id, count);
        if (count <= 0)
        {
            return;
        }

        // A purse or token found in the world is unpacked by the game, which does not report the currency it held.
        var found = call.Services.Catalog.Items.FirstOrDefault(item => item.ItemClass == "Pick Up Item" && item.ItemId == id);
        // Finding 3 purses that hold 50 each adds 150. An item that is no pick-up, or has no
        // bundle, leaves an empty dictionary and adds nothing.
        foreach (var (currency, amount) in found?.Bundle?.BundledVirtualCurrencies ?? new Dictionary<string, uint>())
        {
            call.Account.AddCurrency(currency, (long)amount * count);
        }
    }

    /// <summary>
    /// Looks only among this account's orders, so one that was confirmed, or dropped for newer
    /// ones, is not found.
    /// </summary>
    private static Order FindOrder(Call call, string id) => call.Account.Orders.GetValueOrDefault(id)
        ?? throw new ServiceException(ServiceErrorCode.OrderNotFound, "There is no such order.");

    /// <summary>
    /// Uses the catalog price, not a store's, times the quantity: 3 units at 250 make 750, reckoned
    /// as long so that large orders do not overflow. Real money is refused, as pocket money is
    /// spent through BuyProduct.
    /// </summary>
    private static long PriceOf(Call call, Order order, string currency) =>
        currency != CurrencyCodes.RealMoney && call.Services.Catalog.Get(order.ItemId).VirtualCurrencyPrices is { } prices
            && prices.TryGetValue(currency, out var price)
            ? (long)price * order.Quantity
            : throw new ServiceException(ServiceErrorCode.ItemNotFound, "This is not for sale.");
}
