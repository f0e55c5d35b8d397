namespace Bramblemane.Game;

/// <summary>Lets a sign rise and sink between two places and face the camera.</summary>
public abstract class BobbingSign(Vector3 pos1, Vector3 pos2) : Component
{
    private readonly Injected<CameraManager> _cameraManager = new();

    [Authored]
    private Vector3 _pos1 = pos1;

    [Authored]
    private Vector3 _pos2 = pos2;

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
