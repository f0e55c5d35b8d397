using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>
/// Lets authors fly through a scene: W A S D and Q E move, Shift hurries, the right mouse button turns, the wheel changes
/// the pace. It shows the coordinates under the mouse.
/// </summary>
public sealed class FreeCamera : Component
{
    private const float DegreesPerUnit = 0.25f;
    private const float Steepest = 88;

    private Label? _sign;
    private Vector2 _mouse;
    private float _yaw;
    private float _pitch;

    /// <summary>Metres a second.</summary>
    [Authored]
    public float Speed { get; set; } = 8;

    /// <summary>A canvas with a label for the point under the mouse.</summary>
    [Authored]
    public Template? Sign { get; set; }

    protected internal override void OnStart()
    {
        _sign = Sign?.Instantiate().GetInChildren<Label>();
        var forward = Transform.Forward;
        _yaw = Turn.YawOf(forward);
        _pitch = -MathF.Asin(forward.Y) * Turn.ToDegrees;
    }

    protected internal override void OnStep()
    {
        var moved = Input.MousePosition - _mouse;
        _mouse = Input.MousePosition;
        if (Input.IsHeld(MouseButton.Right))
        {
            _yaw += moved.X * DegreesPerUnit;
            _pitch = Math.Clamp(_pitch - (moved.Y * DegreesPerUnit), -Steepest, Steepest);
            Transform.Rotation = Turn.FromDegrees(new Vector3(_pitch, _yaw, 0));
        }

        Speed = Math.Clamp(Speed * MathF.Pow(1.2f, Input.Wheel), 0.5f, 200);
        var way = new Vector3(Between(Key.A, Key.D), Between(Key.Q, Key.E), Between(Key.S, Key.W));
        Transform.Position += Transform.DirectionToWorld(way) * (Speed * Clock.UnscaledDelta * (Input.IsHeld(Key.LeftShift) ? 4 : 1));
        if (_sign is not null && Get<Camera>() is { } camera)
        {
            _sign.Text = Physics.Cast(camera.RayThrough(Input.MousePosition), out var hit)
                ? FormattableString.Invariant($"{hit.Point.X:0.0}, {hit.Point.Y:0.0}, {hit.Point.Z:0.0}   {hit.SceneObject.Name}")
                : "";
        }
    }

    private static float Between(Key back, Key forth) => (Input.IsHeld(forth) ? 1 : 0) - (Input.IsHeld(back) ? 1 : 0);
}
