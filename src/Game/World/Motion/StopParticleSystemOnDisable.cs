namespace Bramblemane.Game;

/// <summary>Ends an effect of another object together with its own; what flies already goes on.</summary>
public sealed class StopParticleSystemOnDisable : Component
{
    [Authored]
    [Required]
    private ParticleSystem _particleSystem = null!;

    protected override void OnDisable() => _particleSystem.OrNone()?.Stop();
}
