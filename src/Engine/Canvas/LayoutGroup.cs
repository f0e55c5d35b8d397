/*
 * Places child rectangles in a row, a column or a grid, and works out how much room they need
 * together. An enabled group puts itself on its rectangle and marks it. LayoutSystem then calls
 * Arrange for axis 0, the widths, and after that for axis 1, the heights; it asks ContentSize
 * where a rectangle is fitted to its content. Both begin with CollectParts, which picks the
 * children that count. The order of the axes matters, because the rows of a grid can depend on the
 * width already set.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Arranges the active children of its rectangle. It changes a child's size only where that is flexible, fitted or set by a layout element.</summary>
[OnRectangle]
public abstract class LayoutGroup : Component, IMindsSize
{
    public Edges Padding;

    public Alignment Align;

    /// <summary>
    /// Filled anew by CollectParts and handed out as it is, so a caller must be done with it before
    /// the same group collects again.
    /// </summary>
    private readonly List<RectTransform> _parts = [];

    public RectTransform Rectangle => (RectTransform)Transform;

    /// <summary>Call after changing a field from code.</summary>
    public void Refresh() => LayoutSystem.Mark(Rectangle);

    /// <summary>
    /// While LayoutSystem arranges the topmost rectangle above this group, Mark passes over it, so
    /// a resize from that pass does not queue another round.
    /// </summary>
    public void OnResized() => Refresh();

    /// <summary>The size along an axis that would hold all children, padding included.</summary>
    internal abstract float ContentSize(int axis);

    internal abstract void Arrange(int axis);

    protected internal override void OnEnable()
    {
        // Must come before Refresh: Mark queues nothing for a rectangle without a layout or fitter
        // on it or directly above.
        Rectangle.Layout = this;
        Refresh();
    }

    protected internal override void OnDisable() => Rectangle.Layout = null;

    /// <summary>The children that take part, in order.</summary>
    private protected List<RectTransform> CollectParts()
    {
        _parts.Clear();
        var children = Rectangle.Children;
        for (var index = 0; index < children.Count; index++)
        {
            // A child without a layout element takes part too, since null is not true.
            if (children[index] is RectTransform part && part.SceneObject is { ActiveSelf: true, IsDoomed: false } && part.Element?.IsIgnored != true)
            {
                _parts.Add(part);
            }
        }

        return _parts;
    }
}

/// <summary>Lays children out one after the other.</summary>
public abstract class LineLayout : LayoutGroup
{
    public float Spacing;

    /// <summary>Makes all children as wide (or as high) as the line allows.</summary>
    public bool Stretches;

    private protected abstract int MainAxis { get; }

    /// <summary>
    /// Adds sizes up along the main axis and takes the largest across it. Widths 50 and 70 in a row
    /// with Spacing 10 and 10 of padding in all give 140; without children only the padding is
    /// left.
    /// </summary>
    internal override float ContentSize(int axis)
    {
        var parts = CollectParts();
        var size = 0f;
        foreach (var part in parts)
        {
            var preferred = LayoutSystem.PreferredSize(part, axis);
            size = axis == MainAxis ? size + preferred : MathF.Max(size, preferred);
        }

        return size + Padding.Along(axis) + (axis == MainAxis ? Spacing * Math.Max(0, parts.Count - 1) : 0);
    }

    internal override void Arrange(int axis)
    {
        if (axis == MainAxis)
        {
            ArrangeAlong(axis);
        }
        else
        {
            ArrangeAcross(axis);
        }
    }

    private void ArrangeAcross(int axis)
    {
        var room = Rectangle.Size[axis] - Padding.Along(axis);
        foreach (var part in CollectParts())
        {
            var isFilling = Stretches || part.Element?.Flexible(axis) > 0;
            var size = isFilling ? room : LayoutSystem.PreferredSize(part, axis);
            // A filling child leaves no difference between room and size, so alignment does not
            // move it. Otherwise a child of 60 in a room of 100 with a share of 0.5 starts 20 in.
            part.PlaceAlong(axis, Padding.Before(axis) + ((room - size) * Align.Shares()[axis]), size);
        }
    }

    /// <summary>
    /// Works in two passes: the first adds up what the children want, can give up and can take, the
    /// second shares out the difference and places them.
    /// </summary>
    private void ArrangeAlong(int axis)
    {
        var parts = CollectParts();
        var (preferred, shrinkable, flexible) = (0f, 0f, 0f);
        foreach (var part in parts)
        {
            var size = LayoutSystem.PreferredSize(part, axis);
            preferred += size;
            shrinkable += size - MinimumOf(part, axis, size);
            flexible += MathF.Max(0, part.Element?.Flexible(axis) ?? 0);
        }

        var free = Rectangle.Size[axis] - Padding.Along(axis) - (Spacing * Math.Max(0, parts.Count - 1)) - preferred;
        // Flexible children use up the free room, so there is nothing to align. If free is
        // negative, the overflow is split by the alignment instead.
        var position = Padding.Before(axis) + (flexible > 0 && free > 0 ? 0 : free * Align.Shares()[axis]);
        if (free < 0 && shrinkable > 0)
        {
            // Shrinking children start at the padding, so whatever still does not fit sticks out
            // at the far end.
            position = Padding.Before(axis);
        }

        for (var index = 0; index < parts.Count; index++)
        {
            var part = parts[index];
            var size = LayoutSystem.PreferredSize(part, axis);
            if (free > 0 && flexible > 0)
            {
                // Free room of 90 with shares 1 and 2 adds 30 and 60.
                size += free * MathF.Max(0, part.Element?.Flexible(axis) ?? 0) / flexible;
            }
            else if (free < 0 && shrinkable > 0)
            {
                // Each gives up the same part of what it can spare. Sizes 100 and 100 with
                // minimums 50 and 80 can spare 70; if 35 are missing, they become 75 and 90.
                size -= (size - MinimumOf(part, axis, size)) * MathF.Min(1, -free / shrinkable);
            }

            part.PlaceAlong(axis, position, size);
            position += size + Spacing;
        }
    }

    /// <summary>
    /// Without a minimum of 0 or more a child does not shrink. The cap at its size keeps the spare
    /// room from going negative.
    /// </summary>
    private static float MinimumOf(RectTransform part, int axis, float size) =>
        part.Element?.Minimum(axis) is >= 0 and var minimum ? MathF.Min(minimum, size) : size;
}

public sealed class HorizontalLayout : LineLayout
{
    private protected override int MainAxis => 0;
}

public sealed class VerticalLayout : LineLayout
{
    private protected override int MainAxis => 1;
}

/// <summary>Lays children out in cells of one size, row after row.</summary>
public sealed class GridLayout : LayoutGroup
{
    [Required]
    public Vector2 CellSize = new(100);

    public Vector2 Spacing;

    /// <summary>0 takes as many as fit.</summary>
    public int Columns;

    internal override float ContentSize(int axis)
    {
        var count = CollectParts().Count;
        // Widths are asked for before the rectangle has its final width, so a free number of
        // columns means one single row there.
        var columns = Columns > 0 ? Columns : axis == 0 ? Math.Max(1, count) : FittingColumns();
        // Rounds rows up: 7 children in 3 columns need 3.
        var cells = axis == 0 ? Math.Min(columns, count) : (count + columns - 1) / columns;
        return Padding.Along(axis) + (cells * CellSize[axis]) + (Math.Max(0, cells - 1) * Spacing[axis]);
    }

    internal override void Arrange(int axis)
    {
        var parts = CollectParts();
        var columns = Columns > 0 ? Columns : FittingColumns();
        var rows = (parts.Count + columns - 1) / columns;
        var cells = axis == 0 ? Math.Min(columns, parts.Count) : rows;
        var used = (cells * CellSize[axis]) + (Math.Max(0, cells - 1) * Spacing[axis]);
        // Aligns the block of cells as a whole; a last row that is not full still begins in the
        // first column.
        var start = Padding.Before(axis) + ((Rectangle.Size[axis] - Padding.Along(axis) - used) * Align.Shares()[axis]);
        for (var index = 0; index < parts.Count; index++)
        {
            var cell = axis == 0 ? index % columns : index / columns;
            parts[index].PlaceAlong(axis, start + (cell * (CellSize[axis] + Spacing[axis])), CellSize[axis]);
        }
    }

    /// <summary>
    /// One more spacing is added because the last column has none after it: a room of 320 with
    /// cells of 100 and spacing 10 gives 330 / 110 = 3. The small extra keeps rounding from losing
    /// a column.
    /// </summary>
    private int FittingColumns() =>
        Math.Max(1, (int)((Rectangle.Size.X - Padding.Along(0) + Spacing.X + 0.01f) / (CellSize.X + Spacing.X)));
}
