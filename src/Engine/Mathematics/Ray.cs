using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A half line into the world, as from the camera through the mouse.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public static Ray Between(Vector3 from, Vector3 to) => new(from, to - from);

    public Vector3 At(float distance) => Origin + (Vector3.Normalize(Direction) * distance);
}
