/*
 * Draws a rounded panel from layers painted with Skia and keeps the result in the painter's atlas.
 * Draw turns the place into pixels, picks the smallest picture that can stand for it, paints that
 * if the atlas does not have it yet, and lets Slice lay it over the full area. Paint works from
 * back to front, and each border passes a smaller area and radius on to the next layer. All layers
 * share one SKPaint, so each step has to put back the settings that the next must not inherit.
 */
using System.Numerics;
using SkiaSharp;

namespace Bramblemane.Engine;

/// <summary>
/// A panel, button, card or bar described by what it is made of, from the outside in: shadow, edge, lip, rim, fill.
/// It is drawn sharp at every size and never stretched.
/// </summary>
public sealed class Panel : Sprite
{
    private static readonly SKColor ShadowColor = SKColor.Parse("#2A150A");

    public Gradient Fill;

    /// <summary>More than half the height gives round ends.</summary>
    public Length Radius;

    public Stroke Edge;

    /// <summary>A second border within the edge.</summary>
    public Stroke Rim;

    /// <summary>The thickness of a raised thing, seen along its lower edge.</summary>
    public Stroke Lip;

    public Shadow Shadow;

    /// <summary>How bright the line of light along the upper edge is, from 0 to 1.</summary>
    public float Gloss;

    /// <summary>Blurs the whole shape: a glow, or a shadow on the ground.</summary>
    public float Softness;

    /// <summary>Rows of stitches along the upper and lower edge, as on leather.</summary>
    public Stroke Stitches;

    /// <summary>
    /// Two corners and a middle of 4, the same sum that Draw uses for its smallest picture. With
    /// Radius 10 and a lip of 2 the corner is 15 and the size 34 each way.
    /// </summary>
    public override Vector2 Size => new((Corner * 2) + 4);

    /// <summary>
    /// Such a fill or blur differs from row to row, so its middle cannot be stretched and Draw
    /// paints the full height.
    /// </summary>
    private bool HasGradient => !Fill.IsFlat || Softness > 0;

    /// <summary>
    /// The part at each end, in units, that must not be stretched: at least 4 for the radius, then
    /// the lip and a little room.
    /// </summary>
    private float Corner => MathF.Max(Radius, 4) + Lip.Width + 3;

    internal override void Draw(CanvasPainter painter, Rect place, SpriteMode mode)
    {
        var area = painter.ToPixels(place);
        var (width, height) = ((int)area.Width, (int)area.Height);
        if (width <= 0 || height <= 0)
        {
            return;
        }

        var scale = painter.PixelsPerUnit;
        // Pixels around the shape for what falls outside it. A reach of 8 and a Softness of 4 at
        // scale 2 need (8 + 6) * 2 + 1 = 29.
        var margin = (int)MathF.Ceiling((Shadow.Reach + (Softness * 1.5f)) * scale) + 1;
        // Held to half the shorter side, so that opposite corners do not overlap on a small panel.
        var corner = Math.Min((int)MathF.Ceiling(Corner * scale), Math.Min(width, height) / 2);
        // Stitches and blur would be distorted by stretching, so they get the full width.
        // Otherwise a corner of 30 pixels gives a picture 64 wide, whether the panel is 200 or
        // 400.
        var drawnWidth = Softness > 0 || Stitches.Width > 0 ? width : Math.Min((2 * corner) + 4, width);
        var drawnHeight = HasGradient ? height : Math.Min((2 * corner) + 4, height);
        // Holds the drawn size instead of the panel's own, so places of different width can share
        // a picture. The scale goes in as whole steps of 1/1024.
        var key = new ArtKey(this, drawnWidth, drawnHeight, (int)(scale * 1024));
        if (!painter.TryFind(key, out var region))
        {
            region = painter.Reserve(key, drawnWidth + (2 * margin), drawnHeight + (2 * margin));
            var canvas = painter.Open(region);
            Paint(canvas, SKRect.Create(margin, margin, drawnWidth, drawnHeight), scale);
            canvas.Restore();
        }

        Slice(painter, region, area, margin, corner, drawnWidth < width, drawnHeight < height);
    }

    /// <summary>Corners keep their size; what lies between is repeated from the middle.</summary>
    private static void Slice(CanvasPainter painter, AtlasRegion region, Rect area, int margin, int corner, bool isWider, bool isHigher)
    {
        // The outer slices take in the margin as well, so shadow and blur keep their size along
        // with the corners.
        var border = margin + corner;
        Span<float> across = [area.X - margin, area.X + corner, area.XMax - corner, area.XMax + margin];
        Span<float> down = [area.Y - margin, area.Y + corner, area.YMax - corner, area.YMax + margin];
        Span<float> u = [region.X, region.X + border, region.X + region.Width - border, region.X + region.Width];
        Span<float> v = [region.Y, region.Y + border, region.Y + region.Height - border, region.Y + region.Height];
        var (columns, rows) = (isWider ? 3 : 1, isHigher ? 3 : 1);
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                // In a direction that is not stretched, the one slice runs from the first cut to
                // the last.
                var (right, bottom) = (isWider ? column + 1 : 3, isHigher ? row + 1 : 3);

                // Half a pixel inwards, or the stretched middle would blend with its neighbours.
                var (insetX, insetY) = (isWider && column == 1 ? 0.5f : 0, isHigher && row == 1 ? 0.5f : 0);
                painter.AddAtlasQuad(
                    Rect.Between(new Vector2(across[column], down[row]), new Vector2(across[right], down[bottom])),
                    Rect.Between(new Vector2(u[column] + insetX, v[row] + insetY), new Vector2(u[right] - insetX, v[bottom] - insetY)));
            }
        }
    }

    /// <summary>
    /// Expects an area that already leaves the margin free on all sides. The order of the layers is
    /// what makes them show: each covers the middle of the one before.
    /// </summary>
    private void Paint(SKCanvas canvas, SKRect area, float scale)
    {
        using var paint = new SKPaint { IsAntialias = true };
        var radius = Radius * scale;
        if (Shadow.Blur > 0)
        {
            paint.Color = ShadowColor.WithAlpha((byte)(Shadow.Darkness * 255));
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Shadow.Blur * scale / 2);
            // A copy, because the layers that follow must start from the area that was not moved.
            var fallen = area;
            fallen.Offset(0, Shadow.Down * scale);
            DrawRound(canvas, fallen, radius, paint);
            // Without this the edge and all after it would be blurred like the shadow.
            paint.MaskFilter = null;
        }

        if (Softness > 0)
        {
            // Stays on for edge, lip, rim and fill; it is cleared before gloss and stitches, which
            // remain sharp.
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Softness * scale / 2);
        }

        PaintBorder(canvas, Edge, ref area, ref radius, scale, paint);
        if (Lip.Width > 0)
        {
            paint.Color = Lip.Color.ToSkia();
            DrawRound(canvas, area, radius, paint);
            // The lip was painted over the whole area. Raising the bottom leaves a strip of it in
            // view below the rim and fill: 8 pixels for a lip of 4 at scale 2.
            area.Bottom -= Lip.Width * scale;
        }

        PaintBorder(canvas, Rim, ref area, ref radius, scale, paint);
        PaintFill(canvas, area, radius, paint);
        paint.MaskFilter = null;
        if (Gloss > 0)
        {
            PaintGloss(canvas, area, radius, scale, paint);
        }

        if (Stitches.Width > 0)
        {
            PaintStitches(canvas, area, scale, paint);
        }
    }

    /// <summary>
    /// Fills the whole shape instead of stroking a line; the next layer leaves a ring of it. A
    /// width of 3 at scale 2 takes 6 pixels off each side, so 100 becomes 88 and a radius of 20
    /// becomes 14, which keeps the curves parallel. The radius may fall below 0 here; DrawRound
    /// raises it to 0.
    /// </summary>
    private static void PaintBorder(SKCanvas canvas, Stroke border, ref SKRect area, ref float radius, float scale, SKPaint paint)
    {
        if (border.Width <= 0)
        {
            return;
        }

        paint.Color = border.Color.ToSkia();
        DrawRound(canvas, area, radius, paint);
        area.Inflate(-border.Width * scale, -border.Width * scale);
        radius -= border.Width * scale;
    }

    private void PaintFill(SKCanvas canvas, SKRect area, float radius, SKPaint paint)
    {
        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(0, area.Top), new SKPoint(0, area.Bottom), [Fill.Top.ToSkia(), Fill.Bottom.ToSkia()], SKShaderTileMode.Clamp);
        paint.Shader = shader;
        // Skia multiplies a shader by the paint's alpha, so the alpha of the last border colour
        // must not linger.
        paint.Color = SKColors.White;

        // A see-through fill must not show the edge that was painted underneath.
        paint.BlendMode = Edge.Width > 0 && Fill.Top.A < 1 ? SKBlendMode.Src : SKBlendMode.SrcOver;
        DrawRound(canvas, area, radius, paint);
        // The shader is disposed at the end of this method, while the paint goes on to gloss and
        // stitches.
        paint.Shader = null;
        paint.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>
    /// Strokes an outline and lets the clip hide what lies outside the fill. The light shows along
    /// the top and also down the sides.
    /// </summary>
    private void PaintGloss(SKCanvas canvas, SKRect area, float radius, float scale, SKPaint paint)
    {
        canvas.Save();
        using var inside = new SKRoundRect(area, MathF.Max(0, radius));
        canvas.ClipRoundRect(inside, antialias: true);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = 2.4f * scale;
        paint.Color = SKColors.White.WithAlpha((byte)(Gloss * 255));
        var line = area;
        // Pushes the lower line of the outline out of the clip, so the bottom edge stays unlit.
        line.Bottom += 40 * scale;
        // The line is 2.4 wide and its centre lies 0.6 inside, so 1.8 units of it remain within
        // the clip.
        line.Inflate(-0.6f * scale, -0.6f * scale);
        canvas.DrawRoundRect(line, radius, radius, paint);
        paint.Style = SKPaintStyle.Fill;
        canvas.Restore();
    }

    private void PaintStitches(SKCanvas canvas, SKRect area, float scale, SKPaint paint)
    {
        var (length, gap, inset) = (6.5f * scale, 6 * scale, 6 * scale);
        paint.Color = Stitches.Color.ToSkia();
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = Stitches.Width * scale;
        using var dashes = SKPathEffect.CreateDash([length, gap], 0);
        paint.PathEffect = dashes;
        // Keeps the ends out of the round corners: a Radius of 20 at scale 2 starts the row 24
        // pixels in.
        var (left, right) = (area.Left + (Radius * scale * 0.6f), area.Right - (Radius * scale * 0.6f));
        canvas.DrawLine(left, area.Top + inset, right, area.Top + inset, paint);
        canvas.DrawLine(left, area.Bottom - inset, right, area.Bottom - inset, paint);
        paint.PathEffect = null;
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>
    /// Cuts the radius to half the shorter side, which makes round ends: 999 on a shape 40 high
    /// becomes 20.
    /// </summary>
    private static void DrawRound(SKCanvas canvas, SKRect area, float radius, SKPaint paint)
    {
        radius = Math.Clamp(radius, 0, MathF.Min(area.Width, area.Height) / 2);
        canvas.DrawRoundRect(area, radius, radius, paint);
    }
}
