/*
 * OnStep casts a ray through the mouse, turns the object towards the point found and keeps that
 * rotation, which SpawnProjectiles reads through GetRotation to aim its shots.
 */
using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>Turns its object towards what the mouse points at.</summary>
public sealed class RotateToMouse : Component
{
    public Camera? Camera;

    public float MaximumLength = 100;

    private Quaternion _rotation = Quaternion.Identity;

    /// <summary>
    /// Identity until the first step that has a camera.
    /// </summary>
    public Quaternion GetRotation() => _rotation;

    protected override void OnStep()
    {
        if (Camera is null)
        {
            return;
        }

        var ray = Camera.RayThrough(Devices.MousePosition);
        // When nothing is hit, a point far along the ray still gives a direction.
        var aim = Physics.Cast(ray, out var hit, MaximumLength) ? hit.Point : ray.At(MaximumLength);
        Transform.LocalRotation = _rotation = Turn.Look(aim - Transform.Position);
    }
}
