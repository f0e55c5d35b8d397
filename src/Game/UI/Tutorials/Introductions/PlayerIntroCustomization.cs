/*
 * Dresses a figure in a mirror from a selection of one item per category, and writes that
 * selection to the user at the end. Initialize copies the user's outfit, creates the figure and
 * builds the tabs; a tab fills the cells, and a cell changes both the selection and the figure,
 * which must stay in step. RequestClose either finishes at once or opens the naming window first,
 * whose closing leads to CloseNow or back here. ApplyCustomizations alone stores the outfit.
 */
namespace Bramblemane.Game;

/// <summary>Lets the player choose looks and a name. It works on a copy of the outfit: nothing is kept until the player is done.</summary>
public sealed class PlayerIntroCustomization : Window
{
    private static readonly Bounds HeadAndShoulders = Bounds.Around(new Vector3(0, 1.36f, 0), new Vector3(0.35f, 0.32f, 0.3f));

    private readonly List<UICategoryController> _tabs = [];
    /// <summary>
    /// Cells of the open tab only; they are destroyed and built anew whenever a tab is selected.
    /// </summary>
    private readonly List<UIItemController> _cells = [];

    [Authored]
    [Required]
    private RTRawImageRenderer _rtRenderer = null!;

    [Authored]
    [Required]
    private Template _templatePlayer = null!;

    [Authored]
    [Required]
    private Template _templateCategoryView = null!;

    [Authored]
    [Required]
    private Transform _categoryContainer = null!;

    [Authored]
    [Required]
    private Template _templateItemView = null!;

    [Authored]
    [Required]
    private Transform _itemsContainer = null!;

    [Authored]
    [Required]
    [Opens<NamingWindow>]
    private WindowHandle _handleNamingWindow = null!;

    [Authored]
    private bool _askForName;

    [Authored]
    [Required]
    private BodyHeadMap[] _bodies = [];

    /// <summary>The order of the tabs; what it does not name gets none.</summary>
    [Authored]
    [Required]
    private ItemCategoryAsset _categories = null!;

    /// <summary>The tabs during which the mirror comes near.</summary>
    [Authored]
    private Tag[] _closeUps = [];

    /// <summary>What is offered besides bodies and heads.</summary>
    [Authored]
    private AssetDBEntryAsset[] _items = [];

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    private PlayerCustomization _playerCustomization = null!;
    private Bounds _wholeFigure;
    /// <summary>
    /// Maps a category to its chosen item, with null for a slot that has been emptied.
    /// </summary>
    private Dictionary<Tag, AssetDBEntryAsset?> _selection = [];
    /// <summary>
    /// What was chosen when the naming window last closed, put back when it opens again; null
    /// before that.
    /// </summary>
    private IReadOnlyList<int>? _latestName;

    private Tag Body => _databaseManager.Tags.GetTag(TagType.BODYPARTS___BODY);

    private Tag Head => _databaseManager.Tags.GetTag(TagType.BODYPARTS___HEAD);

    /// <summary>Those that fit the chosen body.</summary>
    private AssetDBEntryAsset[] Heads => Array.Find(_bodies, entry => entry.Body == _selection[Body])?.Heads ?? [];

    public override void Initialize()
    {
        // A new dictionary, so that choices made here do not change the user's own matrix.
        _selection = new(_userManager.LocalUser.Customization.Matrix);
        var player = _templatePlayer.Instantiate(Vector3.Zero, Turn.Yaw(180));
        _playerCustomization = player.Require<PlayerCustomization>();
        // Remembered before SetupCategories, because selecting a close-up tab overwrites the
        // bounds of the figure.
        _wholeFigure = player.Require<BoxBounds>().Bounds;
        _rtRenderer.EncapsulateDisplayObjectHeightOnly = true;
        _rtRenderer.SetDisplayObject(player);
        SetupCategories();
    }

    /// <summary>Leaving the naming window without a name leads back here.</summary>
    public void RequestClose()
    {
        if (!_askForName)
        {
            CloseNow();
            return;
        }

        _uiManager.OpenWindow<NamingWindow>(_handleNamingWindow, naming =>
        {
            naming.CloseButtonVisibility(true);
            naming.OnWindowClosed += _ => OnNamingClosed(naming);
            if (_latestName is { } name)
            {
                naming.Choice = name;
            }
        });
    }

    public void CloseNow()
    {
        ApplyCustomizations();
        Close();
    }

    protected override void OnDestroy() => _playerCustomization.OrNone()?.SceneObject.Destroy();

    private static Tag? CategoryOf(AssetDBEntryAsset item) => item.GetComponent<AssetDBCustomizationComponent>()?.SlotCategory;

    /// <summary>
    /// Expects the template to hold a UISelectableItem, a Button and a T, and returns the T for the
    /// caller to set up.
    /// </summary>
    private static T AddChoice<T>(Template template, Transform container, Action onClick)
        where T : Component
    {
        var choice = template.Instantiate(container);
        choice.Require<UISelectableItem>().Enable(true);
        choice.Require<Button>().Clicked.Add(_ => onClick());
        return choice.Require<T>();
    }

    private IEnumerable<AssetDBEntryAsset> Offered(Tag tag) =>
        tag == Body ? _bodies.Select(entry => entry.Body) : tag == Head ? Heads : _items.Where(item => CategoryOf(item) == tag);

    private void SetupCategories()
    {
        // The head tab is kept even if the present body has no heads listed, since what it offers
        // depends on the body chosen later. Other categories without items get no tab.
        foreach (var tag in _categories.Order.Where(tag => tag == Head || Offered(tag).Any()))
        {
            _tabs.Add(AddChoice<UICategoryController>(_templateCategoryView, _categoryContainer, () => SelectCategory(tag)));
            _tabs[^1].Setup(tag);
            _tabs[^1].SceneObject.Name = tag.Name;
        }

        if (_tabs is [{ Tag: { } first }, ..])
        {
            SelectCategory(first);
        }
    }

    private void SelectCategory(Tag tag)
    {
        _tabs.ForEach(tab => tab.Require<UISelectableItem>().Select(tab.Tag == tag, animate: false));
        _cells.ForEach(cell => cell.SceneObject.Destroy());
        _cells.Clear();
        // Offered is asked again at each selection, so the head tab shows the heads of the body
        // chosen by then.
        foreach (var item in Offered(tag))
        {
            _cells.Add(AddChoice<UIItemController>(_templateItemView, _itemsContainer, () => SelectItem(item)));
            _cells[^1].Setup(item);
        }

        // The bounds are changed before the camera frames the figure in the next line, so that the
        // tab decides between near and whole.
        _playerCustomization.Require<BoxBounds>().Bounds = _closeUps.Contains(tag) ? HeadAndShoulders : _wholeFigure;
        _rtRenderer.GetCameraRenderer().FrameDisplayObject();
        UpdateSelection(animate: false);
    }

    private void UpdateSelection(bool animate)
    {
        foreach (var cell in _cells)
        {
            var isChosen = _selection.ContainsValue(cell.Item);
            cell.Require<UISelectableItem>().Select(isChosen, animate && isChosen);
        }
    }

    private void SelectItem(AssetDBEntryAsset item)
    {
        var tag = CategoryOf(item)!;
        // The indexer throws for a missing key, so the user's matrix must have an entry, even if
        // null, for each category offered here.
        if (_selection[tag] != item)
        {
            _selection[tag] = item;
            _playerCustomization.SetItemWithReactionAnimation(item);
        }
        else if (_userManager.LocalUser.Customization.CanUnsetCustomization(tag))
        {
            // A second press on the chosen item takes it off, but only where the category may be
            // empty; elsewhere it changes nothing.
            _selection[tag] = null;
            _playerCustomization.ClearTag(tag);
        }

        // Runs after the selection has the new body, because Heads looks up the list by that
        // entry.
        if (tag == Body)
        {
            UpdateHead();
        }

        UpdateSelection(animate: true);
    }

    /// <summary>The new body gets the head that stands in the same place of its list.</summary>
    private void UpdateHead()
    {
        // Finds the place of the old head in the first list that has it. A head at place 2 stays
        // at place 2 in the new list; if that list has only two heads, the first is taken. A head
        // found in no list gives place 0. The new body needs at least one head, or Heads[0]
        // throws.
        var index = _bodies.Select(entry => Array.IndexOf(entry.Heads, _selection[Head])).FirstOrDefault(place => place >= 0);
        var head = Heads.ElementAtOrDefault(index) ?? Heads[0];
        _selection[Head] = head;
        _playerCustomization.SetItem(head, ignoreLinkedItems: true);
    }

    private void OnNamingClosed(NamingWindow naming)
    {
        // Stored before the early return, so that a player who went back finds the same choice on
        // the next try.
        _latestName = naming.Choice;

        // A change of scene closes both windows, this one first.
        if (naming.DidPressBack || HasClosed)
        {
            return;
        }

        // The window gives names, while the profile takes their indexes in the unsorted lists, so
        // each part is looked up first.
        var names = PlayerNames.Get();
        _userManager.LocalUser.Profile.SetName(
            names.GetUnsortedIndexFirstName(naming.FirstName),
            names.GetUnsortedIndexLastName1(naming.LastName1),
            names.GetUnsortedIndexLastName2(naming.LastName2));
        CloseNow();
    }

    private void ApplyCustomizations()
    {
        var user = _userManager.LocalUser;
        user.Customization.SetMatrix(_selection);
        // Comes after SetMatrix, so the matrix is already the new one when the player in the level
        // is reset. Without a level or player this is skipped.
        GameLevel.Instance?.Player?.Customization.ResetAll();
        // OfType drops the nulls of emptied slots.
        foreach (var item in _selection.Values.OfType<AssetDBEntryAsset>())
        {
            // Only items with a shopping component are entered as owned, and not a second time if
            // the user has them.
            if (item.GetComponent<AssetDBShoppingComponent>() is not null && !user.Items.HasItem(item))
            {
                user.Items.AddItem(item);
            }
        }
    }

    /// <summary>A body and the heads that fit it, in an order that all bodies share.</summary>
    public sealed class BodyHeadMap
    {
        [Required]
        public AssetDBEntryAsset Body = null!;

        [Required]
        public AssetDBEntryAsset[] Heads = [];
    }
}
