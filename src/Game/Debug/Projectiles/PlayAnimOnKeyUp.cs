using Devices = Bramblemane.Engine.Input;

namespace Bramblemane.Game;

/// <summary>Shows a projectile from the release of the space key until its particles are gone.</summary>
public sealed class PlayAnimOnKeyUp : Component
{
    [Required]
    public SceneObject MainProjectile = null!;

    [Required]
    public ParticleSystem MainParticleSystem = null!;

    protected override void OnStep() =>
        MainProjectile.ActiveSelf = Devices.WentUp(Key.Space) || (MainProjectile.ActiveSelf && MainParticleSystem.IsAlive);
}
