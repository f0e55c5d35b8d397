namespace Bramblemane.Game;

/// <summary>
/// Keeps a scene's cameras in a stack: only the one that came last is switched on and shown, and the one below it
/// returns when it goes.
/// </summary>
public sealed class CameraManager : Component, IInjectable, ICameraManagerRegistry
{
    private readonly List<MainCamera> _mainCameras = [];
    private bool _hasCameraBeenMoved;

    public MainCamera? RenderingCamera => _mainCameras.LastOrDefault();

    /// <summary>The one that shows the player in the world, also while another is shown.</summary>
    public MainCamera? PlayerCamera => _mainCameras.FindLast(camera => camera.IsPlayerCamera);

    public VirtualCamera? ActiveVirtualCamera => FindVirtualCamera(RenderingCamera);

    public VirtualCamera? PlayerVirtualCamera => FindVirtualCamera(PlayerCamera);

    /// <summary>The controller of the live virtual camera, on its object or the one above.</summary>
    public CameraController? ActiveCameraController =>
        ActiveVirtualCamera is { } live
            ? live.Get<CameraController>() ?? live.Transform.Parent?.SceneObject.Get<CameraController>()
            : null;

    /// <summary>A tester moves the camera by hand, and the virtual cameras leave it alone.</summary>
    public bool HasCameraBeenMoved
    {
        get => _hasCameraBeenMoved;
        set
        {
            _hasCameraBeenMoved = value;
            if (RenderingCamera?.VirtualCameraBrain is { } brain)
            {
                brain.Enabled = !value;
            }
        }
    }

    public static VirtualCamera? FindVirtualCamera(MainCamera? current) => current?.VirtualCameraBrain?.Live;

    public void OnBindComplete()
    {
    }

    public void RegisterCamera(MainCamera camera)
    {
        _mainCameras.Remove(camera);
        if (RenderingCamera is { } covered)
        {
            covered.SceneObject.ActiveSelf = false;
        }

        _mainCameras.Add(camera);
    }

    public void UnregisterCamera(MainCamera camera)
    {
        var wasShown = camera == RenderingCamera;
        _mainCameras.Remove(camera);
        if (wasShown && RenderingCamera is { } uncovered)
        {
            uncovered.SceneObject.ActiveSelf = true;
        }
    }

    /// <summary>True while the view passes from one virtual camera to another.</summary>
    public bool IsBlending() => RenderingCamera?.VirtualCameraBrain?.IsBlending == true;

    /// <summary>What is seen now, as a picture that belongs to the caller.</summary>
    /// <param name="shrink">What is to be blurred may be so many times smaller than the screen.</param>
    public RenderTexture GetFrame(int shrink = 1)
    {
        var frame = new RenderTexture(Display.Width / shrink, Display.Height / shrink);
        RenderingCamera?.Camera?.CopyLastFrame(frame);
        return frame;
    }

    /// <summary>Null when there is nothing to shake; no asset holds it still.</summary>
    public CameraNoise? SetCameraShake(CameraShakeAsset? cameraShake)
    {
        var noise = (ActiveVirtualCamera ?? PlayerVirtualCamera)?.Noise;
        if (noise is not null)
        {
            (noise.Amplitude, noise.Frequency) = (cameraShake?.Amplitude ?? 0, cameraShake?.Frequency ?? 0);
        }

        return noise;
    }

    public void ResetCameraShake(CameraNoise noise) => (noise.Amplitude, noise.Frequency) = (0, 0);

    /// <summary>Moves it sideways and up; like the other moves by hand, for testers.</summary>
    public void SetCameraOffset(Vector2 input)
    {
        if (RenderingCamera?.Transform is { } camera)
        {
            camera.Position += (camera.Right * input.X) + (camera.Up * input.Y);
        }
    }

    /// <summary>Turns it where it stands.</summary>
    public void SetCameraPan(Vector2 input)
    {
        if (RenderingCamera?.Transform is { } camera)
        {
            camera.LocalRotation *= Turn.FromDegrees(new Vector3(input.Y, -input.X, 0));
        }
    }

    /// <summary>Moves it towards what it looks at, but never past it.</summary>
    public void SetCameraDistance(Vector2 input)
    {
        if (RenderingCamera?.Transform is { } camera && ActiveVirtualCamera?.LookAt is { } target
            && Vector3.Distance(camera.Position, target.Position) is > 0 and var distance && distance >= input.Y)
        {
            camera.Position += (target.Position - camera.Position) / distance * input.Y;
        }
    }

    public void SetCameraZoom(Vector2 input)
    {
        if (RenderingCamera?.Camera is { } camera)
        {
            camera.FieldOfView += input.Y;
        }
    }

    /// <summary>Takes it around what it looks at.</summary>
    public void SetCameraRotation(Vector2 input)
    {
        if (RenderingCamera?.Transform is not { } camera || ActiveVirtualCamera?.LookAt is not { } target)
        {
            return;
        }

        Orbit(camera, target.Position, Vector3.UnitY, -input.X);
        Orbit(camera, target.Position, camera.Right, input.Y);
    }

    private static void Orbit(Transform camera, Vector3 center, Vector3 axis, float degrees)
    {
        var turn = Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees));
        camera.SetPose(center + Vector3.Transform(camera.Position - center, turn), Quaternion.Concatenate(camera.Rotation, turn));
    }
}
