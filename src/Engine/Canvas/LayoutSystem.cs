namespace Bramblemane.Engine;

/// <summary>
/// Brings sizes and places up to date once a step, widths before heights, and only where something has changed.
/// </summary>
public static class LayoutSystem
{
    /// <summary>Groups that keep changing each other are left as they are after so many rounds.</summary>
    private const int MostRounds = 16;

    private static readonly HashSet<RectTransform> Marked = [];
    private static readonly List<RectTransform> Round = [];
    private static RectTransform? _current;

    /// <summary>
    /// Marks a rectangle whose layout must be worked out again because a child, a layout element or the content below has
    /// changed.
    /// </summary>
    public static void Mark(RectTransform part)
    {
        var top = part;
        while (top.Parent is RectTransform above && (above.Layout is not null || above.Fitter is not null))
        {
            top = above;
        }

        if (top != _current && (top.Layout is not null || top.Fitter is not null))
        {
            Marked.Add(top);
        }
    }

    /// <summary>Finishes every layout now instead of at the end of the step, for code that needs the sizes.</summary>
    public static void Force()
    {
        for (var round = 0; round < MostRounds && Marked.Count > 0; round++)
        {
            Round.Clear();
            Round.AddRange(Marked);
            Marked.Clear();
            foreach (var top in Round)
            {
                if (top.SceneObject.IsDestroyed)
                {
                    continue;
                }

                _current = top;
                Arrange(top, 0);
                Arrange(top, 1);
                _current = null;
            }
        }
    }

    internal static void BeginRun() => StepLoop.AddSystem(StepPhase.Layout, Force);

    internal static void Clear()
    {
        Marked.Clear();
        Round.Clear();
    }

    /// <summary>Text matters to the layout only where something fits itself to it.</summary>
    internal static void MarkContentOf(RectTransform part)
    {
        if (part.Fitter is not null)
        {
            Mark(part);
        }
    }

    /// <summary>What an object asks of the group above it.</summary>
    internal static float PreferredSize(RectTransform part, int axis)
    {
        if (part.Element is { } element)
        {
            if (element.Preferred(axis) is >= 0 and var preferred)
            {
                return MathF.Max(preferred, element.Minimum(axis));
            }

            if (element.Flexible(axis) > 0 && part.Fitter?.Fits(axis) != true)
            {
                return MathF.Max(0, element.Minimum(axis));
            }
        }

        return part.Fitter?.Fits(axis) == true ? ContentSize(part, axis) : part.Size[axis];
    }

    private static float ContentSize(RectTransform part, int axis)
    {
        var size = part.Layout?.ContentSize(axis) ?? 0;
        for (var graphic = part.Graphic; graphic is not null; graphic = graphic.Next)
        {
            size = MathF.Max(size, graphic.NaturalSize(axis));
        }

        return MathF.Max(size + part.Fitter!.Padding.Along(axis), part.Element?.Minimum(axis) ?? 0);
    }

    private static void Arrange(RectTransform part, int axis)
    {
        var isPlacedByGroup = part.Parent is RectTransform { Layout: not null } && part.Element?.IsIgnored != true;
        if (part.Fitter?.Fits(axis) == true && !isPlacedByGroup)
        {
            var size = part.Size;
            size[axis] = ContentSize(part, axis);
            part.Size = size;
        }

        part.Layout?.Arrange(axis);
        var children = part.Children;
        for (var index = 0; index < children.Count; index++)
        {
            if (children[index] is RectTransform child && child.SceneObject.ActiveSelf && (child.Layout is not null || child.Fitter is not null))
            {
                Arrange(child, axis);
            }
        }
    }
}
