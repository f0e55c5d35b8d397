namespace Bramblemane.Engine;

/// <summary>A sound that is made from its description when it is first needed, in a few variants that differ by chance.</summary>
public sealed class SoundRecording : DataAsset
{
    private const float LoopSeam = 1.5f;

    [Required]
    public List<SoundLayer> Layers = [];

    /// <summary>Its length; 0 for as long as its layers need.</summary>
    public float Seconds;

    /// <summary>Made to be played over and over: its end runs into its beginning.</summary>
    public bool Loop;

    public int Variants = 1;

    public Room? Room;

    /// <summary>Leaves the loudest moment at this level.</summary>
    public float Peak = 0.8f;

    public float Duration => Seconds > 0 ? Seconds : Layers.Select(layer => layer.End).DefaultIfEmpty().Max() + (Loop ? 0 : Room?.Seconds * 0.6f ?? 0);

    /// <summary>Makes one variant; the same number gives the same sound.</summary>
    public Wave Render(int variant)
    {
        var seed = 17;
        foreach (var character in Name)
        {
            seed = unchecked((seed * 31) + character);
        }

        var random = new Random(unchecked(seed + (variant * 7919)));
        var duration = Duration;
        var wave = new Wave(duration, Loop ? Math.Max(LoopSeam, Room?.Seconds ?? 0) : 0);
        foreach (var layer in Layers)
        {
            layer.Render(wave, new Note(0, 1, 1, 0, 0, random));
        }

        Room?.Apply(wave);
        if (Loop)
        {
            wave.CloseLoop();
        }

        wave.Normalize(Peak);
        return wave;
    }

    protected internal override void Check(ContentCheck check)
    {
        check.Require(Variants > 0, nameof(Variants), "there is at least one");
        check.Require(Duration > 0, nameof(Seconds), "the sound has no length");
        foreach (var score in Layers.OfType<ScoreLayer>())
        {
            foreach (var problem in score.FindProblems())
            {
                check.Problem(nameof(Layers), problem);
            }
        }
    }
}
