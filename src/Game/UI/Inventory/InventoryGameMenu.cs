/*
 * Fills a window with the owned items in two stages: OnStart prepares the preview, and a later
 * OnStep reads the items once and hands the tabs the categories that have any. The tabs call back
 * into SelectCategory, for the first tab during their Setup and then at each change, and that
 * rebuilds the cells. A click on a cell goes to SelectItem, which shows the item and, if it has a
 * slot, changes what the user wears.
 */
namespace Bramblemane.Game;

/// <summary>
/// The tab of the game menu that lists what the player owns. As the bag it shows the chosen item; as the wardrobe it shows
/// the rider, and a click on a garment puts it on or takes it off.
/// </summary>
[OnRectangle]
public sealed class InventoryGameMenu : Component
{
    private const int FewestCells = 9;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private GameLevel? _gameLevel = null;

    [Authored]
    private bool _isWardrobe;

    [Required]
    [Authored]
    private ItemPreview _preview = null!;

    [Required]
    [Authored]
    private CategoryTabs _tabs = null!;

    [Required]
    [Authored]
    private ItemCategoryAsset _categories = null!;

    [Required]
    [Authored]
    private ScrollView _scrollRect = null!;

    [Required]
    [Authored]
    private Transform _itemsContent = null!;

    [Required]
    [Authored]
    private Template _templateItemsItem = null!;

    [Required]
    [Authored]
    private Template _templateEmptyItem = null!;

    [Authored]
    private UIItemDescriptor? _itemDescriptor;

    [Authored]
    private RarityTextBackground? _rarityTextBackground;

    /// <summary>Items that carry all of these are left out.</summary>
    [Authored]
    private Tag[] _excludeTags = [];

    /// <summary>
    /// Taken once when the list is built, so items gained later are missing, while amounts are read
    /// whenever a cell is made.
    /// </summary>
    private AssetDBEntryAsset[] _items = [];
    private UISelectableItem? _selectedItem;
    /// <summary>
    /// The step from which OnStep may build the list; long.MaxValue means that none is waiting.
    /// Started in step 100 it becomes 101, so an OnStep still in step 100 does nothing.
    /// </summary>
    private long _listStep = long.MaxValue;

    private User User => _userManager.LocalUser;

    protected override void OnStart()
    {
        if (_isWardrobe)
        {
            Wardrobe.OwnWhatIsWorn(User);
            _preview.ShowPlayer();
        }

        TryDisplayItem(null);
        _listStep = Clock.Step + 1;
    }

    /// <summary>The step in which the window opens has enough to do, so the list follows in the next.</summary>
    protected override void OnStep()
    {
        if (Clock.Step < _listStep)
        {
            return;
        }

        _listStep = long.MaxValue;
        _items = [.. User.Items.UniqueItems.Where(IsListed)];
        _tabs.Setup(_categories, _categories.Order.Where(category => ItemsOf(category).Any()), SelectCategory);
        // If there was a tab, Setup has already run SelectCategory, which adds its own boxes; only
        // without tabs is the grid still bare.
        if (_tabs.Selected is null)
        {
            AddEmptyBoxes(0);
        }
    }

    /// <summary>
    /// The inventory component's category goes before the item's own; an item with neither appears
    /// under no tab.
    /// </summary>
    private static Tag? GetCategory(AssetDBEntryAsset item) => item.GetComponent<AssetDBInventoryComponent>()?.Category ?? item.Category;

    private bool IsListed(AssetDBEntryAsset item) =>
        item.Components.Any(component => component is AssetDBInventoryComponent or AssetDBRecipeComponent)
        && (_excludeTags.Length == 0 || !item.HasTags(_excludeTags));

    private IEnumerable<AssetDBEntryAsset> ItemsOf(Tag category) => _items.Where(item => GetCategory(item)?.Is(category) == true);

    private void SelectCategory(Tag category)
    {
        _scrollRect.Reset(_itemsContent);
        // The old cell has just been destroyed, so the next Select must not try to deselect it.
        _selectedItem = null;
        TryDisplayItem(null);
        var items = ItemsOf(category).OrderBy(item => item.HumanName, StringComparer.CurrentCulture).ToArray();
        Array.ForEach(items, AddCell);
        AddEmptyBoxes(items.Length);
    }

    private void AddCell(AssetDBEntryAsset item)
    {
        var cell = _templateItemsItem.Instantiate(_itemsContent).Require<UISelectableItem>();
        cell.Require<UIItemController>().Setup(item, User.Items.NumberOfItem(item));
        cell.Require<Button>().Clicked.Add(_ => SelectItem(item, cell));
        cell.Enable(true);
        // Worn items start out selected; if a category holds several, the last by name keeps the
        // mark and the description.
        if (User.Customization.HaveCustomizationApplied(item))
        {
            TryDisplayItem(item);
            Select(cell, animate: false);
        }
    }

    private void AddEmptyBoxes(int count)
    {
        // Four items get five boxes, nine or more get none.
        for (var cell = count; cell < FewestCells; cell++)
        {
            _templateEmptyItem.Instantiate(_itemsContent);
        }
    }

    private void SelectItem(AssetDBEntryAsset item, UISelectableItem cell)
    {
        TryDisplayItem(item);
        if (item.GetComponent<AssetDBCustomizationComponent>()?.SlotCategory is not { } slot)
        {
            Select(cell, animate: false);
            return;
        }

        // Only the wardrobe has a figure to dress; the bag passes null, and inWorld is null
        // without a level.
        var (figure, inWorld) = (_isWardrobe ? _preview.Player : null, _gameLevel?.Player.OrNone()?.Customization);
        // A worn item whose slot may not be emptied goes on below and is set again. One that is
        // taken off loses its mark, but its description stays.
        if (User.Customization.HaveCustomizationApplied(item) && User.Customization.CanUnsetCustomization(slot))
        {
            User.Customization.ClearCustomization(slot, figure, inWorld);
            Select(null, animate: false);
            return;
        }

        User.Customization.SetCustomization(item, figure, inWorld);
        AnalyticsHelper.Event(
            AnalyticsConstants.Events.PlayerAction.ApplyCustomization,
            (AnalyticsConstants.Keys.Id, item.Id),
            (AnalyticsConstants.Keys.Type, item.Category!.Name),
            (AnalyticsConstants.Keys.Rarity, item.Rarity.ToString()));
        Select(cell, animate: true);
    }

    private void Select(UISelectableItem? cell, bool animate)
    {
        _selectedItem?.Select(false, animate: false);
        _selectedItem = cell;
        cell?.Select(true, animate);
    }

    private void TryDisplayItem(AssetDBEntryAsset? item)
    {
        // The preview shows one thing at a time, so an item would push the rider out of the
        // wardrobe.
        if (!_isWardrobe)
        {
            _preview.ShowItem(item);
        }

        _rarityTextBackground?.SceneObject.ActiveSelf = item is not null;
        if (item is null)
        {
            _itemDescriptor?.Hide();
            return;
        }

        _rarityTextBackground?.SetupRarity(item.Rarity);
        _itemDescriptor?.Show(item);
    }
}
