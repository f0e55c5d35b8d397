namespace Bramblemane.Game;

/// <summary>Keeps its object in view for as long as a timeline switches it on.</summary>
public sealed class TimelineAddToTargetGroup : Component
{
    [Inject]
    private CameraManager? _cameraManager;

    [Authored]
    private float _targetRadius = 1;

    protected override void OnEnable() => _cameraManager?.ActiveCameraController?.AddTarget(Transform, _targetRadius);

    protected override void OnDisable() => _cameraManager?.ActiveCameraController?.RemoveTarget(Transform);
}
