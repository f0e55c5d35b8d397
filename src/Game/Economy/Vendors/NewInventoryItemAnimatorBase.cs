namespace Bramblemane.Game;

/// <summary>Gathers items while a screen is open, and afterwards shows them going into the bag one by one.</summary>
public abstract class NewInventoryItemAnimatorBase : Component
{
    [Inject]
    private UIManager _uiManager = null!;

    private readonly Queue<AssetDBEntryAsset> _addedItemsToInventoryQueue = [];

    [Required]
    [Authored]
    [Opens<NewInventoryItemWindow>]
    private WindowHandle _animationHandler = null!;

    [Authored]
    private float _maximumTotalAnimationTime = 1;

    [Authored]
    private float _maximumAnimationTimePerItem = 1;

    public void AddNewItem(AssetDBEntryAsset item) => _addedItemsToInventoryQueue.Enqueue(item);

    /// <summary>The more items there are, the faster each one goes.</summary>
    public void TryPlayHighlightAnimations(string textToShow)
    {
        if (_addedItemsToInventoryQueue.Count == 0)
        {
            return;
        }

        var following = _addedItemsToInventoryQueue.Count - 1;
        var speed = MathF.Max(following / _maximumTotalAnimationTime, 1 / _maximumAnimationTimePerItem);
        _uiManager.OpenWindow<NewInventoryItemWindow>(_animationHandler, window => window.Setup(textToShow, _addedItemsToInventoryQueue, speed));
    }

    protected abstract void SubscribeFunctionsToEvents();

    protected override void OnStart() => SubscribeFunctionsToEvents();
}
