using System.Numerics;
using Raylib_cs;
using SkiaSharp;

namespace Bramblemane.Engine;

/// <summary>
/// An image that materials and screens can show. Its pixels can be read and written on the processor, four bytes each,
/// the first row at the bottom; without a window that is all there is.
/// </summary>
public class Texture : IDisposable
{
    private const int MinificationFilter = 0x2801;
    private const int MagnificationFilter = 0x2800;
    private const int WrapAcross = 0x2802;
    private const int WrapUp = 0x2803;
    private const int Nearest = 0x2600;
    private const int Linear = 0x2601;
    private const int LinearMipmapNearest = 0x2701;
    private const int Repeat = 0x2901;
    private const int ClampToEdge = 0x812F;

    private readonly bool _isSmooth;
    private readonly bool _hasMipmaps;
    private readonly bool _repeats;
    private byte[]? _pixels;
    private GpuHandle _handle;
    private (byte[] Pixels, int Levels)? _levels;
    private bool _isChanged = true;

    public Texture(int width, int height, byte[]? pixels = null, bool isSmooth = true, bool hasMipmaps = false, bool repeats = false)
    {
        if (width <= 0 || height <= 0 || (pixels is not null && pixels.Length != width * height * 4))
        {
            throw new ArgumentException($"{pixels?.Length} bytes are no picture of {width} x {height}.");
        }

        Width = width;
        Height = height;
        _pixels = pixels;
        _isSmooth = isSmooth;
        _hasMipmaps = hasMipmaps;
        _repeats = repeats;
    }

    /// <summary>One white pixel, for whatever is drawn without an image.</summary>
    public static Texture White { get; } = new(1, 1, [255, 255, 255, 255]);

    public int Width { get; }

    public int Height { get; }

    /// <summary>All pixels, row after row from the bottom. Call <see cref="Apply"/> after writing.</summary>
    public virtual byte[] Pixels => _pixels ??= new byte[Width * Height * 4];

    /// <summary>False for a picture that nobody reads or changes and that does not outlive the window: the driver's copy is enough.</summary>
    internal bool KeepsPixels { get; init; } = true;

    /// <summary>The number the video driver knows this image by; only asked for with a window.</summary>
    internal virtual uint Id
    {
        get
        {
            if (_isChanged || !_handle.IsAlive)
            {
                Upload();
            }

            return _handle.Id;
        }
    }

    /// <summary>Reads a PNG or JPG file.</summary>
    public static Texture FromFile(string path, bool hasMipmaps = false, bool repeats = false) =>
        Path.GetExtension(path) == ".svg" && SvgPicture.Load(path) is { } drawing
            ? drawing.ToTexture((int)drawing.Size.Y)
            : FromImage(File.ReadAllBytes(path), hasMipmaps, repeats);

    /// <summary>Reads the bytes of a PNG or JPG image; throws <see cref="InvalidDataException"/> for anything else.</summary>
    public static Texture FromImage(ReadOnlySpan<byte> encoded, bool hasMipmaps = false, bool repeats = false)
    {
        using var data = SKData.CreateCopy(encoded);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("This is no image that can be read.");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var pixels = new byte[info.BytesSize];
        unsafe
        {
            fixed (byte* start = pixels)
            {
                if (codec.GetPixels(info, (nint)start) is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
                {
                    throw new InvalidDataException("This image is damaged.");
                }
            }
        }

        FlipRows(pixels, info.Width, info.Height);
        return new Texture(info.Width, info.Height, pixels, hasMipmaps: hasMipmaps, repeats: repeats);
    }

    public Rgba this[int x, int y]
    {
        get
        {
            var pixel = Pixels.AsSpan(((y * Width) + x) * 4, 4);
            return new Rgba(pixel[0] / 255f, pixel[1] / 255f, pixel[2] / 255f, pixel[3] / 255f);
        }

        set
        {
            var bytes = Byte4.FromShares(value);
            var pixel = Pixels.AsSpan(((y * Width) + x) * 4, 4);
            (pixel[0], pixel[1], pixel[2], pixel[3]) = (bytes.X, bytes.Y, bytes.Z, bytes.W);
        }
    }

    /// <summary>Works out its mipmaps on whatever thread asks; only for a picture that is not changed before it is first shown.</summary>
    internal void WorkAhead() => _levels = Mipmaps.Of(Pixels, Width, Height);

    /// <summary>Shows what was written to <see cref="Pixels"/>.</summary>
    public void Apply() => _isChanged = true;

    public void SavePng(string path)
    {
        var rows = (byte[])Pixels.Clone();
        FlipRows(rows, Width, Height);
        using var bitmap = new SKBitmap();
        unsafe
        {
            fixed (byte* start = rows)
            {
                bitmap.InstallPixels(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), (nint)start);
                using var encoded = bitmap.Encode(SKEncodedImageFormat.Png, 100);
                SafeFile.WriteAllBytes(path, encoded.ToArray());
            }
        }
    }

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    internal static void SetFilter(uint id, bool isSmooth, bool hasMipmaps = false, bool repeats = false)
    {
        var plain = isSmooth ? Linear : Nearest;
        Rlgl.TextureParameters(id, MinificationFilter, hasMipmaps ? LinearMipmapNearest : plain);
        Rlgl.TextureParameters(id, MagnificationFilter, plain);
        Rlgl.TextureParameters(id, WrapAcross, repeats ? Repeat : ClampToEdge);
        Rlgl.TextureParameters(id, WrapUp, repeats ? Repeat : ClampToEdge);
    }

    protected virtual void Release()
    {
        if (_handle.IsAlive)
        {
            Rlgl.UnloadTexture(_handle.Id);
        }

        _handle = default;
        _isChanged = true;
    }

    private static void FlipRows(byte[] pixels, int width, int height)
    {
        var row = new byte[width * 4];
        for (var low = 0; low < height / 2; low++)
        {
            var bottom = pixels.AsSpan(low * row.Length, row.Length);
            var top = pixels.AsSpan((height - 1 - low) * row.Length, row.Length);
            bottom.CopyTo(row);
            top.CopyTo(bottom);
            row.CopyTo(top);
        }
    }

    private unsafe void Upload()
    {
        _isChanged = false;
        if (_handle.IsAlive)
        {
            Update();
        }
        else
        {
            var (pixels, levels) = _levels ?? (_hasMipmaps ? Mipmaps.Of(Pixels, Width, Height) : (Pixels, 1));
            _levels = null;
            fixed (byte* start = pixels)
            {
                _handle = new GpuHandle(Rlgl.LoadTexture(start, Width, Height, PixelFormat.UncompressedR8G8B8A8, levels));
            }
        }

        SetFilter(_handle.Id, _isSmooth, _hasMipmaps, _repeats);
        _pixels = KeepsPixels ? _pixels : null;
    }

    private unsafe void Update()
    {
        fixed (byte* start = Pixels)
        {
            Rlgl.UpdateTexture(_handle.Id, 0, 0, Width, Height, PixelFormat.UncompressedR8G8B8A8, start);
        }

        if (_hasMipmaps)
        {
            int levels;
            Rlgl.GenTextureMipmaps(_handle.Id, Width, Height, PixelFormat.UncompressedR8G8B8A8, &levels);
        }
    }
}
