/*
 * Loads an SVG picture on first use and shows it in two ways: as a texture of fixed height through
 * Picture, or through Draw, which paints it at the exact pixel size into the painter's atlas and
 * then adds a quad that shows that region. Later draws with the same key find the region and skip
 * the painting.
 */
using System.Numerics;
using SkiaSharp;

namespace Bramblemane.Engine;

/// <summary>A small picture drawn from an SVG file, sharp at every size.</summary>
public sealed class Icon : Sprite
{
    /// <summary>Sharp enough for signs in the world.</summary>
    private const int TextureHeight = 192;

    private static readonly SKColor ShadowColor = SKColor.Parse("#2A150A").WithAlpha(102);

    /// <summary>Below the content folder; left out, it is the icon's own name among the icons.</summary>
    public string File = "";

    /// <summary>For arrows that mean on or back: they point the other way for those who read from the right.</summary>
    public bool FollowsReading;

    private SvgPicture? _picture;
    private Texture? _texture;

    /// <summary>
    /// Without a readable drawing, layout still gets a size of 64 by 64.
    /// </summary>
    public override Vector2 Size => Drawing?.Size ?? new Vector2(64);

    private SvgPicture? Drawing => _picture ??= SvgPicture.Load(Path);

    /// <summary>
    /// Made once and kept; plain white stands in when there is no drawing.
    /// </summary>
    internal override (Texture Texture, Vector4 Region)? Picture =>
        (_texture ??= Drawing is null ? Texture.White : Drawing.ToTexture(TextureHeight), PictureQuad.Whole);

    private string Path => System.IO.Path.Combine(Assets.Folder, File.Length > 0 ? File : $"interface/icons/{Name}.svg");

    protected internal override void Check(ContentCheck check) =>
        check.Require(Drawing is not null, nameof(File), $"there is no picture \"{Path}\", or it cannot be read");

    internal override void Draw(CanvasPainter painter, Rect place, SpriteMode mode)
    {
        if (Drawing is not { } picture)
        {
            return;
        }

        if (mode.KeepsShape)
        {
            place = place.Fit(picture.Size);
        }

        // The atlas holds whole pixels, so fractions are cut off, and an icon less than one pixel
        // wide or high is not drawn.
        var area = painter.ToPixels(place);
        var (width, height) = ((int)area.Width, (int)area.Height);
        if (width <= 0 || height <= 0)
        {
            return;
        }

        // Room on all four sides, so the shadow isn't cut off at the region's edge. At 1.5 pixels
        // per unit, 7.5 rounds up to 8.
        var margin = mode.CastsShadow ? (int)MathF.Ceiling(5 * painter.PixelsPerUnit) : 0;
        // Size and margin belong to the key because the painted pixels depend on both.
        var key = new ArtKey(this, width, height, margin);
        if (!painter.TryFind(key, out var region))
        {
            region = painter.Reserve(key, width + (2 * margin), height + (2 * margin));
            Paint(painter.Open(region), picture, width, height, margin, painter.PixelsPerUnit);
        }

        var source = new Rect(region.X, region.Y, region.Width, region.Height);
        // The quad grows by the margin, so the icon itself stays in its place. For mirroring, a
        // source at x = 10 of width 20 becomes x = 30 of width -20, read from right to left.
        painter.AddAtlasQuad(
            new Rect(area.X - margin, area.Y - margin, region.Width, region.Height),
            FollowsReading && mode.BeginsRight ? source with { X = source.XMax, Width = -source.Width } : source);
    }

    private static void Paint(SKCanvas canvas, SvgPicture picture, int width, int height, int margin, float scale)
    {
        canvas.Translate(margin, margin);
        if (margin > 0)
        {
            using var shadow = SKImageFilter.CreateDropShadow(0, 2.6f * scale, 1.6f * scale, 1.6f * scale, ShadowColor);
            using var layer = new SKPaint { ImageFilter = shadow };
            canvas.SaveLayer(layer);
        }

        // Scaled after the shift, so the margin stays in pixels while the picture's own units
        // stretch to the wanted size.
        canvas.Scale(width / picture.Size.X, height / picture.Size.Y);
        canvas.DrawPicture(picture.Drawing);
        if (margin > 0)
        {
            // Closing the layer is what applies the filter, laying the shadow under the finished
            // picture.
            canvas.Restore();
        }

        canvas.Restore();
    }
}
