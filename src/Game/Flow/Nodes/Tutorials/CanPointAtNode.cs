namespace Bramblemane.Game;

/// <summary>Whether a lesson can point at an object now: it is there, the player sees it, and no click has sent them on their way already.</summary>
public sealed class CanPointAtNode : FlowBaseNode
{
    private readonly Injected<UIManager> _uiManager = new();
    private readonly Injected<CameraManager> _cameraManager = new();

    public Input<SceneObject> Target;

    [Output]
    public bool IsTrue =>
        _uiManager.Required.IsScreenFree
        && GameLevel.Instance?.Player?.Controller.IsPathComplete() == true
        && Target.Read().OrNone() is { IsActive: true } target
        && _cameraManager.Required.RenderingCamera?.Camera is { } camera
        && Sees(camera, target);

    /// <summary>Of a person the head is enough: the rest is often hidden by the player's own back.</summary>
    private static bool Sees(Camera camera, SceneObject target)
    {
        const float UpToHead = 0.5f;
        const float Margin = 0.1f;
        var bounds = target.Get<Collider>()?.WorldBounds ?? Bounds.Around(target.Transform.Position, Vector3.Zero);
        var point = bounds.Center + new Vector3(0, bounds.HalfSize.Y * UpToHead, 0);
        var seen = camera.WorldToViewport(point);
        return seen is { X: > Margin and < 1 - Margin, Y: > Margin and < 1 - Margin, Z: > 0 }
            && (!Physics.CastBetween(camera.Transform.Position, point, out var hit) || hit.SceneObject.Transform.IsWithin(target.Transform));
    }
}
