namespace Bramblemane.Game;

/// <summary>Lets a sign look no smaller from far away than it does from nearby.</summary>
public sealed class LargerFromAfar : Component
{
    [Inject]
    private CameraManager? _cameraManager;

    /// <summary>The distance in metres from which on it grows.</summary>
    [Authored]
    private float _from = 14;

    protected override void OnLateStep()
    {
        if (_cameraManager?.RenderingCamera is { } camera)
        {
            Transform.LocalScale = new Vector3(MathF.Max(1, Vector3.Distance(camera.Transform.Position, Transform.Position) / _from));
        }
    }
}
