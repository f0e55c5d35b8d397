namespace Bramblemane.Game;

/// <summary>Decides what a touch on a cell means: one that rests drags the item, one that is quick scrolls the list, if it can.</summary>
[OnRectangle]
public sealed class UIDraggableItemSwipeHandler : Component, IPointerDown, IBeginDrag, IDrag, IEndDrag
{
    private UIDraggableItem? _draggableItem;
    private ScrollView? _scrollRect;
    private float _holdTimeToDrag;
    private float _swipeDistanceThreshold;
    private float _downTime;
    private bool _isUndecided;
    private bool _isSwiping;

    /// <summary>A drag that began before it was known whose it is.</summary>
    private PointerEvent? _earlyDrag;

    /// <summary>The threshold is the way up or down in one step from which a touch scrolls.</summary>
    public void Setup(ScrollView scrollRect, UIDraggableItem draggableItem, float holdTimeToDrag = 0.1f, float swipeDistanceThreshold = 15) =>
        (_scrollRect, _draggableItem, _holdTimeToDrag, _swipeDistanceThreshold) = (scrollRect, draggableItem, holdTimeToDrag, swipeDistanceThreshold);

    public void OnPointerDown(PointerEvent pointer)
    {
        (_downTime, _isUndecided, _isSwiping) = (0, _scrollRect?.CanScroll == true, false);
        _draggableItem?.Enabled = !_isUndecided;
    }

    public void OnBeginDrag(PointerEvent pointer) => _earlyDrag = _isUndecided ? pointer : null;

    public void OnDrag(PointerEvent pointer)
    {
        if (_isUndecided && MathF.Abs(pointer.Delta.Y) > _swipeDistanceThreshold)
        {
            (_isUndecided, _isSwiping) = (false, true);
            _scrollRect?.OnBeginDrag(pointer);
        }

        if (_isSwiping)
        {
            _scrollRect?.OnDrag(pointer);
        }
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        (_earlyDrag, _isUndecided) = (null, false);
        if (_isSwiping)
        {
            _scrollRect?.OnEndDrag(pointer);
        }
    }

    protected override void OnStep()
    {
        if (!_isUndecided)
        {
            return;
        }

        _downTime += Clock.Delta;
        if (_downTime <= _holdTimeToDrag)
        {
            return;
        }

        _isUndecided = false;
        _draggableItem?.Enabled = true;
        if (_earlyDrag is not null)
        {
            _draggableItem?.OnBeginDrag(_earlyDrag);
        }
    }
}
