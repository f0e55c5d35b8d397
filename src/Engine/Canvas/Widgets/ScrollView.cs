using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Shows a part of a larger content and lets the player drag, throw and wheel through it.
/// Put a <see cref="ClipArea"/> on the viewport to cut off the rest.
/// </summary>
[OnRectangle]
public class ScrollView : Component, IInitializeDrag, IBeginDrag, IDrag, IEndDrag, IScroll
{
    /// <summary>How far content may be pulled beyond its end, against the size of the viewport.</summary>
    private const float Stretch = 0.55f;

    [Required]
    public RectTransform? Content;

    /// <summary>The view's own rectangle when left out.</summary>
    public RectTransform? Viewport;

    public bool Horizontal;

    public bool Vertical = true;

    public bool Inertia = true;

    /// <summary>Whether content can be pulled beyond its ends and springs back.</summary>
    public bool Elastic = true;

    /// <summary>Seconds that springing back takes, roughly.</summary>
    public float Elasticity = 0.1f;

    /// <summary>What is left of the speed after a second.</summary>
    public float DecelerationRate = 0.135f;

    /// <summary>Units for one notch of the wheel.</summary>
    public float WheelStep = 90;

    public ScrollBar? HorizontalBar;

    public ScrollBar? VerticalBar;

    private Vector2 _velocity;
    private Vector2 _dragStart;
    private Vector2 _contentStart;
    private Vector2 _previousPosition;
    private Vector2 _previousSize;
    private bool _isDragging;

    /// <summary>Hears the normalised position at every movement.</summary>
    public Listeners<Vector2> Changed { get; } = new();

    /// <summary>In units a second.</summary>
    public Vector2 Velocity
    {
        get => _velocity;
        set => _velocity = value;
    }

    /// <summary>0 is where rows begin and the lower end, 1 where rows end and the upper one.</summary>
    public Vector2 NormalizedPosition
    {
        get => new(NormalizedAlong(0), NormalizedAlong(1));
        set
        {
            SetNormalized(0, value.X);
            SetNormalized(1, value.Y);
        }
    }

    public RectTransform View => Viewport ?? (RectTransform)Transform;

    /// <summary>There is more content than the view shows.</summary>
    public bool CanScroll
    {
        get
        {
            var (low, high) = Overhang;
            var hidden = low + high;
            return (Horizontal && hidden.X > 0.01f) || (Vertical && hidden.Y > 0.01f);
        }
    }

    /// <summary>Content on the left and above the viewport (positive: there is more to see), and on the right and below.</summary>
    private (Vector2 Low, Vector2 High) Overhang
    {
        get
        {
            if (Content is null)
            {
                return default;
            }

            var (view, rect) = (View.Rect, Content.Rect);
            var position = new Vector2(Content.LocalPosition.X, Content.LocalPosition.Y);
            return (view.Min - (rect.Min + position), rect.Max + position - view.Max);
        }
    }

    public void StopMoving() => _velocity = Vector2.Zero;

    public void OnInitializeDrag(PointerEvent pointer) => _velocity = Vector2.Zero;

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (Content is null || pointer.PointerId < PointerEvent.LeftMouse || !IsActiveAndEnabled)
        {
            return;
        }

        _dragStart = View.ToLocal(pointer.Position);
        _contentStart = Content.SeenPosition;
        _isDragging = true;
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!_isDragging || Content is null)
        {
            return;
        }

        MoveTo(_contentStart + View.ToLocal(pointer.Position) - _dragStart);
        for (var axis = 0; axis < 2; axis++)
        {
            var excess = ExcessAlong(axis);
            if (excess != 0)
            {
                var size = View.Size[axis];
                var shown = (1 - (1 / ((MathF.Abs(excess) * Stretch / size) + 1))) * size * MathF.Sign(excess);
                MoveAlong(axis, (Elastic ? shown : 0) - excess);
            }
        }
    }

    public void OnEndDrag(PointerEvent pointer) => _isDragging = false;

    public void OnScroll(PointerEvent pointer)
    {
        var axis = Vertical ? 1 : 0;
        var onwards = BeginsHigh(axis) ? -pointer.ScrollDelta.Y : pointer.ScrollDelta.Y;
        MoveAlong(axis, (Vertical ? onwards : onwards + pointer.ScrollDelta.X) * WheelStep);
        MoveAlong(axis, -ExcessAlong(axis));
        _velocity = Vector2.Zero;
    }

    protected internal override void OnDisable()
    {
        _isDragging = false;
        _velocity = Vector2.Zero;
    }

    protected internal override void OnLateStep()
    {
        if (Content is null)
        {
            return;
        }

        const float Seconds = Clock.StepSeconds;
        for (var axis = 0; axis < 2; axis++)
        {
            if (!_isDragging && (axis == 0 ? Horizontal : Vertical))
            {
                Glide(axis, Seconds);
            }
        }

        var position = Content.SeenPosition;
        if (_isDragging && Inertia)
        {
            _velocity = Vector2.Lerp(_velocity, (position - _previousPosition) / Seconds, MathF.Min(1, Seconds * 10));
        }

        if (position == _previousPosition && Content.Size == _previousSize)
        {
            return;
        }

        (_previousPosition, _previousSize) = (position, Content.Size);
        HorizontalBar?.Show(this);
        VerticalBar?.Show(this);
        Changed.Invoke(NormalizedPosition, this);
    }

    private void Glide(int axis, float seconds)
    {
        var excess = ExcessAlong(axis);
        var speed = _velocity[axis];
        if (excess != 0)
        {
            // Springs back, faster at first.
            var rest = Elastic ? excess * MathF.Exp(-seconds * 2 / Elasticity) : 0;
            MoveAlong(axis, (MathF.Abs(rest) < 0.25f ? 0 : rest) - excess);
            _velocity[axis] = 0;
            return;
        }

        if (!Inertia || speed == 0)
        {
            return;
        }

        speed *= MathF.Pow(DecelerationRate, seconds);
        _velocity[axis] = MathF.Abs(speed) < 5 ? 0 : speed;
        MoveAlong(axis, _velocity[axis] * seconds);
    }

    /// <summary>How far the content has been pulled beyond an end: the way back, with its sign turned.</summary>
    private float ExcessAlong(int axis)
    {
        var (low, high) = Overhang;
        if (low[axis] + high[axis] <= 0)
        {
            // Content that fits begins at the top, and where one begins to read.
            return BeginsHigh(axis) ? high[axis] : -low[axis];
        }

        return low[axis] < 0 ? -low[axis] : high[axis] < 0 ? high[axis] : 0;
    }

    private float NormalizedAlong(int axis)
    {
        var (low, high) = Overhang;
        var hidden = low[axis] + high[axis];
        var before = axis == 0 && View.BeginsRight ? high.X : low[axis];
        return hidden > 0.01f ? before / hidden : axis == 1 ? 1 : 0;
    }

    private void SetNormalized(int axis, float value)
    {
        var (low, high) = Overhang;
        var hidden = low[axis] + high[axis];
        if (hidden > 0.01f)
        {
            MoveAlong(axis, axis == 0 && View.BeginsRight ? (value * hidden) - high.X : low[axis] - (value * hidden));
        }
    }

    private bool BeginsHigh(int axis) => axis == 1 || View.BeginsRight;

    private void MoveAlong(int axis, float way)
    {
        if (way == 0 || Content is null)
        {
            return;
        }

        var position = Content.SeenPosition;
        position[axis] += way;
        Content.SeenPosition = position;
    }

    private void MoveTo(Vector2 position)
    {
        var current = Content!.SeenPosition;
        Content.SeenPosition = new Vector2(Horizontal ? position.X : current.X, Vertical ? position.Y : current.Y);
    }
}
