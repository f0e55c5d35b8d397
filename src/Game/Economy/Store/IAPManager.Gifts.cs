/*
 * Decides which free gift is due and collects it. IsOneTimeGiftDue makes the choice for the bundle
 * on show, for whether gems can be taken and for the request that is sent, so the three agree.
 * After a successful answer FinishClaimingGems keeps the new records, and only then do the event
 * and the caller's callback run.
 */
using System.Globalization;

namespace Bramblemane.Game;

/// <summary>Free gems: once during the store's tutorial, and then once a day. The server says how many and when.</summary>
public sealed partial class IAPManager
{
    private const string DailyCurrencyKey = "daily_currency";
    private const string OneTimeCurrencyKey = "onetime_currency";

    public SpecialOfferBundle? DailyCurrencyBundle => _catalogue.DailyGift;

    public SpecialOfferBundle? DailyDoubleCurrencyBundle => _catalogue.DoubleDailyGift;

    public SpecialOfferBundle? OneTimeCurrencyBundle => _catalogue.OneTimeGift;

    public SpecialOfferBundle? ActiveDailyCurrencyBundle => IsOneTimeGiftDue ? OneTimeCurrencyBundle : DailyCurrencyBundle;

    /// <summary>Negative once the gift is due. The server names the time in true UTC, where the game's clock is local.</summary>
    public TimeSpan TimeLeftUntilCanCollect => new(GetTicksWhenCanUnlockDailyCurrency() - (_timeManager.UtcNowTicks() - Clock.UtcOffset.Ticks));

    /// <summary>
    /// With an unlock time of 12:00 UTC, a clock reading 13:00 and an offset of two hours, true
    /// time is 11:00 and one hour is left, so this is true. At exactly zero the gift is due again.
    /// </summary>
    public bool HasCollectedDailyCurrency => TimeLeftUntilCanCollect > TimeSpan.Zero;

    public bool HasCollectedOneTimeCurrency => _backendManager.HasDataKeySet(OneTimeCurrencyKey, checkUserReadOnlyData: true);

    public bool IsIAPTutorialActive => _storageParametersManager.GetValueOrDefault(_settings.IsIAPTutorialActive);

    public bool CanCollectDailyCurrency => IsOneTimeGiftDue || !HasCollectedDailyCurrency;

    private bool IsOneTimeGiftDue => IsIAPTutorialActive && !HasCollectedOneTimeCurrency;

    /// <summary>
    /// Without a connection, a record or a readable number the answer is 0, a time long past, so
    /// the daily gift then reads as due.
    /// </summary>
    public long GetTicksWhenCanUnlockDailyCurrency() => _backendManager.IsConnected
        && long.TryParse(_backendManager.UserReadOnlyData.GetValueOrDefault(DailyCurrencyKey)?.Value, CultureInfo.InvariantCulture, out var ticks)
        ? ticks
        : 0;

    /// <summary>Collects the gift that is due; answers null, or why it failed.</summary>
    public void CollectDailyCurrency(bool collectDouble, Action<string?> onComplete)
    {
        // Held from before the request, because the tutorial's flag may change before the answer
        // comes. The one-time gift takes no notice of collectDouble.
        var isOneTime = IsOneTimeGiftDue;
        if (isOneTime)
        {
            _backendManager.CollectOneTimeCurrency(OnAnswer);
        }
        else
        {
            _backendManager.CollectDailyCurrency(collectDouble, OnAnswer);
        }

        void OnAnswer(bool success, int hardCurrency, long newUnlockTime, BackendManager.ErrorData error)
        {
            if (success)
            {
                FinishClaimingGems(isOneTime, newUnlockTime);
            }

            onComplete(success ? null : error.ErrorMessage);
        }
    }

    private void FinishClaimingGems(bool isOneTime, long unlockTime)
    {
        // The one-time gift sets the daily time as well, so the daily gift has to be waited for
        // after it.
        _backendManager.KeepRecord(DailyCurrencyKey, unlockTime.ToString(CultureInfo.InvariantCulture));
        if (isOneTime)
        {
            _backendManager.KeepRecord(OneTimeCurrencyKey, "1");
            AnalyticsHelper.Event(AnalyticsConstants.Events.IAP.FreeOneTimeCurrencyClaimed);
        }

        AnalyticsHelper.Event(AnalyticsConstants.Events.IAP.FreeCurrencyClaimed);
        EventManager<IAP.ClaimedDailyCurrency>.Invoke(new(isOneTime));
    }
}
