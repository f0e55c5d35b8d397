namespace Bramblemane.Game;

/// <summary>Scales an element as its parent's height differs from the one it was designed for.</summary>
[OnRectangle]
public sealed class AnchoredSizeScaler : Component
{
    /// <summary>Left at zero, it is the parent's size when the element is enabled.</summary>
    public Vector2 ReferenceParentRectSize;

    public Vector2 ReferenceScale;

    protected override void OnEnable()
    {
        if (ReferenceParentRectSize == Vector2.Zero && Transform.Parent is RectTransform parent)
        {
            ReferenceParentRectSize = parent.Size;
        }

        if (ReferenceScale == Vector2.Zero)
        {
            ReferenceScale = Vector2.One;
        }
    }

    protected override void OnStart()
    {
        if (Transform.Parent is not RectTransform parent)
        {
            return;
        }

        LayoutSystem.Force();
        Transform.LocalScale = new Vector3(ReferenceScale * parent.Size.Y / ReferenceParentRectSize.Y, 0);
    }
}
