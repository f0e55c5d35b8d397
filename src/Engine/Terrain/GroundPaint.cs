using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The ground's colours as one picture over the whole land; alpha tells how much of it is grass.</summary>
internal sealed class GroundPaint
{
    private const float PixelsPerMetre = 5;
    private const int MostPixels = 2048;

    private readonly Lazy<Texture> _texture;
    private readonly byte[] _pixels;
    private readonly int _width;
    private readonly int _height;

    public GroundPaint(LandShape shape, HeightField heights)
    {
        Area = Rect.Between(heights.Origin, heights.End);
        var scale = MathF.Min(PixelsPerMetre, MostPixels / MathF.Max(Area.Width, Area.Height));
        _width = (int)(Area.Width * scale);
        _height = (int)(Area.Height * scale);
        _pixels = new byte[_width * _height * 4];
        Parallel.For(0, _height, row =>
        {
            for (var column = 0; column < _width; column++)
            {
                var x = Area.X + ((column + 0.5f) / _width * Area.Width);
                var z = Area.Y + ((row + 0.5f) / _height * Area.Height);
                var (colour, grass, _) = shape.PaintAt(x, z);
                var bytes = Byte4.FromShares(new Vector4(colour, grass));
                var pixel = ((row * _width) + column) * 4;
                (_pixels[pixel], _pixels[pixel + 1], _pixels[pixel + 2], _pixels[pixel + 3]) = (bytes.X, bytes.Y, bytes.Z, bytes.W);
            }
        });
        _texture = new(() => new Texture(_width, _height, _pixels, hasMipmaps: true));
    }

    public Rect Area { get; }

    public Texture Texture => _texture.Value;

    /// <summary>Colour and share of grass there.</summary>
    public Vector4 At(float x, float z)
    {
        var column = Math.Clamp((int)((x - Area.X) / Area.Width * _width), 0, _width - 1);
        var row = Math.Clamp((int)((z - Area.Y) / Area.Height * _height), 0, _height - 1);
        var pixel = _pixels.AsSpan(((row * _width) + column) * 4, 4);
        return new Vector4(pixel[0], pixel[1], pixel[2], pixel[3]) / 255;
    }
}
