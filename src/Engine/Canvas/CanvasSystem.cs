/*
 * Holds the canvases and walks their rectangle trees, parents first to draw them and last children
 * first to find what the pointer meets. BeginRun must come before drawing, because it makes the
 * painter and hooks into the layout step and the display. Screen canvases go through Sort, Above
 * and the recursive Draw or Find; a WorldCanvas is passed over there and painted by PaintWorld for
 * one camera at a time. Both ways of drawing share the recursive Draw, the painter and the canvas
 * list, which Clear empties at the end.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>What the pointer meets at one point.</summary>
public readonly record struct CanvasHit(SceneObject SceneObject, int SortingOrder);

/// <summary>All canvases of the run: draws them in order and finds what lies under a point.</summary>
public static class CanvasSystem
{
    /// <summary>Above the world and everything painted over it.</summary>
    private const int DrawingOrder = 1000;

    private static readonly List<Canvas> Canvases = [];
    /// <summary>
    /// Working list of PaintWorld, kept only to reuse its memory: each call empties and refills it.
    /// </summary>
    private static readonly List<(WorldCanvas Canvas, Vector3 Place, float Distance)> InWorld = [];
    /// <summary>
    /// Null until BeginRun finds a window, and again after Clear; PaintWorld then draws nothing.
    /// </summary>
    private static CanvasPainter? _painter;

    /// <summary>Everything that the pointer meets at a point of the screen, the top-most first.</summary>
    public static void Raycast(Vector2 point, List<CanvasHit> hits)
    {
        hits.Clear();
        Sort();
        // Sorted by ascending order, the last canvas is drawn last and so lies on top; walking
        // backwards puts its hits first.
        for (var index = Canvases.Count - 1; index >= 0; index--)
        {
            var canvas = Canvases[index];
            // A canvas nested in others is left out when a group above it lets the pointer
            // through, or when the point lies outside the clip it inherits, which is never larger
            // than the display.
            if (canvas is not WorldCanvas && Above(canvas) is { CanBeTouched: true } above && above.Clip.Contains(point))
            {
                Find(canvas.Rectangle, canvas, point, hits);
            }
        }
    }

    internal static void BeginRun()
    {
        LayoutSystem.BeginRun();
        StepLoop.AddSystem(StepPhase.Layout, RememberPlaces);
        if (Display.HasWindow)
        {
            _painter = new CanvasPainter();
            Display.AddDrawer(DrawingOrder, _ => Draw(_painter));
        }
    }

    internal static void Clear()
    {
        Canvases.Clear();
        InWorld.Clear();
        LayoutSystem.Clear();
        _painter?.Dispose();
        _painter = null;
    }

    private static void RememberPlaces()
    {
        foreach (var canvas in Canvases)
        {
            (canvas as WorldCanvas)?.RememberPlace();
        }
    }

    /// <summary>Draws the canvases that stand in the world, behind what is nearer; those of one order from far to near.</summary>
    internal static void PaintWorld(Camera camera, PaintPass pass)
    {
        InWorld.Clear();
        foreach (var canvas in Canvases)
        {
            if (canvas is WorldCanvas inWorld && camera.Sees(canvas.SceneObject))
            {
                var place = inWorld.PlaceAt(pass.Blend);
                // The square is enough to compare distances and spares a root.
                InWorld.Add((inWorld, place, Vector3.DistanceSquared(place, pass.View.Position)));
            }
        }

        if (InWorld.Count == 0 || _painter is null)
        {
            return;
        }

        // Lower sorting orders come first, and within one order the farther canvas, so that nearer
        // ones cover it. With order 0 at squared distances 4 and 9 and order 1 at 25, the sequence
        // is 9, 4, 25.
        InWorld.Sort(static (one, other) => one.Canvas.SortingOrder != other.Canvas.SortingOrder
            ? one.Canvas.SortingOrder.CompareTo(other.Canvas.SortingOrder)
            : other.Distance.CompareTo(one.Distance));
        _painter.BeginWorld();
        foreach (var (canvas, place, _) in InWorld)
        {
            // Shifts the whole canvas from where its transform stands now to the place for this
            // pass, before the camera's matrix applies. With the transform at x = 10 and the place
            // at 9.5, everything moves by -0.5.
            var view = Matrix4x4.CreateTranslation(place - canvas.Transform.Position) * pass.View.ViewProjection;
            Draw(_painter, canvas.Rectangle, canvas, 1, Rect.Everything, view);
        }

        _painter.EndWorld();
    }

    internal static void Add(Canvas canvas) => Canvases.Add(canvas);

    internal static void Remove(Canvas canvas) => Canvases.Remove(canvas);

    /// <summary>Few canvases, nearly always in order already: moving the odd one keeps equals as they are.</summary>
    private static void Sort()
    {
        // Insertion sort, since List.Sort may swap equals and canvases of one order would change
        // places. Orders 0, 2, 1 become 0, 1, 2: the 1 passes the 2 and stops at the 0.
        for (var index = 1; index < Canvases.Count; index++)
        {
            var canvas = Canvases[index];
            var place = index;
            while (place > 0 && canvas.SortingOrder < Canvases[place - 1].SortingOrder)
            {
                Canvases[place] = Canvases[place - 1];
                place--;
            }

            Canvases[place] = canvas;
        }
    }


    private static void Draw(CanvasPainter painter)
    {
        Sort();
        painter.BeginPicture();
        foreach (var canvas in Canvases)
        {
            if (canvas is not WorldCanvas)
            {
                var above = Above(canvas);
                // Above covers only the parents; the canvas's own group and clip are applied by
                // the recursive Draw, so neither counts twice.
                Draw(painter, canvas.Rectangle, canvas, above.Alpha, above.Clip, view: null);
            }
        }

        painter.EndPicture();
    }

    private static void Draw(CanvasPainter painter, RectTransform part, Canvas canvas, float alpha, Rect clip, Matrix4x4? view, bool isDull = false)
    {
        // A part that carries another canvas ends the walk here, with all below it, because that
        // canvas is drawn in its own turn and order.
        if (!part.SceneObject.ActiveSelf || (part.Canvas is { } own && own != canvas))
        {
            return;
        }

        if (part.Group is { } group)
        {
            // Alpha 0.5 from above and 0.5 here give 0.25, or 0.5 if the group ignores its
            // parents.
            alpha = group.IgnoresParentGroups ? group.Alpha : alpha * group.Alpha;
        }

        // Ends the whole branch, including children whose group ignores its parents.
        if (alpha <= 0)
        {
            return;
        }

        // Only ever switched on, so all parts below a widget that is not interactable are dull
        // too.
        isDull |= part.Widget is { Interactable: false };
        if (part.Graphic is not null)
        {
            painter.Begin(part, alpha, clip, view, isDull);
            DrawGraphics(painter, part);
        }

        // Cut after the part's own graphics are drawn, so its clip holds for its children only.
        // With a view given, the clip stays as it was passed in.
        if (part.Clip is not null && view is null)
        {
            clip = clip.Cut(part.WorldRect);
        }

        var children = part.Children;
        for (var index = 0; index < children.Count; index++)
        {
            if (children[index] is RectTransform child)
            {
                Draw(painter, child, canvas, alpha, clip, view, isDull);
            }
        }
    }

    private static void DrawGraphics(CanvasPainter painter, RectTransform part)
    {
        for (var graphic = part.Graphic; graphic is not null; graphic = graphic.Next)
        {
            try
            {
                graphic.Draw(painter);
            }
            catch (Exception exception)
            {
                // It would fail again in every picture.
                EngineLog.Exception(exception, graphic);
                graphic.Enabled = false;
                // Graphic.OnDisable sets Next to null, so the chain can't be followed from here.
                // Later graphics of this part miss this picture; its children are still drawn.
                return;
            }
        }
    }

    private static void Find(RectTransform part, Canvas canvas, Vector2 point, List<CanvasHit> hits)
    {
        if (!part.SceneObject.ActiveSelf || (part.Canvas is { } own && own != canvas) || part.Group is { BlocksRaycasts: false })
        {
            return;
        }

        // Children outside a part can still be met unless it has a clip. They are searched before
        // the part's own graphics because they are drawn over them.
        if (part.Clip is null || part.Contains(point))
        {
            for (var index = part.Children.Count - 1; index >= 0; index--)
            {
                if (part.Children[index] is RectTransform child)
                {
                    Find(child, canvas, point, hits);
                }
            }
        }

        for (var graphic = part.Graphic; graphic is not null; graphic = graphic.Next)
        {
            if (graphic.IsTarget && part.Contains(point))
            {
                hits.Add(new CanvasHit(part.SceneObject, canvas.SortingOrder));
                // One hit for each part is enough, however many of its graphics are targets.
                return;
            }
        }
    }

    /// <summary>What a canvas within another takes over from the parts that hold it.</summary>
    private static (float Alpha, Rect Clip, bool CanBeTouched) Above(Canvas canvas)
    {
        var (alpha, clip, canBeTouched) = (1f, new Rect(0, 0, Display.Width, Display.Height), true);
        for (var above = canvas.Rectangle.Parent; above is not null; above = above.Parent)
        {
            // A plain transform between rectangles adds nothing, but the climb goes on past it.
            if (above is not RectTransform part)
            {
                continue;
            }

            alpha *= part.Group?.Alpha ?? 1;
            canBeTouched &= part.Group?.BlocksRaycasts ?? true;
            // A canvas that escapes clips keeps the full display, yet still takes over alpha and
            // the pointer rule.
            clip = part.Clip is null || canvas.EscapesClip ? clip : clip.Cut(part.WorldRect);
        }

        return (alpha, clip, canBeTouched);
    }
}
