using System.Text.Json;

namespace Bramblemane.Server;

/// <summary>When a special offer or a quest may be bought, whatever a game shows: once, within its dates, and from its level on.</summary>
internal sealed record OfferTerms(long UnlockDate, long StopDate, string? HarmonyId, int RequiredLevel)
{
    public static bool ApplyTo(CatalogItem item) => item.ItemClass is "IAP Special Offer" or "IAP Quest";

    public static void Require(Call call, CatalogItem offer)
    {
        var terms = JsonSerializer.Deserialize<OfferTerms>(offer.CustomData.Length > 0 ? offer.CustomData : "{}", JsonSerializerOptions.Web)!;
        if (call.Account.Purchases.ContainsKey(offer.ItemId) || !terms.AreMet(call))
        {
            throw new ServiceException(ServiceErrorCode.ItemNotFound, "This is not for sale.");
        }
    }

    private bool AreMet(Call call) => call.LocalNow.Ticks >= UnlockDate
        && (StopDate == 0 || call.LocalNow.Ticks <= StopDate)
        && (HarmonyId is null || call.Account.Statistics.GetValueOrDefault(call.Services.Content.StatisticOf(HarmonyId)) >= RequiredLevel);
}
