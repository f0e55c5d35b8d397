/*
 * Binds one list cell to an accessory and keeps its look and its dragging in step with the free
 * copies. Setup comes first and hands the item and the drag callbacks to the sibling components.
 * Show may then run again whenever the counts change, as it sets both the free and the grey state
 * in full. TackLesson reads IsFree and Item to choose the cell it demonstrates.
 */
namespace Bramblemane.Game;

/// <summary>An accessory in the list, with how many of its copies are free. One without a free copy is grey and cannot be dragged.</summary>
[OnRectangle]
public sealed class TackCell : Component
{
    [Sibling]
    private UIItemController _controller = null!;

    [Sibling]
    private UIDraggableItem _draggable = null!;

    [Sibling]
    private UIDraggableItemSwipeHandler _swipeHandler = null!;

    [Sibling]
    private UISelectableItem _selectable = null!;

    [Sibling]
    private Image _backing = null!;

    [Authored]
    [Required]
    private Label _countText = null!;

    [Authored]
    [Required]
    private ImageMaterial _grayscaleMaterial = null!;

    [Authored]
    private float _holdTimeToDrag = 0.1f;

    [Authored]
    private float _swipeMinimumYDelta = 15;

    /// <summary>
    /// Read it only after Setup, because the "!" merely silences the compiler about a controller
    /// without an item.
    /// </summary>
    public AssetDBEntryAsset Item => _controller.Item!;

    /// <summary>The player has a copy that no horse wears.</summary>
    public bool IsFree { get; private set; }

    public void Setup(
        AssetDBEntryAsset item,
        Transform dragParent,
        Action<AssetDBEntryAsset> onStartDrag,
        Action<AssetDBEntryAsset, Vector3> onDrag,
        Action<AssetDBEntryAsset, Vector2> onDrop)
    {
        _controller.Setup(item);
        _draggable.Setup(item, dragParent, onDrop, onStartDrag, onDrag);
        // The cell must already sit below a ScrollView, which is looked up among its parents here.
        _swipeHandler.Setup(SceneObject.RequireInParents<ScrollView>(), _draggable, _holdTimeToDrag, _swipeMinimumYDelta);
    }

    public void Show(int available, int owned, bool isWorn)
    {
        IsFree = available > 0;
        _countText.Text = $"{available}/{owned}";
        _draggable.Enabled = _swipeHandler.Enabled = IsFree;
        // Independent of IsFree: with 0 of 1 free and isWorn true, the cell is selected, grey and
        // reads "0/1".
        _selectable.SetSelected(isWorn, animate: false);
        _backing.Material = IsFree ? null : _grayscaleMaterial;
        if (IsFree)
        {
            _controller.ResetMaterial();
        }
        else
        {
            _controller.UpdateMaterial(_grayscaleMaterial);
        }
    }
}
