/*
 * Fills a grid with the items of one category and sells them through a buy window. OnStart picks a
 * sub-tab, SetState switches to it, and UpdateContent keeps the list in Items and makes a card for
 * each item that is rare enough. Cards remember their item by its place in Items, so list and
 * cards must be replaced together. Derived tabs change the list, the card's template, or what
 * follows a card's making or a purchase through the virtual methods.
 */
namespace Bramblemane.Game;

/// <summary>A tab of the store that sells items for gems: sub-tabs by category above a grid of cards.</summary>
[OnRectangle]
public abstract class IAPMenuTabConsumables : Component
{
    private const float DisabledAlpha = 0.15f;

    [Authored]
    [Required]
    [Opens<IAPBuyWindow>]
    private WindowHandle _buyItemWindowHandle = null!;

    [Authored]
    [Required]
    private Transform _container = null!;

    [Authored]
    [Required]
    private Template _itemButton = null!;

    [Authored]
    [Required]
    private MenuTab[] _tabs = [];

    [Authored]
    [Required]
    private SeenCards _seenCards = null!;

    [Inject]
    protected IAPManager IAPManager = null!;

    [Inject]
    protected UIManager UIManager = null!;

    private MenuTab? _currentState;

    protected IReadOnlyList<MenuTab> Tabs => _tabs;

    protected Template ItemButton => _itemButton;

    /// <summary>What the chosen sub-tab sells.</summary>
    protected IReadOnlyList<IAPConsumable> Items { get; private set; } = [];

    public void SetState(Tag category)
    {
        if (_currentState?.Category == category)
        {
            return;
        }

        // Restarted while the old cards still stand, since UpdateContent destroys them further
        // down.
        _seenCards.Restart();
        // Set before the toggles change, so that a toggle handler asking for the same category
        // again ends at the check above. A category without a sub-tab makes First throw.
        _currentState = _tabs.First(tab => tab.Category == category);
        foreach (var tab in _tabs)
        {
            tab.Toggle.IsOn = tab == _currentState;
        }

        UpdateOffersIndicator();
        UpdateContent(ItemsOf(category));
    }

    public void OnToggleChanged(UIToggleButton toggle) => SetState(_tabs.First(tab => tab.Toggle == toggle).Category);

    public void UpdateOffersIndicator()
    {
        foreach (var tab in _tabs)
        {
            tab.OffersIndicator.ShowNew(IAPManager.HasUnseenConsumables(tab.Category));
        }
    }

    public virtual void UpdateContent(List<IAPConsumable> items)
    {
        // Must be set before the loop, as an override of OnCardMade may look up Items by index.
        Items = items;
        _container.DestroyChildren();
        // Numbered before the filter, so the index is the place in Items and not in the grid. If
        // the first of three items is too common for this sub-tab, the two cards carry 1 and 2,
        // and DisplayBuyWindow still finds the right items.
        foreach (var (index, item) in items.Index().Where(entry => entry.Item.ItemRarityType >= _currentState!.Rarity))
        {
            var card = TemplateFor(item).Instantiate(_container).Require<IAPItemButton>();
            // The grid may have been rebuilt by the time the window closes, hence OrNone. The
            // result is ignored and ownership asked anew, which is right after a failed purchase
            // too.
            card.Setup(item, () => DisplayBuyWindow(index, _ => card.OrNone()?.SetOwned(IAPManager.IsOwned(item))));
            OnCardMade(card, index);
            if (IAPManager.IsUnseen(item))
            {
                _seenCards.Add(item, card);
            }
        }
    }

    /// <summary><paramref name="onBuySuccess"/> hears how it went when all is over.</summary>
    public IAPBuyWindow DisplayBuyWindow(int buttonIndex, Action<bool> onBuySuccess)
    {
        // Taken now and kept by the handler below, so that a change of sub-tab cannot swap the
        // item under an open window.
        var item = Items[buttonIndex];
        var buying = UIManager.OpenWindow<IAPBuyWindow>(_buyItemWindowHandle, window => window.Setup(item));
        buying.OnWindowClosed += _ =>
        {
            if (buying.BuySuccess)
            {
                // OnBought must pass the callback on; an override may first open another window
                // and call it later.
                OnBought(item, onBuySuccess);
            }
            else
            {
                onBuySuccess(false);
            }
        };
        return buying;
    }

    protected virtual List<IAPConsumable> ItemsOf(Tag category) => IAPManager.GetItemsCatalog(category);

    protected virtual Template TemplateFor(IAPConsumable item) => _itemButton;

    protected virtual void OnCardMade(IAPItemButton card, int index)
    {
    }

    protected virtual void OnBought(IAPConsumable item, Action<bool> onBuySuccess) => onBuySuccess(true);

    /// <summary>It opens on the first sub-tab that has anything.</summary>
    protected override void OnStart()
    {
        foreach (var tab in _tabs)
        {
            var hasItems = ItemsOf(tab.Category).Count > 0;
            tab.Toggle.OnValueChanged += OnToggleChanged;
            tab.Toggle.Require<Button>().Interactable = hasItems;
            tab.Toggle.Require<Image>().Color = Rgba.White with { A = hasItems ? 1 : DisabledAlpha };
            // Later sub-tabs with items do not take over, nor does this replace a category that
            // was set before the start. If nothing is for sale, no sub-tab is chosen.
            if (hasItems && _currentState is null)
            {
                SetState(tab.Category);
            }
        }
    }

    protected override void OnEnable() => this.ListenWhileEnabled<IAP.IAPUpdateIndicatorEvent>(OnUpdateIndicator);

    private void OnUpdateIndicator(IAP.IAPUpdateIndicatorEvent raised) => UpdateOffersIndicator();

    /// <summary>One sub-tab.</summary>
    public sealed class MenuTab
    {
        [Required]
        public Tag Category = null!;

        /// <summary>The lowest rarity that it lists.</summary>
        public ItemRarityType Rarity;

        [Required]
        public UIToggleButton Toggle = null!;

        [Required]
        public OffersIndicator OffersIndicator = null!;
    }
}
