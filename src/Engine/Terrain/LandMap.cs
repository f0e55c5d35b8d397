/*
 * Renders a loaded terrain into a PNG file by sampling it point by point on the processor and
 * drawing over the result with Skia. Save sets the extent and calls the painting steps from the
 * ground up to the names, each covering what came before. They all share one Sheet, which turns
 * metres into pixels and remembers where text already stands, so the order of the calls also
 * decides which label keeps its wanted spot. Navigation has to be ready for this terrain, and its
 * Landscape must be set, before Save is called.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Bramblemane.Engine;

/// <summary>
/// Draws the land that is loaded from above, north up, for those who lay areas out: painted ground, heights, water, what
/// grows, where one can walk, the names of places and objects, and a grid in metres. Needs no window.
/// </summary>
public static class LandMap
{
    private const float PixelsPerMetre = 9;
    private const int Margin = 44;
    private const float Outside = 12;
    private const float WalkCell = 0.5f;
    private const float ContourStep = 1;

    private static readonly SKColor Ink = new(38, 28, 20);
    private static readonly SKColor Paper = new(247, 241, 226);

    /// <param name="marks">Further places to show, each as a dot of its colour.</param>
    public static void Save(Terrain terrain, string file, IEnumerable<(Vector3 At, Rgba Colour)>? marks = null)
    {
        var area = terrain.Area.Shrink(-Outside);
        // The margin is in pixels and not in metres: a sheet area 124 metres wide gives 124 * 9 +
        // 2 * 44 = 1204 pixels.
        var info = new SKImageInfo((int)(area.Width * PixelsPerMetre) + (2 * Margin), (int)(area.Height * PixelsPerMetre) + (2 * Margin));
        using var surface = SKSurface.Create(info);
        var canvas = surface.Canvas;
        canvas.Clear(Paper);
        var sheet = new Sheet(canvas, area);
        PaintGround(sheet, terrain);
        PaintUnwalkable(sheet, terrain);
        PaintGrowth(sheet, terrain);
        DrawGrid(sheet, terrain.Area);
        DrawMarks(sheet, marks ?? []);
        DrawNames(sheet, terrain);
        using var image = surface.Snapshot();
        using var encoded = image.Encode(SKEncodedImageFormat.Png, 90);
        SafeFile.WriteAllBytes(Path.GetFullPath(file), encoded.ToArray());
    }

    private static void PaintGround(Sheet sheet, Terrain terrain)
    {
        var (width, height) = ((int)(sheet.Area.Width * PixelsPerMetre), (int)(sheet.Area.Height * PixelsPerMetre));
        var pixels = new SKColor[width * height];
        // Rows are computed on several threads at once. Each writes only its own stretch of the
        // array, and what ColourAt asks of the terrain must bear being called in parallel.
        Parallel.For(0, height, row =>
        {
            for (var column = 0; column < width; column++)
            {
                var x = sheet.Area.X + (column / PixelsPerMetre);
                var z = sheet.Area.YMax - (row / PixelsPerMetre);
                pixels[(row * width) + column] = ColourAt(terrain, x, z);
            }
        });
        using var bitmap = new SKBitmap(width, height);
        bitmap.Pixels = pixels;
        sheet.Canvas.DrawBitmap(bitmap, new SKPoint(Margin, Margin), SKSamplingOptions.Default);
    }

    private static SKColor ColourAt(Terrain terrain, float x, float z)
    {
        var colour = terrain.ColourAt(x, z);
        var height = terrain.HeightAt(x, z);
        // Level ground has the normal (0, 1, 0), so the dot product is 0 and the light 1.12. The
        // light comes from the upper left of the sheet, which brightens slopes that face
        // north-west and darkens those that face south-east.
        var light = 1.12f + (0.9f * Vector3.Dot(terrain.NormalAt(x, z) - Vector3.UnitY, new Vector3(-0.6f, 0.5f, 0.6f)));
        if (terrain.WaterAt(x, z) is { } level)
        {
            // Colour follows depth, from pale at the shore to the full blue at 1.2 metres and
            // deeper. The painted ground and its shading are dropped here, so that water looks
            // flat.
            colour = Vector3.Lerp(new Vector3(0.55f, 0.75f, 0.80f), new Vector3(0.20f, 0.45f, 0.60f), Math.Clamp((level - height) / 1.2f, 0, 1));
            light = 1;
        }
        else if (MathF.Floor(height / ContourStep) != MathF.Floor(terrain.HeightAt(x + (1 / PixelsPerMetre), z - (1 / PixelsPerMetre)) / ContourStep))
        {
            // A contour runs where this pixel and the one diagonally below to the right lie on
            // different whole steps: 3.98 and 4.02 give 3 and 4, so the pixel is darkened. On
            // steep ground the lines grow closer by themselves.
            light *= 0.78f;
        }

        // Light may exceed 1, so a bright colour can overshoot: 0.95 * 1.12 * 255 is about 271. It
        // has to be clamped before the cast to a byte.
        colour = Vector3.Clamp(colour * light * 255, Vector3.Zero, new Vector3(255));
        return new SKColor((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
    }

    private static void PaintUnwalkable(Sheet sheet, Terrain terrain)
    {
        using var shade = new SKPaint { Color = new SKColor(170, 40, 30, 110) };
        var area = terrain.Area;
        for (var z = area.Y; z < area.YMax; z += WalkCell)
        {
            for (var x = area.X; x < area.XMax; x += WalkCell)
            {
                var middle = new Vector3(x + (WalkCell / 2), terrain.HeightAt(x, z), z + (WalkCell / 2));
                // A cell counts as walkable only if the nearest navigable point lies practically
                // at its middle, within 5 centimetres. Height is left out of that comparison,
                // because the ground was sampled at the cell's corner and the walkable surface
                // need not match it exactly.
                if (!Navigation.TryFindNearest(middle, WalkCell, out var nearest) || ((nearest - middle) with { Y = 0 }).Length() > 0.05f)
                {
                    // Greater z lies higher on the sheet, so the far edge of the cell gives the
                    // upper left corner that DrawRect needs.
                    var corner = sheet.At(x, z + WalkCell);
                    sheet.Canvas.DrawRect(corner.X, corner.Y, WalkCell * PixelsPerMetre, WalkCell * PixelsPerMetre, shade);
                }
            }
        }
    }

    private static void PaintGrowth(Sheet sheet, Terrain terrain)
    {
        const float WidestCrown = 3.5f;
        using var crown = new SKPaint { Color = new SKColor(52, 92, 44, 110), IsAntialias = true };
        using var trunk = new SKPaint { Color = new SKColor(60, 40, 26), IsAntialias = true };
        foreach (var (foot, radius) in terrain.Obstacles)
        {
            if (sheet.Area.Contains(new Vector2(foot.X, foot.Z)))
            {
                var place = sheet.At(foot.X, foot.Z);
                // The crown is estimated from the trunk: a radius of 0.2 gives 1.1 metres, and
                // from about 0.64 on it stays at 3.5. It is translucent, so dense growth shows
                // darker where crowns overlap.
                sheet.Canvas.DrawCircle(place, MathF.Min(radius * 5.5f, WidestCrown) * PixelsPerMetre, crown);
                sheet.Canvas.DrawCircle(place, radius * PixelsPerMetre, trunk);
            }
        }
    }

    private static void DrawGrid(Sheet sheet, Rect inside)
    {
        using var fine = new SKPaint { Color = Ink.WithAlpha(34), StrokeWidth = 1 };
        using var strong = new SKPaint { Color = Ink.WithAlpha(90), StrokeWidth = 1 };
        using var border = new SKPaint { Color = Ink, StrokeWidth = 2.5f, IsStroke = true };
        // Starts at the first multiple of ten inside the sheet: -62 becomes -60. Since x then
        // stays a whole number, the exact remainder tests for 50 and 20 work on floats, below zero
        // as well.
        for (var x = MathF.Ceiling(sheet.Area.X / 10) * 10; x <= sheet.Area.XMax; x += 10)
        {
            sheet.Canvas.DrawLine(sheet.At(x, sheet.Area.Y), sheet.At(x, sheet.Area.YMax), x % 50 == 0 ? strong : fine);
            if (x % 20 == 0)
            {
                var place = sheet.At(x, sheet.Area.Y);
                sheet.Write(x.ToString("0", CultureInfo.InvariantCulture), place.X, place.Y + 24, 17);
            }
        }

        for (var z = MathF.Ceiling(sheet.Area.Y / 10) * 10; z <= sheet.Area.YMax; z += 10)
        {
            sheet.Canvas.DrawLine(sheet.At(sheet.Area.X, z), sheet.At(sheet.Area.XMax, z), z % 50 == 0 ? strong : fine);
            if (z % 20 == 0)
            {
                sheet.Write(z.ToString("0", CultureInfo.InvariantCulture), Margin / 2f, sheet.At(0, z).Y + 6, 17);
            }
        }

        // The first corner is the lower left and the second the upper right, as z is flipped; the
        // rectangle therefore takes its left from one and its top from the other.
        var (lower, upper) = (sheet.At(inside.X, inside.Y), sheet.At(inside.XMax, inside.YMax));
        sheet.Canvas.DrawRect(lower.X, upper.Y, upper.X - lower.X, lower.Y - upper.Y, border);
    }

    private static void DrawMarks(Sheet sheet, IEnumerable<(Vector3 At, Rgba Colour)> marks)
    {
        using var ring = new SKPaint { Color = Paper, IsAntialias = true };
        using var dot = new SKPaint { IsAntialias = true };
        foreach (var (at, colour) in marks)
        {
            // One paint serves for every mark and is recoloured each time. The alpha of the given
            // colour is not used, so marks are opaque.
            dot.ColorF = new SKColorF(colour.R, colour.G, colour.B);
            sheet.Canvas.DrawCircle(sheet.At(at.X, at.Z), 8, ring);
            sheet.Canvas.DrawCircle(sheet.At(at.X, at.Z), 6, dot);
        }
    }

    private static void DrawNames(Sheet sheet, Terrain terrain)
    {
        using var dot = new SKPaint { Color = new SKColor(196, 60, 40), IsAntialias = true };
        using var ring = new SKPaint { Color = Paper, IsAntialias = true };
        // Places come first and so get the better spots for their labels. A root object exactly at
        // the origin is taken as a mere holder, and its direct children are listed in its stead.
        // Whatever still stands at the origin is left out, as is an object that bears the name of
        // a place, which would otherwise be labelled twice.
        var names = terrain.Landscape!.Places.Select(place => (place.Key, place.Value.At, IsPlace: true))
            .Concat(terrain.SceneObject.Scene.Roots
                .SelectMany(root => root.Transform.Position == Vector3.Zero ? root.Transform.Children.Select(child => child.SceneObject) : [root])
                .Where(thing => thing.Transform.Position != Vector3.Zero && !terrain.Landscape.Places.ContainsKey(thing.Name))
                .Select(root => (root.Name, new Vector2(root.Transform.Position.X, root.Transform.Position.Z), IsPlace: false)));
        foreach (var (name, at, isPlace) in names)
        {
            var place = sheet.At(at.X, at.Y);
            sheet.Canvas.DrawCircle(place, isPlace ? 7 : 5, ring);
            sheet.Canvas.DrawCircle(place, isPlace ? 5 : 3, dot);
            sheet.Write(name, place.X, place.Y - 12, isPlace ? 21 : 15);
        }

        foreach (var way in terrain.Landscape.Ways.Where(way => way.Name.Length > 0))
        {
            // This is the middle by count, not by length: of 5 points the third, of 4 also the
            // third. A named way needs at least one point.
            var middle = way.Along[way.Along.Count / 2];
            var place = sheet.At(middle.X, middle.Y);
            sheet.Write(way.Name, place.X, place.Y + 6, 16);
        }
    }

    private sealed record Sheet(SKCanvas Canvas, Rect Area)
    {
        /// <summary>
        /// Grows with each call of Write and is never cleared, so grid numbers, places, objects and
        /// ways all keep clear of one another.
        /// </summary>
        private readonly List<SKRect> _written = [];

        /// <summary>
        /// Pixels count downwards while z grows northwards, hence the subtraction from YMax: the
        /// north-west corner of the area lands on (44, 44), and a point 10 metres south of it on
        /// (44, 134).
        /// </summary>
        public SKPoint At(float x, float z) => new(Margin + ((x - Area.X) * PixelsPerMetre), Margin + ((Area.YMax - z) * PixelsPerMetre));

        /// <summary>Moves to the nearest spot where nothing is written yet, with a line from where it belongs.</summary>
        public void Write(string text, float x, float y, float size)
        {
            // FromFile gives null if the font cannot be loaded; the map is then written in the
            // default face.
            using var face = SKTypeface.FromFile(Path.Combine(Assets.Folder, "interface", "fonts", "Nunito_700Bold.ttf")) ?? SKTypeface.Default;
            using var font = new SKFont(face, size);
            using var halo = new SKPaint { Color = Paper.WithAlpha(220), IsStroke = true, StrokeWidth = 4, StrokeJoin = SKStrokeJoin.Round, IsAntialias = true };
            using var ink = new SKPaint { Color = Ink, IsAntialias = true };
            var width = font.MeasureText(text);
            // An estimate of the space the text takes: y is the baseline, so four fifths of the
            // size lie above it and the rest is left for descenders.
            SKRect Box(SKPoint middle) => SKRect.Create(middle.X - (width / 2), middle.Y - (size * 0.8f), width, size);
            // Tries 75 spots, up to 12 lines above or below and 0.6 of the text's width to either
            // side, nearest first. The wanted spot has distance 0 and wins if it is free. If all
            // are taken, the text goes to the wanted spot after all and overlaps, so that no name
            // is lost.
            var wanted = new SKPoint(x, y);
            (x, y) = Enumerable.Range(-12, 25)
                .SelectMany(_ => (float[])[0, -0.6f, 0.6f], (lines, widths) => wanted + new SKPoint(widths * width, lines * size))
                .OrderBy(place => SKPoint.Distance(place, wanted))
                .Where(place => !_written.Exists(Box(place).IntersectsWith))
                .Select(place => (place.X, place.Y))
                .FirstOrDefault((x, y));
            _written.Add(Box(new SKPoint(x, y)));
            Canvas.DrawLine(wanted, new SKPoint(x, y), ink);
            // The halo has to go first: its stroke is 4 pixels wide and would cover the letters if
            // drawn after them.
            Canvas.DrawText(text, x, y, SKTextAlign.Center, font, halo);
            Canvas.DrawText(text, x, y, SKTextAlign.Center, font, ink);
        }
    }
}
