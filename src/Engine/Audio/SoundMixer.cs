namespace Bramblemane.Engine;

/// <summary>All voices that sound at this moment.</summary>
public static class SoundMixer
{
    private static readonly List<Voice> Voices = [];

    static SoundMixer() => RunStatics.Register(Clear);

    internal static void Add(Voice voice)
    {
        lock (Voices)
        {
            Voices.Add(voice);
        }
    }

    internal static void Remove(Voice voice)
    {
        lock (Voices)
        {
            Voices.Remove(voice);
        }
    }

    /// <summary>Lets time pass in silence.</summary>
    internal static void Skip(double seconds)
    {
        lock (Voices)
        {
            foreach (var voice in Voices)
            {
                voice.Skip(seconds);
            }
        }
    }

    /// <summary>Adds the next samples to the output, left and right by turns: of the background, of what answers the player, or of all.</summary>
    public static void Mix(Span<float> output, bool? isBackground = null)
    {
        lock (Voices)
        {
            foreach (var voice in Voices)
            {
                if (!voice.HasEnded && voice.IsBackground == (isBackground ?? voice.IsBackground))
                {
                    voice.Mix(output);
                }
            }
        }

        // Soft clipping: many loud sounds at once would crackle otherwise.
        for (var index = 0; index < output.Length; index++)
        {
            var value = output[index];
            output[index] = MathF.Abs(value) < 0.6f ? value : MathF.CopySign(0.6f + (0.4f * MathF.Tanh((MathF.Abs(value) - 0.6f) / 0.4f)), value);
        }
    }

    private static void Clear()
    {
        lock (Voices)
        {
            Voices.Clear();
        }
    }
}
