using System.Runtime.InteropServices;
using SkiaSharp;
using HarfBuzz = HarfBuzzSharp;

namespace Bramblemane.Engine;

/// <summary>One font file: shapes text in font units, so that a layout is the same at every scale, and gives outlines.</summary>
public sealed class FontFace
{
    private static readonly Dictionary<string, FontFace> Loaded = [];
    private readonly Dictionary<int, SKFont> _sizes = [];
    private readonly SKTypeface _typeface;

    private FontFace(byte[] bytes)
    {
        _typeface = SKTypeface.FromData(SKData.CreateCopy(bytes)) ?? throw new InvalidDataException("not a font file");

        // HarfBuzz reads the bytes for as long as the font lives.
        var pinned = GCHandle.Alloc(bytes, GCHandleType.Pinned);
        var blob = new HarfBuzz.Blob(pinned.AddrOfPinnedObject(), bytes.Length, HarfBuzz.MemoryMode.ReadOnly, pinned.Free);
        var face = new HarfBuzz.Face(blob, 0);
        UnitsPerEm = face.UnitsPerEm;
        Shaper = new HarfBuzz.Font(face);
        Shaper.SetScale(UnitsPerEm, UnitsPerEm);
        Shaper.SetFunctionsOpenType();
        if (Shaper.TryGetGlyph(' ', out var space))
        {
            SpaceWidth = Shaper.GetHorizontalGlyphAdvance(space);
        }

        using var measured = new SKFont(_typeface, 1000);
        Ascent = -measured.Metrics.Ascent / 1000;
        Descent = measured.Metrics.Descent / 1000;
        CapitalHeight = measured.Metrics.CapHeight / 1000;
    }

    public int UnitsPerEm { get; }

    /// <summary>In font units; kerning would all but close some gaps between words.</summary>
    public float SpaceWidth { get; }

    /// <summary>Heights are shares of the font size.</summary>
    public float Ascent { get; }

    public float Descent { get; }

    public float CapitalHeight { get; }

    internal HarfBuzz.Font Shaper { get; }

    /// <summary>Reads a file below the content folder once per process; null when there is none or it is no font.</summary>
    public static FontFace? Load(string file)
    {
        var path = Path.Combine(Assets.Folder, file);
        if (Loaded.TryGetValue(path, out var face))
        {
            return face;
        }

        try
        {
            return Loaded[path] = new FontFace(File.ReadAllBytes(path));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return null;
        }
    }

    public bool Has(int character) => Shaper.TryGetGlyph((uint)character, out var glyph) && glyph != 0;

    /// <summary>The outline of a glyph, or null for one without ink; sizes are counted in quarter pixels.</summary>
    internal SKPath? GetOutline(ushort glyph, int quarterPixels)
    {
        if (!_sizes.TryGetValue(quarterPixels, out var font))
        {
            font = new SKFont(_typeface, quarterPixels / 4f)
            {
                Subpixel = true,
                Hinting = SKFontHinting.None,
                LinearMetrics = true,
            };
            _sizes.Add(quarterPixels, font);
        }

        return font.GetGlyphPath(glyph);
    }
}
