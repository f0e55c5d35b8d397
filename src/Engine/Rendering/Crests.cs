using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The outlines of a skyline's ridges all round, worked out once: an image with one channel for each ridge, four to a row.</summary>
internal sealed class Crests
{
    private const int Width = 4096;
    private const int Slot = 3;

    /// <summary>How high the small peaks are beside the large ones.</summary>
    private const float Roughness = 0.16f;

    private static readonly Vector4 OutOfSight = new(-10, 0, 0, 0);

    private readonly Vector4[] _ridges = [.. Enumerable.Repeat(OutOfSight, Skyline.MostRidges)];
    private readonly Texture _picture = new(Width, 2, repeats: true);

    public Crests(Vector4[] ridges)
    {
        foreach (var (index, ridge) in ridges.Index())
        {
            _ridges[index] = ridge with { Y = ridge.Y * (1 + Roughness) };
            for (var column = 0; column < Width; column++)
            {
                var place = new Vector2((column + 0.5f) / Width * ridge.Z, 0.21f) + new Vector2(index * 0.37f);
                var share = (NoiseTexture.CloudsAt(place) + (Roughness * NoiseTexture.CloudsAt(place * 4))) / (1 + Roughness);
                _picture.Pixels[(((index / 4 * Width) + column) * 4) + (index % 4)] = (byte)MathF.Round(share * 255);
            }
        }
    }

    public void Apply(ShaderProgram program)
    {
        program.Set("ridges", _ridges);
        program.Set("crests", Slot, _picture.Id);
    }
}
