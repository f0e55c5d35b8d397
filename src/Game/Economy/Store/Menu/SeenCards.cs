namespace Bramblemane.Game;

/// <summary>Marks the products of a list as seen once their cards have been in view and the list goes.</summary>
[OnRectangle]
public sealed class SeenCards : Component
{
    private readonly ViewPortIndicatorClearer _clearer = new();

    [Authored]
    [Required]
    private ScrollView _scrollRect = null!;

    /// <summary>How far a card may stick out of view.</summary>
    [Authored]
    private float _tolerance = 10;

    [Inject]
    private UserManager _userManager = null!;

    private long _lastAdded;

    public void Add(IAPItem item, Component card)
    {
        _clearer.AddItemIdItemPair(item.Id, card);
        _lastAdded = Clock.Step;
    }

    /// <summary>Call it before the list is filled anew.</summary>
    public void Restart()
    {
        _clearer.ClearSavedIds();
        _clearer.EmptyRectItemIdDictionary();
    }

    protected override void OnEnable()
    {
        _clearer.Setup(_scrollRect, _userManager.LocalUser.IAPLocal.AddSeenId, _tolerance);
    }

    /// <summary>New cards have their places one step later.</summary>
    protected override void OnStep()
    {
        if (Clock.Step == _lastAdded + 2)
        {
            _clearer.TrySaveItemsInView();
        }
    }

    protected override void OnDisable() => _clearer.Destroy();
}
