namespace Bramblemane.Game;

public static class CameraFraming
{
    /// <summary>Near enough for the finest level of every model.</summary>
    private const float Distance = 0.1f;

    /// <summary>Places an orthographic camera in front of a thing, without turning it, so that the thing just fits.</summary>
    public static void Frame(this Camera camera, SceneObject subject, float aspect, float margin = 1, bool heightOnly = false)
    {
        if (FindBounds(subject) is not { } bounds)
        {
            return;
        }

        var reach = bounds.HalfSize;
        var halfWidth = Reach(camera.Transform.Right);
        var halfHeight = Reach(camera.Transform.Up);
        camera.OrthographicSize = margin * (heightOnly ? halfHeight : MathF.Max(halfHeight, halfWidth / aspect));
        camera.Transform.Position = bounds.Center - (camera.Transform.Forward * (Distance + Reach(camera.Transform.Forward)));
        camera.Cut();

        float Reach(Vector3 direction) => Vector3.Dot(reach, Vector3.Abs(direction));
    }

    private static Bounds? FindBounds(SceneObject subject)
    {
        if (subject.GetInChildren<BoxBounds>() is { } box)
        {
            return box.Bounds;
        }

        Bounds? all = null;
        foreach (var renderer in subject.GetAllInChildren<Renderer>())
        {
            all = all?.Join(renderer.Bounds) ?? renderer.Bounds;
        }

        return all;
    }
}
