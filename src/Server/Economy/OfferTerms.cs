using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>When a special offer or a quest may be bought, whatever a game shows: once, within its dates and its timer, and from its level on.</summary>
internal sealed record OfferTerms(long UnlockDate, long StopDate, long TimeFrame, string? HarmonyId, int RequiredLevel)
{
    /// <summary>The game counts down by the player's local time, which a journey can set back.</summary>
    private static readonly TimeSpan Grace = TimeSpan.FromDays(1);

    public static bool ApplyTo(CatalogItem item) => item.ItemClass is "IAP Special Offer" or "IAP Quest";

    /// <summary>An offer's time runs from when the player is first shown it.</summary>
    public static void StartTimer(Call call, CatalogItem offer)
    {
        if (Of(offer) is { TimeFrame: > 0 } terms && terms.AreMet(call))
        {
            call.Account.OfferStarts.TryAdd(offer.ItemId, call.UtcNow);
        }
    }

    public static void Require(Call call, CatalogItem offer)
    {
        var terms = Of(offer);
        var hasRunOut = call.Account.OfferStarts.TryGetValue(offer.ItemId, out var start) && call.UtcNow > start.AddTicks(terms.TimeFrame) + Grace;
        if (call.Account.Purchases.ContainsKey(offer.ItemId) || hasRunOut || !terms.AreMet(call))
        {
            throw new ServiceException(ServiceErrorCode.ItemNotFound, "This is not for sale.");
        }
    }

    private static OfferTerms Of(CatalogItem offer) =>
        JsonSerializer.Deserialize<OfferTerms>(offer.CustomData.Length > 0 ? offer.CustomData : "{}", JsonSerializerOptions.Web)!;

    private bool AreMet(Call call) => call.LocalNow.Ticks >= UnlockDate
        && (StopDate == 0 || call.LocalNow.Ticks <= StopDate)
        && (HarmonyId is null || call.Account.Statistics.GetValueOrDefault(call.Services.Content.StatisticOf(HarmonyId)) >= RequiredLevel);
}
