/*
 * Lays the items out in a row, each in a slot of equal width, and turns them by swipe or button.
 * Initialize places them, records in Pages where the content must stand for each, builds the
 * buttons and jumps to the first page. When a drag ends, the base class asks PageAfterDrag where
 * to go, and each page chosen comes back through OnPageChosen to update the buttons.
 */
namespace Bramblemane.Game;

/// <summary>Lays out pages of one width side by side and turns them one at a time, by a swipe or by a button for each.</summary>
public sealed class UIScrollSnap : UIScrollSnapBase
{
    private const float Gap = 60;

    private readonly List<Button> _carouselButtons = [];

    /// <summary>A drag that is shorter, in seconds, may be a swipe.</summary>
    [Authored]
    private float _fastSwipeThresholdTime = 0.3f;

    /// <summary>A swipe goes further than this, and less than half a page.</summary>
    [Authored]
    private int _fastSwipeThresholdDistance = 100;

    [Authored]
    private Transform? _carouselButtonParent;

    [Authored]
    private Template? _carouselButtonTemplate;

    private int _fastSwipeThresholdMaxLimit;
    private double _dragTimeStamp;
    private float _dragStartPosition;

    /// <summary>
    /// Needs at least one item, whose width is taken for all.
    /// </summary>
    public void Initialize(int positionIndexOffset) => Initialize(Items[0].Size.X + Gap, positionIndexOffset);

    public void Initialize(float elementWidth, int positionIndexOffset)
    {
        var items = Items;
        var width = items.Count * elementWidth;
        (Enabled, _fastSwipeThresholdMaxLimit) = (true, (int)(elementWidth / 2));
        Content.Size = Content.Size with { X = width };
        foreach (var (index, item) in items.Index())
        {
            // Three items, a width of 100 and no offset give X values of -100, 0 and 100, so the
            // content stands at 100, 0 and -100 to show them.
            item.AnchoredPosition = new Vector2(((positionIndexOffset + index + 0.5f) * elementWidth) - (width / 2), 0);
        }

        Pages = items.ConvertAll(item => (item, -item.AnchoredPosition.X));
        // Needs Pages filled, and must precede SetPage, which disables the current page's button.
        CreateButtons();
        SetPage(0);
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        base.OnBeginDrag(pointer);
        (_dragTimeStamp, _dragStartPosition) = (Clock.UnscaledTime, Position);
    }

    protected override int PageAfterDrag()
    {
        // Positive when the content moved left, towards the next page.
        var way = _dragStartPosition - Position;
        var isSwipe = Clock.UnscaledTime - _dragTimeStamp < _fastSwipeThresholdTime
            && MathF.Abs(way) > _fastSwipeThresholdDistance
            && MathF.Abs(way) < _fastSwipeThresholdMaxLimit;
        // A swipe past either end is clamped by the base class.
        return isSwipe ? CurrentPage + MathF.Sign(way) : GetClosestPage();
    }

    protected override void OnPageChosen()
    {
        foreach (var (index, button) in _carouselButtons.Index())
        {
            button.Interactable = index != CurrentPage;
        }
    }

    private void CreateButtons()
    {
        _carouselButtons.ForEach(button => button.SceneObject.Destroy());
        _carouselButtons.Clear();
        if (_carouselButtonTemplate is null || _carouselButtonParent is null || Pages.Count < 2)
        {
            return;
        }

        foreach (var index in Enumerable.Range(0, Pages.Count))
        {
            _carouselButtons.Add(_carouselButtonTemplate.Instantiate(_carouselButtonParent).Require<Button>());
            _carouselButtons[^1].Clicked.Add(_ => LerpToPage(index));
        }
    }
}
