namespace Bramblemane.Game;

/// <summary>Asks for a height that fits the width the element was given, or the other way round.</summary>
public sealed class LayoutElementAspectRatio : LayoutElement
{
    [Authored]
    public float AspectRatio { get; set; } = 1;

    public override float PreferredHeight
    {
        get => FlexibleWidth < 1 || FlexibleHeight > 0 ? base.PreferredHeight : AspectRatio * SizeOr(Rectangle.Size.X, base.PreferredWidth);
        set => base.PreferredHeight = value;
    }

    public override float PreferredWidth
    {
        get => FlexibleHeight < 1 || FlexibleWidth > 0 ? base.PreferredWidth : AspectRatio * SizeOr(Rectangle.Size.Y, base.PreferredHeight);
        set => base.PreferredWidth = value;
    }

    private static float SizeOr(float size, float preferred) =>
        size > float.Epsilon ? size : preferred > float.Epsilon ? preferred : 1;
}
