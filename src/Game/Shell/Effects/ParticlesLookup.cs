/*
 * Resolves particle events to their templates for ParticlesManager, and has the content check
 * demand a particle system somewhere in each template that it can resolve.
 */
namespace Bramblemane.Game;

/// <summary>Says which effect an event stands for.</summary>
public sealed class ParticlesLookup : DataAsset
{
    [Required]
    public Dictionary<ParticleEvent, WeakTemplate> Entries = [];

    public Template? GetParticleTemplate(ParticleEvent particleEvent) => Entries.GetValueOrDefault(particleEvent)?.Template;

    protected override void Check(ContentCheck check)
    {
        // OfType drops nulls, so an event without a template passes this check.
        foreach (var template in Entries.Keys.Select(GetParticleTemplate).OfType<Template>())
        {
            check.Require(
                template.Pattern.GetInChildren<ParticleSystem>(inactiveToo: true) is not null,
                nameof(Entries),
                $"\"{template.Name}\" has no {nameof(ParticleSystem)}");
        }
    }
}
