using System.Text.Json.Serialization;

namespace Bramblemane.Server;

/// <summary>Everything the server keeps for one player but records and files. It is stored as one text, so a change is whole or not there.</summary>
internal sealed class Account
{
    [JsonIgnore]
    public long Id { get; set; }

    [JsonIgnore]
    public string PlayerId { get; set; } = "";

    [JsonIgnore]
    public string FriendCode { get; set; } = "";

    public string EntityId { get; set; } = "";

    public DateTime Created { get; set; }

    /// <summary>
    /// Holds the player's profile. It is told from the server's own folder: when both are copied or moved together, nothing changes.
    /// </summary>
    public string Folder { get; set; } = "";

    public DateTime? FirstLogin { get; set; }

    public DateTime? LastLogin { get; set; }

    /// <summary>How far the player's own clock stands from UTC; their days turn at their midnight.</summary>
    public TimeSpan UtcOffset { get; set; }

    public string DisplayName { get; set; } = "";

    public Dictionary<string, int> Balances { get; set; } = [];

    public Dictionary<string, int> Items { get; set; } = [];

    /// <summary>Of the records that <see cref="AccountStore.RecordsOf"/> finds.</summary>
    public uint DataVersion { get; set; }

    public Dictionary<string, string> ReadOnlyData { get; set; } = [];

    public Dictionary<string, int> Statistics { get; set; } = [];

    public HashSet<string> CollectedPackages { get; set; } = [];

    public Dictionary<string, Order> Orders { get; set; } = [];

    /// <summary>How often each companion and each product of the game's own store was paid for.</summary>
    public Dictionary<string, int> Purchases { get; set; } = [];

    /// <summary>When each offer with a timer was first on sale to the player.</summary>
    public Dictionary<string, DateTime> OfferStarts { get; set; } = [];

    /// <summary>The pass whose premium track the next pass purchase pays for.</summary>
    public string PassAskedFor { get; set; } = "";

    public bool HasGift { get; set; }

    /// <summary>The balances that the game was told at its login hold the gift's money already.</summary>
    public bool HadGiftAtLogin { get; set; }

    /// <summary>The welcome gift is offered until the game says that it has stored it.</summary>
    public bool IsWelcomed { get; set; }

    public int Balance(string currency) => Balances.GetValueOrDefault(currency);

    public void AddCurrency(string currency, long amount) =>
        Balances[currency] = (int)Math.Clamp(Balance(currency) + amount, 0, int.MaxValue);

    public void AddItem(string id, long count)
    {
        var total = Items.GetValueOrDefault(id) + count;
        if (total > 0)
        {
            Items[id] = (int)Math.Min(total, int.MaxValue);
        }
        else
        {
            Items.Remove(id);
        }
    }

    public void CountPurchase(string productId) => Purchases[productId] = Purchases.GetValueOrDefault(productId) + 1;

    /// <summary>Takes a price, or refuses when the player cannot pay it.</summary>
    public void Pay(string currency, long price)
    {
        if (Balance(currency) < price)
        {
            throw new ServiceException(ServiceErrorCode.InsufficientFunds, "You do not have enough for this.");
        }

        AddCurrency(currency, -price);
    }

    /// <summary>Hands over one unit: a bundle's contents, or the item itself.</summary>
    public void Grant(CatalogItem item)
    {
        if (item.Bundle is not { } bundle)
        {
            AddItem(item.ItemId, 1);
            return;
        }

        foreach (var id in bundle.BundledItems ?? [])
        {
            AddItem(id, 1);
        }

        foreach (var (currency, amount) in bundle.BundledVirtualCurrencies ?? new Dictionary<string, uint>())
        {
            AddCurrency(currency, amount);
        }
    }
}

/// <summary>A purchase of several units on its way from started to paid; nothing is taken or given before it is confirmed.</summary>
/// <param name="Number">Higher for later orders.</param>
internal sealed record Order(string ItemId, int Quantity, string Currency, long Number = 0);
