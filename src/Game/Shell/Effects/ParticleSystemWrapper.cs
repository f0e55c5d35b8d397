namespace Bramblemane.Game;

/// <summary>
/// One instance of a frequent effect, which is played again and again. It keeps to a point without hanging under it, so
/// that the point's end is not its own.
/// </summary>
public sealed class ParticleSystemWrapper : Component
{
    private ParticleSystem _particleSystem = null!;

    /// <summary>Until it is stopped or its last particle is gone.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>In real seconds.</summary>
    public double StartTime { get; private set; }

    public void Initialize(ParticleSystem particleSystem)
    {
        _particleSystem = particleSystem;
        particleSystem.StopAction = ParticleStopAction.None;
        particleSystem.Ended += _ => Reset();
        particleSystem.Stop(clear: true);
    }

    public void Play(Transform point)
    {
        Play(point.Position);
        _particleSystem.Follows = point;
    }

    public void Play(Vector3 position)
    {
        _particleSystem.Follows = null;
        _particleSystem.Transform.Position = position;
        _particleSystem.Play();
        (IsPlaying, StartTime) = (true, Clock.RealTime);
    }

    /// <summary>What flies is gone at once.</summary>
    public void Stop()
    {
        _particleSystem.Stop(clear: true);
        Reset();
    }

    private void Reset() => (IsPlaying, StartTime, _particleSystem.Follows) = (false, 0, null);
}
