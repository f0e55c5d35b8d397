using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Bramblemane.Engine;

/// <summary>
/// How content places a rectangle in its parent: <c>left</c>, <c>right</c>, <c>top</c> and <c>bottom</c> are distances
/// from the parent's edges, <c>width</c> and <c>height</c> (or <c>size</c> for both) its own size, <c>x</c> and <c>y</c>
/// move it from the middle. With a size alone it stands in the middle, without one it spans the room there is, and the
/// size <c>auto</c> fits the content. Readers from the right see all of it turned around, but for what lies in a part
/// with <c>followsReading: no</c>. <c>text</c>, <c>key</c> and <c>icon</c> fill the label and the icon of what it shows.
/// </summary>
internal sealed class RectangleForm(ContentReader reader)
{
    private const string Auto = "auto";

    private static readonly HashSet<string> Fields =
        ["left", "right", "top", "bottom", "width", "height", "size", "x", "y", "pivot", "followsReading", "text", "key", "icon"];

    public static bool Applies(ContentNode node, Transform? parent)
    {
        if (parent is RectTransform)
        {
            return true;
        }

        foreach (var (field, _) in node.Fields)
        {
            if (Fields.Contains(field)
                || ContentTypes.Find(field.Split('#')[0], typeof(Component))?.IsDefined(typeof(OnRectangleAttribute), inherit: true) == true)
            {
                return true;
            }
        }

        return false;
    }

    public static bool Takes(string field) => Fields.Contains(field);

    /// <summary>Places the finished object and everything a layout group among its components needs to know.</summary>
    public void Finish(SceneObject built, ContentNode node)
    {
        var rectangle = (RectTransform)built.Transform;
        rectangle.IsFree = built.Get<WorldCanvas>() is not null;
        if (node["pivot"] is { } pivot)
        {
            rectangle.Pivot = reader.Read<Vector2>(pivot, "pivot");
        }

        if (node["followsReading"] is { } follows)
        {
            rectangle.FollowsReading = reader.Read<bool>(follows, "followsReading");
        }

        Place(rectangle, node, 0, "left", "right", "width", "x");
        Place(rectangle, node, 1, "bottom", "top", "height", "y");
        if (node["at"] is { } place)
        {
            rectangle.LocalPosition = reader.Read<Vector3>(place, "at");
        }

        if (built.Get<LineLayout>() is not null)
        {
            LetSpanningChildrenGrow(rectangle);
        }

        SetText(built, node, "text");
        SetText(built, node, "key");
        SetIcon(built, node);
    }

    private void Place(RectTransform rectangle, ContentNode node, int axis, string low, string high, string extent, string shift)
    {
        var size = FindSize(node, axis, extent);
        var (fromLow, fromHigh) = (Read(node[low], low), Read(node[high], high));
        var isAuto = size?.Text == Auto;
        var length = isAuto ? 0 : Read(size, extent);
        var (anchorMin, anchorMax, offsetMin, offsetMax) = (rectangle.AnchorMin, rectangle.AnchorMax, rectangle.OffsetMin, rectangle.OffsetMax);
        var pivot = rectangle.Pivot;
        if (length is null || (fromLow is not null && fromHigh is not null))
        {
            (anchorMin[axis], anchorMax[axis], offsetMin[axis], offsetMax[axis]) = (0, 1, fromLow ?? 0, -(fromHigh ?? 0));
        }
        else
        {
            var anchor = fromLow is not null ? 0 : fromHigh is not null ? 1 : 0.5f;
            var start = fromLow ?? (fromHigh is { } distance ? -distance - length.Value : (Read(node[shift], shift) ?? 0) - (length.Value / 2));
            (anchorMin[axis], anchorMax[axis], offsetMin[axis], offsetMax[axis]) = (anchor, anchor, start, start + length.Value);

            // What fits its content grows away from the edge it hangs on.
            pivot[axis] = isAuto && node["pivot"] is null ? anchor : pivot[axis];
        }

        rectangle.Pivot = pivot;
        rectangle.Place(anchorMin, anchorMax, offsetMin, offsetMax);
        if (isAuto)
        {
            Fit(rectangle.SceneObject, axis);
        }
    }

    /// <summary>What is written last counts: an object says after its template how wide it is.</summary>
    private static ContentNode? FindSize(ContentNode node, int axis, string extent)
    {
        ContentNode? size = null;
        foreach (var (field, value) in node.Fields)
        {
            size = field == extent ? value : field == "size" && value.Items.Count == 2 ? value.Items[axis] : size;
        }

        return size;
    }

    private static void Fit(SceneObject built, int axis)
    {
        var fitter = built.Get<ContentFitter>();
        if (fitter is null)
        {
            fitter = built.Add<ContentFitter>();
            (fitter.FitsWidth, fitter.FitsHeight) = (false, false);
        }

        fitter.FitsWidth |= axis == 0;
        fitter.FitsHeight |= axis == 1;
    }

    /// <summary>A child that names no size spans its parent; within a group that means a share of the room that is left.</summary>
    private static void LetSpanningChildrenGrow(RectTransform group)
    {
        foreach (var child in group.Children.OfType<RectTransform>())
        {
            var spans = child.AnchorMax - child.AnchorMin;
            if (spans == Vector2.Zero)
            {
                continue;
            }

            var element = child.SceneObject.Get<LayoutElement>() ?? child.SceneObject.Add<LayoutElement>();
            element.FlexibleWidth = spans.X > 0 && element.FlexibleWidth < 0 && element.PreferredWidth < 0 ? 1 : element.FlexibleWidth;
            element.FlexibleHeight = spans.Y > 0 && element.FlexibleHeight < 0 && element.PreferredHeight < 0 ? 1 : element.FlexibleHeight;
        }
    }

    private void SetText(SceneObject built, ContentNode node, string field)
    {
        if (node[field] is not { } value)
        {
            return;
        }

        if (built.Descend().SelectMany(part => part.GetAll<Label>()).FirstOrDefault() is not { } label)
        {
            reader.Problem(value, field, "there is no Label to show it");
            return;
        }

        if (field == "key")
        {
            label.Key = value.Text;
            label.CheckContent((_, message) => reader.Problem(value, field, message));
        }
        else
        {
            label.Text = value.Text;
        }
    }

    private void SetIcon(SceneObject built, ContentNode node)
    {
        if (node["icon"] is not { } value)
        {
            return;
        }

        var images = built.Descend().SelectMany(part => part.GetAll<Image>()).ToArray();
        if ((images.FirstOrDefault(image => image.SceneObject.Name == "icon") ?? images.FirstOrDefault()) is { } shown)
        {
            shown.Sprite = reader.Read<Sprite>(value, "icon");
        }
        else
        {
            reader.Problem(value, "icon", "there is no Image to show it");
        }
    }

    private float? Read(ContentNode? node, string field)
    {
        if (node is null)
        {
            return null;
        }

        if (Length.TryParse(node.Text, CultureInfo.InvariantCulture, out var length))
        {
            return length;
        }

        reader.Problem(node, field, $"\"{node.Text}\" is neither a length nor \"{Auto}\"");
        return 0;
    }
}
