namespace Bramblemane.Engine;

/// <summary>The room, wood or valley that a sound is heard in.</summary>
public sealed class Room
{
    private static readonly int[] Ways = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];

    /// <summary>How loud the echo is against the sound itself.</summary>
    public float Share = 0.2f;

    /// <summary>Until it has died away.</summary>
    public float Seconds = 1.5f;

    /// <summary>How much the walls swallow of what is high, from 0 to 1.</summary>
    public float Softness = 0.4f;

    internal void Apply(Wave wave)
    {
        var lines = Array.ConvertAll(Ways, way => new float[way]);
        var places = new int[lines.Length];
        var soft = new float[lines.Length];
        var losses = Array.ConvertAll(Ways, way => MathF.Exp(-6.9f * way / (Seconds * Wave.Rate)));
        Span<float> heard = stackalloc float[lines.Length];
        for (var index = 0; index < wave.Length; index++)
        {
            var sum = 0f;
            for (var line = 0; line < lines.Length; line++)
            {
                soft[line] += (lines[line][places[line]] - soft[line]) * (1 - (Softness * 0.9f));
                heard[line] = soft[line] * losses[line];
                sum += heard[line];
            }

            // Each delay line feeds all others equally, which scatters the echo without making it louder.
            sum *= 2f / lines.Length;
            for (var line = 0; line < lines.Length; line++)
            {
                var input = line % 2 == 0 ? wave.Left[index] : wave.Right[index];
                lines[line][places[line]] = input + heard[line] - sum;
                places[line] = places[line] + 1 == lines[line].Length ? 0 : places[line] + 1;
            }

            wave.Left[index] += Share * 0.5f * (heard[0] + heard[2] - heard[5] + heard[6]);
            wave.Right[index] += Share * 0.5f * (heard[1] + heard[3] - heard[4] + heard[7]);
        }
    }
}
