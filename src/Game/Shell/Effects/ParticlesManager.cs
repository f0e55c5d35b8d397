/*
 * Turns a particle event into a visible effect in one of two ways. PlayOneShot instantiates the
 * template and destroys the object when its system ends. The pool calls go through Take, which
 * creates the event's pool on first use and afterwards hands out the same instances again.
 * Footsteps take that path too, with a lookup of their own. An event without a template is logged
 * as an error and plays nothing.
 */
namespace Bramblemane.Game;

/// <summary>Plays effects by what they stand for: once, or from a pool when they are frequent.</summary>
public sealed class ParticlesManager : Component
{
    /// <summary>
    /// Keyed by the event alone, so the lookup that is asked first settles the template for later
    /// calls of either kind.
    /// </summary>
    private readonly Dictionary<ParticleEvent, ParticleSystemWrapper[]> _pools = [];
    private Transform _poolParent = null!;
    private bool _blocksFootsteps;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Authored]
    private ParticlesLookup? _particlesLookup;

    [Authored]
    private ParticlesLookup? _footstepParticlesLookup;

    /// <summary>Steps raise no dust in a level that begins while this is set.</summary>
    [Authored]
    private StorageParameterBool? _areFootstepsParticlesBlocked;

    /// <summary>The effect's object, which goes when the effect is over; null when nobody knows the event.</summary>
    public SceneObject? PlayOneShot(ParticleEvent particleEvent, Transform point)
    {
        if (FindTemplate(_particlesLookup, particleEvent, "particle") is not { } template)
        {
            return null;
        }

        var made = particleEvent.AttachToPoint
            ? template.Instantiate(point)
            : template.Instantiate(point.Position, point.Rotation);
        if (made.GetInChildren<ParticleSystem>() is { } system)
        {
            system.Ended += _ => made.Destroy();
        }

        return made;
    }

    public bool TryPlayFromPool(ParticleEvent particleEvent, Transform point)
    {
        var instance = Take(_particlesLookup, particleEvent, "particle");
        if (particleEvent.AttachToPoint)
        {
            instance?.Play(point);
        }
        else
        {
            instance?.Play(point.Position);
        }

        return instance is not null;
    }

    public bool TryPlayFootstep(ParticleEvent particleEvent, Vector3 position)
    {
        // A blocked step never reaches Take, so it makes no pool and logs no missing entry.
        var instance = _blocksFootsteps ? null : Take(_footstepParticlesLookup, particleEvent, "footstep particle");
        instance?.Play(position);
        return instance is not null;
    }

    /// <summary>
    /// True means that the event has a pool, not that anything was playing. Instances stop at
    /// whatever point they play, but effects from PlayOneShot go on.
    /// </summary>
    public bool TryStopFromPool(ParticleEvent particleEvent)
    {
        if (!_pools.TryGetValue(particleEvent, out var pool))
        {
            return false;
        }

        foreach (var instance in pool)
        {
            instance.Stop();
        }

        return true;
    }

    protected override void OnStart()
    {
        // CreatePool puts its instances under this parent, so it has to exist before the first
        // pooled effect is played.
        _poolParent = SceneObject.Create("ParticlesPool").Transform;
        _blocksFootsteps = _areFootstepsParticlesBlocked is { } blocked && _storageParametersManager.GetValueOrDefault(blocked);
    }

    private static Template? FindTemplate(ParticlesLookup? lookup, ParticleEvent particleEvent, string kind)
    {
        var template = lookup?.GetParticleTemplate(particleEvent);
        if (template is null)
        {
            Log.E($"Couldn't play {kind} event '{particleEvent.Name}', you must first add particle ref to lookup.");
        }

        return template;
    }

    /// <summary>An instance that rests, or else the one that has played longest; null when the event has none.</summary>
    private ParticleSystemWrapper? Take(ParticlesLookup? lookup, ParticleEvent particleEvent, string kind)
    {
        if (!_pools.TryGetValue(particleEvent, out var pool))
        {
            if (FindTemplate(lookup, particleEvent, kind) is not { } template)
            {
                return null;
            }

            // A count of 0 stores an empty pool, from which Take returns null without logging.
            _pools.Add(particleEvent, pool = CreatePool(template, particleEvent.PoolInstanceCount));
        }

        ParticleSystemWrapper? oldest = null;
        foreach (var instance in pool)
        {
            if (!instance.IsPlaying)
            {
                return instance;
            }

            // With starts at 12, 9 and 11 seconds the second instance is kept; on a tie the
            // earlier one in the array stays.
            oldest = oldest is null || instance.StartTime < oldest.StartTime ? instance : oldest;
        }

        oldest?.Stop();
        return oldest;
    }

    private ParticleSystemWrapper[] CreatePool(Template template, int count)
    {
        var pool = new ParticleSystemWrapper[count];
        for (var index = 0; index < count; index++)
        {
            var made = template.Instantiate(_poolParent);
            pool[index] = made.Add<ParticleSystemWrapper>();
            // Initialize leaves the instance stopped, and the system's Ended event later marks it
            // as resting again, which is what Take looks for.
            pool[index].Initialize(made.RequireInChildren<ParticleSystem>());
        }

        return pool;
    }
}
