namespace Bramblemane.Game;

/// <summary>A list of the player's animals of one kind. It remembers its order, and a tap on its tab while it is shown takes the next one.</summary>
[OnRectangle]
public abstract class CollectionGameMenuBase : Component
{
    /// <summary>A full herd made at once would make its step a long one.</summary>
    private const int CardsPerStep = 2;

    private static CollectionGameMenuBase? _currentSelectedCollection;

    private readonly Queue<Action> _unlisted = [];
    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private BefriendingManager _befriendingManager = null!;

    [Authored]
    [Required]
    private Transform _collectionListParent = null!;

    [Authored]
    [Required]
    private StorageParameterInt _sortingStorageParameter = null!;

    [Authored]
    [Required]
    [Opens<CollectionInfoWindowBase>]
    private WindowHandle _collectionWindowHandle = null!;

    [Authored]
    [Required]
    private Template _collectionCardTemplate = null!;

    [Authored]
    private int _selectionIndex;

    /// <summary>Names the tab that a page starts with; a list that is alone in its window has none.</summary>
    [Authored]
    private StorageParameterInt? _selectionIndexParameter;

    [Authored]
    private UIToggleButton? _tab;

    /// <summary>Names the order while this list is the one shown.</summary>
    [Authored]
    [Required]
    private Button _orderButton = null!;

    [Authored]
    [Required]
    private LocalizationKey[] _orderNames = [];

    private long _startStep;

    protected abstract int CurrentSortingCount { get; }

    protected User User => _userManager.LocalUser;

    protected StorageParametersManager Storage => _storageParametersManager;

    protected BefriendingManager Befriending => _befriendingManager;

    private int Sorting => Storage.GetValueOrDefault(_sortingStorageParameter);

    public void Select()
    {
        if (_currentSelectedCollection == this)
        {
            CycleSorting();
            return;
        }

        _currentSelectedCollection.OrNone()?.ShowAsSelected(false);
        _currentSelectedCollection = this;
        ShowAsSelected(true);
        if (_selectionIndexParameter is not null)
        {
            Storage.SetValue(_selectionIndexParameter, _selectionIndex);
        }

        ShowFromTop(Sorting);
    }

    public void CycleSorting() => ShowFromTop((Sorting + 1) % CurrentSortingCount);

    /// <summary>Windows call it as they close, which may be after the menu has.</summary>
    public void ReloadCollection()
    {
        if (!IsActiveAndEnabled)
        {
            return;
        }

        // All at once, so that the list keeps its length and stays where it was scrolled to.
        SetupCollection(Sorting);
        MakeCards(_unlisted.Count);
    }

    public void SetupCollection(int sorting)
    {
        Storage.SetValue(_sortingStorageParameter, sorting);
        _orderButton.SceneObject.RequireInChildren<Label>().Text = _orderNames[Math.Clamp(sorting, 0, _orderNames.Length - 1)].Text;
        ClearCollections();
        Fill(sorting);
    }

    public void ClearCollections()
    {
        _unlisted.Clear();
        _collectionListParent.DestroyCells();
    }

    protected abstract void Fill(int sorting);

    // Not when enabled: a window that covers the menu switches it off and on again, and that is no tap.
    protected override void OnStart()
    {
        _startStep = Clock.Step;
        if (_selectionIndexParameter is not null && Storage.GetValueOrDefault(_selectionIndexParameter) == _selectionIndex)
        {
            Select();
        }
    }

    protected override void OnStep()
    {
        // The step in which the window opens has enough to do.
        if (Clock.Step > _startStep)
        {
            MakeCards(CardsPerStep);
        }
    }

    protected override void OnDestroy()
    {
        if (_currentSelectedCollection == this)
        {
            _currentSelectedCollection = null;
        }
    }

    protected void AddCard<T>(Action<T> setup)
        where T : CollectionCardBase => _unlisted.Enqueue(() => setup(_collectionCardTemplate.Instantiate(_collectionListParent).Require<T>()));

    /// <summary>Follows the animals' cards with the places that are free, and with the offer of one more.</summary>
    protected void AddPlaces(int animals, int places, int mostPlaces)
    {
        for (var place = animals; place < places; place++)
        {
            AddCard<CollectionCardBase>(card => card.SetupEmpty());
        }

        if (places < mostPlaces)
        {
            AddCard<CollectionCardBase>(card => card.SetupBuy(ReloadCollection));
        }
    }

    protected T OpenInfo<T>(Action<T> setup)
        where T : CollectionInfoWindowBase => _uiManager.OpenWindow(_collectionWindowHandle, setup);

    private void MakeCards(int most)
    {
        for (var count = 0; count < most && _unlisted.TryDequeue(out var make); count++)
        {
            make();
        }
    }

    private void ShowFromTop(int sorting)
    {
        _collectionListParent.SceneObject.RequireInParents<ScrollView>().Reset(_collectionListParent);
        SetupCollection(sorting);
    }

    private void ShowAsSelected(bool isSelected)
    {
        _unlisted.Clear();
        _tab?.IsOn = isSelected;
        _orderButton.SceneObject.ActiveSelf = isSelected;
    }
}
