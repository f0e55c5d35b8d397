namespace Bramblemane.Engine;

/// <summary>One voice of a synthesised sound: when it begins, how it swells and fades. What it sounds like is up to its kind.</summary>
public abstract class SoundLayer
{
    /// <summary>Samples from one evaluation of the curves to the next.</summary>
    protected const int Block = 32;

    /// <summary>Seconds after the beginning of the whole sound.</summary>
    public FloatRange At;

    public FloatRange Level = 1;

    /// <summary>From -1, left, to 1, right.</summary>
    public FloatRange Pan;

    /// <summary>Seconds.</summary>
    public FloatRange Length = 0.2f;

    /// <summary>In a loop: goes on all the time, without beginning and end. Its curves should end as they begin.</summary>
    public bool Steady;

    /// <summary>Seconds until it is as loud as it gets.</summary>
    public float Attack = 0.002f;

    /// <summary>Seconds until it has died away; 0 lets it go on for its whole length.</summary>
    public float Decay;

    /// <summary>Its loudness, on top of attack and decay.</summary>
    public SoundCurve Loudness = 1;

    /// <summary>Trembles so many times a second.</summary>
    public SoundCurve Flutter = 0;

    /// <summary>How far it goes down each time, from 0 to 1.</summary>
    public SoundCurve FlutterDepth = 0;

    /// <summary>The second at which the last of it has died away, for a sound that gives no length of its own.</summary>
    internal virtual float End => At.Most + Length.Most;

    internal virtual void Render(Wave wave, in Note note)
    {
        var random = note.Random;
        var length = Steady ? wave.Seconds : note.Seconds > 0 ? note.Seconds : Length.Pick(random);
        var samples = new float[Steady ? wave.Length : (int)(length * Wave.Rate)];
        Fill(samples, length, note.Pitch, random);
        Shape(samples, length);
        if (Steady)
        {
            FadeInto(samples, (int)(wave.Seam * Wave.Rate));
        }

        var at = Steady ? 0 : note.At + At.Pick(random);
        wave.Add(samples, at, note.Level * Level.Pick(random), note.Pan + Pan.Pick(random));
    }

    /// <summary>Writes the bare sound, as loud as 1. A note asks for another pitch by a factor.</summary>
    protected abstract void Fill(Span<float> samples, float length, float pitch, Random random);

    /// <summary>
    /// Fades the beginning in and the end out where a loop overlaps itself, so that both together are as loud as one
    /// alone.
    /// </summary>
    private static void FadeInto(Span<float> samples, int seam)
    {
        for (var index = 0; index < seam; index++)
        {
            var (rising, falling) = MathF.SinCos(index * MathF.PI / 2 / seam);
            samples[index] *= rising;
            samples[samples.Length - seam + index] *= falling;
        }
    }

    private void Shape(Span<float> samples, float length)
    {
        const float Silence = 6.9f; // a thousandth
        const float Release = 0.004f;
        var phase = 0f;
        var last = LoudnessAt(0);
        for (var start = 0; start < samples.Length; start += Block)
        {
            var next = LoudnessAt(Math.Min(start + Block, samples.Length) / (float)Wave.Rate);
            var end = Math.Min(start + Block, samples.Length);
            for (var index = start; index < end; index++)
            {
                samples[index] *= float.Lerp(last, next, (index - start) / (float)Block);
            }

            last = next;
        }

        float LoudnessAt(float second)
        {
            var rise = Steady || Attack <= 0 ? 1 : Math.Min(1, second / Attack);
            var fall = Decay <= 0 ? 1 : MathF.Exp(-Silence * Math.Max(0, second - Attack) / Decay);
            var end = Steady ? 1 : Math.Clamp((length - second) / Release, 0, 1);
            var depth = FlutterDepth.At(second, length);
            phase += Flutter.At(second, length) * Block / Wave.Rate;
            var tremble = 1 - (depth * (0.5f - (0.5f * MathF.Cos(phase * MathF.Tau))));
            return rise * fall * end * tremble * Loudness.At(second, length);
        }
    }
}

/// <summary>How a layer is to be played this time.</summary>
internal readonly record struct Note(double At, float Pitch, float Level, float Pan, float Seconds, Random Random);
