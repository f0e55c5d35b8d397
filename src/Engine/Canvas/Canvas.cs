using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Shows the rectangles below it on the screen. Canvases with a higher order lie on top and are touched first.</summary>
[OnRectangle]
public class Canvas : Component
{
    /// <summary>The layer that parts of the canvas are made on; it tells them from other things on the screen.</summary>
    public const int Layer = 5;

    public int SortingOrder;

    /// <summary>Whether a canvas within another is seen whole where the parts around it are cut off, like a list that drops down.</summary>
    public bool EscapesClip;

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
    private Vector3 _earlier;
    private Vector3 _latest;

    protected internal override void OnWake() => Rectangle.IsFree = true;

    protected internal override void OnEnable()
    {
        base.OnEnable();
        _earlier = _latest = Transform.Position;
    }

    internal void RememberPlace() => (_earlier, _latest) = (_latest, Transform.Position);

    /// <summary>Where it is between two steps.</summary>
    internal Vector3 PlaceAt(float blend) => Vector3.Lerp(_earlier, _latest, blend);
}
