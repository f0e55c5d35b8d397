/*
 * Keeps a list of pages and moves the scroll view's content to the position stored for the chosen
 * one. Derived classes fill Pages before a page is chosen. SetPage jumps there at once, while
 * LerpToPage only sets the goal and leaves OnStep to ease towards it frame by frame. Starting a
 * drag stops the easing, and ending it picks a page and starts it again.
 */
namespace Bramblemane.Game;

/// <summary>Makes a row that scrolls sideways come to rest on one of its items. It stands beside the scroll view.</summary>
[OnRectangle]
public abstract class UIScrollSnapBase : Component, IBeginDrag, IEndDrag
{
    private const float NearEnough = 0.5f;

    [Required]
    public ScrollView ScrollRectComponent = null!;

    /// <summary>How quickly the row eases to its place.</summary>
    [Authored]
    private float _decelerationRate = 10;

    private bool _isLerping;

    public event Action<RectTransform>? OnBegunScrollingToRectTransform;

    public int CurrentPage { get; protected set; }

    /// <summary>
    /// The last valid index rather than a count: 2 for three pages, -1 for none.
    /// </summary>
    public int MaxCount => Pages.Count - 1;

    /// <summary>Each item, and where the content stands to show it.</summary>
    protected List<(RectTransform Item, float Position)> Pages { get; set; } = [];

    protected RectTransform Content => ScrollRectComponent.Content!;

    protected List<RectTransform> Items => [.. Content.Children.OfType<RectTransform>().Where(item => !item.SceneObject.IsDoomed)];

    protected float Position
    {
        get => Content.AnchoredPosition.X;
        private set => Content.AnchoredPosition = Content.AnchoredPosition with { X = value };
    }

    public void SetPage(int index)
    {
        Choose(index, isLerping: false);
        Position = Pages[CurrentPage].Position;
    }

    public void LerpToPage(int index)
    {
        Choose(index, isLerping: true);
        OnBegunScrollingToRectTransform?.Invoke(Pages[CurrentPage].Item);
    }

    /// <summary>
    /// Wraps round: from page 0 it goes to the last one.
    /// </summary>
    public void ScrollLeft() => LerpToPage(CurrentPage == 0 ? MaxCount : CurrentPage - 1);

    public void ScrollRight() => LerpToPage(CurrentPage == MaxCount ? 0 : CurrentPage + 1);

    /// <summary>
    /// Of two pages equally near, the lower index wins.
    /// </summary>
    public int GetClosestPage() => Pages.Count == 0 ? CurrentPage : Pages.Index().MinBy(page => MathF.Abs(page.Item.Position - Position)).Index;

    public virtual void OnBeginDrag(PointerEvent pointer) => _isLerping = false;

    public void OnEndDrag(PointerEvent pointer)
    {
        // Without pages the clamp in Choose would throw, its upper bound being -1.
        if (Pages.Count > 0)
        {
            LerpToPage(PageAfterDrag());
        }
    }

    protected virtual int PageAfterDrag() => GetClosestPage();

    protected virtual void OnPageChosen()
    {
    }

    protected override void OnStep()
    {
        if (!_isLerping)
        {
            return;
        }

        var goal = Pages[CurrentPage].Position;
        // At rate 10 and a step of 0.02 seconds, a fifth of the remaining way is covered; the cap
        // of 1 prevents overshooting after a long frame.
        var next = float.Lerp(Position, goal, Math.Min(1, _decelerationRate * Clock.UnscaledDelta));
        _isLerping = MathF.Abs(goal - next) >= NearEnough;
        Position = _isLerping ? next : goal;
        // Keeps the scroll view's own motion from working against the easing.
        ScrollRectComponent.StopMoving();
    }

    private void Choose(int index, bool isLerping)
    {
        (CurrentPage, _isLerping) = (Math.Clamp(index, 0, MaxCount), isLerping);
        OnPageChosen();
    }
}
