namespace Bramblemane.Game;

/// <summary>
/// A camera of a screen that draws what hangs on its pivot straight over the world, within the place of one element and
/// behind all canvases. Later siblings draw over earlier ones, so the first can be a blurred still of the world.
/// </summary>
public sealed class UI3DCameraLayer : Component, IChecksContent
{
    /// <summary>Keeps hats and hooves off the edges.</summary>
    private const float Margin = 1.04f;

    [Authored]
    private bool _blurScreen;

    [Inject]
    private CameraManager _cameraManager = null!;

    [Sibling]
    private Camera _camera = null!;

    private SceneObject? _displayObject;

    /// <summary>Without one it fills the screen.</summary>
    [Authored]
    public RectTransform? ViewPort { get; set; }

    [Required]
    [Authored]
    public Transform? Pivot { get; private set; }

    public SceneObject? DisplayObject
    {
        set
        {
            _displayObject = value;
            value?.Transform.SetParent(Pivot, keepWorld: false);
            Frame();
        }
    }

    void IChecksContent.CheckContent(Action<string, string> report)
    {
        if (_blurScreen && Get<StaticFrameCamera>() is null)
        {
            report("blurScreen", $"Missing component {nameof(StaticFrameCamera)}");
        }
    }

    protected override void OnWake()
    {
        _camera.Subject = Pivot;
        _camera.Depth = Transform.SiblingIndex + 1;
        Transform.Position = CameraFraming.Offstage;
        if (_blurScreen)
        {
            Get<StaticFrameCamera>()?.RenderFrame = _cameraManager.GetFrame();
        }

        FollowViewPort();
    }

    protected override void OnStart() => DisplayObject = _displayObject ?? Pivot!.Children.FirstOrDefault()?.SceneObject;

    protected override void OnLateStep() => FollowViewPort();

    private void FollowViewPort()
    {
        var screen = new Vector2(Display.Width, Display.Height);
        var place = ViewPort?.WorldRect ?? Rect.Between(Vector2.Zero, screen);
        _camera.Viewport = Rect.Between(place.Min / screen, place.Max / screen);
    }

    /// <summary>The pivot hangs on the camera, so it is the pivot that moves.</summary>
    private void Frame()
    {
        if (_displayObject is null || CameraFraming.FindBounds(_displayObject) is not { } bounds)
        {
            return;
        }

        Pivot!.LocalPosition = new Vector3(0, Pivot.Position.Y - bounds.Center.Y, 5);
        _camera.OrthographicSize = bounds.HalfSize.Y * Margin;
    }
}
