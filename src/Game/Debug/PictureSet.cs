namespace Bramblemane.Game;

/// <summary>Things arranged before a camera for one picture of a <see cref="PictureStudio"/>.</summary>
public sealed class PictureSet : Component
{
    /// <summary>Each pixel of the file is the mean of so many rendered ones in each direction.</summary>
    private const int Oversampling = 2;

    /// <summary>Below the downloads.</summary>
    [Required, Authored]
    private string _file = "";

    [Required, Authored]
    private Camera _camera = null!;

    [Authored]
    private Vector2 _size = new(640, 400);

    [Authored]
    private float _cornerRadius;

    public void Save(string folder)
    {
        var (width, height) = ((int)_size.X, (int)_size.Y);
        using var rendered = _camera.Photograph(width * Oversampling, height * Oversampling);
        using var picture = new Texture(width, height);
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                picture[x, y] = Mean(rendered, x, y);
            }
        }

        var path = Path.Combine(folder, _file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        picture.SavePng(path);
    }

    /// <summary>What was rendered is multiplied by its alpha, a file is not.</summary>
    private Rgba Mean(Texture rendered, int x, int y)
    {
        var sum = Vector4.Zero;
        for (var sample = 0; sample < Oversampling * Oversampling; sample++)
        {
            var color = rendered[(x * Oversampling) + (sample % Oversampling), (y * Oversampling) + (sample / Oversampling)];
            sum += new Vector4(color.R, color.G, color.B, color.A);
        }

        var corner = Vector2.Abs(new Vector2(x + 0.5f, y + 0.5f) - (_size / 2)) - (_size / 2) + new Vector2(_cornerRadius);
        var inside = _cornerRadius == 0 ? 1 : Math.Clamp(_cornerRadius + 0.5f - Vector2.Max(corner, Vector2.Zero).Length(), 0, 1);
        return sum.W == 0 ? Rgba.Clear : new Rgba(sum.X / sum.W, sum.Y / sum.W, sum.Z / sum.W, inside * sum.W / (Oversampling * Oversampling));
    }
}
