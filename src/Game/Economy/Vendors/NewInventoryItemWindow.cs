namespace Bramblemane.Game;

/// <summary>Drops items into the bag, one after the other, and closes after the last.</summary>
public sealed class NewInventoryItemWindow : Window
{
    [Required]
    [Authored]
    private UIAnimator _uiAnimator = null!;

    [Required]
    [Authored]
    private UIItemController _itemView = null!;

    [Required]
    [Authored]
    private Label _textComponent = null!;

    private Queue<AssetDBEntryAsset> _addedItemsQueue = [];

    public void Setup(string text, Queue<AssetDBEntryAsset> items, float speed)
    {
        _textComponent.Text = text;
        _addedItemsQueue = items;
        _uiAnimator.Animator?.Speed = speed;
    }

    public override void Initialize() => TryAnimateNextItem();

    public void TryAnimateNextItem()
    {
        if (!_addedItemsQueue.TryDequeue(out var item))
        {
            Close();
            return;
        }

        _itemView.Setup(item);

        // An animator cannot be rewound from within its own step.
        _uiAnimator.ResetAndPlay(() => this.WaitOneFrameThen(TryAnimateNextItem));
    }
}
