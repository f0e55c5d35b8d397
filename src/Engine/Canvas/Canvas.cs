namespace Bramblemane.Engine;

/// <summary>Shows the rectangles below it on the screen. Canvases with a higher order lie on top and are touched first.</summary>
[OnRectangle]
public class Canvas : Component
{
    /// <summary>The layer that parts of the canvas are born on; it tells them from other things that lie on the screen.</summary>
    public const int Layer = 5;

    public int SortingOrder;

    public RectTransform Rectangle => (RectTransform)Transform;

    protected internal override void OnEnable()
    {
        Rectangle.Canvas = this;
        CanvasSystem.Add(this);
    }

    protected internal override void OnDisable()
    {
        Rectangle.Canvas = null;
        CanvasSystem.Remove(this);
    }
}

/// <summary>A canvas that stands in the world, such as a sign above an animal; one unit is as long as there.</summary>
public sealed class WorldCanvas : Canvas
{
    protected internal override void OnWake() => Rectangle.IsFree = true;
}
