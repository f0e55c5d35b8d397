namespace Bramblemane.Game;

/// <summary>Stands in for the world's camera as long as a screen is open, so that nobody draws a world that is hardly seen.</summary>
public sealed class UIDummyCamera : Component
{
    [Required]
    [Authored]
    private Template _templateMainCamera = null!;

    [Required]
    [Authored]
    private Template _templateBlurredMainCamera = null!;

    /// <summary>Shows the world as it was last seen, blurred, in place of nothing.</summary>
    [Authored]
    private bool _blur;

    [Inject]
    private CameraManager _cameraManager = null!;

    private SceneObject? _dummyCamera;

    protected override void OnWake()
    {
        var frame = _blur ? _cameraManager.GetFrame(shrink: 4) : null;
        _dummyCamera = (_blur ? _templateBlurredMainCamera : _templateMainCamera).Instantiate();
        _dummyCamera.Get<StaticFrameCamera>()?.RenderFrame = frame;
    }

    protected override void OnDestroy() => _dummyCamera.OrNone()?.Destroy();
}
