using System.Runtime.InteropServices;
using SkiaSharp;

namespace Bramblemane.Engine;

/// <summary>What a piece of the atlas shows: whose drawing it is, and the three numbers that tell its variants apart.</summary>
internal readonly record struct ArtKey(object Source, int First, int Second, int Third);

/// <summary>A place in the atlas; the offsets lead from a glyph's origin to its upper left corner.</summary>
internal readonly record struct AtlasRegion(int X, int Y, int Width, int Height, int OffsetX = 0, int OffsetY = 0)
{
    public bool IsEmpty => Width == 0;
}

/// <summary>One picture that holds every glyph and every piece of art in use, each drawn once at the size it is seen.</summary>
internal sealed unsafe class Atlas : IDisposable
{
    private const int BytesPerPixel = 4;

    private readonly Dictionary<ArtKey, AtlasRegion> _regions = [];
    private readonly List<(int X, int Y, int Width)> _skyline = [];
    private readonly SKSurface _surface;

    public Atlas(int side)
    {
        Side = side;
        Pixels = (byte*)NativeMemory.AllocZeroed((nuint)side * (nuint)side * BytesPerPixel);
        _surface = SKSurface.Create(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)Pixels, side * BytesPerPixel);
        Clear();
    }

    public int Side { get; }

    public byte* Pixels { get; }

    /// <summary>A white pixel for plain rectangles.</summary>
    public AtlasRegion White { get; private set; }

    /// <summary>Rows that changed since they were last taken over into the texture.</summary>
    public (int From, int To) Changed { get; private set; }

    public byte* Row(int number) => Pixels + ((long)number * Side * BytesPerPixel);

    public void Clear()
    {
        // Only the rows in use are wiped and taken over anew: a whole large atlas would take a quarter of a second.
        var used = _skyline.Count == 0 ? 0 : _skyline.Max(step => step.Y);
        NativeMemory.Clear(Pixels, (nuint)used * (nuint)Side * BytesPerPixel);
        _regions.Clear();
        _skyline.Clear();
        _skyline.Add((1, 1, Side - 1));
        Changed = (Side, 0);
        TryReserve(new ArtKey(this, 0, 0, 0), 3, 3, 0, 0, out var white);
        Open(white).Clear(SKColors.White);
        _surface.Canvas.Restore();
        White = white;
    }

    public void MarkTakenOver() => Changed = (Side, 0);

    public bool TryFind(ArtKey key, out AtlasRegion region) => _regions.TryGetValue(key, out region);

    /// <summary>Remembers that there is nothing to draw, as for a space.</summary>
    public void AddEmpty(ArtKey key) => _regions[key] = default;

    /// <summary>Finds the lowest free place of that size; false when the atlas is full.</summary>
    public bool TryReserve(ArtKey key, int width, int height, int offsetX, int offsetY, out AtlasRegion region)
    {
        var (best, bestY) = (-1, int.MaxValue);
        for (var index = 0; index < _skyline.Count; index++)
        {
            if (FindRoom(index, width + 1) is var y && y + height + 1 <= Side
                && (y < bestY || (y == bestY && _skyline[index].Width < _skyline[best].Width)))
            {
                (best, bestY) = (index, y);
            }
        }

        if (best < 0)
        {
            region = default;
            return false;
        }

        region = new AtlasRegion(_skyline[best].X, bestY, width, height, offsetX, offsetY);
        _regions[key] = region;
        Cover(best, region.X, width + 1, bestY + height + 1);
        Changed = (Math.Min(Changed.From, bestY - 1), Math.Max(Changed.To, bestY + height + 1));
        return true;
    }

    /// <summary>A canvas whose origin and limits are those of the region; restore it when done.</summary>
    public SKCanvas Open(AtlasRegion region)
    {
        var canvas = _surface.Canvas;
        canvas.Save();
        canvas.ClipRect(SKRect.Create(region.X, region.Y, region.Width, region.Height));
        canvas.Translate(region.X, region.Y);
        return canvas;
    }

    public void Dispose()
    {
        _surface.Dispose();
        NativeMemory.Free(Pixels);
    }

    private int FindRoom(int index, int width)
    {
        if (_skyline[index].X + width > Side)
        {
            return Side;
        }

        var y = 0;
        for (var left = width; left > 0; index++)
        {
            y = Math.Max(y, _skyline[index].Y);
            left -= _skyline[index].Width;
        }

        return y;
    }

    private void Cover(int index, int x, int width, int y)
    {
        var end = x + width;
        _skyline.Insert(index, (x, y, width));
        var next = index + 1;
        while (next < _skyline.Count && _skyline[next].X < end)
        {
            var covered = _skyline[next];
            var cut = end - covered.X;
            if (cut < covered.Width)
            {
                _skyline[next] = (end, covered.Y, covered.Width - cut);
                break;
            }

            _skyline.RemoveAt(next);
        }

        for (var step = _skyline.Count - 1; step > 0; step--)
        {
            if (_skyline[step].Y == _skyline[step - 1].Y)
            {
                _skyline[step - 1] = (_skyline[step - 1].X, _skyline[step].Y, _skyline[step - 1].Width + _skyline[step].Width);
                _skyline.RemoveAt(step);
            }
        }
    }
}
