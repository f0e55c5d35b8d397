namespace Bramblemane.Game;

/// <summary>Lets the mark over somebody's head rise and sink and face the camera.</summary>
public sealed class AnimateQuestMarker : Component
{
    private readonly Injected<CameraManager> _cameraManager = new();

    [Authored]
    private Vector3 _pos1 = new(0, 2.6f, 0);

    [Authored]
    private Vector3 _pos2 = new(0, 3, 0);

    [Authored]
    private float _speed = 3;

    protected override void OnStep()
    {
        Transform.LocalPosition = Vector3.Lerp(_pos1, _pos2, (float)(Math.Sin(_speed * Clock.Time) + 1) / 2);
        if (_cameraManager.Get?.RenderingCamera is { } camera)
        {
            Transform.Rotation = camera.Transform.Rotation;
        }
    }
}
