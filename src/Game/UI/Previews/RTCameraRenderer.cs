namespace Bramblemane.Game;

/// <summary>One subject and the camera that shows it; no other camera sees that subject.</summary>
public sealed class RTCameraRenderer : Component
{
    /// <summary>Room around the thing, so that it can be turned.</summary>
    [Authored]
    private float _margin = 1.3f;

    /// <summary>Where a pedestal is drawn behind the picture: its height in it, from 0 at the lower edge to 1 at the upper one.</summary>
    [Authored]
    private float _floor;

    [Required]
    [Authored]
    private Transform _cameraPivot = null!;

    [Required]
    [Authored]
    private Camera _camera = null!;

    private SceneObject? _displayObject;
    private float _framedAspect;

    /// <summary>Lets a figure keep its size whatever it holds in its hands.</summary>
    public bool EncapsulateDisplayObjectHeightOnly { get; set; }

    /// <summary>Shows the thing on the floor of the stage, however flat it is.</summary>
    public bool IsStanding { get; set; }

    public Transform CameraPivot => _cameraPivot;

    public Camera Camera => _camera;

    /// <summary>In degrees about each axis.</summary>
    public Vector3 Rotation
    {
        set => CameraPivot.LocalRotation = Turn.FromDegrees(value);
    }

    /// <summary>
    /// This component owns the subject from now on, but the caller destroys an earlier one before it shows another.
    /// </summary>
    public void SetDisplayObject(SceneObject? shown)
    {
        _displayObject = shown;
        if (shown is null)
        {
            return;
        }

        shown.Transform.SetParent(Transform, keepWorld: false);
        FrameDisplayObject();
    }

    /// <summary>The thing turns about its own middle, so it is framed as seen from the front.</summary>
    public void FrameDisplayObject()
    {
        if (_displayObject.OrNone() is not { } shown || !Camera.IsOrthographic)
        {
            return;
        }

        _framedAspect = Camera.Aspect;
        var turn = CameraPivot.LocalRotation;
        CameraPivot.LocalRotation = Quaternion.Identity;
        Camera.Frame(shown, _framedAspect, _margin, heightOnly: EncapsulateDisplayObjectHeightOnly, isStanding: IsStanding);
        if (_floor > 0)
        {
            PutDown(shown);
        }

        CameraPivot.LocalRotation = turn;
    }

    /// <summary>
    /// Whatever would float above the pedestal stands on it. The box round an animal leaves room for its moves, so only its place tells where
    /// its feet are.
    /// </summary>
    private void PutDown(SceneObject shown)
    {
        var up = Camera.Transform.Up;
        var feet = Vector3.Dot(shown.Transform.Position - Camera.Transform.Position, up);
        var floor = ((2 * _floor) - 1) * Camera.OrthographicSize;
        Camera.Transform.Position += up * MathF.Max(0, feet - floor);
        Camera.Cut();
    }

    protected override void OnWake() => Camera.Subject = Transform;

    protected override void OnStep()
    {
        if (Camera.Aspect != _framedAspect)
        {
            FrameDisplayObject();
        }
    }
}
