namespace Bramblemane.Game;

/// <summary>Shows a thing of three dimensions within a screen, live, on a stage that is set up when first needed.</summary>
[OnRectangle]
public sealed class RTRawImageRenderer : Component
{
    [Required]
    [Authored]
    private Template _templateRenderer = null!;

    [Authored]
    private Template? _templateForDisplay;

    [Authored]
    private Vector3 _cameraRotation;

    /// <summary>Near parts look larger, as in the world; the camera then stands where it is told.</summary>
    [Authored]
    private bool _perspective;

    [Authored]
    private Vector3 _cameraPerspectivePosition;

    [Authored]
    private float _perspectiveFov = 30;

    private RTCameraRenderer? _stage;

    public Transform CameraPivot => GetCameraRenderer().CameraPivot;

    public Camera Camera => GetCameraRenderer().Camera;

    public bool EncapsulateDisplayObjectHeightOnly
    {
        set => GetCameraRenderer().EncapsulateDisplayObjectHeightOnly = value;
    }

    public void SetDisplayObject(SceneObject? shown)
    {
        GetCameraRenderer().SetDisplayObject(shown);

        // The thing turns and the camera stays, so the side that the player pulls at follows the finger, and stays in the light.
        Get<PlayerFrameRotator>()?.CameraPivot = shown?.Transform;
        if (_perspective)
        {
            Camera.IsOrthographic = false;
            Camera.Near = 0.1f;
            Camera.FieldOfView = _perspectiveFov;
            Camera.Transform.LocalPosition = _cameraPerspectivePosition;
        }
    }

    /// <summary>In degrees about each axis.</summary>
    public void SetCameraRotation(Vector3 rotation)
    {
        _cameraRotation = rotation;
        _stage?.Rotation = rotation;
    }

    /// <summary>Takes the place of another element of the same parent.</summary>
    public void SetViewPort(RectTransform rect) => ((RectTransform)Transform).Place(rect.AnchorMin, rect.AnchorMax, rect.OffsetMin, rect.OffsetMax);

    public RTCameraRenderer GetCameraRenderer()
    {
        if (_stage is not null)
        {
            return _stage;
        }

        _stage = _templateRenderer.Instantiate(CameraFraming.Offstage, Quaternion.Identity).Require<RTCameraRenderer>();
        _stage.Rotation = _cameraRotation;
        Require<CameraImage>().Camera = _stage.Camera;
        return _stage;
    }

    protected override void OnStart()
    {
        if (_templateForDisplay is not null)
        {
            SetDisplayObject(_templateForDisplay.Instantiate());
        }
    }

    protected override void OnDestroy() => _stage.OrNone()?.SceneObject.Destroy();
}
