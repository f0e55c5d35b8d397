/*
 * Reuses a fixed set of particle systems, all instantiated and cleared in the constructor. PlayAt
 * picks one, restarts it at the new position and notes the clock step in _startedAt, which the
 * next choice compares. Both arrays share their index, so they must keep the same length and
 * order.
 */
namespace Bramblemane.Game;

/// <summary>The few instances of a frequent effect, which take turns.</summary>
internal sealed class ParticlesPool
{
    private readonly ParticleSystem[] _instances;
    private readonly long[] _startedAt;

    public ParticlesPool(Template template, int count, Transform parent)
    {
        _instances = [.. Enumerable.Range(0, count).Select(_ => template.Instantiate(parent).GetInChildren<ParticleSystem>()!)];
        _startedAt = new long[count];
        foreach (var instance in _instances)
        {
            instance.Stop(clear: true);
        }
    }

    /// <summary>Plays one that rests, or else the one that has played longest, from the start again.</summary>
    public void PlayAt(Vector3 position, Transform? follows = null)
    {
        var chosen = 0;
        for (var index = 0; index < _instances.Length; index++)
        {
            if (!_instances[index].IsPlaying)
            {
                chosen = index;
                break;
            }

            // Matters only while no resting instance turns up: starts at steps 40, 25 and 31
            // choose index 1.
            chosen = _startedAt[index] < _startedAt[chosen] ? index : chosen;
        }

        var instance = _instances[chosen];
        instance.Stop(clear: true);
        instance.Transform.Position = position;
        instance.Follows = follows;
        instance.Play();
        _startedAt[chosen] = Clock.Step;
    }

    public void Stop()
    {
        foreach (var instance in _instances)
        {
            instance.Stop();
        }
    }
}
