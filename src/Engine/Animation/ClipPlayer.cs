namespace Bramblemane.Engine;

/// <summary>Plays single clips by name, for things too simple for states and parameters.</summary>
public sealed class ClipPlayer : Component, IAnimated
{
    private readonly Dictionary<string, IClip> _clips = new(StringComparer.Ordinal);
    private IPoseSource? _source;
    private IPoseBuffer? _pose;
    private IClip? _playing;
    private double _rounds;

    /// <summary>The clips it knows from the start; the first one is its own.</summary>
    [Authored]
    public List<PropertyClip> Clips { get; set; } = [];

    [Authored]
    public bool PlaysOnStart { get; set; }

    [Authored]
    public bool IsUnscaled { get; set; }

    public bool IsPlaying => _playing is not null;

    public void Add(IClip clip, string name) => _clips[name] = clip;

    public bool Has(string name) => Find(name) is not null;

    /// <summary>Plays its own clip from the beginning.</summary>
    public void Play()
    {
        if (Clips.Count > 0)
        {
            Play(Clips[0].Name);
        }
    }

    /// <summary>False when it has no clip of that name, neither its own nor one of the model beside it.</summary>
    public bool Play(string name)
    {
        if (!SceneObject.IsActive || Find(name) is not { } clip)
        {
            return false;
        }

        _playing = clip;
        _rounds = 0;
        _pose ??= Source.NewBuffer();
        Show(0, 0);
        return true;
    }

    /// <summary>Leaves everything as it stands.</summary>
    public void Stop() => _playing = null;

    void IAnimated.Animate()
    {
        if (_playing is not { } clip)
        {
            return;
        }

        var last = _rounds;
        var passed = IsUnscaled ? Clock.UnscaledDelta : Clock.Delta;
        _rounds = clip.Seconds <= 0 ? 1 : _rounds + (passed / clip.Seconds);
        var hasEnded = !clip.IsLoop && _rounds >= 1 - Clock.Tolerance;
        _rounds = hasEnded ? 1 : _rounds;
        Show(last, _rounds);
        if (hasEnded && _playing == clip)
        {
            _playing = null;
        }
    }

    protected internal override void OnEnable() => AnimationSystem.Add(this);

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
        _playing = null;
    }

    private IPoseSource Source => _source ??= Get<SkeletonPose>() is { Skeleton: { } skeleton } bones
        ? new BonePoses(bones, skeleton, bones.Clips)
        : new PropertyPoses(Transform);

    private IClip? Find(string name) =>
        _clips.GetValueOrDefault(name) ?? Clips.Find(clip => clip.Name == name) ?? (Source is BonePoses ? Source.Find(name) : null);

    private void Show(double last, double now)
    {
        var clip = _playing!;
        _pose!.Sample(clip, (float)((clip.IsLoop ? now - Math.Floor(now) : now) * clip.Seconds));
        _pose.Show();
        ClipCalls.RaisePassed(SceneObject, clip, now == 0 ? -1e-9 : last, now);
    }
}
