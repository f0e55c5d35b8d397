/*
 * Ties a handle's place and length to a scroll view's normalised position. The view calls Show
 * when its content has moved or changed size, which also tells the bar which view it serves; until
 * then dragging does nothing. Dragging goes the other way: it sets the view's position, and the
 * handle follows at the view's next Show.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Shows which part of a scroll view's content is seen, and moves it when its handle is dragged.</summary>
[OnRectangle]
public sealed class ScrollBar : Component, IPointerDown, IInitializeDrag, IDrag
{
    private const float ShortestHandle = 32;

    [Required]
    public RectTransform? Handle;

    private ScrollView? _view;
    private float _grip;

    /// <summary>
    /// The longer side decides: 0 is horizontal, 1 vertical, and a square counts as vertical.
    /// </summary>
    private int Axis => ((RectTransform)Transform).Size.X > ((RectTransform)Transform).Size.Y ? 0 : 1;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (Handle is null)
        {
            return;
        }

        // A press beside the handle brings its middle there.
        var place = Handle.ToLocal(pointer.Position)[Axis] - Handle.Rect.Center[Axis];
        // Remembers how far from the handle's middle it was seized, so that it does not jump under
        // the pointer.
        _grip = Handle.Contains(pointer.Position) ? place : 0;
        OnDrag(pointer);
    }

    public void OnInitializeDrag(PointerEvent pointer) => pointer.UsesDragThreshold = false;

    public void OnDrag(PointerEvent pointer)
    {
        if (_view is null || Handle is null)
        {
            return;
        }

        var (axis, track) = (Axis, (RectTransform)Transform);
        var room = track.Size[axis] - Handle.Size[axis];
        // The handle's near edge, measured from the track's low end. With a track of 200, a handle
        // of 50 and the pointer at 100 with no grip, it is 75 of 150 free units, so the position
        // is 0.5.
        var start = track.ToLocal(pointer.Position)[axis] - _grip - track.Rect.Min[axis] - (Handle.Size[axis] / 2);
        var position = _view.NormalizedPosition;
        start = axis == 0 && track.BeginsRight ? room - start : start;
        position[axis] = room <= 0 ? position[axis] : Math.Clamp(start / room, 0, 1);
        _view.NormalizedPosition = position;
        _view.StopMoving();
    }

    internal void Show(ScrollView view)
    {
        _view = view;
        if (Handle is null || view.Content is null)
        {
            return;
        }

        var (axis, track) = (Axis, (RectTransform)Transform);
        var share = view.Content.Size[axis] <= 0 ? 1 : view.View.Size[axis] / view.Content.Size[axis];
        Handle.SceneObject.ActiveSelf = share < 0.999f;
        Get<Image>()?.Enabled = Handle.SceneObject.ActiveSelf;
        // A track of 200 with a quarter of the content in view gets a handle of 50. Very long
        // content stops at the shortest handle, unless the track is shorter still.
        var length = MathF.Min(track.Size[axis], MathF.Max(ShortestHandle, track.Size[axis] * MathF.Min(1, share)));
        var start = (track.Size[axis] - length) * Math.Clamp(view.NormalizedPosition[axis], 0, 1);
        var (min, max) = (Handle.OffsetMin, Handle.OffsetMax);
        (min[axis], max[axis]) = (start, start + length);
        var across = axis == 0 ? Vector2.UnitY : Vector2.UnitX;
        Handle.Place(Vector2.Zero, across, min, max);
    }
}
