/*
 * Shows the packs of one currency at a time and leads each click to the matching window. OnStart
 * chooses the currency, SetState switches to it, and UpdateContent rebuilds the cards. A purchase
 * or a claimed gift is read from its window after closing, and only success opens the celebration.
 * The player's choice of sub-tab is stored, so that the next store opens on it.
 */
namespace Bramblemane.Game;

/// <summary>The store's packs of gems and of coins. The gems begin with the free ones of the day.</summary>
[OnRectangle]
public sealed class IAPMenuTabCurrency : Component
{
    /// <summary>Holds the currency that is shown first.</summary>
    [Authored]
    [Required]
    private StorageParameterInt _selectionIndexParameter = null!;

    [Authored]
    [Required]
    private MenuTab[] _tabs = [];

    [Authored]
    [Required]
    [Opens<IAPBuyWindowCurrency>]
    private WindowHandle _buyCurrencyWindowHandle = null!;

    [Authored]
    [Required]
    [Opens<IAPPurchaseCelebrationWindow>]
    private WindowHandle _iapPurchaseCelebrationHandle = null!;

    [Authored]
    [Required]
    [Opens<IAPFreeGemsWindow>]
    private WindowHandle _iapFreeGemsWindow = null!;

    [Authored]
    [Required]
    private Transform _buttonContainer = null!;

    [Authored]
    [Required]
    private Template _buttonTemplate = null!;

    [Authored]
    [Required]
    private GenericEvent _onFreeGemsClaimedEvent = null!;

    [Inject]
    private IAPManager _iapManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    /// <summary>
    /// Null until the first SetState, which lets OnStart tell whether someone has already chosen.
    /// </summary>
    private CurrencyType? _shown;

    /// <summary>None while coins are shown.</summary>
    public IAPCurrencyButton? FreeButton { get; private set; }

    public void SetState(CurrencyType type)
    {
        if (_shown == type)
        {
            return;
        }

        _shown = type;
        foreach (var tab in _tabs)
        {
            tab.Toggle.IsOn = tab.CurrencyType == type;
        }

        UpdateContent(type, _iapManager.GetCurrencyCatalog(type));
    }

    public void OnToggleChanged(UIToggleButton toggle)
    {
        var type = _tabs.First(tab => tab.Toggle == toggle).CurrencyType;
        // Stored as the number of the enum value and cast back in OnStart, so renumbering
        // CurrencyType would change what stored choices mean. SetState itself stores nothing.
        _storageParametersManager.SetValue(_selectionIndexParameter, (int)type);
        SetState(type);
    }

    public void UpdateOffersIndicator()
    {
        foreach (var tab in _tabs)
        {
            // The gift is one of gems, so the coins' sub-tab never shows a pip.
            var hasGift = tab.CurrencyType == CurrencyType.Hard && _iapManager.CanCollectDailyCurrency;
            tab.OffersIndicator.SetState(hasGift ? OffersIndicator.State.IconUpdated : OffersIndicator.State.None);
        }
    }

    public void UpdateContent(CurrencyType type, List<IAPItemBundle> bundles)
    {
        _buttonContainer.DestroyChildren();
        // Added before the packs, which puts it first. FreeButton is replaced on every rebuild
        // because the card it named has just been destroyed; it is null for coins and also when
        // there is no daily bundle.
        FreeButton = type == CurrencyType.Hard && _iapManager.DailyCurrencyBundle is { } gift ? AddCard(gift, DisplayCollectFreeGems) : null;
        bundles.ForEach(bundle => AddCard(bundle, () => DisplayBuyWindow(bundle)));
    }

    public void DisplayBuyWindow(IAPItemBundle bundle)
    {
        var buying = _uiManager.OpenWindow<IAPBuyWindowCurrency>(_buyCurrencyWindowHandle, window => window.Setup(bundle));
        // The window reports through BuySuccess, which is read only once it has closed; a purchase
        // that was broken off simply ends here.
        buying.OnWindowClosed += _ =>
        {
            if (buying.BuySuccess)
            {
                Celebrate(bundle);
            }
        };
    }

    public void DisplayCollectFreeGems()
    {
        var gift = _uiManager.OpenWindow<IAPFreeGemsWindow>(_iapFreeGemsWindow);
        gift.OnWindowClosed += _ =>
        {
            if (gift.BuySuccess)
            {
                // Tells the listening pips that the gift is gone, this tab's and the store
                // window's among them. The celebration opens last, after the listeners have been
                // told.
                EventManager<IAP.IAPUpdateIndicatorEvent>.Invoke(default);
                EventManager<GenericEvent.GenericInstanceEvent>.Invoke(new(_onFreeGemsClaimedEvent));
                // The amounts come from the bundle that the window handed out, not from the one
                // the card was made with.
                Celebrate(gift.BundleToGet);
            }
        };
    }

    protected override void OnStart()
    {
        foreach (var tab in _tabs)
        {
            tab.Toggle.OnValueChanged += OnToggleChanged;
        }

        // The event reports only later changes, so the pips need this first filling.
        UpdateOffersIndicator();
        // A currency set before the start wins over the stored one. If the store's ShowCurrency
        // has already asked for coins, _shown is coins, and this SetState returns at its check
        // without building the cards twice.
        SetState(_shown ?? (CurrencyType)_storageParametersManager.GetValueOrDefault(_selectionIndexParameter));
    }

    protected override void OnEnable() => this.ListenWhileEnabled<IAP.IAPUpdateIndicatorEvent>(OnUpdateIndicator);

    private void OnUpdateIndicator(IAP.IAPUpdateIndicatorEvent raised) => UpdateOffersIndicator();

    private IAPCurrencyButton AddCard(IAPItemBundle bundle, Action onClick)
    {
        var card = _buttonTemplate.Instantiate(_buttonContainer).Require<IAPCurrencyButton>();
        card.Setup(bundle, onClick);
        return card;
    }

    private void Celebrate(IAPItemBundle bundle) =>
        _uiManager.OpenWindow<IAPPurchaseCelebrationWindow>(_iapPurchaseCelebrationHandle, window => window.Setup(bundle));

    /// <summary>One sub-tab.</summary>
    public sealed class MenuTab
    {
        public CurrencyType CurrencyType;

        [Required]
        public UIToggleButton Toggle = null!;

        [Required]
        public OffersIndicator OffersIndicator = null!;
    }
}
