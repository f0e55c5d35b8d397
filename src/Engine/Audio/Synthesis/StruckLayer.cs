using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>Something hard that is hit once and rings: wood, stone, hooves, coins, little bells.</summary>
public sealed class StruckLayer : SoundLayer
{
    public FloatRange Pitch = 440;

    /// <summary>Its ways to ring: by what the pitch is multiplied, how strong, and in how many seconds it dies away.</summary>
    public Vector3[] Modes = [new(1, 1, 0.3f)];

    protected override void Fill(Span<float> samples, float length, float pitch, Random random)
    {
        var own = Pitch.Pick(random) * pitch;
        foreach (var mode in Modes)
        {
            var frequency = own * mode.X * (1 + (((random.NextSingle() * 2) - 1) * 0.004f));
            if (frequency > Wave.Rate * 0.45f)
            {
                continue;
            }

            // A turning pointer that gets shorter: one multiplication each for sound and fading.
            var (sine, cosine) = MathF.SinCos(frequency * MathF.Tau / Wave.Rate);
            var fading = MathF.Exp(-6.9f / (mode.Z * Wave.Rate));
            var (x, y) = (mode.Y, 0f);
            for (var index = 0; index < samples.Length; index++)
            {
                samples[index] += y;
                (x, y) = (((x * cosine) - (y * sine)) * fading, ((x * sine) + (y * cosine)) * fading);
            }
        }
    }
}
