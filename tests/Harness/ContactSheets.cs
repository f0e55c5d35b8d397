/*
 * Splits the picture files into groups of six, draws each group on a black sheet with two columns,
 * and saves each sheet as a numbered PNG before starting the next. Without any pictures no file is
 * written.
 */
using SkiaSharp;

namespace Bramblemane.Harness;

/// <summary>Lays pictures out side by side under their names, so that many screens are judged at a glance.</summary>
public static class ContactSheets
{
    private const int Columns = 2;
    private const int Rows = 3;
    private const int Width = 666;
    private const int Height = 375;
    private const int Caption = 20;
    private const int Gap = 2;

    /// <summary>Writes "<paramref name="path"/> 01.png" and as many more as the pictures need.</summary>
    public static void Write(IEnumerable<string> pictures, string path)
    {
        using var typeface = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "content", "interface", "fonts", "Nunito_700Bold.ttf"));
        using var font = new SKFont(typeface, 15);
        using var ink = new SKPaint { Color = SKColors.White };
        foreach (var (number, files) in pictures.Chunk(Columns * Rows).Index())
        {
            // Rounds the rows up, so a last sheet is only as tall as it needs: five files give (5
            // + 1) / 2 = 3 rows of 395 pixels.
            using var sheet = SKSurface.Create(new SKImageInfo(Columns * Width, (files.Length + Columns - 1) / Columns * (Caption + Height)));
            sheet.Canvas.Clear(SKColors.Black);
            foreach (var (place, file) in files.Index())
            {
                var (x, y) = (place % Columns * Width, place / Columns * (Caption + Height));
                using var picture = SKImage.FromEncodedData(file);
                sheet.Canvas.DrawText(Path.GetFileNameWithoutExtension(file), x + 4, y + Caption - 5, SKTextAlign.Left, font, ink);
                // Stretches the picture to 664 by 375 whatever its proportions; the two pixels
                // left over on the right keep neighbours apart.
                sheet.Canvas.DrawImage(picture, SKRect.Create(x, y + Caption, Width - Gap, Height), new SKSamplingOptions(SKFilterMode.Linear));
            }

            using var whole = sheet.Snapshot();
            using var encoded = whole.Encode();
            // Replaces a sheet of the same name from an earlier call.
            File.WriteAllBytes($"{path} {number + 1:00}.png", encoded.ToArray());
        }
    }
}
