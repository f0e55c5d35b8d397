namespace Bramblemane.Game;

/// <summary>Says which effect an event stands for.</summary>
public sealed class ParticlesLookup : DataAsset
{
    [Required]
    public Dictionary<ParticleEvent, WeakTemplate> Entries = [];

    public Template? GetParticleTemplate(ParticleEvent particleEvent) => Entries.GetValueOrDefault(particleEvent)?.Template;
}
