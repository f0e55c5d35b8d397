namespace Bramblemane.Game;

/// <summary>The shops of the villages.</summary>
public static class Vendors
{
    public record struct StoreUpdated(StoreAsset Store);

    public record struct ItemSeenEvent(string ItemId);
}

/// <summary>The game's own store.</summary>
public static class IAP
{
    /// <summary>The free gift was claimed: the one of the day, or the one given only once.</summary>
    public record struct ClaimedDailyCurrency(bool OneTimeCurrency);

    /// <summary>The special offers changed; no offer means that some ended or one was bought.</summary>
    public record struct IAPSpecialOffersUpdatedEvent(SpecialOfferBundle? AddedOffer);

    public record struct IAPUpdateIndicatorEvent;

    public record struct IAPPurchaseProcessedEvent(bool Success, string PurchasedItemId);

    public record struct ItemSeenEvent(string ItemId);
}

/// <summary>The season's track of rewards.</summary>
public sealed partial class AdventurePass
{
    public record struct AdventurePassPointsUpdatedEvent(int CurrentPoints)
    {
        public int CurrentPoints { get; } = CurrentPoints;
    }

    public record struct AdventurePassLevelUpdatedEvent(int Level)
    {
        public int Level { get; } = Level;
    }

    public record struct RewardClaimedEvent(int Level, bool FreeTrack, BundledItem[] Items);
}
