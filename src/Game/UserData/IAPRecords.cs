/*
 * Keeps two records of the store: offers bought or running out, and the entries already looked at.
 * Each record has a plain model, a view that answers questions about it, and a controller that
 * inherits the view and makes the changes. View and controller work on the model instance they are
 * given, so an edit shows in the next query. Controllers log and refuse empty ids, and call
 * SetChanged on their DataMonitor after an edit, which code writing to the lists directly would
 * have to do itself.
 */
namespace Bramblemane.Game;

/// <summary>What the store has to remember of its offers, on every device of the player.</summary>
public sealed class IAPModel
{
    public IAPPurchasedOffers IAPPurchasedOffers = new();
    public IAPTimedOffers IAPTimedOffers = new();
}

public abstract class IAPSaveValue;

/// <summary>Offers bought or claimed, each once.</summary>
public sealed class IAPPurchasedOffers : IAPSaveValue
{
    public List<string> OfferIds = [];
}

/// <summary>Offers that end, and when: the lists belong together entry by entry.</summary>
public sealed class IAPTimedOffers : IAPSaveValue
{
    public List<string> OfferIds = [];
    public List<long> ExpirationDates = [];

    /// <summary>False when the offer already ends then.</summary>
    public bool Add(string offerId, long expirationDateTicks)
    {
        // Looking the id up first keeps it unique here. Adding "a" with 500 appends and gives
        // true, adding it again with 500 gives false, and adding it with 700 overwrites the date
        // in place and gives true.
        var index = OfferIds.IndexOf(offerId);
        if (index < 0)
        {
            OfferIds.Add(offerId);
            ExpirationDates.Add(expirationDateTicks);
            return true;
        }

        // Compared before the overwrite, as afterwards the two would always be equal.
        var isNew = ExpirationDates[index] != expirationDateTicks;
        ExpirationDates[index] = expirationDateTicks;
        return isNew;
    }

    public bool Remove(string offerId)
    {
        var index = OfferIds.LastIndexOf(offerId);
        if (index < 0)
        {
            return false;
        }

        // The same index leaves both lists, or every later offer would be paired with its
        // neighbour's date.
        OfferIds.RemoveAt(index);
        ExpirationDates.RemoveAt(index);
        return true;
    }
}

public class IAPView
{
    protected IAPView(IAPModel model)
    {
        Model = model;
        WasRepaired = !ValidateKeyValuePairs();
    }

    protected IAPModel Model { get; }

    /// <summary>
    /// Carries the result of the check to the derived constructor, since the base constructor runs
    /// before the controller has stored its monitor.
    /// </summary>
    protected bool WasRepaired { get; }

    public bool HasPurchasedOffer(string offerId) => Model.IAPPurchasedOffers.OfferIds.Contains(offerId);

    /// <summary>
    /// The clock is not consulted, so an offer whose end has passed is still found until it is
    /// removed. Go by the returned bool; the 0 given for an unknown id is only a filler.
    /// </summary>
    public bool TryGetTimedOfferEndTime(string offerId, out long endTimeTicks)
    {
        var index = Model.IAPTimedOffers.OfferIds.IndexOf(offerId);
        endTimeTicks = index < 0 ? 0 : Model.IAPTimedOffers.ExpirationDates[index];
        return index >= 0;
    }

    /// <summary>A damaged record costs its odd entries, not the account.</summary>
    private bool ValidateKeyValuePairs()
    {
        // TryGetTimedOfferEndTime uses an index from one list in the other, which relies on equal
        // lengths.
        if (!ParallelLists.Match(Model.IAPTimedOffers.OfferIds, Model.IAPTimedOffers.ExpirationDates))
        {
            return true;
        }

        Log.W("IAP data issue, keys and values not same length!");
        return false;
    }
}

public sealed class IAPController : IAPView
{
    private const string InvalidId = "Trying to add special offer with invalid id.";

    private readonly DataMonitor _monitor;

    public IAPController(IAPModel model, DataMonitor monitor)
        : base(model)
    {
        _monitor = monitor;
        if (WasRepaired)
        {
            monitor.SetChanged();
        }
    }

    public void AddPurchasedOffer(string offerId)
    {
        if (offerId.Length == 0)
        {
            Log.E(InvalidId);
        }
        else if (!HasPurchasedOffer(offerId))
        {
            // Reached only for an id not yet listed, so a repeated purchase neither grows the list
            // nor marks the data as changed.
            Model.IAPPurchasedOffers.OfferIds.Add(offerId);
            _monitor.SetChanged();
        }
    }

    public void RemovePurchasedOffer(string offerId)
    {
        if (offerId.Length == 0)
        {
            Log.E("Trying to remove special offer with invalid id.");
        }
        else if (Model.IAPPurchasedOffers.OfferIds.Remove(offerId))
        {
            _monitor.SetChanged();
        }
    }

    public void ClearPurchasedOffers()
    {
        Model.IAPPurchasedOffers.OfferIds.Clear();
        _monitor.SetChanged();
    }

    public void AddTimedOffer(string offerId, long endTimeTicks)
    {
        if (offerId.Length == 0)
        {
            Log.E(InvalidId);
        }
        else if (endTimeTicks < 1)
        {
            // Ticks must be 1 or more, so an accepted end time differs from the 0 that stands for
            // no offer.
            Log.E("Invalid end time ticks", endTimeTicks);
        }
        else if (Model.IAPTimedOffers.Add(offerId, endTimeTicks))
        {
            _monitor.SetChanged();
        }
    }

    public void RemoveTimedOffer(string offerId)
    {
        if (offerId.Length == 0)
        {
            Log.E("Trying to remove a special offers that's not active.");
        }
        else if (Model.IAPTimedOffers.Remove(offerId))
        {
            _monitor.SetChanged();
        }
    }

    public void ClearTimedOffers()
    {
        // Both lists are emptied together to stay parallel. The monitor is told even if they were
        // empty already.
        Model.IAPTimedOffers.OfferIds.Clear();
        Model.IAPTimedOffers.ExpirationDates.Clear();
        _monitor.SetChanged();
    }
}

/// <summary>Store entries the player has looked at on this device.</summary>
public sealed class IAPLocalModel
{
    public List<string> SeenIds = [];
}

public class IAPLocalView(IAPLocalModel model)
{
    protected IAPLocalModel Model => model;

    public bool HasSeenId(string id) => model.SeenIds.Contains(id);

    public bool IsSeenEmpty() => model.SeenIds.Count == 0;
}

public sealed class IAPLocalController(IAPLocalModel model, DataMonitor monitor) : IAPLocalView(model)
{
    public void AddSeenId(string id)
    {
        if (id.Length == 0)
        {
            Log.E("Trying to add an invalid id.");
        }
        else if (!HasSeenId(id))
        {
            // Added before the event goes out, so a listener that asks HasSeenId already gets
            // true. A repeated id raises no event.
            Model.SeenIds.Add(id);
            EventManager<IAP.ItemSeenEvent>.Invoke(new(id));
            monitor.SetChanged();
        }
    }

    public void RemoveSeenId(string id)
    {
        if (id.Length == 0)
        {
            Log.E("Trying to remove an invalid id.");
        }
        else if (Model.SeenIds.Remove(id))
        {
            monitor.SetChanged();
        }
    }

    public void ClearSeenIds()
    {
        Model.SeenIds.Clear();
        monitor.SetChanged();
    }
}
