/*
 * Carries a copy of the icon from the start of a drag to its end and reports to the callbacks
 * given to Setup. _clone doubles as the sign that a drag is running: OnBeginDrag makes it, OnDrag
 * and OnEndDrag do nothing without it, and DropClone clears it. UIDraggableItemSwipeHandler also
 * calls OnBeginDrag itself, for a drag that began before the touch was decided.
 */
namespace Bramblemane.Game;

/// <summary>Lets the first finger, or the mouse, pull a copy of an item's icon out of its cell.</summary>
[OnRectangle]
public sealed class UIDraggableItem : Component, IBeginDrag, IDrag, IEndDrag
{
    private const int IconSize = 128;

    [Inject]
    private ObjectScreenshotterManager _objectScreenshotterManager = null!;

    private AssetDBEntryAsset? _asset;
    private Transform? _transformParent;
    private RectTransform? _clone;
    private Action<AssetDBEntryAsset>? _onDown;
    private Action<AssetDBEntryAsset, Vector3>? _onDrag;
    private Action<AssetDBEntryAsset, Vector2>? _onUp;

    /// <summary>The copy lives under <paramref name="transformParent"/>; positions are on the screen.</summary>
    public void Setup(
        AssetDBEntryAsset item,
        Transform transformParent,
        Action<AssetDBEntryAsset, Vector2>? onUp = null,
        Action<AssetDBEntryAsset>? onDown = null,
        Action<AssetDBEntryAsset, Vector3>? onDrag = null) =>
        (_asset, _transformParent, _onUp, _onDown, _onDrag) = (item, transformParent, onUp, onDown, onDrag);

    public void OnBeginDrag(PointerEvent pointer)
    {
        // Ids above 0 are further fingers. A second start is ignored while a copy exists, or the
        // first copy would be left behind.
        if (pointer.PointerId > 0 || _asset is null || _clone is not null)
        {
            return;
        }

        _clone = RectTransform.Create(_asset.HumanName, _transformParent);
        _clone.Size = new Vector2(IconSize);
        _clone.Position = new Vector3(pointer.Position, 0);
        var image = _clone.SceneObject.Add<Image>();
        image.Sprite = _objectScreenshotterManager.GetSpriteWithSize(_asset, IconSize, IconSize);
        // The copy stays under the pointer and must not catch it in place of what lies beneath.
        image.IsTarget = false;
        _onDown?.Invoke(_asset);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (pointer.PointerId <= 0 && _clone is not null)
        {
            _clone.Position = new Vector3(pointer.Position, 0);
            _onDrag?.Invoke(_asset!, new Vector3(pointer.Position, 0));
        }
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (pointer.PointerId <= 0 && _clone is not null)
        {
            // The copy still exists while the callback runs; if that disables the component, the
            // DropClone below finds nothing left to do.
            _onUp?.Invoke(_asset!, pointer.Position);
            DropClone();
        }
    }

    /// <summary>
    /// A drag cut short this way ends without a call to _onUp.
    /// </summary>
    protected override void OnDisable() => DropClone();

    private void DropClone()
    {
        _clone?.SceneObject.OrNone()?.Destroy();
        _clone = null;
    }
}
