/*
 * Lists the owned items of one category as buttons and keeps track of the selected one, which it
 * reports through OnItemSelected and OnItemDeselected. CategoryToShow and IsSingleObjectCategory
 * must be set before FillItems, and Decorator before a click. ClearItems must run before the list
 * is filled again, because adding an item twice to the dictionary throws. The selection is held as
 * an asset, apart from the views, so it can outlast them.
 */
namespace Bramblemane.Game;

/// <summary>The player's decorations of one category, each with how many are still spare.</summary>
[OnRectangle]
public sealed class DecoratorContextMenu : Component
{
    private readonly Dictionary<AssetDBEntryAsset, UISelectableItem> _itemViewByAsset = [];

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private AssetDBManager _assetDatabase = null!;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    [Authored]
    [Required]
    private Transform _itemsContainer = null!;

    /// <summary>A button with the children "Icon", "Name" and "Counter".</summary>
    [Authored]
    [Required]
    private Template _templateItem = null!;

    /// <summary>Says where decorations come from while none is spare.</summary>
    [Authored]
    [Required]
    private SceneObject _emptyNotice = null!;

    public event Action<AssetDBEntryAsset>? OnItemSelected;

    public event Action<AssetDBEntryAsset>? OnItemDeselected;

    public AssetDBEntryAsset? SelectedItemData { get; private set; }

    /// <summary>Exactly one of the category is in use at any time, as of the houses.</summary>
    public bool IsSingleObjectCategory { get; set; }

    public Tag? CategoryToShow { get; set; }

    /// <summary>Whose hand the items are for.</summary>
    public Decorator Decorator { private get; set; } = null!;

    public bool CanDeselect => !IsSingleObjectCategory;

    /// <summary>
    /// Null also when the selected item has no view, as between ClearItems and the next FillItems.
    /// </summary>
    public UISelectableItem? CurrentSelectableItem => SelectedItemData is null ? null : _itemViewByAsset.GetValueOrDefault(SelectedItemData);

    public int GetItemCount(AssetDBEntryAsset item) => _userManager.LocalUser.CountSpare(item);

    public void FillItems(bool isInterior)
    {
        // A selection from the same category is kept, so that its new view can be marked below.
        if (SelectedItemData?.Category != CategoryToShow)
        {
            SelectedItemData = null;
        }

        // Owned items with none spare are listed as well; their button is merely disabled.
        var items = _assetDatabase.GetManyByFilter<AssetDBGridObjectComponent>((item, _) => item.Category == CategoryToShow)
            .Where(item => _userManager.LocalUser.Items.HasItem(item) && IsUsable(item, isInterior));
        foreach (var item in items)
        {
            _itemViewByAsset.Add(item, CreateView(item));
            UpdateItemCountAndStatus(item);
            // In such a category, the item with none spare is the one in use, so it becomes the
            // selection. This must follow the update above, which clears a selected item whose
            // count is zero.
            if (IsSingleObjectCategory && GetItemCount(item) <= 0)
            {
                SelectedItemData = item;
            }
        }

        // Only marks the view; OnItemSelected is not raised for a selection that is restored or
        // found in use.
        CurrentSelectableItem?.SetSelected(selected: true, animate: false);
        UpdateEmptyNotice();
    }

    public void UpdateItemCountAndStatus(AssetDBEntryAsset item)
    {
        // An item of another category, or one not usable here, has no view and needs no update.
        if (!_itemViewByAsset.TryGetValue(item, out var view))
        {
            return;
        }

        var count = GetItemCount(item);
        PartOf<Label>(view, "Counter").Text = IsSingleObjectCategory ? "" : $"{count}";
        Enable(view, count > 0);
        // Once the last spare one is gone, nothing is left to place, so the selection is dropped
        // and listeners are told.
        if (count <= 0 && item == SelectedItemData)
        {
            ClearSelection();
        }

        UpdateEmptyNotice();
    }

    public void ClearSelection()
    {
        // The event comes before the field is cleared, so handlers can still read
        // SelectedItemData. It is not raised when nothing is selected or the item has no view.
        if (Unmark())
        {
            OnItemDeselected?.Invoke(SelectedItemData!);
        }

        SelectedItemData = null;
    }

    /// <summary>A second click lets the item go, unless the hand has taken up something else meanwhile: then it is wanted again.</summary>
    public void OnClickedItem(AssetDBEntryAsset item)
    {
        // In a single-object category, a click on the selected item meets neither condition and
        // does nothing, so the category is not left without a choice.
        if (item != SelectedItemData || (CanDeselect && Decorator.SelectedObject is not null))
        {
            SelectItem(item);
        }
        else if (CanDeselect)
        {
            ClearSelection();
        }
    }

    public void SelectItem(AssetDBEntryAsset item)
    {
        // Must run before the field changes, because the old view is found through it. Unlike
        // ClearSelection it raises no event, so going from one item to another reports only the
        // new one.
        Unmark();
        SelectedItemData = item;
        CurrentSelectableItem?.Select(selected: true, animate: false);
        OnItemSelected?.Invoke(item);
    }

    public void ClearItems()
    {
        foreach (var view in _itemViewByAsset.Values)
        {
            view.SceneObject.ActiveSelf = false;
            view.SceneObject.Destroy();
        }

        // Leaves SelectedItemData alone, for FillItems to take up again.
        _itemViewByAsset.Clear();
    }

    /// <summary>
    /// Items without a template, or whose grid object is neither placeable nor a house, are never
    /// listed.
    /// </summary>
    private static bool IsUsable(AssetDBEntryAsset item, bool isInterior) => item.TemplateWorld?.Pattern.Get<GridObject>() switch
    {
        PlaceableGridObject placeable => isInterior ? placeable.IsUsedIndoors : placeable.IsUsedOutdoors,
        HouseGridObject => !isInterior,
        _ => false,
    };

    private static T PartOf<T>(UISelectableItem view, string name)
        where T : Component => view.Transform.Find(name)?.SceneObject.Get<T>() ?? throw new InvalidOperationException($"{view} lacks its \"{name}\".");

    private static void Enable(UISelectableItem view, bool enabled)
    {
        view.Enable(enabled);
        view.Require<Button>().Interactable = enabled;
    }

    /// <summary>
    /// Counts only the listed items. A single-object category never shows the notice, as having
    /// none spare is normal there.
    /// </summary>
    private void UpdateEmptyNotice() => _emptyNotice.ActiveSelf = !IsSingleObjectCategory && !_itemViewByAsset.Keys.Any(item => GetItemCount(item) > 0);

    private UISelectableItem CreateView(AssetDBEntryAsset item)
    {
        var view = _templateItem.Instantiate(_itemsContainer).Require<UISelectableItem>();
        view.SceneObject.Name = item.Id;
        view.Get<FindMeBehaviour>()?.Parameter = item.Id;
        view.Require<Button>().Clicked.Add(_ => OnClickedItem(item));
        PartOf<Label>(view, "Name").Text = item.HumanName;
        var icon = PartOf<Image>(view, "Icon");
        _objectScreenshotterManager.GetAsyncSprite(item, sprite => icon.Sprite = sprite);
        return view;
    }

    /// <summary>False when the selected item is not in the list.</summary>
    private bool Unmark()
    {
        if (CurrentSelectableItem is not { } view)
        {
            return false;
        }

        if (IsSingleObjectCategory)
        {
            // The item in use was disabled for having none spare. Being given up, it must be open
            // to choice again, and its count is not asked because the swap has not been announced
            // yet.
            Enable(view, true);
        }

        view.SetSelected(selected: false, animate: false);
        return true;
    }
}
