using System.Security.Cryptography;

namespace Bramblemane.Server;

/// <summary>The catalog and its stores, buying for currencies, and the changes a game makes on its own account.</summary>
internal static class PurchaseOperations
{
    private const int MostOrders = 5;
    private const int MostQuantity = 25;

    public static void AddTo(Operations operations)
    {
        operations.Add("GetCatalog", call => call.Services.Catalog.Items);
        operations.Add("GetStore", call => call.Services.Catalog.Stores.TryGetValue(call.Text("StoreId"), out var offers)
            ? offers.Where(offer => offer.IsOpenTo(call.Account)).Select(offer => offer.Item).ToArray()
            : throw new ServiceException(ServiceErrorCode.StoreNotFound, "There is no such store."));
        operations.Add("GetInventory", call => call.Account.Items.Select(item => new ItemInstance(item.Key, item.Value)).ToArray());
        operations.Add("BuyItem", BuyItem);
        operations.Add("BuyProduct", BuyProduct);
        operations.Add("StartPurchase", call =>
        {
            var order = new Order(call.Services.Catalog.Get(call.Text("ItemId")).ItemId, call.Number("Quantity", 1, MostQuantity), "");
            var id = Convert.ToHexString(RandomNumberGenerator.GetBytes(8));
            foreach (var forgotten in call.Account.Orders.Keys.SkipLast(MostOrders - 1).ToArray())
            {
                call.Account.Orders.Remove(forgotten);
            }

            call.Account.Orders[id] = order;
            return new OrderReply(id);
        });
        operations.Add("PayForPurchase", call =>
        {
            var (id, order) = FindOrder(call);
            var currency = call.Text("Currency", 2);
            if (call.Account.Balance(currency) < PriceOf(call, order, currency))
            {
                throw new ServiceException(ServiceErrorCode.InsufficientFunds, "You do not have enough for this.");
            }

            call.Account.Orders[id] = order with { Currency = currency };
            return new object();
        });
        operations.Add("ConfirmPurchase", call =>
        {
            var (id, order) = FindOrder(call);
            call.Account.Pay(order.Currency, PriceOf(call, order, order.Currency));
            for (var unit = 0; unit < order.Quantity; unit++)
            {
                GrantBought(call, call.Services.Catalog.Get(order.ItemId));
            }

            call.Account.Orders.Remove(id);
            return new object();
        });
        operations.Add("AddCurrency", call =>
        {
            call.Account.AddCurrency(CurrencyCodes.Soft, call.Number("amount"));
            return new object();
        });
        operations.Add("AddItems", call =>
        {
            foreach (var change in call.List("items", 5000))
            {
                AddItems(call, change.Text("Id"), change.Number("Count"));
            }

            return new object();
        });
        operations.AddFunction("SwapItemWithTicket", call =>
        {
            var (from, to, ticket) = (call.Text("swap_from"), call.Text("swap_to"), call.Text("ticket_id"));
            if (!call.Account.Items.ContainsKey(ticket) || !call.Account.Items.ContainsKey(from))
            {
                throw new FunctionRefusal(1600, "You have no ticket for this.");
            }

            if (!call.Services.Content.IsItem(to))
            {
                throw new ServiceException(ServiceErrorCode.ItemNotFound, "There is no such item.");
            }

            call.Account.AddItem(ticket, -1);
            call.Account.AddItem(from, -1);
            call.Account.AddItem(to, 1);
            return new object();
        });
    }

    private static object BuyItem(Call call)
    {
        var item = call.Services.Catalog.Get(call.Text("ItemId"));
        var currency = call.Text("Currency", 2);
        var prices = item.VirtualCurrencyPrices;
        if (call.TextOr("StoreId", "") is { Length: > 0 } storeId)
        {
            prices = call.Services.Catalog.Stores.GetValueOrDefault(storeId)?
                .FirstOrDefault(offer => offer.Item.ItemId == item.ItemId && offer.IsOpenTo(call.Account))?.Item.VirtualCurrencyPrices;
        }

        // Real money is no balance: such products are bought at the purchase desk.
        if (currency == CurrencyCodes.RealMoney || prices is null || !prices.TryGetValue(currency, out var price))
        {
            throw new ServiceException(ServiceErrorCode.ItemNotFound, "This is not for sale.");
        }

        if (price != call.Number("Price", 0))
        {
            throw new ServiceException(ServiceErrorCode.WrongPrice, "The price has changed.");
        }

        call.Account.Pay(currency, price);
        GrantBought(call, item);
        return new object();
    }

    /// <summary>The purchase desk: the game has asked the player, no money changes hands, the product is handed over.</summary>
    private static object BuyProduct(Call call)
    {
        var item = call.Services.Catalog.Get(call.Text("ProductId"));
        if (item.VirtualCurrencyPrices?.ContainsKey(CurrencyCodes.RealMoney) != true)
        {
            throw new ServiceException(ServiceErrorCode.ItemNotFound, "This is not for sale.");
        }

        if (item.ItemClass == "IAP Subscription")
        {
            PassOperations.OpenPremiumTrack(call);
        }

        GrantBought(call, item);
        return new object();
    }

    private static void GrantBought(Call call, CatalogItem item)
    {
        // A dye is used up in the buying: the game sends the new hair itself.
        if (!item.ItemId.StartsWith("hd_", StringComparison.Ordinal))
        {
            call.Account.Grant(item);
        }
    }

    private static void AddItems(Call call, string id, int count)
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
        foreach (var (currency, amount) in found?.Bundle?.BundledVirtualCurrencies ?? new Dictionary<string, uint>())
        {
            call.Account.AddCurrency(currency, (long)amount * count);
        }
    }

    private static (string Id, Order Order) FindOrder(Call call)
    {
        var id = call.Text("OrderId");
        return call.Account.Orders.TryGetValue(id, out var order)
            ? (id, order)
            : throw new ServiceException(ServiceErrorCode.OrderNotFound, "There is no such order.");
    }

    private static long PriceOf(Call call, Order order, string currency) =>
        currency != CurrencyCodes.RealMoney && call.Services.Catalog.Get(order.ItemId).VirtualCurrencyPrices is { } prices
            && prices.TryGetValue(currency, out var price)
            ? (long)price * order.Quantity
            : throw new ServiceException(ServiceErrorCode.ItemNotFound, "This is not for sale.");
}
