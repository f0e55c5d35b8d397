namespace Bramblemane.Engine;

/// <summary>A short play: what several things in a scene do at which second. A <see cref="TimelineDirector"/> performs it.</summary>
public sealed class Timeline : DataAsset
{
    /// <summary>Longer than its last event, if it is to end on a pause.</summary>
    public float Length;

    public Dictionary<string, TimelineTrack> Tracks = [];

    protected internal override void Check(ContentCheck check) =>
        check.RequireClips(nameof(Tracks), Tracks.Values.OfType<AnimationTrack>().SelectMany(track => track.Clips.Values).Select(clip => clip.Clip));
}

/// <summary>What one thing does in a timeline.</summary>
public abstract class TimelineTrack
{
    /// <summary>The name or path of the thing, from the director's object or any object above it; a director can bind another.</summary>
    public string Target = "";

    /// <summary>The second at which it has nothing more to do.</summary>
    protected internal abstract float End(Living? target);

    /// <summary>
    /// Shows the state at a moment, and does what lies after the last moment and not after this one. What begins at second 0
    /// lies after a moment below 0.
    /// </summary>
    protected internal abstract void Perform(TimelineDirector director, Living? target, double last, double now);

    /// <summary>Called when the play has ended or was stopped.</summary>
    protected internal virtual void Leave(TimelineDirector director, Living? target)
    {
    }

    /// <summary>The object that a bound object or component stands for.</summary>
    protected static SceneObject? Find(Living? target) => target as SceneObject ?? (target as Component)?.SceneObject;
}
