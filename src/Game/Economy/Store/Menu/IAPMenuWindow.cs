/*
 * Holds one tab's content at a time and swaps it when the player or an opener asks for another.
 * Initialize picks the first tab; SetState destroys the old content and makes the new from the
 * tab's template, so nothing kept in a tab's own fields outlives a switch. The pips are worked out
 * from IAPManager, at each switch and whenever one of the events heard in OnEnable calls for it.
 * Losing the connection closes the store, unless a purchase is still running.
 */
namespace Bramblemane.Game;

/// <summary>The store: a row of tabs, each with a pip for what is new in it, above the content of the chosen one.</summary>
public sealed class IAPMenuWindow : Window
{
    [Authored]
    [Required]
    [Opens<IAPNoConnectionWindow>]
    private WindowHandle _connectionFailedHandle = null!;

    [Authored]
    private IAPMenuState _startingState;

    /// <summary>Holds the content of the tab that is shown.</summary>
    [Authored]
    [Required]
    private Transform _container = null!;

    [Authored]
    [Required]
    private MenuState[] _states = [];

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    private MenuState? _currentState;

    public enum IAPMenuState
    {
        SpecialOffers,
        Companions,
        Vanity,
        Currency,
        EventOffers,
        Quests,
        /// <summary>
        /// Stands for no wish; Initialize passes over it.
        /// </summary>
        Undefined,
    }

    /// <summary>The tab with which the opener wants the store to begin.</summary>
    public IAPMenuState OverrideStartingState { get; set; } = IAPMenuState.Undefined;

    /// <summary>What the current tab shows.</summary>
    public SceneObject? ActiveMenu { get; private set; }

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        foreach (var state in _states)
        {
            state.Toggle.OnValueChanged += OnToggleChanged;
        }

        UpdateAllOffersIndicator();
        // The first wish that is not Undefined wins: with no override and a _startingState of
        // Currency, the store opens on Currency. The last entry makes sure that First finds one.
        IAPMenuState[] wishes = [OverrideStartingState, _startingState, IAPMenuState.SpecialOffers];
        SetState(wishes.First(wish => wish != IAPMenuState.Undefined));
        // Used up, so that it does not decide a later opening. An opener must therefore set it
        // before Initialize runs.
        OverrideStartingState = IAPMenuState.Undefined;
    }

    public override void Close()
    {
        AnalyticsHelper.Event(AnalyticsConstants.Events.IAP.StoreClose);
        base.Close();
    }

    public void SetState(IAPMenuState state)
    {
        // Asking for the current tab keeps its content, and a state that has no entry in _states
        // changes nothing.
        if (_currentState?.State == state || Array.Find(_states, tab => tab.State == state) is not { } chosen)
        {
            return;
        }

        // Switched off, a tab marks as seen what it had in view, which its pip is to know now.
        ActiveMenu?.ActiveSelf = false;
        ActiveMenu?.Destroy();
        UpdateAllOffersIndicator();
        // Set before the toggles, so that a handler asking for this same tab returns at the check
        // above.
        _currentState = chosen;
        foreach (var tab in _states)
        {
            tab.Toggle.IsOn = tab == chosen;
        }

        ActiveMenu = chosen.Handle.Template!.Instantiate(_container);
    }

    /// <summary>For the counters in the store's own header.</summary>
    public void ShowCurrency(CurrencyType type)
    {
        // Does nothing if the tab is already open, and the content in view is then used. The tab
        // must be among _states, or ActiveMenu would not hold a currency tab.
        SetState(IAPMenuState.Currency);
        ActiveMenu!.Require<IAPMenuTabCurrency>().SetState(type);
    }

    public void OnToggleChanged(UIToggleButton toggle) => SetState(_states.First(tab => tab.Toggle == toggle).State);

    public void UpdateAllOffersIndicator()
    {
        foreach (var tab in _states)
        {
            // A tab whose condition fails falls through to None, as does Quests, which has no case
            // of its own. Currency shows the updated icon, since it announces a gift to collect
            // and not a new item.
            tab.OfferIndicator.SetState(tab.State switch
            {
                IAPMenuState.SpecialOffers when _iapManager.DoesHaveUnseenSpecialOffers() => OffersIndicator.State.IconNew,
                IAPMenuState.Companions when _iapManager.HasUnseenCompanions() => OffersIndicator.State.IconNew,
                IAPMenuState.Vanity when _iapManager.HasUnseenItems() => OffersIndicator.State.IconNew,
                IAPMenuState.Currency when _iapManager.CanCollectDailyCurrency => OffersIndicator.State.IconUpdated,
                IAPMenuState.EventOffers when _iapManager.DoesHaveUnseenEventOffers() => OffersIndicator.State.IconNew,
                _ => OffersIndicator.State.None,
            });
        }
    }

    protected override void OnEnable()
    {
        this.ListenWhileEnabled<IAP.IAPUpdateIndicatorEvent>(OnUpdateIndicator);
        this.ListenWhileEnabled<IAP.ClaimedDailyCurrency>(OnClaimedDailyCurrency);
        this.ListenWhileEnabled<Connection.ConnectionChangedEvent>(OnConnectionChangedEvent);
    }

    private void OnUpdateIndicator(IAP.IAPUpdateIndicatorEvent raised) => UpdateAllOffersIndicator();

    private void OnClaimedDailyCurrency(IAP.ClaimedDailyCurrency claimed) => UpdateAllOffersIndicator();

    private void OnConnectionChangedEvent(Connection.ConnectionChangedEvent changed)
    {
        if (changed.IsConnected)
        {
            return;
        }

        // Read once, so that closing the windows and the choice below rest on the same answer.
        var isBuying = _iapManager.IsPurchaseInProgress;
        // During a purchase the windows stay, as the buy window's closing is what reports the
        // result to the tab that opened it.
        if (!isBuying)
        {
            _uiManager.CloseAllWindows();
        }

        // Opened after the others are closed, or it would be closed with them. During a purchase
        // the player cannot close it; otherwise they can.
        _uiManager.OpenWindow<IAPNoConnectionWindow>(_connectionFailedHandle, window => window.Setup(enableClose: !isBuying));
    }

    /// <summary>One tab.</summary>
    public sealed class MenuState
    {
        public IAPMenuState State;

        [Required]
        public HUDHandle Handle = null!;

        [Required]
        public UIToggleButton Toggle = null!;

        [Required]
        public OffersIndicator OfferIndicator = null!;
    }
}
