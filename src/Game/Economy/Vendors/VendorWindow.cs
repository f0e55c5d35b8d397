/*
 * Shows a store's items as tiles under category tabs and turns clicks on them into trying on and
 * buying. SetupStore has to run before Initialize, which reads Store and requests the items. Their
 * answer fills Items and sets up the tabs, and SelectCategory then rebuilds the tiles for one tab.
 * SelectItem handles the clicks, and RefreshItems redraws price and state from what the player
 * owns at that moment. The tile list and the selection belong to the shown category only, while
 * the sort orders last as long as the window.
 */
namespace Bramblemane.Game;

/// <summary>What the windows of all vendors share: the first click on a tile shows the item, the second offers to buy it.</summary>
public abstract class VendorWindow : Window, IStoreWindow
{
    private readonly ViewPortIndicatorClearer _viewPortIndicatorClearer = new();
    private readonly List<UIStoreItemController> _tiles = [];

    /// <summary>A category keeps the order of its first showing, so that no tile jumps after a purchase.</summary>
    private readonly Dictionary<Tag, int[]> _sortOrders = [];

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private VendorManager _vendorManager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    [Required]
    [Authored]
    private Label _title = null!;

    [Required]
    [Authored]
    private Image _icon = null!;

    [Required]
    [Authored]
    private CategoryTabs _tabs = null!;

    [Required]
    [Authored]
    private ScrollView _scrollRect = null!;

    [Required]
    [Authored]
    private Transform _itemsContainer = null!;

    [Required]
    [Authored]
    private Template _templateItemView = null!;

    [Authored]
    private UIItemDescriptor? _itemDescriptor;

    [Required]
    [Authored]
    private SoundEvent _sfxOnSpin = null!;

    [Required]
    [Authored]
    private SoundEvent _sfxOnConfirm = null!;

    [Required]
    [Authored]
    [Opens<StoreBuyWindow>]
    private WindowHandle _windowBuy = null!;

    /// <summary>
    /// Null until a first click, and again after a change of category or a purchase, so the next
    /// click shows an item instead of offering it.
    /// </summary>
    private UIStoreItemController? _selected;

    public StoreAsset Store { get; private set; } = null!;

    [Required]
    [Authored]
    protected ItemPreview Preview { get; private set; } = null!;

    /// <summary>
    /// Empty until the vendor manager has answered.
    /// </summary>
    protected IReadOnlyList<AssetDBEntryAsset> Items { get; private set; } = [];

    protected User User => _userManager.LocalUser;

    protected UIManager UIManager => _uiManager;

    public void SetupStore(StoreAsset store) => Store = store;

    public override void Initialize()
    {
        CanCloseWithBackButton = true;
        _title.Text = Store.Title?.Text ?? "";
        _icon.Sprite = Store.Icon ?? _icon.Sprite;
        // Comes before the items are requested, because the answer may arrive at once and both
        // sorting and offers read what the player owns.
        Wardrobe.OwnWhatIsWorn(User);
        _viewPortIndicatorClearer.Setup(_scrollRect, User.Items.ClearNewSeenItem);
        AddItemsFromManager();
        Report(AnalyticsConstants.Events.Vendor.OpenShop);
    }

    /// <summary>
    /// Never null for an entry of Items, since those without the component are dropped when the
    /// answer arrives.
    /// </summary>
    protected static AssetDBShoppingComponent Shopping(AssetDBEntryAsset item) => item.GetComponent<AssetDBShoppingComponent>()!;

    protected override IEnumerator<Wait?> OnClose()
    {
        Report(AnalyticsConstants.Events.Vendor.CloseShop);
        yield break;
    }

    protected override void OnDestroy() => _viewPortIndicatorClearer.Destroy();

    /// <summary>What the tab of a category lists, in the order of the store. A category without any gets no tab.</summary>
    protected virtual IEnumerable<AssetDBEntryAsset> ItemsOf(Tag category) => Items.Where(item => Shopping(item).HasTag(category));

    /// <summary>Prepares the preview for a category, before any of its items is chosen.</summary>
    protected abstract void ShowCategory(Tag category);

    protected abstract void TryOn(AssetDBEntryAsset item, Tag category);

    /// <summary>
    /// Runs once the buy window has closed on a success and before the tiles are refreshed, so what
    /// it changes already shows in them.
    /// </summary>
    protected abstract void OnBought(AssetDBEntryAsset item, Tag category);

    protected virtual bool CanBuyItem(VendorOffer offer) => offer.CanBuy;

    protected void RefreshItems(bool animate)
    {
        foreach (var tile in _tiles)
        {
            // Made anew each time because ownership changes the offer: once one colour of a
            // hairstyle is owned, its other colours are priced as dyes.
            var offer = new VendorOffer(tile.Item!);
            tile.SetPrices(offer.Price);
            // Asked before the selection, so a selected tile that can no longer be bought shows as
            // owned.
            if (!CanBuyItem(offer))
            {
                tile.SetOwned(animate: false);
            }
            else if (tile == _selected)
            {
                tile.SetSelected(animate);
            }
            else
            {
                tile.SetUnselected(animate: false);
            }
        }
    }

    private void AddItemsFromManager()
    {
        LoadingSpinnerWindow? spinner = null;
        // The callback may run before GetStoreItems returns. Without this flag a spinner would
        // then open after the answer, with nothing left to close it.
        var hasAnswered = false;
        _vendorManager.GetStoreItems(Store, items =>
        {
            hasAnswered = true;
            spinner.OrNone()?.Close();
            // The answer can outlive the window; then only the spinner is closed.
            if (!HasClosed && !IsDestroyed)
            {
                Items = [.. items.Where(item => item.GetComponent<AssetDBShoppingComponent>() is not null)];
                _tabs.Setup(Store.Categories!, Store.Categories!.Order.Where(category => ItemsOf(category).Any()), SelectCategory);
                RefreshPips();
            }
        });
        if (!hasAnswered)
        {
            spinner = _dialogueManager.ShowLoadingSpinner();
        }
    }

    private void SelectCategory(Tag category)
    {
        _viewPortIndicatorClearer.EmptyRectItemIdDictionary();
        _itemDescriptor?.Hide();
        _selected = null;
        _tiles.Clear();
        _scrollRect.Reset(_itemsContainer);
        ShowCategory(category);
        // Fixed as an array, because the sort order holds positions in exactly this sequence.
        var items = ItemsOf(category).ToArray();
        foreach (var index in SortOrder(category, items))
        {
            AddTile(items[index]);
        }

        RefreshItems(animate: false);
        _scrollRect.WaitOneFrameThen(_viewPortIndicatorClearer.TrySaveItemsInView);
    }

    /// <summary>What is worn comes first, and what is owned last.</summary>
    private int[] SortOrder(Tag category, AssetDBEntryAsset[] items)
    {
        // On a first showing the missing entry gives null, which differs from any length, even 0.
        // Later the order is worked out again only when the number of items changes, not when an
        // item becomes worn or owned.
        if (_sortOrders.GetValueOrDefault(category)?.Length != items.Length)
        {
            // Ranks 0, 1, -1, 0 give the positions 2, 0, 3, 1. OrderBy is stable, so items of
            // equal rank stay in store order.
            _sortOrders[category] = [.. Enumerable.Range(0, items.Length).OrderBy(index => Rank(items[index]))];
        }

        return _sortOrders[category];
    }

    private int Rank(AssetDBEntryAsset item)
    {
        // Tested before ownership, since something worn is usually owned too and would otherwise
        // sink to the end.
        if (User.Customization.HaveCustomizationApplied(item) || (User.Horses.Active is { } horse && User.HorseCustomization.HaveCustomizationApplied(horse, item)))
        {
            return -1;
        }

        // Owned goods that cannot be worn keep rank 0, so supplies do not move to the end for
        // being in the inventory.
        var isWearable = item.Components.Any(component => component is AssetDBCustomizationComponent or AssetDBHorseCustomizationComponent);
        return isWearable && User.Items.HasItem(item) ? 1 : 0;
    }

    private void AddTile(AssetDBEntryAsset item)
    {
        var tile = _templateItemView.Instantiate(_itemsContainer).Require<UIStoreItemController>();
        var isSeen = User.VendorItemsController.HasSeenItem(item);
        tile.SetupStoreItemAsSeen(item, isSeen);
        tile.Require<Button>().Clicked.Add(_ => SelectItem(tile));
        tile.Get<FindMeBehaviour>()?.Parameter = item.Id;
        _tiles.Add(tile);
        // Only unseen items are handed to the clearer.
        if (!isSeen)
        {
            _viewPortIndicatorClearer.AddItemIdItemPair(item.Id, tile);
        }
    }

    private void SelectItem(UIStoreItemController tile)
    {
        var item = tile.Item!;
        _itemDescriptor?.Show(item);
        tile.Indicator.ShowNew(false);
        User.VendorItemsController.AddSeenItem(item);
        if (tile != _selected)
        {
            TryOn(item, _tabs.Selected!);
            Sounds.PlayOnce(_sfxOnSpin.Path);
            // Set before the refresh, which finds the tile to highlight by comparing with this
            // field.
            _selected = tile;
            RefreshItems(animate: true);
            // Follows AddSeenItem above, so the pips are worked out with this item already seen.
            RefreshPips();
        }
        else if (!tile.IsOwned)
        {
            Sounds.PlayOnce(_sfxOnConfirm.Path);
            BuyItem(item, _tabs.Selected!);
        }
    }

    /// <summary>
    /// The category is the one selected at the click, and OnBought receives that one whatever tab
    /// is open when the buy window closes.
    /// </summary>
    private void BuyItem(AssetDBEntryAsset item, Tag category)
    {
        var window = UIManager.OpenWindow<StoreBuyWindow>(_windowBuy, buy => buy.Setup(item));
        window.OnWindowClosed += _ =>
        {
            if (window.BuySuccess)
            {
                // An item that can be bought repeatedly thus needs two clicks again. After a
                // cancelled purchase the selection stays, and one click reopens the offer.
                _selected = null;
                OnBought(item, category);
                RefreshItems(animate: false);
            }
        };
    }

    private void RefreshPips() => _tabs.ShowPips(category => _vendorManager.HasUnSeenInListWithTag(category, ItemsOf(category)));

    private void Report(string name) => AnalyticsHelper.Event(name, (AnalyticsConstants.Keys.Id, Store.Id), (AnalyticsConstants.Keys.Name, Store.Name));
}
