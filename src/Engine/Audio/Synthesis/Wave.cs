namespace Bramblemane.Engine;

/// <summary>
/// Sound as numbers, left and right, while it is being made. <paramref name="seam"/> are seconds beyond its end that will be
/// laid over its beginning, so that it can be played again and again.
/// </summary>
public sealed class Wave(float seconds, float seam = 0)
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 44100;

    public float[] Left { get; private set; } = new float[(int)(seconds * Rate) + (int)(seam * Rate)];

    public float[] Right { get; private set; } = new float[(int)(seconds * Rate) + (int)(seam * Rate)];

    public int Length => Left.Length;

    internal float Seconds => seconds;

    internal float Seam => seam;

    /// <summary>Mixes in what begins at a second; what lies outside is cut off. Pan goes from -1, left, to 1, right.</summary>
    public void Add(ReadOnlySpan<float> samples, double second, float level, float pan)
    {
        var start = (int)(second * Rate);
        var (right, left) = MathF.SinCos((Math.Clamp(pan, -1, 1) + 1) * MathF.PI / 4);
        for (var index = Math.Max(0, -start); index < samples.Length && start + index < Length; index++)
        {
            Left[start + index] += samples[index] * level * left;
            Right[start + index] += samples[index] * level * right;
        }
    }

    /// <summary>Lays what goes beyond its end over its beginning.</summary>
    public void CloseLoop()
    {
        var length = (int)(seconds * Rate);
        Left = Fold(Left, length);
        Right = Fold(Right, length);
    }

    /// <summary>Brings the loudest moment to a level.</summary>
    public void Normalize(float peak)
    {
        var loudest = 1e-6f;
        for (var index = 0; index < Length; index++)
        {
            loudest = MathF.Max(loudest, MathF.Max(MathF.Abs(Left[index]), MathF.Abs(Right[index])));
        }

        for (var index = 0; index < Length; index++)
        {
            Left[index] *= peak / loudest;
            Right[index] *= peak / loudest;
        }
    }

    /// <summary>Left and right by turns, two bytes each.</summary>
    public short[] ToSamples()
    {
        var samples = new short[Length * 2];
        for (var index = 0; index < Length; index++)
        {
            samples[index * 2] = ToShort(Left[index]);
            samples[(index * 2) + 1] = ToShort(Right[index]);
        }

        return samples;
    }

    private static float[] Fold(float[] samples, int length)
    {
        var folded = samples[..Math.Min(length, samples.Length)];
        for (var index = length; index < samples.Length; index++)
        {
            folded[index % length] += samples[index];
        }

        return folded;
    }

    private static short ToShort(float value) => (short)(Math.Clamp(value, -1, 1) * short.MaxValue);
}
