namespace Bramblemane.Engine;

/// <summary>Performs a timeline with the things of its scene.</summary>
public sealed class TimelineDirector : Component, IAnimated
{
    private const double BeforeAll = -1e-9;

    private readonly Dictionary<string, Living> _bindings = [];

    /// <summary>By path and not by track: the next timeline may mean something else by a track of the same name.</summary>
    private readonly Dictionary<string, SceneObject?> _found = [];
    private double _performed = BeforeAll;
    private double _time;
    private long _beganInStep;

    /// <summary>Raised inside <see cref="Stop"/> and at the end of the play, but only if it was playing.</summary>
    public event Action<TimelineDirector>? Stopped;

    [Authored]
    public Timeline? Timeline { get; set; }

    [Authored]
    public bool PlaysOnStart { get; set; }

    /// <summary>Begins again at its end instead of stopping.</summary>
    [Authored]
    public bool Loops { get; set; }

    /// <summary>Goes on while the game is paused.</summary>
    [Authored]
    public bool IsUnscaled { get; set; }

    public bool IsPlaying { get; private set; }

    public float Duration => Timeline is { } timeline
        ? Math.Max(timeline.Length, timeline.Tracks.Select(track => track.Value.End(TargetOf(track.Key, track.Value))).DefaultIfEmpty().Max())
        : 0;

    /// <summary>The present second of the play. Moving it forward still runs the code events in between.</summary>
    public float Time
    {
        get => (float)_time;
        set => _time = Math.Clamp(value, 0, Duration);
    }

    /// <summary>The names of the timeline's tracks, for <see cref="Bind"/>.</summary>
    public IEnumerable<string> Tracks => Timeline?.Tracks.Keys ?? Enumerable.Empty<string>();

    /// <summary>Plays from the beginning, or goes on if it already plays.</summary>
    public void Play()
    {
        if (Timeline is null || !IsActiveAndEnabled || IsPlaying)
        {
            return;
        }

        IsPlaying = true;
        _time = 0;
        _performed = BeforeAll;
        _beganInStep = Clock.Step;
    }

    public void Play(Timeline timeline)
    {
        Stop();
        Timeline = timeline;
        Play();
    }

    public void Stop()
    {
        if (!IsPlaying)
        {
            return;
        }

        IsPlaying = false;
        foreach (var (name, track) in Timeline?.Tracks ?? [])
        {
            Guard.Run(this, () => track.Leave(this, TargetOf(name, track)));
        }

        foreach (var handler in Stopped?.GetInvocationList() ?? [])
        {
            Guard.Run(this, () => ((Action<TimelineDirector>)handler)(this));
        }
    }

    /// <summary>Shows the present moment now, without letting time pass; before the play begins that is its first frame.</summary>
    public void Evaluate() => Perform(IsPlaying ? _performed : _time, _time);

    /// <summary>Gives a track another thing to move. False when there is no such track.</summary>
    public bool Bind(string track, Living thing)
    {
        if (Timeline?.Tracks.ContainsKey(track) != true)
        {
            return false;
        }

        _bindings[track] = thing;
        return true;
    }

    /// <summary>The thing of that name or path: below this object, below any object above it, or anywhere in its scene.</summary>
    public SceneObject? Find(string path)
    {
        for (var start = Transform; start is not null; start = start.Parent)
        {
            if ((start.SceneObject.Name == path ? start : start.Find(path)) is { } found)
            {
                return found.SceneObject;
            }
        }

        var steps = path.Split('/', 2);
        var root = SceneObject.Scene.Roots.FirstOrDefault(root => root.Name == steps[0]);
        return steps.Length == 1 ? root : root?.Transform.Find(steps[1])?.SceneObject;
    }

    void IAnimated.Animate()
    {
        if (!IsPlaying)
        {
            return;
        }

        if (_beganInStep != Clock.Step)
        {
            _time += IsUnscaled ? Clock.UnscaledDelta : Clock.Delta;
        }

        var duration = Duration;
        if (_time < duration - Clock.Tolerance)
        {
            Perform(_performed, _time);
            _performed = _time;
            return;
        }

        Perform(_performed, duration);
        if (!Loops || duration <= 0)
        {
            _time = _performed = duration;
            Stop();
            return;
        }

        _time = Math.Max(0, _time - duration);
        Perform(BeforeAll, _time);
        _performed = _time;
    }

    protected internal override void OnEnable() => AnimationSystem.AddDirector(this);

    protected internal override void OnStart()
    {
        if (PlaysOnStart)
        {
            Play();
        }
    }

    protected internal override void OnDisable()
    {
        AnimationSystem.Remove(this);

        // Code that waits for the end of the play must not wait for ever.
        Stop();
    }

    private void Perform(double last, double now)
    {
        if (Timeline is not { } timeline)
        {
            return;
        }

        foreach (var (name, track) in timeline.Tracks)
        {
            try
            {
                track.Perform(this, TargetOf(name, track), last, now);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, this);
            }
        }
    }

    private Living? TargetOf(string name, TimelineTrack track)
    {
        if (_bindings.TryGetValue(name, out var bound))
        {
            return bound.OrNone();
        }

        if (track.Target.Length == 0)
        {
            return SceneObject;
        }

        return _found[track.Target] = _found.GetValueOrDefault(track.Target).OrNone() ?? Find(track.Target);
    }
}
