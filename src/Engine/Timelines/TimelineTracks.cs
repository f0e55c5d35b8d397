namespace Bramblemane.Engine;

/// <summary>Plays clips on an animated body, or property clips on any object.</summary>
public sealed class AnimationTrack : TimelineTrack
{
    /// <summary>By the second at which each begins.</summary>
    public SortedDictionary<float, TimelineClip> Clips = [];

    private readonly System.Runtime.CompilerServices.ConditionalWeakTable<SceneObject, PropertyPoses> _poses = [];

    protected internal override float End(Living? target) => Clips.Select(pair => pair.Key + SecondsOf(pair.Value, target)).DefaultIfEmpty().Max();

    protected internal override void Perform(TimelineDirector director, Living? target, double last, double now)
    {
        if (Find(target) is not { } sceneObject)
        {
            return;
        }

        var animator = sceneObject.GetInChildren<Animator>(inactiveToo: true);
        foreach (var (start, clip) in Clips)
        {
            if (now < start)
            {
                break;
            }

            var since = (float)(now - start);
            if (animator?.FindClip(clip.Clip) is { } movement)
            {
                var taken = clip.Blend <= 0 ? 1 : since / clip.Blend;
                var kept = clip.Release <= 0 ? 1 : (SecondsOf(clip, target) - since) / clip.Release;
                animator.Cover(movement, SecondsIn(movement, since), Math.Clamp(Math.Min(taken, kept), 0, 1));
            }
            else if (Assets.Find<PropertyClip>(clip.Clip) is { } properties)
            {
                var pose = _poses.GetValue(sceneObject, static owner => new PropertyPoses(owner.Transform)).NewBuffer();
                pose.Sample(properties, SecondsIn(properties, since));
                pose.Show();
            }
        }
    }

    private static float SecondsOf(TimelineClip clip, Living? target) =>
        clip.Length > 0 ? clip.Length
        : Find(target)?.GetInChildren<Animator>(inactiveToo: true)?.FindClip(clip.Clip)?.Seconds
            ?? Assets.Find<PropertyClip>(clip.Clip)?.Seconds ?? 0;

    private static float SecondsIn(IClip clip, float seconds) =>
        clip.IsLoop && clip.Seconds > 0 ? seconds % clip.Seconds : Math.Min(seconds, clip.Seconds);
}

/// <summary>A clip in a timeline. Its short form is the clip's name.</summary>
public sealed class TimelineClip : IReadsContent
{
    public string Clip = "";

    /// <summary>Seconds that it takes over from what played before.</summary>
    public float Blend = 0.2f;

    /// <summary>Seconds before its end in which it hands the body back; 0 keeps it until the play is over.</summary>
    public float Release;

    /// <summary>How long it plays; 0 for once through.</summary>
    public float Length;

    void IReadsContent.ReadContent(ContentNode node, ContentReader reader)
    {
        if (node.Kind == ContentKind.Text)
        {
            Clip = node.Text;
            return;
        }

        reader.FillFields(this, node);
    }
}

/// <summary>Switches an object on and off.</summary>
public sealed class ActivationTrack : TimelineTrack
{
    /// <summary>The switch by the second; before the first one the object is the opposite.</summary>
    public SortedDictionary<float, bool> Active = [];

    protected internal override float End(Living? target) => Active.Keys.LastOrDefault();

    protected internal override void Perform(TimelineDirector director, Living? target, double last, double now)
    {
        if (Active.Count == 0 || Find(target) is not { } sceneObject)
        {
            return;
        }

        var isActive = !Active.First().Value;
        foreach (var (second, value) in Active)
        {
            isActive = second <= now + Clock.Tolerance ? value : isActive;
        }

        sceneObject.ActiveSelf = isActive;
    }
}

/// <summary>Calls operations of the target's components by name, as clips do: <c>{1.5: PlayAudio neigh}</c>.</summary>
public sealed class SignalTrack : TimelineTrack
{
    public SortedDictionary<float, string> Calls = [];

    protected internal override float End(Living? target) => Calls.Keys.LastOrDefault();

    protected internal override void Perform(TimelineDirector director, Living? target, double last, double now)
    {
        foreach (var (second, call) in Calls)
        {
            if (second > last && second <= now && Find(target) is { } sceneObject)
            {
                var words = call.Split(' ', 2);
                ClipCalls.Raise(sceneObject, words[0], words.Length > 1 ? words[1] : "");
            }
        }
    }
}

/// <summary>Runs code of the game at its seconds.</summary>
public sealed class CodeTrack : TimelineTrack
{
    public SortedDictionary<float, TimelineCode> Clips = [];

    protected internal override float End(Living? target) => Clips.Keys.LastOrDefault();

    protected internal override void Perform(TimelineDirector director, Living? target, double last, double now)
    {
        foreach (var (second, code) in Clips)
        {
            if (second > last && second <= now)
            {
                code.Run(director);
            }
        }
    }
}

/// <summary>Something a timeline does by code; derive from it and name the class in content.</summary>
public abstract class TimelineCode
{
    protected internal abstract void Run(TimelineDirector director);
}

/// <summary>Plays sound events at the target's place.</summary>
public sealed class SoundTrack : TimelineTrack
{
    /// <summary>A sound that was skipped by more than this many seconds is not played late.</summary>
    private const double LongestDelay = 0.25;

    public SortedDictionary<float, string> Events = [];

    protected internal override float End(Living? target) => Events.Keys.LastOrDefault();

    protected internal override void Perform(TimelineDirector director, Living? target, double last, double now)
    {
        foreach (var (second, path) in Events)
        {
            if (second > last && second <= now && now - second < LongestDelay && Find(target) is { } sceneObject)
            {
                Sounds.PlayOnce(path, sceneObject.Transform);
            }
        }
    }
}

/// <summary>
/// Shows the play through one virtual camera after the other, and hands the view back at its end. The cameras stand in the
/// scene, switched off and with a priority above the player's.
/// </summary>
public sealed class CameraTrack : TimelineTrack
{
    /// <summary>The names or paths of the cameras, by the second from which they look.</summary>
    public SortedDictionary<float, string> Shots = [];

    protected internal override float End(Living? target) => Shots.Keys.LastOrDefault();

    protected internal override void Perform(TimelineDirector director, Living? target, double last, double now)
    {
        var shown = Shots.LastOrDefault(shot => shot.Key <= now + Clock.Tolerance).Value;
        Show(director, shown);
    }

    protected internal override void Leave(TimelineDirector director, Living? target) => Show(director, null);

    private void Show(TimelineDirector director, string? shown)
    {
        foreach (var name in Shots.Values.Distinct())
        {
            if (director.Find(name) is { } camera)
            {
                camera.ActiveSelf = name == shown;
            }
        }
    }
}
