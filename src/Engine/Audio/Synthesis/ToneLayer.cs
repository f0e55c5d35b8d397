using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A voice with a pitch: whistles, birds, flutes, and with resonances the throats of animals.</summary>
public sealed class ToneLayer : SoundLayer
{
    private const int MostHarmonics = 40;

    /// <summary>Vibrations a second.</summary>
    public SoundCurve Pitch = 440;

    /// <summary>The strength of the first, second, third … overtone; beyond the last they fall off by <see cref="Dullness"/>.</summary>
    public float[] Harmonics = [1];

    /// <summary>Adds overtones without end, each weaker by this power of its number; 0 adds none. 1 is harsh, 2 is soft.</summary>
    public float Dullness;

    /// <summary>Where the throat or body resounds: frequency, width, strength.</summary>
    public Vector3[] Resonances = [];

    public SoundCurve Vibrato = 5;

    /// <summary>How far the vibrato goes, as a share of the pitch.</summary>
    public SoundCurve VibratoDepth = 0;

    /// <summary>How far the pitch wavers by chance, as a share.</summary>
    public float Roughness;

    protected override void Fill(Span<float> samples, float length, float pitch, Random random)
    {
        Span<float> strengths = stackalloc float[MostHarmonics];
        Span<float> next = stackalloc float[MostHarmonics];
        var (phase, vibrato, waver) = (random.NextDouble(), random.NextSingle(), 0f);
        Strengths(strengths, Pitch.At(0, length) * pitch);
        for (var start = 0; start < samples.Length; start += Block)
        {
            var second = start / (float)Wave.Rate;
            vibrato += Vibrato.At(second, length) * Block / Wave.Rate;
            waver += (((random.NextSingle() * 2) - 1) - waver) * 0.2f;
            var now = Pitch.At(second, length) * pitch
                * (1 + (VibratoDepth.At(second, length) * MathF.Sin(vibrato * MathF.Tau)) + (waver * Roughness));
            Strengths(next, now);
            var end = Math.Min(start + Block, samples.Length);
            for (var index = start; index < end; index++)
            {
                phase += now / Wave.Rate;
                samples[index] = Sum(strengths, next, (index - start) / (float)Block, (float)((phase - Math.Floor(phase)) * Math.Tau));
            }

            next.CopyTo(strengths);
        }
    }

    private static float Sum(ReadOnlySpan<float> from, ReadOnlySpan<float> to, float share, float phase)
    {
        // Each overtone follows from the two below it, which spares all sines but one.
        var (sine, cosine) = MathF.SinCos(phase);
        var (before, current) = (0f, sine);
        var sum = 0f;
        for (var harmonic = 0; harmonic < from.Length && (from[harmonic] != 0 || to[harmonic] != 0); harmonic++)
        {
            sum += current * float.Lerp(from[harmonic], to[harmonic], share);
            (before, current) = (current, (2 * cosine * current) - before);
        }

        return sum;
    }

    private void Strengths(Span<float> strengths, float pitch)
    {
        strengths.Clear();
        for (var harmonic = 0; harmonic < strengths.Length; harmonic++)
        {
            var frequency = pitch * (harmonic + 1);
            if (frequency > Wave.Rate * 0.45f || (harmonic >= Harmonics.Length && Dullness <= 0))
            {
                return;
            }

            var strength = harmonic < Harmonics.Length ? Harmonics[harmonic] : MathF.Pow(harmonic + 1, -Dullness);
            strengths[harmonic] = MathF.Max(1e-6f, strength * ResonanceAt(frequency));
        }
    }

    private float ResonanceAt(float frequency)
    {
        if (Resonances.Length == 0)
        {
            return 1;
        }

        var sum = 0.04f;
        foreach (var resonance in Resonances)
        {
            var away = (frequency - resonance.X) / resonance.Y;
            sum += resonance.Z / (1 + (away * away));
        }

        return sum;
    }
}
