/*
 * Keeps each special offer's state in step with the clock, the player's levels and the purchase
 * records. GetOfferState works out a state without changing anything; UpdateOffer stores it and
 * acts on the change, by starting a timer, raising an event or dropping a record. UpdateAllOffers
 * runs it over the whole catalogue, called when a date passes or a level changes. The lists for
 * the store's tabs and the checks for unseen offers read the stored states, so they are only as
 * fresh as the last update.
 */
using OfferState = Bramblemane.Game.IAPSpecialOfferState;
using OfferType = Bramblemane.Game.IAPSpecialOfferType;

namespace Bramblemane.Game;

/// <summary>Special offers: their states follow the clock, the player's levels and what was bought.</summary>
public sealed partial class IAPManager
{
    public bool HasEventOffers => GetEventOffers().Count > 0;

    /// <summary>
    /// The first match wins, so the order matters: a personal timer that has run out beats a
    /// purchase, and a purchase beats the dates and the level. With a stored end of 500 the offer
    /// is Expired from tick 500 on, bought or not. An unlock date of 500 likewise opens it at 500
    /// itself.
    /// </summary>
    public OfferState GetOfferState(long serverTimeTicks, SpecialOfferBundle offer) =>
        offer.HasTimeFrame && User.IAP.TryGetTimedOfferEndTime(offer.Id, out var end) && serverTimeTicks >= end ? OfferState.Expired
        : User.IAP.HasPurchasedOffer(offer.Id) ? OfferState.Purchased
        : HasStopped(offer, serverTimeTicks) ? OfferState.Expired
        : serverTimeTicks < offer.UnlockDateTicks ? OfferState.TimeLocked
        : offer is { HasHarmonyLevelRequirement: true, Harmony: { } track } && User.Harmonies.Level(track) < offer.RequiredLevel ? OfferState.LevelLocked
        : OfferState.Active;

    public void UpdateAllOffers()
    {
        var now = _timeManager.UtcNowTicks();
        foreach (var offer in _catalogue.Offers)
        {
            UpdateOffer(offer, now);
        }

        // Needs the states of the whole catalogue, hence the second pass. If no offer qualifies,
        // best is null and every tag is cleared.
        var best = _catalogue.Offers.Where(offer => !offer.IsUnavailable && offer.Value > 0).MaxBy(offer => offer.Value);
        foreach (var offer in _catalogue.Offers)
        {
            offer.SetTag(offer == best ? IAPItemTag.BestValue : IAPItemTag.None, now);
        }
    }

    /// <summary>Runs in every step, so it only reads dates.</summary>
    public void TrackTimedOffers()
    {
        var now = _timeManager.UtcNowTicks();
        foreach (var offer in _catalogue.Offers)
        {
            // Strict comparisons: an unlock date of 500 is noticed at 501. Level-locked offers are
            // left out, since a level change updates them.
            var isDue = offer.State == OfferState.TimeLocked
                ? offer.UnlockDateTicks < now
                : offer.State == OfferState.Active && ((offer.HasTimeFrame && offer.EndTimeTicks < now) || HasStopped(offer, now));
            if (isDue)
            {
                UpdateAllOffers();
                return;
            }
        }
    }

    /// <summary>Only the product of the pass can be bought again.</summary>
    public void OnOfferPurchased(SpecialOfferBundle offer)
    {
        if (offer.Type != OfferType.AdventurePass)
        {
            offer.SetState(OfferState.Purchased);
            // The state serves until the next update, which works it out anew and needs this
            // record to reach Purchased again.
            User.IAP.AddPurchasedOffer(offer.Id);
        }

        // A Random offer keeps its timer, so that it can still turn from Purchased to Expired when
        // the time is up.
        if (offer.Type is not (OfferType.AdventurePass or OfferType.Random))
        {
            User.IAP.RemoveTimedOffer(offer.Id);
        }

        EventManager<IAP.IAPSpecialOffersUpdatedEvent>.Invoke(new(null));
    }

    /// <summary>What is open, and then what a later level will open.</summary>
    public List<SpecialOfferBundle> GetSmallOffers() => [.. OpenOrAhead(OfferType.Progression), .. OpenOrAhead(OfferType.Random)];

    public List<SpecialOfferBundle> GetCarouselOffers() =>
    [
        .. Active(OfferType.Random).Where(offer => offer.HasTimeFrame),
        .. Active(OfferType.StarterPack),
        .. Active(OfferType.Subscription),
        .. Active(OfferType.Random).Where(offer => !offer.HasTimeFrame),
    ];

    public List<SpecialOfferBundle> GetEventOffers() => [.. Active(OfferType.Event)];

    public bool DoesHaveUnseenSpecialOffers() => HasUnseen([.. GetSmallOffers(), .. GetCarouselOffers()], _settings.NumOffersInSpecialOffersTab);

    public bool DoesHaveUnseenEventOffers() => HasUnseen(GetEventOffers(), _settings.NumOffersInEventOffers);

    public void SetSpecialOffersSeen() => SetSeen([.. GetSmallOffers(), .. GetCarouselOffers()]);

    public void SetEventOffersSeen() => SetSeen(GetEventOffers());

    /// <summary>
    /// These calls mark whole lists and, unlike marking a single item, raise no indicator event.
    /// </summary>
    public void PopulateSeenItems()
    {
        SetSpecialOffersSeen();
        SetEventOffersSeen();
        SetItemsSeen();
        SetCompanionsSeen();
        SetCurrencyBundlesSeen();
    }

    /// <summary>To a new player nothing is new: what is there at first counts as seen.</summary>
    public bool HasNewOffers()
    {
        if (User.IAPLocal.IsSeenEmpty())
        {
            PopulateSeenItems();
        }

        return DoesHaveUnseenSpecialOffers() || DoesHaveUnseenEventOffers() || HasUnseenCompanions() || HasUnseenItems();
    }

    /// <summary>
    /// Looks at the daily gift alone; the state of the offers plays no part.
    /// </summary>
    public bool HasUpdatedOffers() => !HasCollectedDailyCurrency;

    protected override void OnEnable() => this.ListenWhileEnabled<Harmony.LevelChangedEvent>(OnHarmonyLevelChanged);

    protected override void OnStep() => TrackTimedOffers();

    private void OnHarmonyLevelChanged(Harmony.LevelChangedEvent changed) => UpdateAllOffers();

    private void UpdateOffer(SpecialOfferBundle offer, long now)
    {
        var (before, after) = (offer.State, GetOfferState(now, offer));
        // Only at the first update: a Random offer holding a unique item the player has is put
        // down as bought. Its timer goes too, since a timer that ran out would beat the purchase.
        if ((before, after, offer.Type) is (OfferState.Pending, OfferState.Active, OfferType.Random) && HasOfferUniqueItemsPlayerHave(offer))
        {
            offer.SetState(OfferState.Purchased);
            User.IAP.RemoveTimedOffer(offer.Id);
            User.IAP.AddPurchasedOffer(offer.Id);
            return;
        }

        offer.SetState(after);
        switch (before, after)
        {
            // An end time already stored is taken up again, so a restart does not give the player
            // a fresh period.
            case (OfferState.Pending, OfferState.Active) when offer.HasDataTimeFrame:
                ResumeOrStartTimer(offer, now);
                break;
            case (OfferState.TimeLocked, OfferState.Active):
                StartTimer(offer, now);
                EventManager<IAP.IAPSpecialOffersUpdatedEvent>.Invoke(new(offer));
                break;
            case (OfferState.LevelLocked, OfferState.Active):
                EventManager<IAP.IAPSpecialOffersUpdatedEvent>.Invoke(new(offer));
                break;
            case (OfferState.Active, OfferState.Expired):
                OnOfferExpired(offer);
                break;
        }
    }

    private void ResumeOrStartTimer(SpecialOfferBundle offer, long now)
    {
        if (User.IAP.TryGetTimedOfferEndTime(offer.Id, out var end))
        {
            offer.LoadOffer(end);
        }
        else
        {
            StartTimer(offer, now);
        }
    }

    private void StartTimer(SpecialOfferBundle offer, long now)
    {
        offer.ActivateTimedOffer(now);
        // Asked after the activation, because the end time to be stored is read from the activated
        // offer.
        if (offer.HasTimeFrame)
        {
            User.IAP.AddTimedOffer(offer.Id, offer.EndTimeTicks);
        }
    }

    private void OnOfferExpired(SpecialOfferBundle offer)
    {
        if (offer.Type == OfferType.Random)
        {
            User.IAP.RemovePurchasedOffer(offer.Id);
        }

        EventManager<IAP.IAPSpecialOffersUpdatedEvent>.Invoke(new(null));
    }

    /// <summary>
    /// One such item is enough. Unknown ids and items without a shopping component do not count.
    /// </summary>
    private bool HasOfferUniqueItemsPlayerHave(SpecialOfferBundle offer) => offer.Items.Keys.Any(id =>
        _assetDBManager.GetById(id)?.GetComponent<AssetDBShoppingComponent>() is { CanBuyMultiple: false } && User.Items.HasItem(id));

    private IEnumerable<SpecialOfferBundle> Active(OfferType type) => _catalogue.Offers.Where(offer => offer.Type == type && offer.State == OfferState.Active);

    /// <summary>
    /// Open offers sort as -1, ahead of the locked ones by level: locked 5, open, locked 3 becomes
    /// open, 3, 5.
    /// </summary>
    private IEnumerable<SpecialOfferBundle> OpenOrAhead(OfferType type) => _catalogue.Offers
        .Where(offer => offer.Type == type && offer.State is OfferState.Active or OfferState.LevelLocked)
        .OrderBy(offer => offer.State == OfferState.Active ? -1 : offer.RequiredLevel);

    /// <summary>The last card that a tab has room for makes no pip.</summary>
    private bool HasUnseen(List<SpecialOfferBundle> offers, int room) => offers.Take(room - 1).Any(offer => !offer.IsUnavailable && IsUnseen(offer));
}
