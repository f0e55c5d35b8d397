/*
 * Registers the handlers for gifts that a game may claim, and decides each claim from the player's
 * account. A package is decoded to a catalog id, checked for its class and granted, while
 * CollectedPackages remembers what was paid. The currency gifts leave their marks in ReadOnlyData:
 * TakeOnce writes a flag, and GiveHard writes when the daily gift opens next, which OpeningOf
 * reads back. Refusals are thrown before anything is granted.
 */
using System.Globalization;

namespace Bramblemane.Server;

/// <summary>Rewards that a game asks for and the server decides on: quest and harmony packages, free currency.</summary>
internal static class RewardOperations
{
    private const string DailyKey = "daily_currency";
    private const string OneTimeKey = "onetime_currency";
    private const string AdKey = "kova_ad_currency";
    private const int NotYet = 1410;
    private static readonly TimeSpan Morning = TimeSpan.FromHours(6);

    /// <summary>Between two mornings. Not quite a day, so that a traveller's gift soon opens at six again.</summary>
    private static readonly TimeSpan ShortestDay = TimeSpan.FromHours(22);

    public static void AddTo(Operations operations)
    {
        operations.AddFunction<Request.CollectRewardPackage>(CollectPackage);
        operations.AddFunction<Request.CollectDailyCurrency>((call, request) =>
        {
            // Without a stored opening the comparison with null is false, so a first claim goes
            // through.
            if (call.UtcNow < OpeningOf(call))
            {
                throw new FunctionRefusal(NotYet, "Come back tomorrow.");
            }

            return GiveHard(call, request.CollectDouble ? "Collect Double Daily Currency" : "Collect Daily Currency");
        });
        operations.AddFunction<Request.CollectOneTimeCurrency>((call, _) =>
        {
            TakeOnce(call, OneTimeKey);
            return GiveHard(call, "Collect One Time Currency");
        });
        operations.AddFunction<Request.CollectKOVAAdCurrency>((call, _) =>
        {
            TakeOnce(call, AdKey);
            return new { hard = Give(call, call.Services.Catalog.Get("collect_kova_ad_currency")) };
        });
    }

    private static object CollectPackage(Call call, Request.CollectRewardPackage request)
    {
        var id = RewardPackageCode.Decode(request.Package, call.Account.PlayerId, call.Account.EntityId)
            ?? throw new FunctionRefusal(1400, "The package cannot be read.");
        if (call.Services.Catalog.Find(id) is not { ItemClass: "Quest Reward" or "Harmony Reward", Bundle: not null } package)
        {
            throw new FunctionRefusal(1402, "This is no reward.");
        }

        // A quest that begins anew pays anew; the number of the request keeps one finish from paying twice.
        if (!call.Account.CollectedPackages.Add(id) && !call.Services.Content.IsRepeated(id))
        {
            throw new FunctionRefusal(1401, "This reward was collected before.");
        }

        call.Account.Grant(package);
        return new object();
    }

    private static void TakeOnce(Call call, string key)
    {
        // TryAdd writes the flag only when the key is absent, so a second claim is refused.
        if (!call.Account.ReadOnlyData.TryAdd(key, "1"))
        {
            throw new FunctionRefusal(NotYet, "This gift was collected before.");
        }
    }

    private static object GiveHard(Call call, string itemClass)
    {
        var hard = Give(call, call.Services.Catalog.FindOfClass(itemClass)
            ?? throw new ServiceException(ServiceErrorCode.ItemNotFound, "There is no gift today."));
        // Six in the morning of the next local day, turned back to UTC: at 15:00 on the 10th with
        // an offset of +2 hours, that is 04:00 UTC on the 11th.
        var next = call.LocalNow.Date.AddDays(1) + Morning - call.Account.UtcOffset;
        if (OpeningOf(call) is { } last)
        {
            // A player who changes the time zone gets another morning, but no second gift on the same day.
            var earliest = last <= call.UtcNow ? last + ShortestDay : last;
            // After an opening at 04:00 UTC on the 10th, the next is no earlier than 02:00 UTC on
            // the 11th. The one-time gift comes through here too, and then an opening that still
            // lies ahead is not brought forward.
            next = next > earliest ? next : earliest;
        }

        var newtime = next.Ticks.ToString(CultureInfo.InvariantCulture);
        call.Account.ReadOnlyData[DailyKey] = newtime;
        return new { hard, newtime };
    }

    /// <summary>
    /// Null when the record is missing or is no number, which counts as open. DateTime throws on
    /// ticks out of range, and RestoreAccount can bring in such a number, hence the clamp.
    /// </summary>
    private static DateTime? OpeningOf(Call call) =>
        long.TryParse(call.Account.ReadOnlyData.GetValueOrDefault(DailyKey), CultureInfo.InvariantCulture, out var ticks)
            ? new DateTime(Math.Clamp(ticks, 0, DateTime.MaxValue.Ticks), DateTimeKind.Utc)
            : null;

    private static int Give(Call call, CatalogItem gift)
    {
        var hard = (int)(gift.Bundle?.BundledVirtualCurrencies?.GetValueOrDefault(CurrencyCodes.Hard) ?? 0);
        call.Account.AddCurrency(CurrencyCodes.Hard, hard);
        return hard;
    }
}
