using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Shows any texture: a photograph, or what a camera sees, as sharp as it was drawn.</summary>
public class RawImage : Graphic
{
    /// <summary>The part to show, counted from the lower left corner, from 0 to 1: x, y, width, height.</summary>
    public Vector4 Part = new(0, 0, 1, 1);

    public Texture? Texture { get; set; }

    /// <summary>How many real pixels the rectangle covers now: the size a texture needs to look sharp here.</summary>
    public (int Width, int Height) PixelSize
    {
        get
        {
            var size = Rectangle.Size * Display.Scale;
            return (Math.Max(1, (int)MathF.Round(size.X)), Math.Max(1, (int)MathF.Round(size.Y)));
        }
    }

    protected internal override void Draw(CanvasPainter painter)
    {
        if (Texture is not null)
        {
            painter.SetTint(Color);
            painter.DrawTexture(Texture, Rectangle.Rect, new Rect(Part.X, Part.Y, Part.Z, Part.W));
        }
    }
}

/// <summary>A texture, or a part of one, as something an image can show: icons that a camera drew, pictures of the news.</summary>
public sealed class TextureSprite(Texture texture, Rect? part = null) : Sprite
{
    /// <summary>In pixels, from the lower left corner.</summary>
    public Rect Part { get; } = part ?? new Rect(0, 0, texture.Width, texture.Height);

    public override Vector2 Size => Part.Size;

    internal override (Texture Texture, Vector4 Region)? Picture =>
        (texture, new Vector4(Part.X / texture.Width, Part.Y / texture.Height, Part.Width / texture.Width, Part.Height / texture.Height));

    internal override void Draw(CanvasPainter painter, Rect place, SpriteMode mode)
    {
        if (mode.KeepsShape)
        {
            place = place.Fit(Size);
        }

        var whole = new Vector2(texture.Width, texture.Height);
        painter.DrawTexture(texture, place, Rect.Between(Part.Min / whole, Part.Max / whole));
    }
}

/// <summary>Several sprites on top of each other, the first at the back: a portrait on its ground and within its frame.</summary>
public sealed class LayeredSprite(params Sprite[] layers) : Sprite
{
    public override Vector2 Size => layers[0].Size;

    internal override void Draw(CanvasPainter painter, Rect place, SpriteMode mode)
    {
        foreach (var layer in layers)
        {
            layer.Draw(painter, place, mode);
        }
    }
}
