namespace Bramblemane.Game;

/// <summary>Makes a row that scrolls sideways come to rest with one of its items where the first one stood. It stands beside the scroll view.</summary>
[OnRectangle]
public sealed class UIScrollSnapLayoutGroup : Component, IBeginDrag, IEndDrag
{
    private const float NearEnough = 0.5f;

    [Authored]
    [Required]
    private ScrollView _scrollRectComponent = null!;

    /// <summary>How quickly the row eases to its place.</summary>
    [Authored]
    private float _decelerationRate = 10;

    /// <summary>Each item, and where the content stands to show it.</summary>
    private List<(RectTransform Item, float Position)> _pages = [];
    private bool _isLerping;

    public event Action<RectTransform>? OnBegunScrollingToRectTransform;

    public int CurrentItemIndex { get; private set; }

    public int MaxCount => _pages.Count - 1;

    private RectTransform Content => _scrollRectComponent.Content!;

    private float Position
    {
        get => Content.AnchoredPosition.X;
        set => Content.AnchoredPosition = Content.AnchoredPosition with { X = value };
    }

    /// <summary>Call it when the layout has placed the items.</summary>
    public void Initialize()
    {
        var items = Content.Children.OfType<RectTransform>().Where(item => !item.SceneObject.IsDoomed).ToList();
        if (items.Count == 0)
        {
            Log.OE(this, "UISCrollSnapLayoutGroup needs its content to have children before setup");
        }

        _pages = items.ConvertAll(item => (item, Position - (item.LocalPosition.X - items[0].LocalPosition.X)));
        CurrentItemIndex = 0;
    }

    public void SetPage(int index)
    {
        (CurrentItemIndex, _isLerping) = (Math.Clamp(index, 0, MaxCount), false);
        Position = _pages[CurrentItemIndex].Position;
    }

    public void LerpToPage(int index)
    {
        (CurrentItemIndex, _isLerping) = (Math.Clamp(index, 0, MaxCount), true);
        OnBegunScrollingToRectTransform?.Invoke(_pages[CurrentItemIndex].Item);
    }

    public void ScrollLeft() => LerpToPage(CurrentItemIndex == 0 ? MaxCount : CurrentItemIndex - 1);

    public void ScrollRight() => LerpToPage(CurrentItemIndex == MaxCount ? 0 : CurrentItemIndex + 1);

    public int GetClosestPage() => _pages.Count == 0 ? CurrentItemIndex : _pages.Index().MinBy(page => MathF.Abs(page.Item.Position - Position)).Index;

    public int GetRectIndex(RectTransform rect) => Math.Max(0, _pages.FindIndex(page => page.Item == rect));

    public void SetPageToRect(RectTransform rect) => SetPage(GetRectIndex(rect));

    public void OnBeginDrag(PointerEvent pointer) => _isLerping = false;

    public void OnEndDrag(PointerEvent pointer)
    {
        if (_pages.Count > 0)
        {
            LerpToPage(GetClosestPage());
        }
    }

    protected override void OnStep()
    {
        if (!_isLerping)
        {
            return;
        }

        var goal = _pages[CurrentItemIndex].Position;
        var next = float.Lerp(Position, goal, Math.Min(1, _decelerationRate * Clock.UnscaledDelta));
        _isLerping = MathF.Abs(goal - next) >= NearEnough;
        Position = _isLerping ? next : goal;
        _scrollRectComponent.StopMoving();
    }
}
