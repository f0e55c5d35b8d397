/*
 * Runs the decorate menu between the player's choices and the scene's Decorator. OnWake must come
 * before Initialize, because building the category toggles asks the Decorator, through ShowAsset,
 * which entries fit. A toggle switched on fills the context menu and opens the list; one switched
 * off closes it a frame later. Items picked in the context menu go on to the Decorator, and its
 * events come back to close the list or refresh counts. Both Close and OnClose lead to
 * EndDecorating, which announces the end of the mode.
 */
namespace Bramblemane.Game;

/// <summary>
/// The window of decorate mode: a pane that slides in with a bar of categories, and further with the list of one. Closing it
/// ends the mode.
/// </summary>
public sealed class DecoratorMenuWindow : Window
{
    private readonly List<DecoratorCategoryToggle> _mainCategoryToggles = [];
    private Decorator _decorator = null!;
    /// <summary>
    /// Null while the list is closed. It also tells whether a newly chosen category has to slide
    /// the pane open.
    /// </summary>
    private DecoratorCategoryToggle? _selectedCategory;
    private Tween? _slide;
    /// <summary>
    /// Checked by Close and OnClose, so the mode ends once whichever comes first.
    /// </summary>
    private bool _hasEndedDecorating;

    [Authored]
    [Required]
    private DecoratorAssetMap _decoratorAssetMap = null!;

    [Authored]
    [Required]
    private ToggleGroup _categoriesToggleGroup = null!;

    [Authored]
    [Required]
    private Template _categoryToggleTemplate = null!;

    [Authored]
    [Required]
    private RectTransform _slidingPane = null!;

    [Authored]
    [Required]
    private DecoratorContextMenu _contextMenu = null!;

    [Authored]
    [Required]
    private Label _categoryTitle = null!;

    /// <summary>The pane's x with the list in view, with the bar alone, and with nothing.</summary>
    [Authored]
    private float _slidingPaneOpenPosition;

    [Authored]
    private float _slidingPaneMainCategoriesPosition;

    [Authored]
    private float _slidingPaneClosePosition;

    [Authored]
    private float _openAnimationLength = 0.3f;

    [Authored]
    private float _closeAnimationLength = 0.15f;

    /// <summary>The category whose items replace the house instead of being placed.</summary>
    [Authored]
    [Required]
    private Tag _singleObjectTag = null!;

    public override void Initialize()
    {
        CanCloseWithBackButtonAction = GoBack;
        // Moved out of view at once, so that the slide below starts from the closed position.
        _slidingPane.AnchoredPosition = _slidingPane.AnchoredPosition with { X = _slidingPaneClosePosition };
        foreach (var entry in _decoratorAssetMap.DecoratorAssets.Where(ShowAsset))
        {
            var toggle = _categoryToggleTemplate.Instantiate(_categoriesToggleGroup.Transform).Require<DecoratorCategoryToggle>();
            toggle.Init(entry, _categoriesToggleGroup, enabled: true);
            toggle.OnToggled += OnCategoryToggled;
            _mainCategoryToggles.Add(toggle);
        }

        AnimateSlidingPane(_slidingPaneMainCategoriesPosition, _openAnimationLength);
    }

    public override void Close()
    {
        // A second call during the closing slide does nothing; base.Close waits for that slide to
        // complete.
        if (!_hasEndedDecorating)
        {
            EndDecorating();
            AnimateSlidingPane(_slidingPaneClosePosition, _closeAnimationLength, base.Close);
        }
    }

    /// <summary>
    /// An entry that needs a house is left out where there is none, even if it is marked for the
    /// exterior.
    /// </summary>
    public bool ShowAsset(DecoratorAssetEntry entry) => (!entry.NeedsHouse || _decorator.HasHouse) && (_decorator.IsInterior ? entry.Interior : entry.Exterior);

    protected override void OnWake()
    {
        _decorator = SceneLoader.FindAll<Decorator>().FirstOrDefault() ?? throw new InvalidOperationException("There is nothing to decorate here.");
        _decorator.OnStartPlacingObjectFromHUD += OnStartPlacingObjectFromHUD;
        _contextMenu.Decorator = _decorator;
        _contextMenu.OnItemSelected += OnItemSelected;
        _contextMenu.OnItemDeselected += OnItemDeselected;
        _contextMenu.SceneObject.ActiveSelf = false;
        this.Listen<Homestead.Decorated>(OnDecorated);
    }

    /// <summary>
    /// The field is still null if OnWake threw before finding a Decorator.
    /// </summary>
    protected override void OnDestroy() => _decorator?.OnStartPlacingObjectFromHUD -= OnStartPlacingObjectFromHUD;

    /// <summary>Also when all windows are swept away: without its menu nobody could leave the mode.</summary>
    protected override IEnumerator<Wait?> OnClose()
    {
        if (!_hasEndedDecorating && _decorator.IsAlive())
        {
            EndDecorating();
        }

        yield break;
    }

    /// <summary>One thing at a time: what is in the hand, the list, and the mode itself.</summary>
    private void GoBack()
    {
        if (_decorator.SelectedObject is not null)
        {
            _decorator.CancelObjectPlacement(_decorator.IsPlacingFromUI);
        }
        else if (_selectedCategory is not null)
        {
            // The selection is not cleared here: CoCloseUnlessAnotherOpens does that once the
            // toggle has reported being off.
            _selectedCategory.ToggleOff();
        }
        else
        {
            Close();
        }
    }

    private void EndDecorating()
    {
        // Set first, so that nothing set off by the steps below can end the mode again.
        _hasEndedDecorating = true;

        // It stands before the player and the horses are back, who then find room beside it.
        _decorator.LeaveObject();
        _mainCategoryToggles.ForEach(toggle => toggle.OnToggled -= OnCategoryToggled);
        _contextMenu.ClearItems();
        // A waiting CoCloseUnlessAnotherOpens would otherwise replace the closing slide with one
        // back to the category bar.
        StopRoutines();
        EventManager<Homestead.ToggleDecorate>.Invoke(new(IsDecorating: false));
    }

    private void AnimateSlidingPane(float x, float duration, Action? then = null)
    {
        // Two slides at once would both write the pane's position.
        _slide?.Stop();
        _slide = Tweens.Move(this, () => _slidingPane.AnchoredPosition, to => _slidingPane.AnchoredPosition = to, _slidingPane.AnchoredPosition with { X = x }, duration)
            .Eased(Ease.OutCubic)
            .OnComplete(() => then?.Invoke());
    }

    private void OnCategoryToggled(DecoratorCategoryToggle toggle, bool isOn)
    {
        if (!isOn)
        {
            // Switching from A to B reports A off and B on, in either order. After a frame
            // _selectedCategory is B, not A, so A's routine leaves the list open. With no B it is
            // still A, and the list closes.
            StartRoutine(CoCloseUnlessAnotherOpens(toggle));
            return;
        }

        // Between two categories the pane is already open and only its content changes.
        if (_selectedCategory is null)
        {
            AnimateSlidingPane(_slidingPaneOpenPosition, _openAnimationLength);
        }

        _selectedCategory = toggle;
        _categoryTitle.Text = toggle.AssetEntry.Title.Text;
        _contextMenu.SceneObject.ActiveSelf = true;
        _contextMenu.ClearItems();
        _contextMenu.CategoryToShow = toggle.CategoryTag;
        _contextMenu.IsSingleObjectCategory = toggle.CategoryTag == _singleObjectTag;
        _contextMenu.FillItems(_decorator.IsInterior);
        _decorator.SetCameraByCategory(toggle.CategoryTag);
    }

    private IEnumerator<Wait?> CoCloseUnlessAnotherOpens(DecoratorCategoryToggle toggle)
    {
        yield return null;
        if (_selectedCategory == toggle)
        {
            // The menu object stays active until the pane has slid back; its items are cleared at
            // once.
            AnimateSlidingPane(_slidingPaneMainCategoriesPosition, _closeAnimationLength, () => _contextMenu.SceneObject.ActiveSelf = false);
            _selectedCategory = null;
            _contextMenu.ClearItems();
            _decorator.ResetCamera();
        }
    }

    private void OnItemSelected(AssetDBEntryAsset item)
    {
        // A house is swapped as soon as it is picked, while other items go to the Decorator to be
        // placed.
        if (item.Category == _singleObjectTag)
        {
            _decorator.ReplaceHouse(item);
        }
        else
        {
            _decorator.OnMenuObjectSelected(item);
        }
    }

    private void OnItemDeselected(AssetDBEntryAsset item)
    {
        // Picking a house left nothing waiting to be placed, so there is nothing to take back.
        if (item.Category != _singleObjectTag)
        {
            _decorator.OnMenuObjectDeselected();
        }
    }

    private void OnStartPlacingObjectFromHUD(PlaceableGridObject made) => _selectedCategory?.ToggleOff();

    private void OnDecorated(Homestead.Decorated decorated)
    {
        // Lifting an object closes the list, but the item's count and status are refreshed after
        // every action.
        if (decorated.DecorationAction == Homestead.Decorated.Action.Lifted)
        {
            _selectedCategory?.ToggleOff();
        }

        _contextMenu.UpdateItemCountAndStatus(decorated.Item!);
    }
}
