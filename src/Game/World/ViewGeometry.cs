namespace Bramblemane.Game;

/// <summary>How much a camera sees, and from how far it sees so much. Angles are in degrees.</summary>
public static class FrustumHelper
{
    public static float CalculateFrustumWidth(Camera camera, float frustumHeight) => frustumHeight * camera.Aspect;

    public static float CalculateFrustumHeight(Camera camera, float frustumWidth) => frustumWidth / camera.Aspect;

    public static float CalculateDistance(float frustumHeight, float fieldOfView) =>
        frustumHeight * 0.5f / MathF.Tan(float.DegreesToRadians(fieldOfView) / 2);

    public static float CalculateFOV(float frustumHeight, float distance) =>
        2 * float.RadiansToDegrees(MathF.Atan(frustumHeight * 0.5f / distance));
}

public static class CalculateSizeBasedOnFOV
{
    /// <summary>Width and height of the view at the target's distance, in whole metres.</summary>
    public static Vector2 Get(Vector3 cameraPosition, Vector3 targetPosition, float fieldOfView)
    {
        var distance = Vector3.Distance(cameraPosition, targetPosition);
        var height = MathF.Round(distance * 2 * MathF.Tan(float.DegreesToRadians(fieldOfView) / 2));
        return new Vector2(MathF.Round(height * Display.Width / Display.Height), height);
    }
}

public static class BoundsHelper
{
    /// <summary>The box along the world's axes that a turned box fits into.</summary>
    public static Bounds Rotate(Quaternion rotation, Vector3 center, Vector3 extents, bool rotateBounds = false) => Bounds.Around(
        rotateBounds ? Vector3.Transform(center, rotation) : center,
        Vector3.Abs(Vector3.Transform(Vector3.UnitX * extents.X, rotation))
        + Vector3.Abs(Vector3.Transform(Vector3.UnitY * extents.Y, rotation))
        + Vector3.Abs(Vector3.Transform(Vector3.UnitZ * extents.Z, rotation)));
}
