/*
 * Paints the particle shapes into one square texture, in white and greys so that an effect's
 * colours can tint them. The first read of Picture runs Draw, which gives each enum value its own
 * cell and calls DrawShape there; later reads return the same texture. CellOf tells where a shape
 * lies by the same arithmetic on the enum value that Draw uses, so the two must change together.
 */
using System.Numerics;
using SkiaSharp;

namespace Bramblemane.Engine;

/// <summary>One picture with all particle shapes, drawn when first needed.</summary>
internal static class ParticleSheet
{
    /// <summary>
    /// Four by four cells hold exactly the sixteen shapes of the enum. One more would fall into a
    /// fifth row outside the picture, so raise this first.
    /// </summary>
    private const int Cells = 4;
    private const int CellPixels = 64;

    private static Texture? _picture;

    public static Texture Picture => _picture ??= Draw();

    /// <summary>Left, bottom and size of a shape's cell, as shares of the picture.</summary>
    public static Vector3 CellOf(ParticleShape shape) =>
        new((int)shape % Cells / (float)Cells, (int)shape / Cells / (float)Cells, 1f / Cells);

    private static Texture Draw()
    {
        var size = Cells * CellPixels;
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        foreach (var shape in Enum.GetValues<ParticleShape>())
        {
            // Shapes are drawn from -1 to 1 with y upwards; the first row of cells is the lowest.
            canvas.Save();
            canvas.ResetMatrix();
            // Moves the origin to the middle of the cell. Drop has the value 7, so column 3 and
            // row 1: its centre is at 224, 96, and CellOf gives 0.75, 0.25 and 0.25.
            canvas.Translate((((int)shape % Cells) + 0.5f) * CellPixels, (((int)shape / Cells) + 0.5f) * CellPixels);
            // One unit becomes about 30 of the 32 pixels from centre to edge. The strip of nearly
            // 2 pixels left empty on each side keeps neighbouring shapes apart when the texture is
            // filtered.
            canvas.Scale(CellPixels / 2f * 0.94f);
            // Comes after the scaling because the rectangle is in shape units. Clips only ever
            // shrink, so without the Restore below the next cell would have nothing left to draw
            // on.
            canvas.ClipRect(new SKRect(-1, -1, 1, 1));
            DrawShape(canvas, shape);
            canvas.Restore();
        }

        // Skia's first row is the top one, ours the lowest: what it draws downwards comes out upright.
        var pixels = new byte[size * size * 4];
        using var image = surface.Snapshot();
        unsafe
        {
            fixed (byte* start = pixels)
            {
                // Reading as Unpremul converts the surface's premultiplied colours to straight
                // ones, so that soft edges stay white instead of darkening. Rows are packed
                // without padding, 1024 bytes each, and the array stays pinned while Skia writes
                // to it.
                image.ReadPixels(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul), (nint)start, size * 4, 0, 0);
            }
        }

        return new Texture(size, size, pixels, hasMipmaps: true);
    }

    private static void DrawShape(SKCanvas canvas, ParticleShape shape)
    {
        switch (shape)
        {
            case ParticleShape.Glow:
                Fade(canvas, 0, 0, 1, 255);
                break;
            case ParticleShape.Puff:
                // Three overlapping spots make the uneven cloud; none reaches further than 0.9
                // from the centre along either axis, so the clip cuts nothing off.
                Fade(canvas, -0.3f, -0.15f, 0.6f, 170);
                Fade(canvas, 0.35f, -0.2f, 0.55f, 160);
                Fade(canvas, 0.05f, 0.25f, 0.65f, 190);
                break;
            case ParticleShape.Heart:
                // The body is slightly grey so that the lighter patch drawn after it shows as a
                // highlight. Other shapes shade themselves in the same way, and the order matters
                // because later fills cover earlier ones.
                Fill(canvas, "M0 -.85 C-1.35 .05 -.85 .95 -.4 .8 C-.15 .75 0 .55 0 .4 C0 .55 .15 .75 .4 .8 C.85 .95 1.35 .05 0 -.85 Z", 225);
                Fill(canvas, "M-.55 .55 C-.75 .45 -.75 .15 -.6 .05 C-.55 .25 -.45 .4 -.3 .5 C-.35 .6 -.45 .6 -.55 .55 Z", 255);
                break;
            case ParticleShape.Leaf:
                Fill(canvas, "M0 -.95 C-.75 -.3 -.6 .5 0 .95 C.6 .5 .75 -.3 0 -.95 Z", 215);
                // Covers just the right half again, so that the step in brightness reads as the
                // midrib.
                Fill(canvas, "M0 -.95 C.75 -.3 .6 .5 0 .95 Z", 250);
                break;
            case ParticleShape.Petal:
                Fill(canvas, "M0 -.8 C-.9 -.1 -.75 .75 -.15 .7 L0 .55 L.15 .7 C.75 .75 .9 -.1 0 -.8 Z", 245);
                break;
            case ParticleShape.Sparkle:
                Fade(canvas, 0, 0, 0.5f, 150);
                Fill(canvas, "M0 1 C.06 .12 .12 .06 1 0 C.12 -.06 .06 -.12 0 -1 C-.06 -.12 -.12 -.06 -1 0 C-.12 .06 -.06 .12 0 1 Z", 255);
                break;
            case ParticleShape.Star:
                Fill(canvas, "M0 .95 L.26 .33 L.93 .29 L.42 -.14 L.59 -.79 L0 -.43 L-.59 -.79 L-.42 -.14 L-.93 .29 L-.26 .33 Z", 245);
                break;
            case ParticleShape.Drop:
                Fill(canvas, "M0 .95 C.15 .4 .6 .1 .6 -.35 C.6 -.7 .35 -.92 0 -.92 C-.35 -.92 -.6 -.7 -.6 -.35 C-.6 .1 -.15 .4 0 .95 Z", 235);
                Fade(canvas, -0.2f, -0.4f, 0.25f, 255);
                break;
            case ParticleShape.Coin:
                // From rim to face to inner ring; the larger disc must come first or it would hide
                // the others.
                Circle(canvas, 0.95f, 200, 0);
                Circle(canvas, 0.75f, 255, 0);
                Circle(canvas, 0.45f, 205, 0.12f);
                break;
            case ParticleShape.Ring:
                Circle(canvas, 0.85f, 255, 0.1f);
                Circle(canvas, 0.6f, 255, 0.04f);
                break;
            case ParticleShape.Blade:
                Fill(canvas, "M-.12 -.95 C-.2 0 .05 .6 .35 .95 C.3 .4 .22 -.2 .12 -.95 Z", 235);
                break;
            case ParticleShape.Feather:
                Fill(canvas, "M0 -.95 L-.05 -.6 C-.5 -.3 -.5 .5 0 .95 C.45 .6 .45 -.2 .05 -.6 Z", 240);
                Fill(canvas, "M-.03 -.95 L-.03 .8 L.03 .8 L.03 -.95 Z", 190);
                break;
            case ParticleShape.Note:
                Fill(canvas, "M.25 -.5 L.25 .9 C.45 .6 .7 .55 .65 .15 C.6 .35 .45 .4 .38 .42 L.38 -.55 C.38 -.85 -.45 -1 -.45 -.6 C-.45 -.3 .05 -.25 .25 -.5 Z", 250);
                break;
            case ParticleShape.Crumb:
                Fill(canvas, "M-.5 -.6 L.35 -.75 L.8 -.1 L.45 .6 L-.35 .7 L-.8 .05 Z", 225);
                Fill(canvas, "M-.35 .7 L-.2 .1 L.8 -.1 L.45 .6 Z", 255);
                break;
            case ParticleShape.Snowflake:
                for (var arm = 0; arm < 3; arm++)
                {
                    // Each bar runs through the centre and out on both sides, so three of them, 60
                    // degrees apart, make six arms. The rotation stays on the canvas until Draw
                    // restores it.
                    Fill(canvas, "M-.08 -.9 L-.08 .9 L.08 .9 L.08 -.9 Z", 250);
                    canvas.RotateDegrees(60);
                }

                break;
            case ParticleShape.Bubble:
                Circle(canvas, 0.88f, 255, 0.07f);
                Fade(canvas, -0.35f, 0.35f, 0.3f, 230);
                break;
            default:
                // Draw goes through the whole enum, so a value without a case here makes the first
                // read of Picture throw, even if no effect uses that shape.
                throw new ArgumentOutOfRangeException(nameof(shape), shape, null);
        }
    }

    private static void Fill(SKCanvas canvas, string path, byte light)
    {
        // The same level in all three channels gives an opaque grey, which darkens the tint
        // without shifting its hue.
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(light, light, light) };
        using var outline = SKPath.ParseSvgPathData(path);
        canvas.DrawPath(outline, paint);
    }

    /// <summary>A full disc, or a ring of some width.</summary>
    private static void Circle(SKCanvas canvas, float radius, byte light, float ringWidth)
    {
        // A stroke is centred on the radius, so a ring of radius 0.85 and width 0.1 covers 0.8 to
        // 0.9; its outer edge must stay within 1. A width of 0 means a filled disc.
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = new SKColor(light, light, light),
            IsStroke = ringWidth > 0,
            StrokeWidth = ringWidth,
        };
        canvas.DrawCircle(0, 0, radius, paint);
    }

    private static void Fade(SKCanvas canvas, float x, float y, float radius, byte strength)
    {
        // Only the alpha changes, from strength at the centre through half of it midway to 0 at
        // the rim: 255, 127, 0. The circle thus ends where nothing is visible and needs no
        // smoothed edge.
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(
                new SKPoint(x, y), radius, [SKColors.White.WithAlpha(strength), SKColors.White.WithAlpha((byte)(strength / 2)), SKColors.White.WithAlpha(0)], [0, 0.5f, 1], SKShaderTileMode.Clamp),
        };
        canvas.DrawCircle(x, y, radius, paint);
    }
}
