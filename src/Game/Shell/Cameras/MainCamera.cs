namespace Bramblemane.Game;

/// <summary>Makes a camera one of its scene's: it is shown until another comes.</summary>
public sealed class MainCamera : Component
{
    [Inject]
    private CameraManager? _cameraManager;

    [Authored]
    private bool _copyActiveCameraTransform;

    /// <summary>Shows the player in the world.</summary>
    [Authored]
    public bool IsPlayerCamera { get; private set; }

    public Camera? Camera { get; set; }

    public CameraBrain? VirtualCameraBrain { get; set; }

    public bool IsInsideFrustum(Vector3 point) => IsInsideFrustum(new Bounds(point, point));

    public bool IsInsideFrustum(Renderer renderer) => IsInsideFrustum(renderer.Bounds);

    /// <summary>True when the box is at least partly in view.</summary>
    public bool IsInsideFrustum(Bounds bounds) => Camera?.Frustum.Meets(bounds) == true;

    protected override void OnWake()
    {
        Camera = Get<Camera>();
        VirtualCameraBrain = Get<CameraBrain>();
    }

    protected override void OnEnable()
    {
        if (_copyActiveCameraTransform && _cameraManager?.RenderingCamera is { } shown)
        {
            Transform.SetPose(shown.Transform.Position, shown.Transform.Rotation);
        }

        _cameraManager?.RegisterCamera(this);
    }

    protected override void OnDestroy() => _cameraManager?.UnregisterCamera(this);
}
