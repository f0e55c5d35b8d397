using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// A flat piece of a texture anywhere in the world: signs, particles, pieces of a line. <paramref name="Right"/> and
/// <paramref name="Up"/> lead from its middle to its edges; <paramref name="Region"/> is left, bottom, width and height
/// within the texture, from 0 to 1.
/// </summary>
internal readonly record struct PictureQuad(
    Vector3 Middle, float IsLit, Vector3 Right, float Unused, Vector3 Up, float Unused2, Vector4 Colour, Vector4 Region)
{
    public static Vector4 Whole { get; } = new(0, 0, 1, 1);

    public PictureQuad(Vector3 middle, Vector3 right, Vector3 up, Rgba colour, Vector4? region = null, bool isLit = false)
        : this(middle, isLit ? 1 : 0, right, 0, up, 0, colour, region ?? Whole)
    {
    }

    /// <summary>Turned to the camera, and about the way to it by <paramref name="roll"/> degrees.</summary>
    public static PictureQuad Facing(View view, Vector3 middle, Vector2 halfSize, Rgba colour, float roll = 0, Vector4? region = null, bool isLit = false)
    {
        var (sine, cosine) = MathF.SinCos(roll * Turn.ToRadians);
        var right = Vector3.Transform(new Vector3(cosine, -sine, 0), view.Rotation) * halfSize.X;
        var up = Vector3.Transform(new Vector3(sine, cosine, 0), view.Rotation) * halfSize.Y;
        return new PictureQuad(middle, right, up, colour, region, isLit);
    }

    /// <summary>A piece of a line, turned about its length so that the camera sees its full width.</summary>
    public static PictureQuad Between(View view, Vector3 from, Vector3 to, float width, Rgba colour)
    {
        var middle = (from + to) / 2;
        var side = Vector3.Cross(to - from, view.Position - middle);
        side = side.LengthSquared() < 1e-12f ? Vector3.UnitX : Vector3.Normalize(side);
        return new PictureQuad(middle, side * (width / 2), (to - from) / 2, colour);
    }
}
