/*
 * Adds a state, a type and a running time to a bundle sold for real money. State and times are set
 * separately: starting or resuming an offer leaves State alone, and SetState does not touch the
 * times.
 */
namespace Bramblemane.Game;

/// <summary>An offer that unlocks, runs down and expires on a schedule of its own.</summary>
public sealed class SpecialOfferBundle(CatalogItem catalogItem, uint price, IAPItem.CustomData data, Harmony? harmony = null, IAPSpecialOfferType? type = null)
    : IAPItemBundle(catalogItem, price, CurrencyCodes.RealMoney, data, harmony)
{
    /// <summary>
    /// TypeOf knows no prefix for subscriptions and passes, so their type must be passed in.
    /// </summary>
    public IAPSpecialOfferType Type { get; } = type ?? TypeOf(catalogItem.ItemId);

    public IAPSpecialOfferState State { get; private set; } = IAPSpecialOfferState.Pending;

    public bool IsUnavailable => State.ContainsFlag(IAPSpecialOfferState.Unavailable);

    /// <summary>Lower ones stand first.</summary>
    public int VisibiPriority => Data.VisibilityPriority;

    public bool HighlightOffer => Data.HighlightOffer;

    public int LayoutId => Data.LayoutId;

    public void SetState(IAPSpecialOfferState state) => State = state;

    /// <summary>Resumes an offer that an earlier run started.</summary>
    public void LoadOffer(long endTime)
    {
        // The start is worked back from the end: with a time frame of 300 and an end of 1000 it is
        // 700, just as ActivateTimedOffer(700) would set it.
        SetStartTime(endTime - Data.TimeFrame);
        SetEndTime(endTime);
    }

    public void ActivateTimedOffer(long serverTimeTicks)
    {
        SetStartTime(serverTimeTicks);
        // An end of 0 means that the offer does not run out. Without this case, a time frame of 0
        // would end it the moment it starts.
        SetEndTime(Data.TimeFrame == 0 ? 0 : serverTimeTicks + Data.TimeFrame);
    }

    private static IAPSpecialOfferType TypeOf(string id) =>
        id.StartsWith("starter_", StringComparison.Ordinal) ? IAPSpecialOfferType.StarterPack
        : id.StartsWith("progression_", StringComparison.Ordinal) ? IAPSpecialOfferType.Progression
        : id.StartsWith("event_", StringComparison.Ordinal) ? IAPSpecialOfferType.Event
        : IAPSpecialOfferType.Random;
}
