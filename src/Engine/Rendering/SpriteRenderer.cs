using System.Numerics;
using Raylib_cs;

namespace Bramblemane.Engine;

/// <summary>Shows a sprite in the world, upright on its object or always turned to the camera.</summary>
public sealed class SpriteRenderer : Renderer
{
    [Authored]
    public Sprite? Sprite { get; set; }

    [Authored]
    public Rgba Colour { get; set; } = Rgba.White;

    /// <summary>How high it stands, in metres, before its object's scale.</summary>
    [Authored]
    public float Height { get; set; } = 1;

    /// <summary>Signs keep from filling the picture: they take no more of its height than this share, however near they come.</summary>
    [Authored]
    public float MostOfPicture { get; set; } = float.PositiveInfinity;

    [Authored]
    public bool FacesCamera { get; set; }

    /// <summary>Takes the world's light instead of shining by itself.</summary>
    [Authored]
    public bool IsLit { get; set; }

    /// <summary>Whatever stands before it does not hide it.</summary>
    [Authored]
    public bool IsSeenThroughWalls { get; set; }

    public override Bounds Bounds => Bounds.Around(
        Transform.Position, new Vector3(new Vector2(HalfSize.X, HalfSize.Y).Length() * Transform.WorldScale.Y));

    internal override bool IsTransparent => true;

    private Vector2 HalfSize => Sprite is { Size: { X: > 0, Y: > 0 } size }
        ? new Vector2(size.X / size.Y, 1) * (Height / 2)
        : new Vector2(Height / 2);

    internal override void Paint(PaintPass pass)
    {
        if (Sprite?.Picture is not var (texture, region))
        {
            return;
        }

        var world = WorldAt(pass.Blend);
        var scale = Transform.WorldScale.Y;
        var size = HalfSize * MathF.Min(1, MostOfPicture / pass.View.ShareOfHeight(world.Translation, Height * scale));
        var quad = FacesCamera
            ? PictureQuad.Facing(pass.View, world.Translation, size * scale, Colour, 0, region, IsLit)
            : new PictureQuad(
                world.Translation,
                Vector3.TransformNormal(new Vector3(size.X, 0, 0), world),
                Vector3.TransformNormal(new Vector3(0, size.Y, 0), world),
                Colour, region, IsLit);
        if (IsSeenThroughWalls)
        {
            Rlgl.DisableDepthTest();
            pass.PaintPictures(texture, [quad]);
            Rlgl.EnableDepthTest();
            return;
        }

        pass.PaintPictures(texture, [quad]);
    }
}
