using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A box along the world's axes that something fits into.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;

    public Vector3 Size => Max - Min;

    public Vector3 HalfSize => (Max - Min) / 2;

    public static Bounds Around(Vector3 center, Vector3 halfSize) => new(center - halfSize, center + halfSize);

    public bool Contains(Vector3 point) => point == Nearest(point);

    public bool Meets(Bounds other) =>
        Min.X <= other.Max.X && Max.X >= other.Min.X
        && Min.Y <= other.Max.Y && Max.Y >= other.Min.Y
        && Min.Z <= other.Max.Z && Max.Z >= other.Min.Z;

    /// <summary>The point of the box that lies nearest to <paramref name="point"/>.</summary>
    public Vector3 Nearest(Vector3 point) => Vector3.Clamp(point, Min, Max);

    public Bounds Join(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));
}
