/*
 * Copies the camera's rotation in the late step, so the object lies parallel to the picture;
 * without a camera it keeps its last rotation.
 */
namespace Bramblemane.Game;

/// <summary>Turns its object the way the camera looks.</summary>
public sealed class SpriteBillboard : Component
{
    private static readonly Quaternion HalfTurn = Turn.Yaw(180);

    private readonly Injected<CameraManager> _cameraManager = new();

    /// <summary>Shows the back.</summary>
    [Authored]
    private bool _inverse;

    protected override void OnLateStep()
    {
        if (_cameraManager.Get?.RenderingCamera is { } camera)
        {
            // Standing on the right, the half turn follows the camera's own tilt.
            Transform.Rotation = _inverse ? camera.Transform.Rotation * HalfTurn : camera.Transform.Rotation;
        }
    }
}
