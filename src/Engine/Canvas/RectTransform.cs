using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Place and size of a part of the canvas: it hangs by two anchors on its parent and follows the parent's size.
/// A rectangle without such a parent lies on the logical screen, so its world position is a screen position.
/// Sizes and places are always up to date, also of what is switched off.
/// Everything is placed as for readers from the left; for the others it is turned around here, and nowhere else.
/// </summary>
public sealed class RectTransform : Transform
{
    private static readonly Rect Screen = new(0, 0, Display.Width, Display.Height);
    private static readonly Vector2 Middle = new(0.5f);

    private Vector2 _anchorMin = Middle;
    private Vector2 _anchorMax = Middle;
    private Vector2 _pivot = Middle;
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta = new(100);
    private Vector2 _size = new(100);
    private Rect _fitted = new(-50, -50, 100, 100);
    private bool _isFree;
    private bool _isTurned;

    internal RectTransform(SceneObject sceneObject)
        : base(sceneObject)
    {
        sceneObject.Layer = Canvas.Layer;
        Fit();
    }

    /// <summary>The lower left anchor, as a share of the parent's size.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set
        {
            _anchorMin = value;
            Fit();
        }
    }

    /// <summary>The upper right anchor, as a share of the parent's size.</summary>
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set
        {
            _anchorMax = value;
            Fit();
        }
    }

    /// <summary>The point that is placed, turned and scaled around, as a share of the own size.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            _pivot = value;
            Fit();
        }
    }

    /// <summary>From the anchors' point to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            _anchoredPosition = value;
            Fit();
        }
    }

    /// <summary>The same way as it is seen, also where the interface is turned around.</summary>
    public Vector2 SeenPosition
    {
        get => Turn(_anchoredPosition);
        set => AnchoredPosition = Turn(value);
    }

    /// <summary>How much larger than the span between its anchors the rectangle is.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set
        {
            _sizeDelta = value;
            Fit();
        }
    }

    /// <summary>The way from the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - (_sizeDelta * _pivot);
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>The way from the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + (_sizeDelta * (Vector2.One - _pivot));
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>Setting it keeps the anchors and changes <see cref="SizeDelta"/>.</summary>
    public Vector2 Size
    {
        get => _size;
        set => SizeDelta = value - ((_anchorMax - _anchorMin) * Room.Size);
    }

    /// <summary>The rectangle around the pivot, in own units.</summary>
    public Rect Rect => Around(_size);

    /// <summary>A free rectangle stands somewhere in the world instead of on the screen.</summary>
    public bool IsFree
    {
        get => _isFree;
        set
        {
            _isFree = value;
            Fit();
        }
    }

    /// <summary>
    /// Whether what lies within turns around for those who read from the right. A map, a clock or a keypad does not;
    /// left out, it is as around it.
    /// </summary>
    public bool? FollowsReading
    {
        get;
        set
        {
            field = value;
            Fit();
        }
    }

    /// <summary>Whether what lies within begins on the right.</summary>
    public bool BeginsRight { get; private set; }

    /// <summary>The own x of the edge where one begins to read.</summary>
    public float Start => BeginsRight ? Rect.XMax : Rect.XMin;

    public override Vector3 LocalPosition
    {
        get => base.LocalPosition;
        set
        {
            _anchoredPosition = Turn(new Vector2(value.X, value.Y) - AnchorPoint);
            base.LocalPosition = value;
        }
    }

    /// <summary>What the canvas shows here, holds together or cuts off; each part enters itself while it is enabled.</summary>
    internal Graphic? Graphic { get; set; }

    internal CanvasGroup? Group { get; set; }

    internal ClipArea? Clip { get; set; }

    internal Canvas? Canvas { get; set; }

    internal Widget? Widget { get; set; }

    internal LayoutGroup? Layout { get; set; }

    internal LayoutElement? Element { get; set; }

    internal ContentFitter? Fitter { get; set; }

    private Rect Room => _isFree ? default : Parent is RectTransform parent ? parent.Rect : Screen;

    private Vector2 AnchorPoint
    {
        get
        {
            var room = Room;
            var share = _anchorMin + ((_anchorMax - _anchorMin) * _pivot);
            return room.Min + (room.Size * (_isTurned ? share with { X = 1 - share.X } : share));
        }
    }

    /// <summary>An empty rectangle in the active scene, or under <paramref name="parent"/>.</summary>
    public static RectTransform Create(string name, Transform? parent = null)
    {
        var created = new SceneObject(name, parent?.SceneObject.Scene ?? SceneLoader.Active, static owner => new RectTransform(owner));
        created.Transform.SetParent(parent, keepWorld: false);
        return (RectTransform)created.Transform;
    }

    /// <summary>Sets anchors and offsets in one go.</summary>
    public void Place(Vector2 anchorMin, Vector2 anchorMax, Vector2 offsetMin, Vector2 offsetMax)
    {
        (_anchorMin, _anchorMax) = (anchorMin, anchorMax);
        SetOffsets(offsetMin, offsetMax);
    }

    /// <summary>Covers the parent, less a border.</summary>
    public void Fill(float border = 0) => Place(Vector2.Zero, Vector2.One, new Vector2(border), new Vector2(-border));

    /// <summary>
    /// Lays the rectangle along one axis, as a layout group does: <paramref name="start"/> counts from the edge where the
    /// parent begins, or from its top.
    /// </summary>
    public void PlaceAlong(int axis, float start, float size)
    {
        var anchor = axis == 0 ? 0f : 1f;
        var pivot = _pivot[axis];
        _anchorMin[axis] = _anchorMax[axis] = anchor;
        _sizeDelta[axis] = size;
        _anchoredPosition[axis] = axis == 0 ? start + (size * pivot) : -start - (size * (1 - pivot));
        Fit();
    }

    /// <summary>The corners in the world, from the lower left one clockwise.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        corners[0] = ToWorld(new Vector3(rect.XMin, rect.YMin, 0));
        corners[1] = ToWorld(new Vector3(rect.XMin, rect.YMax, 0));
        corners[2] = ToWorld(new Vector3(rect.XMax, rect.YMax, 0));
        corners[3] = ToWorld(new Vector3(rect.XMax, rect.YMin, 0));
    }

    /// <summary>The smallest upright rectangle on the screen that holds this one.</summary>
    public Rect WorldRect
    {
        get
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            GetWorldCorners(corners);
            var min = Vector3.Min(Vector3.Min(corners[0], corners[1]), Vector3.Min(corners[2], corners[3]));
            var max = Vector3.Max(Vector3.Max(corners[0], corners[1]), Vector3.Max(corners[2], corners[3]));
            return Rect.Between(new Vector2(min.X, min.Y), new Vector2(max.X, max.Y));
        }
    }

    public Vector2 ToLocal(Vector2 screenPoint)
    {
        var local = ToLocal(new Vector3(screenPoint, Position.Z));
        return new Vector2(local.X, local.Y);
    }

    /// <summary>How far a point of the screen lies from <see cref="Start"/>.</summary>
    public float DistanceFromStart(Vector2 screenPoint) => (ToLocal(screenPoint).X - Start) * (BeginsRight ? -1 : 1);

    /// <summary>How far another rectangle begins from here.</summary>
    public float DistanceFromStart(RectTransform other)
    {
        var start = other.ToWorld(new Vector3(other.Start, 0, 0));
        return DistanceFromStart(new Vector2(start.X, start.Y));
    }

    public bool Contains(Vector2 screenPoint) => Rect.Contains(ToLocal(screenPoint));

    protected internal override Transform CreateSibling(SceneObject sceneObject) => new RectTransform(sceneObject);

    protected internal override void CopyFrom(Transform source)
    {
        base.CopyFrom(source);
        if (source is RectTransform rectangle)
        {
            (_anchorMin, _anchorMax, _pivot) = (rectangle._anchorMin, rectangle._anchorMax, rectangle._pivot);
            (_anchoredPosition, _sizeDelta, _isFree) = (rectangle._anchoredPosition, rectangle._sizeDelta, rectangle._isFree);
            FollowsReading = rectangle.FollowsReading;
        }
    }

    protected override void OnParentChanged() => Fit();

    protected internal override void OnChildrenChanged() => LayoutSystem.Mark(this);

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        _sizeDelta = max - min;
        _anchoredPosition = min + (_sizeDelta * _pivot);
        Fit();
    }

    /// <summary>A part may follow the reader within one that does not.</summary>
    internal void FitAll()
    {
        Fit();
        for (var index = 0; index < Children.Count; index++)
        {
            (Children[index] as RectTransform)?.FitAll();
        }
    }

    private void Fit()
    {
        var beginsRight = BeginsRight;
        _isTurned = !_isFree && (Parent is RectTransform parent ? parent.BeginsRight : Reading.IsFromRight);
        BeginsRight = FollowsReading is { } follows ? follows && Reading.IsFromRight : _isTurned;
        var size = _sizeDelta + ((_anchorMax - _anchorMin) * Room.Size);
        var position = new Vector3(AnchorPoint + SeenPosition, base.LocalPosition.Z);
        if (position != base.LocalPosition)
        {
            base.LocalPosition = position;
        }

        // The pivot may have moved within the same size, and with it all that hangs on the corners.
        var rect = Around(size);
        if (rect == _fitted && beginsRight == BeginsRight)
        {
            return;
        }

        var isResized = size != _size || beginsRight != BeginsRight;
        _size = size;
        _fitted = rect;
        for (var index = 0; index < Children.Count; index++)
        {
            (Children[index] as RectTransform)?.Fit();
        }

        if (isResized)
        {
            AnnounceSize();
        }
    }

    private Rect Around(Vector2 size) => new((_isTurned ? _pivot.X - 1 : -_pivot.X) * size.X, -_pivot.Y * size.Y, size.X, size.Y);

    private Vector2 Turn(Vector2 way) => _isTurned ? way with { X = -way.X } : way;

    private void AnnounceSize()
    {
        if (Parent is RectTransform { Layout: not null })
        {
            LayoutSystem.Mark(this);
        }

        var components = SceneObject.Components;
        for (var index = 0; index < components.Count; index++)
        {
            if (components[index] is IMindsSize { IsActiveAndEnabled: true } minding)
            {
                minding.OnResized();
            }
        }
    }
}
