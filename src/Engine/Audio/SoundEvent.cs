namespace Bramblemane.Engine;

/// <summary>The three kinds of sound that a player can make louder and softer.</summary>
public enum SoundGroup
{
    Effects,
    Ambience,
    Music,
}

/// <summary>Something that can be heard, known to the game by its path: which recording plays, how loud, and how far it carries.</summary>
public sealed class SoundEvent : DataAsset
{
    [Required]
    [Identity]
    public string Path = "";

    public SoundGroup Group;

    public SoundRecording? Plays;

    /// <summary>A parameter that chooses between recordings: the game's own of that name, unless the instance has one.</summary>
    public string By = "";

    /// <summary>
    /// By the least value of the parameter. Short sounds take the one that holds when they begin; endless ones fade from one
    /// to the other whenever it changes.
    /// </summary>
    public SortedDictionary<float, SoundRecording> Choices = [];

    public float Volume = 1;

    public FloatRange Pitch = 1;

    /// <summary>Metres up to which it is heard in full, if it has a place.</summary>
    public float Near = 4;

    /// <summary>Metres at which nothing of it is left.</summary>
    public float Far = 45;

    /// <summary>Seconds that it takes to fade in and out.</summary>
    public float Fade = 0.4f;

    /// <summary>It never ends by itself.</summary>
    public bool IsEndless => Recordings.Any(recording => recording.Loop);

    internal IEnumerable<SoundRecording> Recordings => Plays is null ? Choices.Values : Choices.Values.Prepend(Plays);

    /// <summary>The recording for a value of the parameter.</summary>
    internal SoundRecording? Choose(float value)
    {
        var chosen = Plays ?? Choices.Values.FirstOrDefault();
        foreach (var (least, recording) in Choices)
        {
            chosen = value >= least ? recording : chosen;
        }

        return chosen;
    }

    protected internal override void Check(ContentCheck check)
    {
        check.Require(Plays is not null || Choices.Count > 0, nameof(Plays), "the event has nothing to play");
        check.Require(Choices.Count == 0 || By.Length > 0, nameof(By), "say which parameter chooses");
        check.Require(Far > Near, nameof(Far), "must be further than near");
    }
}
