using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A flat picture that an <see cref="Image"/> can show: a drawn shape, an icon, or a part of a texture.</summary>
public abstract class Sprite : DataAsset
{
    /// <summary>The size it was made for, in units.</summary>
    public abstract Vector2 Size { get; }

    internal abstract void Draw(CanvasPainter painter, Rect place, SpriteMode mode);
}

/// <summary>How an image asks its sprite to be drawn.</summary>
internal readonly record struct SpriteMode(bool KeepsShape, bool CastsShadow);
