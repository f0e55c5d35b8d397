/*
 * Reads an SVG file once into a recorded Skia picture, which can then be replayed at whatever
 * scale is needed. Load opens the file and Read walks its elements in document order: Move applies
 * transforms to the recording canvas, ReadPath builds the outline and Paint fills and strokes it.
 * The canvas carries the state of the groups, so each Save needs its Restore. Content that cannot
 * be read throws a FormatException on the way, which Load turns into a warning and null. ToTexture
 * draws the finished recording into pixels.
 */
using System.Globalization;
using System.Numerics;
using System.Xml;
using SkiaSharp;

namespace Bramblemane.Engine;

/// <summary>
/// A drawing from an SVG file. It knows what the game's own icons use: paths, circles, ellipses and rectangles,
/// filled and stroked in plain colours, and groups that move, turn or scale them.
/// </summary>
internal sealed class SvgPicture
{
    private static readonly char[] Separators = [' ', ',', '\n', '\t'];

    private SvgPicture(SKPicture drawing, Vector2 size)
    {
        Drawing = drawing;
        Size = size;
    }

    public SKPicture Drawing { get; }

    public Vector2 Size { get; }

    public static SvgPicture? Load(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            using var reader = XmlReader.Create(file);
            // One bad number, colour or transform gives up the whole picture, not just the element
            // it stands in.
            return Read(reader);
        }
        catch (Exception exception) when (exception is IOException or XmlException or FormatException)
        {
            EngineLog.Warning($"{path} cannot be shown: {exception.Message}");
            return null;
        }
    }

    public Texture ToTexture(int height)
    {
        // The width follows from the drawing's proportions, cut to whole pixels but at least 1: a
        // size of 48 by 24 at height 32 gives 64.
        var width = Math.Max(1, (int)(height * Size.X / Size.Y));
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        // Skia blends in premultiplied colour here; ReadPixels converts to the straight alpha that
        // info asks for.
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));

        // Textures begin at the bottom.
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.Scale(width / Size.X, -height / Size.Y);
        // With the negative scale this flips the drawing: y = 0 lands on height and y = Size.Y on
        // 0, so the first row of pixels holds the bottom.
        surface.Canvas.Translate(0, -Size.Y);
        surface.Canvas.DrawPicture(Drawing);
        var pixels = new byte[info.BytesSize];
        unsafe
        {
            // Pinned, so that the garbage collector cannot move the array while Skia writes into
            // it.
            fixed (byte* start = pixels)
            {
                surface.ReadPixels(info, (nint)start, info.RowBytes, 0, 0);
            }
        }

        return new Texture(width, height, pixels, hasMipmaps: true);
    }

    private static SvgPicture Read(XmlReader reader)
    {
        using var recorder = new SKPictureRecorder();
        // Stays 64 by 64 unless the viewBox has exactly four numbers.
        var size = new Vector2(64);
        SKCanvas? canvas = null;
        while (reader.Read())
        {
            if (reader is { NodeType: XmlNodeType.EndElement, Name: "g" })
            {
                canvas?.Restore();
            }

            if (reader.NodeType != XmlNodeType.Element)
            {
                continue;
            }

            if (reader.Name == "svg")
            {
                if (Numbers(reader.GetAttribute("viewBox")) is [_, _, var width, var height])
                {
                    size = new Vector2(width, height);
                }

                canvas = recorder.BeginRecording(SKRect.Create(size.X, size.Y));
            }
            else if (reader.Name == "g" && canvas is not null && !reader.IsEmptyElement)
            {
                // Undone at the group's end tag. An empty group has no end tag, so saving for it
                // would leave its transform on all that follows.
                canvas.Save();
                Move(canvas, reader.GetAttribute("transform"));
            }
            else if (canvas is not null)
            {
                // Other elements give null and are passed over, but the loop still visits what
                // lies within them.
                using var path = ReadPath(reader);
                if (path is not null)
                {
                    canvas.Save();
                    Move(canvas, reader.GetAttribute("transform"));
                    Paint(canvas, path, reader);
                    canvas.Restore();
                }
            }
        }

        return canvas is null ? throw new FormatException("it has no svg element") : new SvgPicture(recorder.EndRecording(), size);
    }

    private static void Move(SKCanvas canvas, string? transform)
    {
        // "translate(4 2) rotate(90)" splits into "translate(4 2" and "rotate(90". The steps go to
        // the canvas in written order, so the last one acts on the shape first, as SVG wants.
        foreach (var step in (transform ?? "").Split(')', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var open = step.IndexOf('(', StringComparison.Ordinal);
            var numbers = Numbers(step[(open + 1)..]);
            // Stands in for numbers left out: translate(5) moves along x alone, rotate(90) turns
            // around the origin, and scale(2) scales both axes by 2.
            float At(int index, float other) => index < numbers.Length ? numbers[index] : other;
            switch (step[..open].Trim(Separators))
            {
                case "translate":
                    canvas.Translate(At(0, 0), At(1, 0));
                    break;
                case "rotate":
                    canvas.RotateDegrees(At(0, 0), At(1, 0), At(2, 0));
                    break;
                case "scale":
                    canvas.Scale(At(0, 1), At(1, At(0, 1)));
                    break;
                case var other:
                    throw new FormatException($"\"{other}\" is not known");
            }
        }
    }

    private static SKPath? ReadPath(XmlReader reader)
    {
        if (reader.Name == "path")
        {
            return SKPath.ParseSvgPathData(reader.GetAttribute("d"));
        }

        using var builder = new SKPathBuilder();
        switch (reader.Name)
        {
            case "circle":
                builder.AddCircle(Number(reader, "cx"), Number(reader, "cy"), Number(reader, "r"));
                break;
            case "ellipse":
                var (x, y, rx, ry) = (Number(reader, "cx"), Number(reader, "cy"), Number(reader, "rx"), Number(reader, "ry"));
                // Skia wants the bounds: a centre of 10 with a radius of 4 spans 6 to 14.
                builder.AddOval(new SKRect(x - rx, y - ry, x + rx, y + ry));
                break;
            case "rect":
                var radius = Number(reader, "rx");
                var area = SKRect.Create(Number(reader, "x"), Number(reader, "y"), Number(reader, "width"), Number(reader, "height"));
                builder.AddRoundRect(area, radius, radius);
                break;
            default:
                return null;
        }

        // Detached, the path outlives the builder; Read disposes of it after painting.
        return builder.Detach();
    }

    private static void Paint(SKCanvas canvas, SKPath path, XmlReader reader)
    {
        using var paint = new SKPaint { IsAntialias = true };
        // A missing fill is null, not "none", so the shape is filled in black, the default of SVG.
        if (reader.GetAttribute("fill") is var fill && fill != "none")
        {
            paint.Color = ReadColor(fill ?? "#000", reader, "fill-opacity");
            canvas.DrawPath(path, paint);
        }

        if (reader.GetAttribute("stroke") is not { } stroke || stroke == "none")
        {
            return;
        }

        // The same paint goes on to the outline, drawn after the fill so that it lies on top.
        paint.Style = SKPaintStyle.Stroke;
        paint.Color = ReadColor(stroke, reader, "stroke-opacity");
        paint.StrokeWidth = Number(reader, "stroke-width", 1);
        paint.StrokeCap = reader.GetAttribute("stroke-linecap") == "round" ? SKStrokeCap.Round : SKStrokeCap.Butt;
        paint.StrokeJoin = reader.GetAttribute("stroke-linejoin") == "round" ? SKStrokeJoin.Round : SKStrokeJoin.Miter;
        // Without dash lengths the effect is null and the line solid.
        using var dashes = Numbers(reader.GetAttribute("stroke-dasharray")) is { Length: > 0 } lengths ? SKPathEffect.CreateDash(lengths, 0) : null;
        paint.PathEffect = dashes;
        canvas.DrawPath(path, paint);
    }

    private static SKColor ReadColor(string text, XmlReader reader, string opacity) =>
        SKColor.TryParse(text, out var color)
            ? color.WithAlpha((byte)(color.Alpha * Number(reader, opacity, 1) * Number(reader, "opacity", 1)))
            : throw new FormatException($"\"{text}\" is no colour");

    /// <summary>
    /// Only a missing attribute falls back to the other value; text that is no number throws.
    /// </summary>
    private static float Number(XmlReader reader, string attribute, float other = 0) =>
        reader.GetAttribute(attribute) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : other;

    /// <summary>
    /// Null or blank text gives an empty array, which callers take as nothing given.
    /// </summary>
    private static float[] Numbers(string? text) =>
        [.. (text ?? "").Split(Separators, StringSplitOptions.RemoveEmptyEntries).Select(number => float.Parse(number, CultureInfo.InvariantCulture))];
}
