namespace Bramblemane.Game;

/// <summary>Tells which place on the previewed horse a pointer is near, and lets the player pull off what is worn there.</summary>
[OnRectangle]
public sealed class DragAccessoryHelper : Component, IPointerDown, IDrag, IPointerUp
{
    [Sibling]
    private RTRawImageRenderer _preview = null!;

    [Sibling]
    private PlayerFrameRotator _rotator = null!;

    /// <summary>Carries the icon of what is pulled off.</summary>
    [Authored]
    [Required]
    private UIDraggableItem _draggableItem = null!;

    [Authored]
    [Required]
    private Transform _draggableUIParent = null!;

    /// <summary>A press farther than this from every place turns the horse.</summary>
    [Authored]
    private int _filterRadius = 60;

    private HorseCustomization? _horseCustomization;
    private Func<Tag, AssetDBEntryAsset?> _wornAt = _ => null;
    private Action<AssetDBEntryAsset>? _onStartDrag;
    private Action<AssetDBEntryAsset, Vector2, Tag>? _onEndDrag;
    private Action<AssetDBEntryAsset, Vector3>? _onDrag;
    private bool _isPulling;

    private RectTransform Rectangle => (RectTransform)Transform;

    public void Setup(
        HorseCustomization horse,
        Func<Tag, AssetDBEntryAsset?> wornAt,
        Action<AssetDBEntryAsset> onStartDrag,
        Action<AssetDBEntryAsset, Vector2, Tag> onEndDrag,
        Action<AssetDBEntryAsset, Vector3> onDrag) =>
        (_horseCustomization, _wornAt, _onStartDrag, _onEndDrag, _onDrag) = (horse, wornAt, onStartDrag, onEndDrag, onDrag);

    public bool TouchPositionOnHorse(Vector3 screenPoint) => Rectangle.Contains(screenPoint.AsVector2());

    /// <summary>None when this kind of horse has no place for the item.</summary>
    public Tag? GetClosesAvailableCategory(AssetDBEntryAsset item, Vector2 screenPoint) =>
        FindClosesCategory(screenPoint, item.GetComponent<AssetDBHorseCustomizationComponent>()!.SlotCategories.Contains, float.MaxValue);

    /// <summary>From 0 to 1 across the preview.</summary>
    public Vector2 ViewportPointOf(Tag category) => _preview.Camera.WorldToViewport(_horseCustomization!.GetAvailableSlotPositions()[category][0]).AsVector2();

    public void OnPointerDown(PointerEvent pointer)
    {
        // Five places lie close together on the head, and an empty one must not hide the one that is meant.
        if (pointer.PointerId > 0 || FindClosesCategory(pointer.Position, place => _wornAt(place) is not null, _filterRadius) is not { } category)
        {
            return;
        }

        (_isPulling, _rotator.Enabled) = (true, false);
        _draggableItem.Setup(_wornAt(category)!, _draggableUIParent, (item, point) => _onEndDrag?.Invoke(item, point, category), _onStartDrag, _onDrag);
        _draggableItem.OnBeginDrag(pointer);
    }

    public void OnDrag(PointerEvent pointer) => _draggableItem.OnDrag(pointer);

    public void OnPointerUp(PointerEvent pointer)
    {
        if (_isPulling && pointer.PointerId <= 0)
        {
            _draggableItem.OnEndDrag(pointer);
            (_isPulling, _rotator.Enabled) = (false, true);
        }
    }

    private Tag? FindClosesCategory(Vector2 screenPoint, Func<Tag, bool> counts, float radius) => _horseCustomization?.GetAvailableSlotPositions()
        .Where(category => counts(category.Key))
        .SelectMany(category => category.Value.Select(slot => (Category: category.Key, Distance: DistanceToCategory(screenPoint, slot))))
        .Where(slot => slot.Distance < radius)
        .OrderBy(slot => slot.Distance)
        .FirstOrDefault().Category;

    /// <summary>Depth counts a little, so that of two places behind each other the nearer one wins.</summary>
    private float DistanceToCategory(Vector2 screenPoint, Vector3 slot) => Vector3.Distance(
        new Vector3(Rectangle.ToLocal(screenPoint) - Rectangle.Rect.Min, 0),
        _preview.Camera.WorldToViewport(slot) * new Vector3(Rectangle.Size, 1));
}
