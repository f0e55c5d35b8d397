namespace Bramblemane.Game;

/// <summary>Lets a sign bob up and down and face the camera.</summary>
public sealed class AnimateSpeechIcon : Component
{
    private readonly Injected<CameraManager> _cameraManager = new();

    [Authored]
    private Vector3 _pos1 = new(0, 2.5f, 0);

    [Authored]
    private Vector3 _pos2 = new(0, 2.7f, 0);

    /// <summary>In radians a second.</summary>
    [Authored]
    private float _speed = 3;

    protected override void OnLateStep()
    {
        Transform.LocalPosition = Vector3.Lerp(_pos1, _pos2, (float)(Math.Sin(_speed * Clock.Time) + 1) / 2);
        if (_cameraManager.Get?.RenderingCamera is { } camera)
        {
            Transform.Rotation = camera.Transform.Rotation;
        }
    }
}
