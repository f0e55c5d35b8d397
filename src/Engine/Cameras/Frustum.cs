/*
 * Tells whether a ball or a box may be in view, by its signed distance from six planes taken out
 * of a view-projection matrix. Either test fails as soon as the shape lies wholly behind one
 * plane.
 */
using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>The part of the world that a camera sees, as six planes that look inwards.</summary>
public readonly struct Frustum
{
    private readonly Vector4 _left;
    private readonly Vector4 _right;
    private readonly Vector4 _bottom;
    private readonly Vector4 _top;
    private readonly Vector4 _near;
    private readonly Vector4 _far;

    internal Frustum(in Matrix4x4 viewProjection)
    {
        // Vectors are rows, so a column times (x, y, z, 1) gives one clip coordinate. Inside, each
        // lies between -w and w: x >= -w becomes whole + across >= 0.
        var across = new Vector4(viewProjection.M11, viewProjection.M21, viewProjection.M31, viewProjection.M41);
        var up = new Vector4(viewProjection.M12, viewProjection.M22, viewProjection.M32, viewProjection.M42);
        var deep = new Vector4(viewProjection.M13, viewProjection.M23, viewProjection.M33, viewProjection.M43);
        var whole = new Vector4(viewProjection.M14, viewProjection.M24, viewProjection.M34, viewProjection.M44);
        _left = ToPlane(whole + across);
        _right = ToPlane(whole - across);
        _bottom = ToPlane(whole + up);
        _top = ToPlane(whole - up);
        _near = ToPlane(whole + deep);
        _far = ToPlane(whole - deep);
    }

    /// <summary>True when the ball is at least partly inside.</summary>
    public bool Meets(Vector3 center, float radius) =>
        Height(_left, center) >= -radius && Height(_right, center) >= -radius && Height(_near, center) >= -radius
        && Height(_bottom, center) >= -radius && Height(_top, center) >= -radius && Height(_far, center) >= -radius;

    /// <summary>True when the box is at least partly inside.</summary>
    public bool Meets(Bounds box) =>
        IsBefore(_left, box) && IsBefore(_right, box) && IsBefore(_near, box)
        && IsBefore(_bottom, box) && IsBefore(_top, box) && IsBefore(_far, box);

    /// <summary>
    /// W is divided too, so that Height gives a true distance to compare with a radius: (0, 0, 2,
    /// 6) becomes (0, 0, 1, 3).
    /// </summary>
    private static Vector4 ToPlane(Vector4 plane) => plane / new Vector3(plane.X, plane.Y, plane.Z).Length();

    private static float Height(Vector4 plane, Vector3 point) =>
        (plane.X * point.X) + (plane.Y * point.Y) + (plane.Z * point.Z) + plane.W;

    /// <summary>
    /// Tests the corner furthest along the normal; if that is behind, so is the whole box. A normal
    /// of (1, 0, -1) picks Max.X, Max.Y, Min.Z.
    /// </summary>
    private static bool IsBefore(Vector4 plane, Bounds box) => Height(plane, new Vector3(
        plane.X >= 0 ? box.Max.X : box.Min.X,
        plane.Y >= 0 ? box.Max.Y : box.Min.Y,
        plane.Z >= 0 ? box.Max.Z : box.Min.Z)) >= 0;
}
