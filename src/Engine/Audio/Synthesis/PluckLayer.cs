namespace Bramblemane.Engine;

/// <summary>A plucked string, from a warm low guitar to a small harp.</summary>
public sealed class PluckLayer : SoundLayer
{
    public FloatRange Pitch = 220;

    /// <summary>How hard the finger is, from 0 to 1.</summary>
    public float Brightness = 0.5f;

    /// <summary>Seconds that a string of 220 rings; higher ones ring shorter.</summary>
    public float Ring = 4;

    /// <summary>Where it is plucked, as a share of its length.</summary>
    public float Place = 0.21f;

    protected override void Fill(Span<float> samples, float length, float pitch, Random random)
    {
        var frequency = Pitch.Pick(random) * pitch;
        var period = Wave.Rate / frequency;

        // The loop's filter holds the sound back by half a sample; the rest of the period is tuned by the last delay.
        var whole = (int)(period - 0.5f - 0.1f);
        var part = period - 0.5f - whole;
        var tuning = (1 - part) / (1 + part);
        var seconds = Ring * MathF.Pow(220 / frequency, 0.45f);
        var loss = MathF.Exp(-6.9f / (seconds * frequency));
        var line = Excite(whole, random);
        var (place, lastOut, lastIn, lastTuned) = (0, 0f, 0f, 0f);
        for (var index = 0; index < samples.Length; index++)
        {
            var current = line[place];
            samples[index] = current;
            var softened = loss * ((0.5f * current) + (0.5f * lastOut));
            lastOut = current;
            var tuned = (tuning * softened) + lastIn - (tuning * lastTuned);
            (lastIn, lastTuned) = (softened, tuned);
            line[place] = tuned;
            place = place + 1 == whole ? 0 : place + 1;
        }

        Resound(samples);
    }

    private float[] Excite(int length, Random random)
    {
        var noise = new float[length];
        var soft = 0f;
        var softness = Math.Clamp(0.08f + (0.8f * Brightness), 0.02f, 1);

        // Twice round, so that the filter has settled when the string starts.
        for (var index = 0; index < length * 2; index++)
        {
            var raw = (random.NextSingle() * 2) - 1;
            soft += (raw - soft) * softness;
            noise[index % length] = soft;
        }

        var pluck = Math.Max(1, (int)(length * Place));
        var line = new float[length];
        var energy = 0f;
        for (var index = 0; index < length; index++)
        {
            line[index] = noise[index] - noise[(index + length - pluck) % length];
            energy += line[index] * line[index];
        }

        // The random start of the string must not make one note louder than the next.
        var scale = 0.3f / MathF.Sqrt((energy / length) + 1e-9f);
        for (var index = 0; index < length; index++)
        {
            line[index] *= scale;
        }

        return line;
    }

    /// <summary>The wooden body: two broad resonances under the string.</summary>
    private static void Resound(Span<float> samples)
    {
        var (one, two) = (new Body(112, 0.985f), new Body(235, 0.98f));
        for (var index = 0; index < samples.Length; index++)
        {
            var dry = samples[index];
            samples[index] = dry + (one.Next(dry) * 0.5f) + (two.Next(dry) * 0.35f);
        }
    }

    private struct Body(float frequency, float hold)
    {
        private readonly float _turn = 2 * hold * MathF.Cos(frequency * MathF.Tau / Wave.Rate);
        private readonly float _fade = hold * hold;
        private float _last;
        private float _before;

        public float Next(float input)
        {
            var output = (input * (1 - hold)) + (_turn * _last) - (_fade * _before);
            (_before, _last) = (_last, output);
            return output;
        }
    }
}
