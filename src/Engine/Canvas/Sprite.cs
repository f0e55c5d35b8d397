using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A flat picture that an <see cref="Image"/> can show: a drawn shape, an icon, or a part of a texture.</summary>
public abstract class Sprite : DataAsset
{
    /// <summary>The size it was made for, in units.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>The texture and region that show it in the world, from 0 to 1; null for shapes that only a canvas can draw.</summary>
    internal virtual (Texture Texture, Vector4 Region)? Picture => null;

    internal abstract void Draw(CanvasPainter painter, Rect place, SpriteMode mode);
}

/// <summary>How an image asks its sprite to be drawn.</summary>
internal readonly record struct SpriteMode(bool KeepsShape, bool CastsShadow, bool BeginsRight);
