/*
 * Lets the player dress the active horse by dragging accessories between the item list and a
 * preview model. OnStart builds the preview, the tiles for the places and the item cells. Drags
 * from the list and from the horse both arrive in Drop, which changes the outfit through TakeOff
 * and PutOn. These pass on the saved entry, the preview and the horse in the world together, and
 * then call Refresh, which reads the cells and tiles anew from the saved data.
 */
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>The tab of the game menu in which accessories are dragged onto the active horse and off it again.</summary>
[OnRectangle]
public sealed class HorseCustomizationGameMenu : Component
{
    private readonly List<TackCell> _cells = [];
    private readonly Dictionary<Tag, HorseCustomizationAccessoryPreview> _categoryViewByTag = [];

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private GameLevel _gameLevel = null!;

    [Inject]
    private HorseFactoryManager _horseFactoryManager = null!;

    [Inject]
    private HorseManager _horseManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Sibling]
    private TackLesson _lesson = null!;

    [Authored]
    [Required]
    private RTRawImageRenderer _rtRenderer = null!;

    [Authored]
    [Required]
    private DragAccessoryHelper _dragAccessoryHelper = null!;

    [Authored]
    [Required]
    private CustomizationHorseRotator _horseRotator = null!;

    [Authored]
    [Required]
    private Label _horseName = null!;

    [Authored]
    [Required]
    private Image _horseSkillIcon = null!;

    [Authored]
    [Required]
    private ItemCategoryAsset _categories = null!;

    [Authored]
    [Required]
    private Transform _categoryContent = null!;

    [Authored]
    [Required]
    private Template _templateCategory = null!;

    [Authored]
    [Required]
    private Transform _itemsContent = null!;

    [Authored]
    [Required]
    private Template _templateItemsItem = null!;

    [Authored]
    [Required]
    private Template _templateEmptyItem = null!;

    [Authored]
    private int _minimumBoxesCount = 9;

    [Authored]
    [Required]
    private Transform _draggableUIParent = null!;

    [Authored]
    [Required]
    private SceneObject _clearButton = null!;

    [Authored]
    [Required]
    [Opens<CustomizedAnimalCollectionWindow>]
    private WindowHandle _customizedHorsesWindowHandle = null!;

    [Authored]
    [Required]
    [Opens<ConfirmationWindow>]
    private WindowHandle _confirmationWindowHandle = null!;

    [Authored]
    [Required]
    private LocalizationKey _localizationConfirmationTitle = null!;

    [Authored]
    [Required]
    private LocalizationKey _localizationConfirmationBody = null!;

    /// <summary>
    /// Set by ShowHorse along with the preview's customization below; neither is there when the
    /// player has no active horse.
    /// </summary>
    private HorseEntry _activeHorse = null!;
    private HorseCustomization _horseCustomizationUI = null!;
    /// <summary>
    /// The place highlighted during the current drag, or null when the pointer is over none.
    /// </summary>
    private Tag? _previousGhostCategory;

    private User User => _userManager.LocalUser;

    private HorseCustomizationController Tack => User.HorseCustomization;

    /// <summary>
    /// Null while no active horse stands in the level; the outfit can still be changed then, in the
    /// saved data and on the preview.
    /// </summary>
    private HorseCustomization? HorseInWorld => _gameLevel.ActiveHorse.OrNone()?.HorseCustomization;

    public void ClearAll()
    {
        var question = _uiManager.OpenWindow<ConfirmationWindow>(
            _confirmationWindowHandle, window => window.Setup(_localizationConfirmationTitle.Text, _localizationConfirmationBody.Text));
        question.CanCloseWithBackButton = true;
        // Nothing is cleared until the question closes with a confirmation; going back leaves the
        // outfit alone.
        question.OnWindowClosed += _ =>
        {
            if (question.Confirmed)
            {
                Tack.ClearAllCustomizations(_activeHorse, _horseCustomizationUI, HorseInWorld);
                Refresh();
            }
        };
    }

    protected override void OnStart()
    {
        // The order counts: ShowHorse sets the horse and the preview that the other steps read,
        // and Refresh needs the tiles and cells to exist. The lesson comes last, as it is given
        // the finished cells.
        if (User.Horses.Active is { } horse)
        {
            ShowHorse(horse);
            AddPlaces();
            AddAllItems();
            Refresh();
            _lesson.Begin(_cells, _categories.Order, WornAt, Tack.HasCustomizations(horse));
        }

        // Fills the list up with empty boxes. With a minimum of 9, four accessories bring five
        // boxes, twelve bring none, and a player without an active horse sees nine.
        for (var count = _cells.Count; count < _minimumBoxesCount; count++)
        {
            _templateEmptyItem.Instantiate(_itemsContent);
        }
    }

    private void ShowHorse(HorseEntry horse)
    {
        // The assignment inside the call sets _activeHorse, on which WornAt and the drag handlers
        // rely later.
        var data = _horseManager.GenerateHorseDataInstance(_activeHorse = horse);
        var side = _horseRotator.GetRotationByEnum(CustomizationHorseRotator.SideOfHorseToShow.Right);
        var display = _horseFactoryManager.CreateDisplayHorse(data, Vector3.Zero, side, null);
        _horseCustomizationUI = display.Require<HorseCustomization>();
        _rtRenderer.SceneObject.ActiveSelf = true;
        _rtRenderer.SetDisplayObject(display);
        _horseRotator.DisplayTransform = display.Transform;
        _dragAccessoryHelper.Setup(_horseCustomizationUI, WornAt, OnStartDragAsset, OnAssetDraggedFromHorse, OnDragAsset);
        _horseName.Text = horse.Name;
        (_horseSkillIcon.Sprite, _horseSkillIcon.Enabled) = (data.Skill.Icon, data.Skill.Icon is not null);
    }

    private void AddPlaces()
    {
        // Goes by the authored order and skips places that this horse's model does not have.
        foreach (var category in _categories.Order.Where(_horseCustomizationUI.GetAvailableSlotPositions().ContainsKey))
        {
            var tile = _categoryViewByTag[category] = _templateCategory.Instantiate(_categoryContent).Require<HorseCustomizationAccessoryPreview>();
            tile.SceneObject.Name = category.Name;
            tile.Setup(_categories.GetByTag(category));
            tile.Require<Button>().Clicked.Add(_ => TakeOff(category));
        }
    }

    private void AddAllItems()
    {
        // Keeps the items that fit at least one of the listed places. The test does not look at
        // this horse's own places, so an item may be listed that finds no place on it.
        var accessories = User.Items.UniqueItems
            .Where(item => item.GetComponent<AssetDBHorseCustomizationComponent>() is { } fit && _categories.Order.Any(fit.HasTag))
            .OrderBy(item => item.HumanName, StringComparer.CurrentCulture);
        foreach (var item in accessories)
        {
            var cell = _templateItemsItem.Instantiate(_itemsContent).Require<TackCell>();
            cell.Setup(item, _draggableUIParent, OnStartDragAssetFromMenu, OnDragAsset, OnAssetDraggedFromMenu);
            cell.Require<Button>().Clicked.Add(_ => ItemTapped(item));
            _cells.Add(cell);
        }
    }

    /// <summary>
    /// Has to run after every change to the outfit, since the cells and tiles do not follow the
    /// data by themselves.
    /// </summary>
    private void Refresh()
    {
        _cells.ForEach(cell => cell.Show(GetItemsAvailable(cell.Item), User.Items.NumberOfItem(cell.Item), Tack.IsAssetUsedByHorse(cell.Item, _activeHorse)));
        foreach (var (category, tile) in _categoryViewByTag)
        {
            tile.Show(WornAt(category));
        }

        _clearButton.ActiveSelf = Tack.GetItemsOnHorse(_activeHorse).Count > 0;
    }

    private AssetDBEntryAsset? WornAt(Tag category) => Tack.GetAssetOnBodyPart(category, _activeHorse);

    /// <summary>
    /// Counts the pieces not in use: with 3 owned and 2 worn, 1 is left. The lower bound turns a
    /// negative result into 0.
    /// </summary>
    private int GetItemsAvailable(AssetDBEntryAsset item) => Math.Max(0, User.Items.NumberOfItem(item) - Tack.NumItemsUsed(item));

    private void ItemTapped(AssetDBEntryAsset item)
    {
        // With a piece free, or with no other horse wearing the item, a tap just turns the preview
        // to where the item belongs. If the only piece is on another horse, the list of wearers
        // opens, so that the player can take it back.
        if (GetItemsAvailable(item) > 0 || Tack.GetHorsesWithItem(item, _activeHorse).Count == 0)
        {
            _horseRotator.SetRotationByCustomizationAsset(item, smoothing: true);
            return;
        }

        var wearers = _uiManager.OpenWindow<CustomizedAnimalCollectionWindow>(_customizedHorsesWindowHandle, window => window.Setup(item));
        wearers.OnWindowClosed += _ =>
        {
            // The saved data changed in the other window, so the free count here is out of date
            // until Refresh.
            if (wearers.FoundAsset)
            {
                Refresh();
            }
        };
    }

    private void OnStartDragAssetFromMenu(AssetDBEntryAsset item)
    {
        _horseRotator.SetRotationByCustomizationAsset(item, smoothing: true);
        OnStartDragAsset(item);
    }

    private void OnStartDragAsset(AssetDBEntryAsset item)
    {
        _lesson.Hint?.OnStartDragAsset();
        _horseCustomizationUI.ShowAssetGhosts(item);
    }

    private void OnDragAsset(AssetDBEntryAsset item, Vector3 point)
    {
        var category = PlaceFor(item, point.AsVector2());
        // Runs on each move of the drag, but touches the ghosts only when the nearest place
        // changes. Leaving the preview gives null, which removes the highlight from the last
        // place.
        if (category != _previousGhostCategory)
        {
            _horseCustomizationUI.UpdateAssetGhost(_previousGhostCategory, highlight: false);
            _horseCustomizationUI.UpdateAssetGhost(_previousGhostCategory = category, highlight: true);
        }
    }

    private void OnAssetDraggedFromMenu(AssetDBEntryAsset item, Vector2 point)
    {
        _lesson.Hint?.AssetDraggedFromMenu(point);
        Drop(item, point, from: null);
    }

    private void OnAssetDraggedFromHorse(AssetDBEntryAsset item, Vector2 point, Tag category)
    {
        _lesson.Hint?.AssetDraggedFromHorse(point);
        // The hint is read again after the call above, so a lesson that ended with this drag no
        // longer holds the drop back.
        if (_lesson.Hint is null)
        {
            Drop(item, point, category);
        }
        else
        {
            // During the lesson an accessory that was not dragged off stays on, where the hint points at it.
            HideGhosts();
        }
    }

    /// <summary>
    /// Outside the preview there is no place at all; inside it the nearest fitting one counts,
    /// however far away it is.
    /// </summary>
    private Tag? PlaceFor(AssetDBEntryAsset item, Vector2 point) =>
        _dragAccessoryHelper.TouchPositionOnHorse(new Vector3(point, 0)) ? _dragAccessoryHelper.GetClosesAvailableCategory(item, point) : null;

    /// <summary>
    /// A pull off the horse first empties the place it came from. Released outside the preview, the
    /// item simply stays off. Released over its old place, it is put on again, because that place
    /// is empty by the time wasWorn is read. An item from the list that is dropped on a place with
    /// another accessory replaces it.
    /// </summary>
    private void Drop(AssetDBEntryAsset item, Vector2 point, Tag? from)
    {
        HideGhosts();
        if (from is not null)
        {
            TakeOff(from);
        }

        if (PlaceFor(item, point) is not { } category)
        {
            return;
        }

        // Dropping what is worn there already takes it off.
        var wasWorn = WornAt(category) == item;
        // Comes after wasWorn is read, as the place is empty from here on.
        TakeOff(category);
        if (!wasWorn)
        {
            PutOn(item, category);
        }
    }

    private void HideGhosts()
    {
        _horseCustomizationUI.HideAssetGhosts();
        // Without this, a new drag that begins over the same place would see no change in
        // OnDragAsset and leave its ghost without a highlight.
        _previousGhostCategory = null;
    }

    private void TakeOff(Tag category)
    {
        Tack.ClearCustomization(category, _activeHorse, _horseCustomizationUI, HorseInWorld);
        Refresh();
    }

    private void PutOn(AssetDBEntryAsset item, Tag category)
    {
        // The preview is changed as well as the horse in the world, which may be absent; both
        // arguments for it are null then.
        Tack.SetCustomization(item, category, _activeHorse, HorseInWorld?.SceneObject, _horseCustomizationUI, HorseInWorld);
        Refresh();
        AnalyticsHelper.Event(
            Events.HorseAction.ApplyCustomization,
            (Keys.Id, _activeHorse.HorseModel.BreedId),
            (Keys.Id2, item.Id),
            (Keys.Type, item.Category!.Name),
            (Keys.Rarity, item.Rarity.ToString()));
    }
}
