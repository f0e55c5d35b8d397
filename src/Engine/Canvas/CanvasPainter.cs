/*
 * Turns rectangles, pictures and text into quads for one QuadBuffer, with art from an atlas and
 * the texture that mirrors it. Drawing lies between BeginPicture and EndPicture, or BeginWorld and
 * EndWorld. Within these, Begin sets scale, clip and opacity for a part, SetTint packs the colour,
 * and the drawing methods follow, since they rely on that state. Places go from units to pixels,
 * are cut by the uncovered window and the clip, and end as corners in clip space. Upright parts at
 * their drawn size keep to whole screen pixels; the others pass through a matrix.
 */
using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Bramblemane.Engine;

/// <summary>
/// What a part of the canvas draws itself with. Places are given in its own units; art is drawn at the size it is seen,
/// on whole pixels, and everything on the screen usually goes to the graphics card in one piece.
/// </summary>
public sealed class CanvasPainter : IDisposable
{
    private const int FirstSide = 2048;
    private const int MostSide = 4096;
    /// <summary>
    /// Fills the third byte of the treatment, which SetTint leaves at 0, so it can be added without
    /// touching greyness or flatness.
    /// </summary>
    private const uint PlainColors = 255u << 16;
    /// <summary>
    /// Each cut of a convex polygon adds at most one corner. A triangle of a sector is cut four
    /// times by its quad and four times by the clip, which makes 3 + 8 = 11 at most.
    /// </summary>
    private const int MostCorners = 12;
    private const float DullGreyness = 0.85f;
    private const float DullAlpha = 0.7f;

    /// <summary>In pixels. Letters in the world fade away between these, before they are a smear.</summary>
    private const float UnreadableSize = 9;
    private const float ReadableSize = 12;
    private const int MinFilter = 0x2801;
    private const int MagFilter = 0x2800;
    private const int Linear = 0x2601;

    private readonly QuadBuffer _quads;
    private Atlas _atlas = new(FirstSide);
    private uint _texture;
    /// <summary>
    /// Leads from the part's own pixels to clip space; only read while the part is not plain.
    /// </summary>
    private Matrix4x4 _toClip;
    private Vector2 _origin;
    /// <summary>
    /// In pixels with y down, like the places it is compared with.
    /// </summary>
    private Rect _clip;
    /// <summary>
    /// True when the part is unturned and exactly as large as its art is drawn, so that its pixels
    /// are those of the screen.
    /// </summary>
    private bool _isPlain;
    private bool _isFree;
    /// <summary>
    /// Pixels that one unit really covers in the world, before rounding up to a step; text fades by
    /// this.
    /// </summary>
    private float _freeSize;
    private uint _color;
    private float _alpha;
    private bool _isDull;
    private uint _treatment;
    /// <summary>
    /// Set by Uncover and kept across parts, because Begin does not reset it; UncoverAll must
    /// follow.
    /// </summary>
    private Rect _window = Rect.Everything;
    private float _sector = 1;
    private float _drawnScale;

    internal CanvasPainter()
    {
        // The callback reads the atlas and texture fields when it runs, so it still fits after
        // Reserve has replaced both.
        _quads = new QuadBuffer(UpdateTexture);
        _texture = LoadTexture(_atlas);
    }

    /// <summary>How finely art must be drawn for the part at hand.</summary>
    public float PixelsPerUnit { get; private set; } = 1;

    /// <summary>Colours what is drawn from now on; white leaves it as it is.</summary>
    public void SetTint(Rgba tint, ImageMaterial? material = null)
    {
        // Pure red becomes about (0.41, 0.26, 0.26) at 0.7 of its alpha: the hue nearly goes, the
        // brightness stays.
        if (_isDull)
        {
            var grey = (tint.R * 0.3f) + (tint.G * 0.59f) + (tint.B * 0.11f);
            tint = Rgba.Lerp(tint, new Rgba(grey, grey, grey, tint.A), DullGreyness).WithAlpha(tint.A * DullAlpha);
        }

        // Colours are multiplied by alpha here because the blend mode expects it. The part's
        // opacity is read now, so a tint set before Begin would carry that of the previous part.
        var alpha = tint.A * _alpha;
        _color = Pack(tint.R * alpha, tint.G * alpha, tint.B * alpha, alpha);
        _treatment = Pack(MathF.Max(material?.Greyness ?? 0, _isDull ? DullGreyness : 0), material?.Flatness ?? 0, 0, 0);
    }

    /// <summary>The pixels that a rectangle covers, whole ones, with y down.</summary>
    public Rect ToPixels(Rect place)
    {
        // Units count upwards and pixels downwards, so the top edge is YMax. Edges are rounded,
        // not sizes: two rectangles that share an edge meet on the same pixel, without a gap or an
        // overlap.
        var upperLeft = ToPixels(new Vector2(place.XMin, place.YMax));
        var lowerRight = ToPixels(new Vector2(place.XMax, place.YMin));
        return Rect.Between(
            new Vector2(MathF.Round(upperLeft.X), MathF.Round(upperLeft.Y)),
            new Vector2(MathF.Round(lowerRight.X), MathF.Round(lowerRight.Y)));
    }

    /// <summary>Shows only a part of what is drawn next, as much as <paramref name="share"/> says.</summary>
    public void Uncover(Rect place, FillDirection direction, float share)
    {
        // The window is kept in pixels of the part at hand, so Begin must have run for it. With a
        // share of 0.25 to the right, an area 200 pixels wide keeps its left 50. Clockwise keeps
        // the whole area and leaves the cutting to AddSector.
        var area = ToPixels(place);
        var (width, height) = (area.Width * share, area.Height * share);
        _sector = direction == FillDirection.Clockwise ? share : 1;
        _window = direction switch
        {
            FillDirection.Right => area with { Width = width },
            FillDirection.Left => area with { X = area.XMax - width, Width = width },
            FillDirection.Down => area with { Height = height },
            FillDirection.Up => area with { Y = area.YMax - height, Height = height },
            _ => area,
        };
    }

    public void UncoverAll() => (_window, _sector) = (Rect.Everything, 1);

    public Vector2 ToPixels(Vector2 place) => new(_origin.X + (place.X * PixelsPerUnit), _origin.Y - (place.Y * PixelsPerUnit));

    public void DrawRectangle(Rect place)
    {
        // Looked up anew each time, because the region is reserved again whenever the atlas grows
        // or is cleared. Only the middle of its 3 by 3 pixels is used, so linear filtering meets
        // nothing but white.
        var white = _atlas.White;
        AddAtlasQuad(ToPixels(place), new Rect(white.X + 1, white.Y + 1, 1, 1));
    }

    /// <summary>Draws any texture; <paramref name="part"/> counts from its lower left corner, from 0 to 1.</summary>
    public void DrawTexture(Texture texture, Rect place, Rect part)
    {
        _quads.Use(texture.Id);

        // Colours of other pictures are not yet dimmed by how much of them is seen, unlike those of the atlas.
        var treatment = _treatment;
        _treatment |= texture is RenderTexture ? 0 : PlainColors;
        // The negative height gives the upper edge the part's YMax and the lower edge its Y, since
        // the part counts upwards and pixels count down.
        AddQuad(ToPixels(place), new Rect(part.X, part.YMax, part.Width, -part.Height));
        _treatment = treatment;
    }

    /// <summary>Draws the letters before <paramref name="end"/>; <paramref name="upperLeft"/> is where the layout begins.</summary>
    public void DrawText(TextLayout layout, Vector2 upperLeft, int end = int.MaxValue)
    {
        var hasOutline = false;
        foreach (var look in layout.Looks)
        {
            hasOutline |= look.Outline.Width > 0;
        }

        // Outlines of the whole text come first, or the outline of one letter would cover its
        // neighbour. Afterwards the tint is that of the last look or link, not the caller's.
        var start = ToPixels(upperLeft);
        if (hasOutline)
        {
            DrawGlyphs(layout, start, end, isOutline: true);
        }

        DrawGlyphs(layout, start, end, isOutline: false);
        // Links are underlined only once the whole text is shown; a text still being revealed has
        // no lines under missing letters.
        if (end >= layout.Text.Length)
        {
            Underline(layout, upperLeft);
        }
    }

    public void Dispose()
    {
        _quads.Dispose();
        _atlas.Dispose();
        Rlgl.UnloadTexture(_texture);
    }

    internal bool TryFind(ArtKey key, out AtlasRegion region) => _atlas.TryFind(key, out region);

    /// <summary>Makes room for new art. A full atlas first grows, then forgets all it holds; what is needed is drawn again.</summary>
    internal AtlasRegion Reserve(ArtKey key, int width, int height, int offsetX = 0, int offsetY = 0)
    {
        if (_atlas.TryReserve(key, width, height, offsetX, offsetY, out var region))
        {
            return region;
        }

        // Waiting quads point at places in the present atlas, so they must be drawn before it is
        // replaced or wiped.
        _quads.Flush();
        // A side of 2048 doubles once to 4096; from then on the atlas is cleared instead. Either
        // way, regions handed out earlier no longer hold and must be found again by their keys.
        if (_atlas.Side < MostSide)
        {
            var side = _atlas.Side * 2;
            _atlas.Dispose();
            Rlgl.UnloadTexture(_texture);
            _atlas = new Atlas(side);
            _texture = LoadTexture(_atlas);
        }
        else
        {
            _atlas.Clear();
        }

        // Art that does not fit even now comes back as an empty region.
        _atlas.TryReserve(key, width, height, offsetX, offsetY, out region);
        return region;
    }

    internal SKCanvas Open(AtlasRegion region) => _atlas.Open(region);

    /// <summary>Adds a piece of the atlas; both places are in pixels.</summary>
    internal void AddAtlasQuad(Rect pixels, Rect source)
    {
        _quads.Use(_texture);
        // Texture coordinates run from 0 to 1, and the side is read here because the atlas may
        // have grown since the last quad.
        var size = 1f / _atlas.Side;
        AddQuad(pixels, new Rect(source.X * size, source.Y * size, source.Width * size, source.Height * size));
    }

    internal void BeginPicture()
    {
        // Draws what raylib has gathered so far, before the state changes below would affect it.
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        var picture = Display.Picture;
        // OpenGL counts the viewport from the bottom: in a window 1200 high, a picture at 50 with
        // a height of 1000 begins at 150.
        Rlgl.Viewport(picture.X, Raylib.GetRenderHeight() - picture.Y - picture.Height, picture.Width, picture.Height);
        // Starts at 0, so the first picture passes through here too. The End methods have flushed
        // their quads by then, so none still needs the old art.
        if (_drawnScale != Display.Scale)
        {
            // Nothing that was drawn for another window size will be asked for again.
            _drawnScale = Display.Scale;
            _atlas.Clear();
        }
    }

    /// <summary>Turns to canvases that the world's camera sees; its depths count, and its picture is the one drawn into.</summary>
    internal void BeginWorld()
    {
        Rlgl.DisableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    internal void EndWorld()
    {
        // Must come before culling returns, since mirrored quads would otherwise vanish.
        _quads.Flush();
        Rlgl.EnableBackfaceCulling();
    }

    internal void EndPicture()
    {
        // The quads need the blend mode and viewport of the picture, so they are drawn before both
        // are put back.
        _quads.Flush();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    /// <summary>Turns to the next part of the canvas; <paramref name="clip"/> is in units of the screen.</summary>
    internal void Begin(RectTransform part, float alpha, Rect clip, Matrix4x4? view, bool isDull)
    {
        _alpha = alpha;
        _isDull = isDull;
        _isFree = view is not null;
        var world = part.World;
        var scale = Display.Scale;
        if (view is { } projection)
        {
            BeginFree(world * projection);
            return;
        }

        // The clip comes with y up, so its upper edge is measured from the top of the screen.
        _clip = new Rect(clip.X * scale, (Display.Height - clip.YMax) * scale, clip.Width * scale, clip.Height * scale);
        // The rows of the matrix are the part's axes; the longer one decides, so that art is not
        // too coarse in either direction.
        var size = MathF.Max(new Vector2(world.M11, world.M12).Length(), new Vector2(world.M21, world.M22).Length());
        // Steps are quarters of a doubling, rounded up: a size of 1.1 is drawn at about 1.19 and
        // shrunk to fit. The small allowance in StepOf keeps a size of 2 from slipping to the next
        // step by a rounding error.
        var drawnSize = StepOf(size);
        PixelsPerUnit = drawnSize * scale;
        _isPlain = MathF.Abs(world.M11 - drawnSize) < 1e-3f && MathF.Abs(world.M22 - drawnSize) < 1e-3f && MathF.Abs(world.M12) < 1e-5f;
        if (_isPlain)
        {
            _origin = new Vector2(world.M41, Display.Height - world.M42) * scale;
            return;
        }

        // Here pixels count from the part's own origin, and the matrix brings them to their place,
        // turned or resized.
        _origin = Vector2.Zero;
        var toScreen = Matrix4x4.CreateScale(2f / Display.Width, 2f / Display.Height, 0) * Matrix4x4.CreateTranslation(-1, -1, 0);
        // Undoes ToPixels first: at 2 pixels per unit, pixel (10, -4) is unit (5, 2) again. Then
        // the part's own matrix and the screen follow.
        _toClip = Matrix4x4.CreateScale(1 / PixelsPerUnit, -1 / PixelsPerUnit, 1) * world * toScreen;
    }

    private static uint LoadTexture(Atlas atlas)
    {
        // The texture starts without content; UpdateTexture fills in rows as the atlas marks them
        // changed. Linear filtering smooths art that is fitted between two size steps.
        unsafe
        {
            var texture = Rlgl.LoadTexture(null, atlas.Side, atlas.Side, PixelFormat.UncompressedR8G8B8A8, 1);
            Rlgl.TextureParameters(texture, MinFilter, Linear);
            Rlgl.TextureParameters(texture, MagFilter, Linear);
            return texture;
        }
    }

    /// <summary>
    /// Art for a part that grows or shrinks is drawn for a few sizes only and fitted in between,
    /// or every picture of an animation would fill the atlas anew.
    /// </summary>
    private static float StepOf(float size) =>
        size <= 0.01f ? 0.01f : MathF.Abs(size - 1) < 1e-3f ? 1 : MathF.Pow(2, MathF.Ceiling((MathF.Log2(size) * 4) - 0.01f) / 4);

    /// <summary>
    /// Both points must lie before the camera, with W above 0. Clip space is 2 wide, hence the
    /// half: a distance of 0.1 across a picture of 1920 pixels is 96.
    /// </summary>
    private static float PixelsBetween(Vector4 one, Vector4 other)
    {
        var way = new Vector2((other.X / other.W) - (one.X / one.W), (other.Y / other.W) - (one.Y / one.W));
        return (way * new Vector2(Display.Picture.Width, Display.Picture.Height) / 2).Length();
    }

    private static uint Pack(float red, float green, float blue, float alpha)
    {
        // Adding a half rounds to the nearest step, so 0.5 becomes 128. Red lands in the lowest
        // byte.
        static uint Byte(float share) => (uint)((Math.Clamp(share, 0, 1) * 255) + 0.5f);
        return Byte(red) | (Byte(green) << 8) | (Byte(blue) << 16) | (Byte(alpha) << 24);
    }

    private void BeginFree(Matrix4x4 toClip)
    {
        // What is seen at a slant is drawn as fine as its narrower way needs, or letters would flicker.
        var here = Vector4.Transform(Vector3.Zero, toClip);
        // Projects a step of one unit along each axis to measure how large a unit is seen. If any
        // of the three points is behind the camera, the size falls back to 1.
        var (beside, above) = (Vector4.Transform(Vector3.UnitX, toClip), Vector4.Transform(Vector3.UnitY, toClip));
        _freeSize = here.W > 0 && beside.W > 0 && above.W > 0 ? MathF.Min(PixelsBetween(here, beside), PixelsBetween(here, above)) : 1;
        (_clip, _isPlain, _origin) = (Rect.Everything, false, Vector2.Zero);
        PixelsPerUnit = StepOf(_freeSize);
        _toClip = Matrix4x4.CreateScale(1 / PixelsPerUnit, -1 / PixelsPerUnit, 1) * toClip;
    }

    private void DrawGlyphs(TextLayout layout, Vector2 start, int end, bool isOutline)
    {
        var current = -1;
        var (stroke, size, readable) = (0, 0, 1f);
        foreach (var glyph in layout.Glyphs)
        {
            // Skips rather than stops, so glyphs need not be in the order of their characters.
            if (glyph.Character >= end)
            {
                continue;
            }

            if (glyph.Look != current)
            {
                current = glyph.Look;
                var look = layout.Looks[current];
                // Counted in quarter pixels. A stroke lies half inside the letter, so it is twice
                // the outline's width: 1.5 units at 2 pixels each give 24 quarters, or 6 pixels,
                // of which 3 show outside.
                stroke = isOutline ? (int)MathF.Round(look.Outline.Width * 8 * PixelsPerUnit) : 0;
                size = (int)MathF.Round(look.Size * 4 * PixelsPerUnit);
                // Letters 10.5 pixels high are half faded. On the screen they do not fade.
                readable = _isFree ? Math.Clamp(((look.Size * _freeSize) - UnreadableSize) / (ReadableSize - UnreadableSize), 0, 1) : 1;
                var color = isOutline ? look.Outline.Color : look.Color;
                SetTint(color.WithAlpha(color.A * readable));
            }

            // Besides saving quads, this keeps letters that nobody sees from taking room in the
            // atlas.
            if (readable == 0 || (isOutline && stroke == 0))
            {
                continue;
            }

            var x = start.X + ((glyph.X + glyph.OffsetX) * PixelsPerUnit);
            var wholeX = MathF.Floor(x);
            // Each glyph exists at up to four horizontal quarter positions, which keeps the
            // spacing even: x = 10.6 gives pixel 10 and phase 2. Where a matrix places the
            // letters, one variant is enough.
            var phase = _isPlain ? (int)((x - wholeX) * 4) : 0;
            var y = start.Y + (glyph.Y * PixelsPerUnit);
            var region = FindGlyph(glyph.Face, glyph.Id, size, phase, stroke);
            if (!region.IsEmpty)
            {
                // The outline falls a little lower, which lifts the letters off the picture.
                var drop = isOutline ? MathF.Round(PixelsPerUnit * 0.8f) : 0;
                // Height is rounded to whole pixels, so there are no vertical variants.
                var corner = _isPlain ? new Vector2(wholeX, MathF.Round(y)) : new Vector2(x, y);
                AddAtlasQuad(
                    new Rect(corner.X + region.OffsetX, corner.Y + region.OffsetY + drop, region.Width, region.Height),
                    new Rect(region.X, region.Y, region.Width, region.Height));
            }
        }
    }

    private AtlasRegion FindGlyph(FontFace face, ushort id, int quarterPixels, int phase, int quarterStroke)
    {
        // The phase is 0 to 3 and fills the two lowest bits, with the stroke above it: stroke 24
        // and phase 2 give 98. Without that split, variants would share a key.
        var key = new ArtKey(face, id, quarterPixels, (quarterStroke << 2) | phase);
        if (_atlas.TryFind(key, out var region))
        {
            return region;
        }

        using var outline = face.GetOutline(id, quarterPixels);
        if (outline is null || outline.IsEmpty)
        {
            _atlas.AddEmpty(key);
            return default;
        }

        // Skia's own text drawing thickens small white letters; the filled outline keeps their weight.
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        if (quarterStroke > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = quarterStroke / 4f;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }

        var bounds = outline.Bounds;
        bounds.Offset(phase / 4f, 0);
        // Half the stroke lies outside the letter, and one more pixel leaves room for smoothed
        // edges: a stroke of 24 quarters adds 3 + 1 pixels on each side.
        bounds.Inflate((quarterStroke / 8f) + 1, (quarterStroke / 8f) + 1);
        var (left, top) = ((int)MathF.Floor(bounds.Left), (int)MathF.Floor(bounds.Top));
        // Left and top are often negative; kept as offsets, they lead from the glyph's origin back
        // to the corner. Reserve may replace the atlas, so the canvas is opened only afterwards.
        region = Reserve(key, (int)MathF.Ceiling(bounds.Right) - left, (int)MathF.Ceiling(bounds.Bottom) - top, left, top);
        var canvas = _atlas.Open(region);
        // Moves the glyph's origin inside the region, so that the leftmost ink does not fall
        // outside its limits.
        canvas.Translate((phase / 4f) - left, -top);
        canvas.DrawPath(outline, paint);
        canvas.Restore();
        return region;
    }

    private void Underline(TextLayout layout, Vector2 upperLeft)
    {
        foreach (var link in layout.Links)
        {
            SetTint(Rgba.Named("link") ?? layout.Looks[0].Color);
            // This is the lower edge; with a height of 1.5 the line runs from 1.5 to 3 units below
            // the baseline.
            var y = upperLeft.Y - link.Baseline - 3;
            DrawRectangle(new Rect(upperLeft.X + link.Box.X, y, link.Box.Width, 1.5f));
        }
    }

    private void AddQuad(Rect pixels, Rect source)
    {
        if (_sector < 1)
        {
            AddSector(pixels, source);
            return;
        }

        // A plain part is cut by its clip right here as a rectangle; for others the clip may lie
        // askew to the quad and waits for AddPolygon.
        var cut = pixels.Cut(_isPlain ? _window.Cut(_clip) : _window);
        if (cut.Width <= 0 || cut.Height <= 0)
        {
            return;
        }

        // The source shrinks along with the pixels: 25 of 100 pixels cut off on the left also skip
        // the first quarter of the source. A flipped source works too, as its step is then
        // negative.
        var perPixel = source.Size / pixels.Size;
        var first = source.Min + ((cut.Min - pixels.Min) * perPixel);
        var last = source.Max - ((pixels.Max - cut.Max) * perPixel);
        Span<Corner> corners = stackalloc Corner[MostCorners];
        // The corners go round the quad from the upper left by way of the lower left, because Cut
        // and AddCorners take neighbours in the list for neighbours on the edge.
        corners[0] = new Corner(ToClip(cut.Min), first);
        corners[1] = new Corner(ToClip(new Vector2(cut.X, cut.YMax)), new Vector2(first.X, last.Y));
        corners[2] = new Corner(ToClip(cut.Max), last);
        corners[3] = new Corner(ToClip(new Vector2(cut.XMax, cut.Y)), new Vector2(last.X, first.Y));
        if (_isPlain)
        {
            AddCorners(corners, 4);
        }
        else
        {
            AddPolygon(corners, 4);
        }
    }

    /// <summary>Adds the part of a quad that a hand starting at the top and turning clockwise has passed.</summary>
    private void AddSector(Rect pixels, Rect source)
    {
        var perPixel = source.Size / pixels.Size;
        // The hand turns about the middle of the uncovered area, not of this quad, so a picture
        // made of several quads is swept as one.
        var middle = _window.Center;
        Span<Corner> corners = stackalloc Corner[MostCorners];
        // A share of 0.3 gives three triangles, ending at 0.125, 0.25 and 0.3; a share of 0 gives
        // none.
        for (var start = 0f; start < _sector; start += 0.125f)
        {
            // An eighth of the way round never passes a corner of the rectangle.
            ReadOnlySpan<Vector2> points = [middle, OnEdge(start), OnEdge(MathF.Min(start + 0.125f, _sector))];
            for (var index = 0; index < points.Length; index++)
            {
                corners[index] = new Corner(new Vector4(points[index], 0, 1), source.Min + ((points[index] - pixels.Min) * perPixel));
            }

            // The triangles reach to the edge of the whole window, so each is cut down to this
            // quad while still in pixels.
            var count = Cut(corners, points.Length, 0, pixels.X, 1);
            count = Cut(corners, count, 0, pixels.XMax, -1);
            count = Cut(corners, count, 1, pixels.Y, 1);
            count = Cut(corners, count, 1, pixels.YMax, -1);
            for (var index = 0; index < count; index++)
            {
                corners[index] = corners[index] with { Position = ToClip(new Vector2(corners[index].Position.X, corners[index].Position.Y)) };
            }

            AddPolygon(corners, count);
        }

        Vector2 OnEdge(float share)
        {
            var (sine, cosine) = MathF.SinCos(share * MathF.Tau);
            // Stretches the direction until it meets the edge of a square, which is then fitted to
            // the window. A share of 0.125 gives (1, -1), exactly the upper right corner.
            var reach = 1 / MathF.Max(MathF.Abs(sine), MathF.Abs(cosine));
            return middle + (new Vector2(sine, -cosine) * reach * _window.Size / 2);
        }
    }

    private Vector4 ToClip(Vector2 pixel) => _isPlain
        ? new Vector4((pixel.X * 2 / Display.Picture.Width) - 1, 1 - (pixel.Y * 2 / Display.Picture.Height), 0, 1)
        : Vector4.Transform(pixel, _toClip);

    /// <summary>Cuts a convex polygon at the clip's four sides and adds what is left as quads around its first corner.</summary>
    private void AddPolygon(Span<Corner> points, int count)
    {
        // Cut compares positions without dividing by W, which suits the screen, where there is no
        // perspective. Free parts have no clip.
        if (!_isFree)
        {
            var lowerLeft = new Vector2((_clip.X * 2 / Display.Picture.Width) - 1, 1 - (_clip.YMax * 2 / Display.Picture.Height));
            var upperRight = new Vector2((_clip.XMax * 2 / Display.Picture.Width) - 1, 1 - (_clip.Y * 2 / Display.Picture.Height));
            count = Cut(points, count, 0, lowerLeft.X, 1);
            count = Cut(points, count, 0, upperRight.X, -1);
            count = Cut(points, count, 1, lowerLeft.Y, 1);
            count = Cut(points, count, 1, upperRight.Y, -1);
        }

        AddCorners(points, count);
    }

    private void AddCorners(ReadOnlySpan<Corner> corners, int count)
    {
        // Each quad takes the first corner and the next three, and repeats the last when one is
        // missing: five corners give 0, 1, 2, 3 and 0, 3, 4, 4. Fewer than three corners give
        // nothing.
        for (var index = 1; index + 1 < count; index += 2)
        {
            var vertices = _quads.Add();
            vertices[0] = ToVertex(corners[0]);
            vertices[1] = ToVertex(corners[index]);
            vertices[2] = ToVertex(corners[index + 1]);
            vertices[3] = ToVertex(corners[Math.Min(index + 2, count - 1)]);
        }
    }

    private CanvasVertex ToVertex(Corner corner) => new(corner.Position, corner.Source, _color, _treatment);

    /// <summary>
    /// Keeps what lies above the limit for a side of 1 and below it for -1. The result overwrites
    /// the given corners, so the span needs room for one more than it holds.
    /// </summary>
    private static int Cut(Span<Corner> points, int count, int axis, float limit, int side)
    {
        Span<Corner> kept = stackalloc Corner[MostCorners];
        var length = 0;
        for (var index = 0; index < count; index++)
        {
            var (here, next) = (points[index], points[(index + 1) % count]);
            var (hereInside, nextInside) = ((here.Position[axis] - limit) * side, (next.Position[axis] - limit) * side);
            if (hereInside >= 0)
            {
                kept[length++] = here;
            }

            // A corner right on the limit gives 0 and was kept above, so it is not added twice.
            if (hereInside * nextInside < 0)
            {
                // With 2 inside and 6 outside, the edge is crossed after a quarter of the way; the
                // source is divided at the same share, so the picture does not shift.
                var share = hereInside / (hereInside - nextInside);
                kept[length++] = new Corner(Vector4.Lerp(here.Position, next.Position, share), Vector2.Lerp(here.Source, next.Source, share));
            }
        }

        kept[..length].CopyTo(points);
        return length;
    }

    private void UpdateTexture()
    {
        var (from, to) = _atlas.Changed;
        // After a takeover the range is (Side, 0), which means that nothing has changed.
        if (to <= from)
        {
            return;
        }

        unsafe
        {
            Rlgl.UpdateTexture(_texture, 0, from, _atlas.Side, to - from, PixelFormat.UncompressedR8G8B8A8, _atlas.Row(from));
        }

        // Otherwise the same rows would be sent again, and the range would only ever grow.
        _atlas.MarkTakenOver();
    }

    /// <summary>
    /// The position is in pixels while a sector is cut to its quad, and in clip space from then on.
    /// </summary>
    private readonly record struct Corner(Vector4 Position, Vector2 Source);
}
