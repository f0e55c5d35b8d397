/*
 * Offers the active daily gift in two ways: the plain amount at once, or the doubled bundle after
 * a rewarded ad. Both end in ClaimFreeGems, which asks IAPManager to collect and closes the window
 * only on success. The opener then reads BuySuccess and BundleToGet.
 */
namespace Bramblemane.Game;

/// <summary>Hands over the free gems of the day, or twice as many after a short notice.</summary>
public sealed class IAPFreeGemsWindow : Window
{
    [Authored]
    [Required]
    private SceneObject _cardShowAd = null!;

    [Authored]
    [Required]
    private SceneObject _closeButton = null!;

    [Authored]
    [Required]
    private TextTranslator _adText = null!;

    [Authored]
    [Required]
    private TextTranslator _giftText = null!;

    [Authored]
    [Required]
    private Button _showAdButton = null!;

    [Authored]
    [Required]
    private LocalizationKey _noAdsText = null!;

    [Authored]
    [Required]
    private LocalizationKey _buttonOkText = null!;

    [Sibling]
    private CloseOnTap _closeOnTap = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private AdsManager _adsManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    public bool BuySuccess { get; private set; }

    /// <summary>The gift that is on offer, and afterwards the one that was collected.</summary>
    public SpecialOfferBundle BundleToGet { get; private set; } = null!;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        // A daily bundle must be active when the window opens, since the next lines read it
        // without a check.
        BundleToGet = _iapManager.ActiveDailyCurrencyBundle!;
        var doubled = _iapManager.DailyDoubleCurrencyBundle;
        var isOneTime = BundleToGet == _iapManager.OneTimeCurrencyBundle;
        _giftText.Format(BundleToGet.CurrencyHard);
        _adText.Format(doubled?.CurrencyHard);
        // The ad card needs a doubled bundle, ads that are enabled and a player past the first
        // day, and it is not shown for the one-time gift. OnButtonShowRewardedAd relies on this
        // when it takes the doubled bundle as present.
        _cardShowAd.ActiveSelf = doubled is not null && !isOneTime && _adsManager.IsEnabled && !_timeManager.IsFirstDay;
        // For the one-time gift, both the close button and closing by a tap are switched off.
        _closeButton.ActiveSelf = _closeOnTap.IsEnabled = !isOneTime;
    }

    public void OnButtonGiveGems() => ClaimFreeGems(_dialogueManager.ShowLoadingSpinner(), collectDouble: false);

    public void OnButtonShowRewardedAd()
    {
        // The spinner spans the ad and the claim after it. ClaimFreeGems closes it if the ad was
        // watched; otherwise OnAdEnded does.
        var spinner = _dialogueManager.ShowLoadingSpinner();
        _adsManager.ShowRewardedAd(OnAdEnded, "iap_free_gems", "gems", (int)_iapManager.DailyDoubleCurrencyBundle!.CurrencyHard);

        void OnAdEnded(bool wasWatched)
        {
            if (wasWatched)
            {
                ClaimFreeGems(spinner, collectDouble: true);
                return;
            }

            spinner?.Close();
            if (!HasClosed)
            {
                // After an ad that was not watched to the end only this button is disabled; the
                // plain gift can still be claimed.
                _showAdButton.Interactable = false;
                _dialogueManager.ShowInformation("", _noAdsText.Text, _buttonOkText.Text, onClose: null, showBackground: true);
            }
        }
    }

    /// <summary>
    /// On an error only the spinner goes away, and the window stays open for another try.
    /// </summary>
    private void ClaimFreeGems(Window? spinner, bool collectDouble) => _iapManager.CollectDailyCurrency(collectDouble, error =>
    {
        spinner?.Close();
        if (error is null)
        {
            // Changed only after a successful claim and before Close, so the opener finds the
            // bundle that was really collected.
            BundleToGet = collectDouble ? _iapManager.DailyDoubleCurrencyBundle! : BundleToGet;
            BuySuccess = true;
            Close();
        }
    });
}
