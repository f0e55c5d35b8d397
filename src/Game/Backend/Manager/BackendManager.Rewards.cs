/*
 * Claims rewards, gems and adventure pass progress from the server and brings the local user in
 * line with the replies. Most methods hand a call to AskFunction, which leads to a typed result or
 * an ErrorData. Results pass through CreditHard, UnlockTime or Keep before the callback runs, so
 * the caller finds the local state already updated. Buying pass levels goes through
 * CoPurchaseLevels, which sends earnings first. GiveBundleContentToUser and GiveAnimal put the
 * contents of a bundle into the local user and are called separately from the claim.
 */
using System.Globalization;
using System.Text.Json;
using static Bramblemane.Game.AnalyticsConstants.Events.Backend;

namespace Bramblemane.Game;

/// <summary>Rewards that the server decides on. What it credits is shown here at once, without waiting for the next login.</summary>
public sealed partial class BackendManager
{
    public const int ErrorCodeCollectRewardPackageFailedToDecrypt = 1400;
    public const int ErrorCodeCollectRewardPackageAlreadyCollected = 1401;
    public const int ErrorCodeCollectRewardPackageInvalidBundle = 1402;
    public const string KOVAAdBundleId = "collect_kova_ad_currency";
    public const string KOVA_AD_CURRENCY_USER_READONLY_DATA_KEY = "kova_ad_currency";

    /// <summary>
    /// Used by UnlockTime when the server's time is missing or not a whole number. It is added to
    /// the coming local midnight, and the device's offset is then taken off: two hours ahead of
    /// UTC, tomorrow at 06:00 becomes 04:00 UTC.
    /// </summary>
    private static readonly TimeSpan Morning = TimeSpan.FromHours(6);

    public delegate void OnCanBuyAdventurePass(bool success, ErrorData error);

    /// <summary>
    /// The user is the pass state after the claim, and null on failure.
    /// </summary>
    public delegate void OnCollectAdventurePassReward(bool success, ErrorData error, AdventurePassUserReadOnlyData? user);

    public delegate void OnPurchaseAdventurePassLevels(bool success, ErrorData error, AdventurePassUserReadOnlyData? user);

    public delegate void OnPurchaseAdventurePassLevel(bool success, ErrorData error, AdventurePassUserReadOnlyData? user);

    public delegate void OnUseAdventurePassLevelToken(bool success, ErrorData error, AdventurePassUserReadOnlyData? user);

    /// <summary>The unlock time is in ticks of true UTC.</summary>
    public delegate void OnCollectDailyCurrency(bool success, int hardCurrency, long newUnlockTime, ErrorData error);

    /// <summary>
    /// Gems and unlock time are both 0 on failure, as with the daily currency.
    /// </summary>
    public delegate void OnCollectOneTimeCurrency(bool success, int hardCurrency, long newUnlockTime, ErrorData error);

    public delegate void OnCollectKOVAAdCurrency(bool success, int hardCurrency, ErrorData error);

    public delegate void OnCollectRewardPackage(bool success, ErrorData error);

    /// <summary>
    /// Also true without a connection, so true alone does not prove that the gems were collected.
    /// Online it looks for the value "1", which CollectKOVAAdCurrency keeps after a successful
    /// claim.
    /// </summary>
    public bool HasCollectedKOVAAdCurrency =>
        !IsConnected || HasDataKeySet(KOVA_AD_CURRENCY_USER_READONLY_DATA_KEY, checkUserReadOnlyData: true, isValue: "1");

    /// <summary>Asks for the reward of a finished quest or a reached level. The number stays with the reward until it is settled.</summary>
    public void CollectRewardPackage(CatalogItem? bundle, string requestNumber, OnCollectRewardPackage onComplete)
    {
        // Each of these refusals reports ConnectionError; only the log tells which condition
        // failed. Nothing has been sent, so the caller can keep the number and ask again.
        if (!IsConnected || bundle is null || !BundleHasContent(bundle.Bundle))
        {
            Log.E(!IsConnected ? "Not connected" : bundle is null ? "Bundle is null" : "Nothing to give in bundle");
            onComplete(false, ErrorData.ConnectionError);
            return;
        }

        // Success only says that the server accepted the package. Nothing is credited locally
        // here; showing the contents is left to the caller, for which GiveBundleContentToUser
        // exists.
        AskFunction<JsonElement>(
            Connection.CallOnce<JsonElement>(new Request.CollectRewardPackage(EncodePackage(bundle.ItemId)), requestNumber),
            FunctionTimeCollectRewardPackage,
            _ => onComplete(true, default),
            error => onComplete(false, error));
    }

    /// <summary>
    /// The code takes in two ids of the player besides the bundle, so Connection.Player must be
    /// that of the account which claims the reward.
    /// </summary>
    public string EncodePackage(string bundleId) => RewardPackageCode.Encode(bundleId, Connection.Player.PlayerId, Connection.Player.EntityId);

    /// <summary>
    /// CreditHard runs while the arguments of the callback are worked out, so the balance has
    /// already risen when the caller hears of it. A reply with 0 gems is still a success and leaves
    /// the balance as it was.
    /// </summary>
    public void CollectDailyCurrency(bool collectDouble, OnCollectDailyCurrency onComplete)
    {
        // The device's local time in ticks. The invariant culture keeps the text free of regional
        // number formats.
        var userTime = Clock.LocalNow.Ticks.ToString(CultureInfo.InvariantCulture);
        AskFunction<CollectDailyCurrencyResult>(
            Connection.CallOnceForPlayer<JsonElement>(new Request.CollectDailyCurrency(userTime, collectDouble), "today"), FunctionTimeCollectDailyCurrency,
            result => onComplete(true, CreditHard(result.hard), UnlockTime(result.newtime), default),
            error => onComplete(false, 0, 0, error));
    }

    /// <summary>
    /// Handles its reply as CollectDailyCurrency does, but has no doubled variant.
    /// </summary>
    public void CollectOneTimeCurrency(OnCollectOneTimeCurrency onComplete) => AskFunction<CollectOneTimeCurrencyResult>(
        Connection.CallOnceForPlayer<JsonElement>(new Request.CollectOneTimeCurrency(Clock.LocalNow.Ticks.ToString(CultureInfo.InvariantCulture)), "ever"),
        FunctionTimeCollectOneTimeCurrency,
        result => onComplete(true, CreditHard(result.hard), UnlockTime(result.newtime), default),
        error => onComplete(false, 0, 0, error));

    public void CollectKOVAAdCurrency(OnCollectKOVAAdCurrency onComplete) => AskFunction<CollectOneTimeCurrencyResult>(
        Connection.CallOnceForPlayer<JsonElement>(new Request.CollectKOVAAdCurrency()), FunctionTimeCollectKOVAAdCurrency,
        result =>
        {
            // Credited before the callback, which receives the gained amount and not the new
            // balance.
            CreditHard(result.hard);
            // Kept at once, so HasCollectedKOVAAdCurrency is already true inside the callback,
            // without reading the records again.
            KeepRecord(KOVA_AD_CURRENCY_USER_READONLY_DATA_KEY, "1");
            onComplete(true, result.hard, default);
        },
        error => onComplete(false, 0, error));

    /// <summary>
    /// Only asks; nothing local changes. A refusal arrives as the error with its reason.
    /// </summary>
    public void CanBuyAdventurePass(string adventurePassId, OnCanBuyAdventurePass onComplete) => AskFunction<JsonElement>(
        Connection.Call<JsonElement>(new Request.CanBuyAdventurePass(adventurePassId)), FunctionTimeCanBuyAdventurePass,
        _ => onComplete(true, default),
        error => onComplete(false, error));

    /// <summary>
    /// Keeps the new pass state only. Gems or items that belong to the reward are not added to the
    /// local user here.
    /// </summary>
    public void CollectAdventurePassReward(string adventurePassId, int rewardId, bool free, OnCollectAdventurePassReward onComplete) => AskFunction<PassResult>(
        Connection.CallOnceForPlayer<JsonElement>(new Request.CollectAdventurePassReward(adventurePassId, rewardId, free)), FunctionTimeCollectAdventurePassReward,
        result => onComplete(true, default, Keep(result.user)),
        error => onComplete(false, error, null));

    /// <summary>Finishes an ended season: everything not yet claimed comes at once.</summary>
    public void PurchaseAdventurePassLevels(string adventurePassId, int expectedPrice, int levelsCompleted, OnPurchaseAdventurePassLevels onComplete) =>
        StartRoutine(CoPurchaseLevels(
            new Request.PurchaseAdventurePassLevels(adventurePassId, expectedPrice, levelsCompleted),
            FunctionTimePurchaseAdventurePassLevels, onComplete.Invoke));

    /// <summary>
    /// Passing onComplete.Invoke turns one delegate type into another with the same parameters; C#
    /// does not convert between them directly. This lets both purchases share CoPurchaseLevels.
    /// </summary>
    public void PurchaseAdventurePassLevel(string adventurePassId, int expectedPrice, OnPurchaseAdventurePassLevel onComplete) => StartRoutine(
        CoPurchaseLevels(new Request.PurchaseAdventurePassLevel(adventurePassId, expectedPrice), FunctionTimePurchaseAdventurePassLevel, onComplete.Invoke));

    /// <summary>
    /// Starts at once, unlike the two purchases of levels, which wait until earnings have been
    /// sent.
    /// </summary>
    public void UseAdventurePassLevelToken(OnUseAdventurePassLevelToken onComplete) => AskFunction<PassResult>(
        Connection.CallOnceForPlayer<JsonElement>(new Request.UseAdventurePassLevelToken()), FunctionTimeUseTokens,
        result => onComplete(true, default, Keep(result.user)),
        error => onComplete(false, error, null));

    /// <summary>
    /// Shows what the server has already added to the account. An animal among the things comes as one animal, however
    /// often it is listed.
    /// </summary>
    public void GiveBundleContentToUser(CatalogBundle bundle)
    {
        var user = _userManager.LocalUser;
        // A missing currency, or a bundle without any currencies, counts as 0.
        int Amount(string currency) => (int)(bundle.BundledVirtualCurrencies?.GetValueOrDefault(currency) ?? 0);
        // The update methods take the new balance and not the difference: with 50 held and 20 in
        // the bundle, the call passes 70.
        Credit(Amount(CurrencyCodeHard), user.Currency.Hard, user.Currency.UpdateHard);
        Credit(Amount(CurrencyCodeSoft), user.Currency.Soft, user.Currency.UpdateSoft);
        Credit(Amount(CurrencyCodeEvent), user.Currency.Event, user.Currency.UpdateEvent);
        // Equal ids are counted together, so a bundle listing a, a, b gives a with 2 and b with 1.
        // Each id passes through the loop once, which is why GiveAnimal makes one animal for it.
        foreach (var (id, count) in (bundle.BundledItems ?? []).CountBy(id => id))
        {
            // An id without an asset is logged and skipped; the remaining items are still given.
            if (Core.Require<AssetDBManager>().GetById(id) is not { } item)
            {
                Log.E("Missing asset", id);
                continue;
            }

            user.Items.UpdateItem(item, count);
            GiveAnimal(item);
        }

        static void Credit(int amount, int balance, Action<int> update)
        {
            // With nothing to add, the update is not called at all, so currencies absent from the
            // bundle cause no change.
            if (amount > 0)
            {
                update(balance + amount);
            }
        }
    }

    /// <summary>Makes the pet or the horse that an item stands for, if it does.</summary>
    public void GiveAnimal(AssetDBEntryAsset item)
    {
        var user = _userManager.LocalUser;
        var companions = Core.Require<CompanionManager>();
        // The tests for a pet and for a horse are independent: a pet without a known breed is
        // logged, and the item is still checked for a mount.
        if (companions.IsPet(item))
        {
            if (companions.GetBreedBy(item) is { } breed)
            {
                companions.AddCompanion(breed, "", AnimalSourceType.Bought);
            }
            else
            {
                Log.E("Missing breed for", item.Id);
            }
        }

        // This component marks an item that stands for a horse. The horse is added first, because
        // naming needs the entry that Add returns.
        if (item.GetComponent<AssetDBIAPMountComponent>() is { } mount)
        {
            var horse = user.Horses.Add(mount.Sell(), item, AnimalSourceType.Bought);
            user.Horses.SetName(horse, HorseNames.GetRandomHorseName());
        }
    }

    /// <summary>The server's own time, or six in the morning of tomorrow by this device.</summary>
    private static long UnlockTime(string? newtime) =>
        long.TryParse(newtime, NumberStyles.Integer, CultureInfo.InvariantCulture, out var ticks)
            ? ticks
            : (Clock.LocalNow.Date.AddDays(1) + Morning - Clock.UtcOffset).Ticks;

    /// <summary>The gems may come from a reward that the account has not been given yet.</summary>
    private IEnumerator<Wait?> CoPurchaseLevels(Request request, string timingId, OnPurchaseAdventurePassLevels onComplete)
    {
        // The request is already built but not yet sent; it leaves only after this wait, so that
        // gems just earned can pay for the levels.
        yield return _storageManager.StartRoutine(_storageManager.CoSendEarnings());
        AskFunction<PassResult>(
            Connection.CallOnceForPlayer<JsonElement>(request), timingId,
            result => onComplete(true, default, Keep(result.user)),
            error => onComplete(false, error, null));
    }

    /// <summary>
    /// Stores the pass state as JSON under its record key, so that later readers of the kept
    /// records see it without a new call. Returning the same object lets it be used inside the
    /// callback's arguments.
    /// </summary>
    private AdventurePassUserReadOnlyData Keep(AdventurePassUserReadOnlyData user)
    {
        KeepRecord(AdventurePassUserReadOnlyData.UserReadOnlyDataKey, JsonSerializer.Serialize(user));
        return user;
    }

    private int CreditHard(int hard)
    {
        // Only a positive amount changes the balance. The amount is returned as it came, so it can
        // be passed on in the same expression.
        if (hard > 0)
        {
            var currency = _userManager.LocalUser.Currency;
            currency.UpdateHard(currency.Hard + hard);
        }

        return hard;
    }

    /// <summary>
    /// The newtime may be null; UnlockTime then works out a time from the device's clock.
    /// </summary>
    private sealed record CollectDailyCurrencyResult(int hard, string? newtime);

    /// <summary>
    /// Also read for the KOVA reward, which uses only the gems and ignores newtime.
    /// </summary>
    private sealed record CollectOneTimeCurrencyResult(int hard, string? newtime);

    /// <summary>
    /// The pass calls that change something answer with this wrapper, and Keep stores the user
    /// inside it.
    /// </summary>
    private sealed record PassResult(AdventurePassUserReadOnlyData user);
}
