using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>From which side an image is uncovered as its fill amount grows.</summary>
public enum FillDirection
{
    None,
    Right,
    Left,
    Up,
    Down,
    Clockwise,
}

/// <summary>Shows a sprite, tinted, treated or partly uncovered.</summary>
[ShortForm(nameof(Sprite))]
public class Image : Graphic
{
    public Sprite? Sprite;

    public ImageMaterial? Material;

    /// <summary>Icons keep their shape within the rectangle; set false to stretch them.</summary>
    public bool KeepsShape = true;

    /// <summary>A soft shadow below an icon, which lifts it off its ground.</summary>
    public bool CastsShadow;

    public FillDirection FillDirection;

    /// <summary>How much is uncovered, from 0 to 1.</summary>
    public float FillAmount = 1;

    /// <summary>Nothing has said yet what it shows: it is a white rectangle.</summary>
    internal bool IsUnfilled => Sprite is null && !HasColor;

    protected internal override void Draw(CanvasPainter painter)
    {
        var place = Rectangle.Rect;
        painter.SetTint(Multiply(Color, Material?.Tint ?? Rgba.White), Material);
        if (Sprite is null)
        {
            painter.DrawRectangle(place);
            return;
        }

        if (FillDirection != FillDirection.None && FillAmount < 1)
        {
            painter.Uncover(place, FillDirection, Math.Clamp(FillAmount, 0, 1));
        }

        Sprite.Draw(painter, place, new SpriteMode(KeepsShape, CastsShadow, Rectangle.BeginsRight));
        painter.UncoverAll();
    }

    private static Rgba Multiply(Rgba one, Rgba other) => new(one.R * other.R, one.G * other.G, one.B * other.B, one.A * other.A);
}
