using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>Fires the first of its projectiles, at that one's rate, while the left button is held.</summary>
public sealed class SpawnProjectiles : Component
{
    public Transform? FirePoint;

    [Required]
    public Template[] Vfx = [];

    public RotateToMouse? RotateToMouse;

    private double _timeToFire;

    protected override void OnStep()
    {
        if (!Devices.IsHeld(MouseButton.Left) || Clock.Time < _timeToFire)
        {
            return;
        }

        _timeToFire = Clock.Time + (1 / Vfx[0].Pattern.Require<ProjectileMove>().FireRate);
        if (FirePoint is null)
        {
            EngineLog.Information("No fire point", this);
            return;
        }

        Vfx[0].Instantiate(FirePoint.Position, RotateToMouse?.GetRotation() ?? Quaternion.Identity);
    }
}
