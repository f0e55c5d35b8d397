/*
 * Plays the effects and sounds listed in `_events`, either a whole entry by its index or one asset
 * by itself. Sounds go through the lookup to get the name that is played. Effects with a pool
 * count above zero are played and stopped through the particles manager, while others are created
 * singly and remembered here so that `StopParticle` can end them.
 */
namespace Bramblemane.Game;

/// <summary>Turns what a clip calls for into sounds and effects at points of the animated model.</summary>
public class AnimationEventListener : Component
{
    /// <summary>Menus have none.</summary>
    private readonly Injected<ParticlesManager> _particlesManager = new();

    /// <summary>
    /// Holds only the newest unpooled effect: the next one replaces the reference without ending
    /// the earlier effect.
    /// </summary>
    private SceneObject? _particleInstance;

    [Authored]
    private AnimationEvent[] _events = [];

    [Authored]
    [Required]
    private AudioLookup? _audioLookup = null;

    protected ParticlesManager? ParticlesManager => _particlesManager.Get.OrNone();

    public void PlayEvent(int index)
    {
        // As an unsigned number a negative index becomes huge (-1 turns into 4294967295), so one
        // comparison rejects both ends.
        if ((uint)index >= _events.Length)
        {
            Log.OE(this, $"Not enought events defined in inspector to play animation event at index {index}.");
            return;
        }

        Play(_events[index]);
    }

    public void PlayAudio(AudioEvent audioEvent) =>
        PlayAudio(audioEvent, PointOf(played => played.AudioEvent == audioEvent).Position);

    public void PlayParticle(ParticleEvent particleEvent) =>
        PlayParticle(particleEvent, PointOf(played => played.ParticleEvent == particleEvent));

    /// <summary>Ends the latest single effect, or all that play for the event.</summary>
    public void StopParticle(ParticleEvent particleEvent)
    {
        if (_particleInstance.OrNone() is { } instance)
        {
            instance.Destroy();
            _particleInstance = null;
            return;
        }

        ParticlesManager?.TryStopFromPool(particleEvent);
    }

    protected void PlayAudio(AudioEvent? audioEvent, Vector3 position)
    {
        // Without an event, a lookup or an entry in it, nothing sounds and nothing is logged.
        if (audioEvent is not null && _audioLookup?.GetHandle(audioEvent) is { } handle)
        {
            Sounds.PlayOnce(handle.EventName, position);
        }
    }

    /// <summary>
    /// The first matching entry decides; without one, or if it names no point, this object's own
    /// place serves.
    /// </summary>
    private Transform PointOf(Predicate<AnimationEvent> match) => Array.Find(_events, match)?.Transform ?? Transform;

    private void Play(AnimationEvent played)
    {
        var point = played.Transform ?? Transform;
        PlayParticle(played.ParticleEvent, point);
        PlayAudio(played.AudioEvent, point.Position);
    }

    private void PlayParticle(ParticleEvent? particleEvent, Transform point)
    {
        if (particleEvent is { PoolInstanceCount: > 0 })
        {
            ParticlesManager?.TryPlayFromPool(particleEvent, point);
        }
        else if (particleEvent is not null)
        {
            _particleInstance = ParticlesManager?.PlayOneShot(particleEvent, point);
        }
    }

    /// <summary>An effect and a sound that belong together, and where they play.</summary>
    public sealed class AnimationEvent
    {
        public ParticleEvent? ParticleEvent;
        public AudioEvent? AudioEvent;
        public Transform? Transform;
    }
}
