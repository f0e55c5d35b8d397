namespace Bramblemane.Engine;

/// <summary>Repeats other layers by chance: drops, crickets, a bird that answers itself, coins in a hand.</summary>
public sealed class ScatterLayer : SoundLayer
{
    public List<SoundLayer> Layers = [];

    /// <summary>Seconds from one to the next.</summary>
    public FloatRange Every = 0.1f;

    /// <summary>Only so many; 0 for as many as fit.</summary>
    public FloatRange Times;

    /// <summary>By what the pitch of each is multiplied.</summary>
    public FloatRange Pitches = 1;

    public FloatRange Levels = 1;

    /// <summary>Where each sounds, from -1, left, to 1, right.</summary>
    public FloatRange Pans;

    internal override float End => At.Most + Length.Most + Layers.Select(layer => layer.End).DefaultIfEmpty().Max();

    internal override void Render(Wave wave, in Note note)
    {
        var random = note.Random;
        var times = (int)MathF.Round(Times.Pick(random));
        var length = note.Seconds > 0 ? note.Seconds : Length.Pick(random);
        var begin = note.At + At.Pick(random);
        var (level, pan) = (note.Level * Level.Pick(random), note.Pan + Pan.Pick(random));
        var second = Every.Pick(random) * random.NextSingle();
        for (var done = 0; second < length && (times == 0 || done < times); done++)
        {
            var one = new Note(
                begin + second,
                note.Pitch * Pitches.Pick(random),
                level * Levels.Pick(random) * Loudness.At(second, length),
                pan + Pans.Pick(random),
                0,
                random);
            foreach (var layer in Layers)
            {
                layer.Render(wave, one);
            }

            second += Math.Max(0.001f, Every.Pick(random));
        }
    }

    protected override void Fill(Span<float> samples, float length, float pitch, Random random)
    {
    }
}
