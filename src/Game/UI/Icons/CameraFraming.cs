namespace Bramblemane.Game;

/// <summary>How the cameras of icons and previews find their place.</summary>
public static class CameraFraming
{
    /// <summary>
    /// Out of view of the world's cameras. All previews share this place, since each of their cameras shows its own
    /// subject alone.
    /// </summary>
    public static readonly Vector3 Offstage = new(0, -1000, 0);

    /// <summary>From the camera to the thing's box, in metres: a figure that looks at its boots leans out of that.</summary>
    private const float Distance = 1;

    /// <summary>Places an orthographic camera in front of a thing, without turning it, so that the thing just fits.</summary>
    /// <param name="isStanding">A flat thing lies as low in the picture as a tall one stands, and not in its middle.</param>
    public static void Frame(
        this Camera camera, SceneObject subject, float aspect, float margin = 1, bool heightOnly = false, bool isStanding = false)
    {
        if (FindBounds(subject) is not { } bounds)
        {
            return;
        }

        var reach = bounds.HalfSize;
        var halfWidth = Reach(camera.Transform.Right);
        var halfHeight = Reach(camera.Transform.Up);
        camera.OrthographicSize = margin * (heightOnly ? halfHeight : MathF.Max(halfHeight, halfWidth / aspect));
        var above = isStanding ? (camera.OrthographicSize / margin) - halfHeight : 0;
        camera.Transform.Position = bounds.Center + (camera.Transform.Up * above) - (camera.Transform.Forward * (Distance + Reach(camera.Transform.Forward)));
        camera.Cut();

        float Reach(Vector3 direction) => Vector3.Dot(reach, Vector3.Abs(direction));
    }

    public static Bounds? FindBounds(SceneObject subject)
    {
        if (subject.GetInChildren<BoxBounds>() is { } box)
        {
            return Bounds.Around(subject.Transform.Position + box.Bounds.Center, box.Bounds.HalfSize);
        }

        Bounds? all = null;
        foreach (var renderer in subject.GetAllInChildren<Renderer>())
        {
            all = all?.Join(renderer.Bounds) ?? renderer.Bounds;
        }

        return all;
    }
}
