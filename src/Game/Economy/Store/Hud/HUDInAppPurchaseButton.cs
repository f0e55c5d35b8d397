/*
 * Ties the store's HUD button to its offers. Events about offers and windows refresh the
 * indicator, and a newly added offer, or the daily gift when the game was started from its
 * notification, is shown as a pop-up. Pop-ups do not open directly: ShowOfferPopup queues them
 * with SequenceManager, and each must finish its step when its window is destroyed.
 */
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>Opens the store, shows when something in it is new, and presents offers as they unlock.</summary>
public sealed class HUDInAppPurchaseButton : HUDConditionalComponent
{
    [Authored]
    [Required]
    private WindowHandle _iapMenuHandle = null!;

    [Authored]
    [Required]
    private OffersIndicator _offersIndicator = null!;

    [Authored]
    [Required]
    [Opens<IAPBuyWindowSpecialOffer>]
    private WindowHandle _specialOfferWindowHandle = null!;

    [Authored]
    [Required]
    private StorageParameterBool _iapEnabledBool = null!;

    /// <summary>Names the kind of letter that tells of free gems.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _notificationFreeGems = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private PushNotificationManager _pushNotificationManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private SequenceManager _sequenceManager = null!;

    /// <summary>
    /// Also decides whether offers may pop up, as ShowOfferPopup tests it before queueing.
    /// </summary>
    public override bool ConditionsFulfilled => _backendManager.IsConnected && _storageParametersManager.GetValueOrDefault(_iapEnabledBool);

    public void OnClick()
    {
        // Opening the store is what ends the flashing; the event handler below only ever switches
        // it on.
        Flashing = false;
        AnalyticsHelper.Event(Events.IAP.StoreOpen, (Keys.Source, Values.Menu));
        _uiManager.OpenWindow(_iapMenuHandle);
    }

    protected override void OnStart()
    {
        if (_pushNotificationManager.GetStartupState() == _pushNotificationManager.GetChannel(_notificationFreeGems))
        {
            // The startup state is cleared before the offer is shown, so the same notification
            // does not bring it up a second time.
            _pushNotificationManager.ResetStartupState();
            ShowFreeGemsOffer();
        }

        UpdateOfferIndicator();
    }

    protected override void SubscribeToEvents()
    {
        this.ListenWhileEnabled<IAP.IAPUpdateIndicatorEvent>(OnUpdateIndicator);
        // The or-assignment keeps a flash that is already on when a request for another button
        // arrives.
        this.ListenWhileEnabled<HUD.FlashingButtonEvent>(request => Flashing |= request.Type == HUD.FlashingButtonEvent.ButtonType.IAP);
        this.ListenWhileEnabled<IAP.IAPSpecialOffersUpdatedEvent>(OnOffersUpdated);
        this.ListenWhileEnabled<UI.WindowChangedEvent>(OnWindowChanged);
    }

    private void ShowFreeGemsOffer()
    {
        // Three things must hold: the gift can be collected now, a daily bundle exists, and the
        // player has an active horse. If one is missing, nothing pops up.
        if (_iapManager is { CanCollectDailyCurrency: true, DailyCurrencyBundle: { } gift } && _userManager.LocalUser.Horses.Active is not null)
        {
            ShowOfferPopup(gift);
        }
    }

    /// <summary>Nothing is advertised to a player who cannot open the store yet.</summary>
    private void ShowOfferPopup(SpecialOfferBundle offer)
    {
        if (ConditionsFulfilled)
        {
            // The step number passed to the callback must be handed back through Finish, so it
            // travels along to OpenOfferPopup.
            _sequenceManager.Enqueue(SequenceOrderType.IAP_Offer_Window, step => OpenOfferPopup(offer, step), this);
        }
    }

    private void OpenOfferPopup(SpecialOfferBundle offer, int step)
    {
        // The Popup type gives the window a PopupId, under which its opening and closing are
        // reported.
        var popup = _uiManager.OpenWindow<IAPBuyWindowSpecialOffer>(_specialOfferWindowHandle, window => window.Setup(offer, IAPManager.PurchaseType.Popup));
        popup.OnWindowClosed += _ => UpdateOfferIndicator();
        // The step ends when the window is destroyed, not already when it closes. Without this
        // call the sequence would never hear that the step is done.
        popup.OnWindowDestroyed += () => _sequenceManager.Finish(step);
    }

    /// <summary>
    /// The order sets the precedence: an unavailable store shows nothing, and if there are both new
    /// and updated offers, the new ones are shown.
    /// </summary>
    private void UpdateOfferIndicator() => _offersIndicator.SetState(
        !_iapManager.IsAvailable ? OffersIndicator.State.None
        : _iapManager.HasNewOffers() ? OffersIndicator.State.IconNew
        : _iapManager.HasUpdatedOffers() ? OffersIndicator.State.IconUpdated
        : OffersIndicator.State.None);

    private void OnUpdateIndicator(IAP.IAPUpdateIndicatorEvent raised) => UpdateOfferIndicator();

    private void OnOffersUpdated(IAP.IAPSpecialOffersUpdatedEvent updated)
    {
        UpdateOfferIndicator();
        // An update without an added offer only refreshes the indicator.
        if (updated.AddedOffer is { } offer)
        {
            ShowOfferPopup(offer);
        }
    }

    private void OnWindowChanged(UI.WindowChangedEvent changed)
    {
        // Only the closing of the store window itself counts here; offer pop-ups refresh the
        // indicator through their own OnWindowClosed.
        if (changed.Type == UI.WindowChangedEvent.EventType.Closed && changed.Window == _iapMenuHandle)
        {
            UpdateOfferIndicator();
        }
    }
}
