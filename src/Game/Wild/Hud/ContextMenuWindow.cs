namespace Bramblemane.Game;

/// <summary>The treats that the player carries. Its opener reads <see cref="SelectedItem"/> when it closes.</summary>
public sealed class ContextMenuWindow : Window
{
    private const float SecondsOfDoubleClick = 0.5f;

    private Horse? _horseAcceptedTreats;
    private double _timeToClose;

    [Inject]
    private SceneManager _sceneManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Authored]
    [Required]
    private Transform _itemsContainer = null!;

    [Authored]
    [Required]
    private Template _templateItem = null!;

    /// <summary>Says what to do when there is no treat to list.</summary>
    [Authored]
    [Required]
    private SceneObject _emptyNotice = null!;

    /// <summary>Marks the first row for tutorials.</summary>
    [Authored]
    private FindMeAsset? _firstItemIdentifier;

    /// <summary>In this area the player must choose.</summary>
    [Authored]
    private SceneAsset? _entryScene;

    /// <summary>A listed treat has all of them.</summary>
    [Authored]
    public Tag[] TagsToShow { private get; set; } = [];

    /// <summary>None when the player chose nothing.</summary>
    public AssetDBEntryAsset? SelectedItem { get; private set; }

    /// <summary>Lists only what this horse takes.</summary>
    public void FillWithAcceptedItems(Horse horse) => _horseAcceptedTreats = horse;

    public override void Initialize()
    {
        CanCloseWithBackButtonAction = OnTapOutside;
        _timeToClose = Clock.UnscaledTime + SecondsOfDoubleClick;
        FillItems();
    }

    /// <summary>The second half of the double click that opened it does not count.</summary>
    public void OnTapOutside()
    {
        var mustChoose = _entryScene is not null && _sceneManager.IsActive(_entryScene) && _itemsContainer.Children.Count > 0;
        if (!mustChoose && Clock.UnscaledTime >= _timeToClose)
        {
            Close();
        }
    }

    public void SelectAndClose(AssetDBEntryAsset item)
    {
        SelectedItem = item;
        Close();
    }

    private void FillItems()
    {
        var treats = _userManager.LocalUser.Items.UniqueItems
            .Where(item => item.HasTags(TagsToShow) && item.GetComponent<AssetDBTreatComponent>() is not null)
            .Where(item => _horseAcceptedTreats?.HasAcceptedBait(item) != false)
            .OrderBy(item => item.HumanName, StringComparer.CurrentCulture);
        foreach (var treat in treats)
        {
            var row = _templateItem.Instantiate(_itemsContainer);
            row.Name = treat.Id;
            row.Require<ContextMenuItem>().Setup(treat, showOnlyLikedTreats: _horseAcceptedTreats is not null);
        }

        _emptyNotice.ActiveSelf = _itemsContainer.Children.Count == 0;
        if (_firstItemIdentifier is not null && _itemsContainer.Children is [var first, ..])
        {
            first.SceneObject.Add(new FindMeBehaviour { Identifier = _firstItemIdentifier });
        }
    }
}
