/*
 * Turns the place of an entry into a normalized scroll position, one axis at a time, after
 * climbing from the target to the direct child of the content that holds it.
 */
namespace Bramblemane.Game;

public static class ScrollViewExtensions
{
    /// <summary>Brings the entry that holds <paramref name="target"/> into the middle of the view, as far as the content goes.</summary>
    public static void ScrollToObject(this ScrollView scrollView, Transform target)
    {
        if (scrollView.Content is not { } content)
        {
            return;
        }

        if (FindFirstChildOfScrollContent(content, target) is not RectTransform entry)
        {
            Log.E(target.SceneObject.Name, "is not a child of", content.SceneObject.Name);
            return;
        }

        var hidden = content.Size - scrollView.View.Size;
        var middle = new Vector2(entry.LocalPosition.X, entry.LocalPosition.Y) + entry.Rect.Center;
        var before = middle - content.Rect.Min;
        // With content 1000 wide, a view of 400 and an entry centred at 700, this is 700 - 200 =
        // 500 and the position 500 / 600, about 0.83. An entry centred at 100 gives -100, which is
        // clamped to 0.
        var wanted = (content.BeginsRight ? before with { X = content.Size.X - before.X } : before) - (scrollView.View.Size / 2);
        var position = scrollView.NormalizedPosition;
        for (var axis = 0; axis < 2; axis++)
        {
            // An axis on which nothing is hidden keeps its position, and there is no division by
            // zero.
            if ((axis == 0 ? scrollView.Horizontal : scrollView.Vertical) && hidden[axis] > 0)
            {
                position[axis] = Math.Clamp(wanted[axis] / hidden[axis], 0, 1);
            }
        }

        scrollView.NormalizedPosition = position;
    }

    /// <summary>The entry of the content that <paramref name="target"/> belongs to.</summary>
    public static Transform? FindFirstChildOfScrollContent(Transform content, Transform? target)
    {
        // Climbing past the top gives null, as it does when the target is the content itself.
        while (target is not null && target.Parent != content)
        {
            target = target.Parent;
        }

        return target;
    }
}
