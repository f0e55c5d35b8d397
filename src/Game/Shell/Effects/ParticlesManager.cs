namespace Bramblemane.Game;

/// <summary>Plays effects by what they stand for: once, or from a pool when they are frequent.</summary>
public sealed class ParticlesManager : Component, IInjectable
{
    private readonly Dictionary<ParticleEvent, ParticlesPool> _pools = [];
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

    public void OnBindComplete() => this.Inject();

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

    public bool TryPlayFromPool(ParticleEvent particleEvent, Transform point) =>
        TryPlay(_particlesLookup, particleEvent, "particle", point.Position, particleEvent.AttachToPoint ? point : null);

    public bool TryPlayFootstep(ParticleEvent particleEvent, Vector3 position) =>
        !_blocksFootsteps && TryPlay(_footstepParticlesLookup, particleEvent, "footstep particle", position, follows: null);

    public bool TryStopFromPool(ParticleEvent particleEvent)
    {
        if (!_pools.TryGetValue(particleEvent, out var pool))
        {
            return false;
        }

        pool.Stop();
        return true;
    }

    protected override void OnStart()
    {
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

    private bool TryPlay(ParticlesLookup? lookup, ParticleEvent particleEvent, string kind, Vector3 position, Transform? follows)
    {
        if (!_pools.TryGetValue(particleEvent, out var pool))
        {
            if (FindTemplate(lookup, particleEvent, kind) is not { } template)
            {
                return false;
            }

            _pools.Add(particleEvent, pool = new ParticlesPool(template, Math.Max(1, particleEvent.PoolInstanceCount), _poolParent));
        }

        pool.PlayAt(position, follows);
        return true;
    }
}
