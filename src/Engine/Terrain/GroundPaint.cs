using System.Numerics;
using System.Runtime.CompilerServices;

namespace Bramblemane.Engine;

/// <summary>The ground's colours as one picture over the whole land; alpha tells how much of it is grass.</summary>
internal sealed class GroundPaint
{
    private const float PixelsPerMetre = 5;
    private const int MostPixels = 2048;

    /// <summary>How much lighter or darker one pixel is than the next, so that no lawn is even.</summary>
    private const float Mottling = 0.12f;

    private readonly LandShape _shape;
    private readonly HeightField _heights;
    private readonly Lazy<byte[]> _pixels;
    private readonly Lazy<Texture> _texture;
    private readonly int _width;
    private readonly int _height;

    public GroundPaint(LandShape shape, HeightField heights)
    {
        (_shape, _heights) = (shape, heights);
        Area = Rect.Between(heights.Origin, heights.End);
        var scale = MathF.Min(PixelsPerMetre, MostPixels / MathF.Max(Area.Width, Area.Height));
        _width = (int)(Area.Width * scale);
        _height = (int)(Area.Height * scale);
        _pixels = new(Draw);
        _texture = new(() => new Texture(_width, _height, _pixels.Value, hasMipmaps: true));
    }

    public Rect Area { get; }

    public float Grit => _shape.Land.Colours.Grit;

    public Texture Texture => _texture.Value;

    /// <summary>Draws it on whatever thread asks, so that nobody waits when it is first shown.</summary>
    public void WorkAhead() => Texture.WorkAhead();

    public void Release()
    {
        if (_texture.IsValueCreated)
        {
            Texture.Dispose();
        }
    }

    public (int Column, int Row) CellAt(float x, float z) => (
        Math.Clamp((int)((x - Area.X) / Area.Width * _width), 0, _width - 1),
        Math.Clamp((int)((z - Area.Y) / Area.Height * _height), 0, _height - 1));

    public Vector4 SoilsOf(int column, int row) =>
        _shape.PaintAt(Area.X + ((column + 0.5f) / _width * Area.Width), Area.Y + ((row + 0.5f) / _height * Area.Height)).Shares;

    /// <summary>Colour and share of grass there.</summary>
    public Vector4 At(float x, float z)
    {
        var (column, row) = CellAt(x, z);
        var pixel = _pixels.Value.AsSpan(((row * _width) + column) * 4, 4);
        return new Vector4(pixel[0], pixel[1], pixel[2], pixel[3]) / 255;
    }

    private byte[] Draw()
    {
        var pixels = new byte[_width * _height * 4];
        Parallel.For(0, _height, row => DrawRow(pixels.AsSpan(row * _width * 4, _width * 4), row));
        return pixels;
    }

    /// <summary>Millions of pixels are asked for within a moment: the best code for it must not come too late.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void DrawRow(Span<byte> pixels, int row)
    {
        var z = Area.Y + ((row + 0.5f) / _height * Area.Height);
        for (var column = 0; column < _width; column++)
        {
            var x = Area.X + ((column + 0.5f) / _width * Area.Width);
            var (colour, shares, _) = _shape.PaintAt(x, z);

            // Turf does not hold on what is steep: there the rock shows, in its layers.
            var height = _heights.HeightAt(x, z);
            var rise = new Vector2(_heights.HeightAt(x + 1, z) - height, _heights.HeightAt(x, z + 1) - height).Length();
            if (Noise.Step(0.65f, 0.95f, rise) is > 0 and var bare)
            {
                colour = Vector3.Lerp(colour, PaintPass.ToVector(_shape.Land.Colours.Stone) * (0.8f + (0.25f * Noise.Smooth(height * 2.5f, x / 9))), bare);
                shares *= 1 - bare;
            }

            var bytes = Byte4.FromShares(new Vector4(colour * (1 + (Mottling * MathF.Max(shares.X, Grit) * (Noise.At(column, row) - 0.5f))), shares.X));
            (pixels[column * 4], pixels[(column * 4) + 1], pixels[(column * 4) + 2], pixels[(column * 4) + 3]) = (bytes.X, bytes.Y, bytes.Z, bytes.W);
        }
    }
}
