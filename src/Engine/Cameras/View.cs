using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Where one frame is taken from and what it shows; all that culling and shaders need to know of a camera.</summary>
internal readonly record struct View(Vector3 Position, Quaternion Rotation, Matrix4x4 Projection)
{
    /// <summary>World to screen, from -1 to 1 in all three directions.</summary>
    public Matrix4x4 ViewProjection { get; } = ToCamera(Position, Rotation) * Projection;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>How much of the picture's height something fills there that is so high, in metres; 0 behind the camera.</summary>
    public float ShareOfHeight(Vector3 place, float height)
    {
        var depth = Vector4.Transform(new Vector4(place, 1), ViewProjection).W;
        return depth > 0 ? height / 2 * Projection.M22 / depth : 0;
    }

    public static Matrix4x4 ToCamera(Vector3 position, Quaternion rotation) =>
        Matrix4x4.CreateTranslation(-position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(rotation));

    public static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        var zoom = 1 / MathF.Tan(fieldOfView * Turn.ToRadians / 2);
        return new Matrix4x4(
            zoom / aspect, 0, 0, 0,
            0, zoom, 0, 0,
            0, 0, (far + near) / (far - near), 1,
            0, 0, -2 * far * near / (far - near), 0);
    }

    /// <param name="halfHeight">Half of the visible height, in world units.</param>
    public static Matrix4x4 Flat(float halfHeight, float aspect, float near, float far) => new(
        1 / (halfHeight * aspect), 0, 0, 0,
        0, 1 / halfHeight, 0, 0,
        0, 0, 2 / (far - near), 0,
        0, 0, -(far + near) / (far - near), 1);
}
