namespace Bramblemane.Engine;

/// <summary>Cuts off what lies below this rectangle in the hierarchy and sticks out of it, for the eye and for the pointer.</summary>
[OnRectangle]
public sealed class ClipArea : Component
{
    protected internal override void OnEnable() => ((RectTransform)Transform).Clip = this;

    protected internal override void OnDisable() => ((RectTransform)Transform).Clip = null;
}
