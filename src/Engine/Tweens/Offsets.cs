using System.Numerics;

namespace Bramblemane.Engine;

/// <summary>A way that leaves a place and comes back to it: the throws of a shake or a punch.</summary>
internal sealed class Offsets(Vector3[] throws)
{
    /// <summary>Swings along one line, each time less far.</summary>
    public static Offsets Punch(Vector3 offset, float seconds, int vibrato, float elasticity)
    {
        var throws = new Vector3[Count(seconds, vibrato)];
        for (var index = 0; index < throws.Length - 1; index++)
        {
            var left = 1 - (index / (throws.Length - 1f));
            throws[index] = offset * left * (index % 2 == 0 ? 1 : -elasticity);
        }

        return new Offsets(throws);
    }

    /// <summary>Throws it about, each time roughly to the other side.</summary>
    public static Offsets Shake(Vector3 strength, float seconds, int vibrato, float randomness, bool fadeOut)
    {
        var throws = new Vector3[Count(seconds, vibrato)];
        var angle = Chance.Source.NextSingle() * 360;
        for (var index = 0; index < throws.Length - 1; index++)
        {
            angle += 180 + ((Chance.Source.NextSingle() * 2 - 1) * randomness);
            var (sine, cosine) = MathF.SinCos(angle * Turn.ToRadians);
            var left = fadeOut ? 1 - (index / (throws.Length - 1f)) : 1;
            var depth = (Chance.Source.NextSingle() * 2 - 1) * MathF.Min(1, randomness / 90);
            throws[index] = strength * new Vector3(cosine, sine, depth) * left;
        }

        return new Offsets(throws);
    }

    public Vector3 At(float share)
    {
        var place = Math.Clamp(share, 0, 1) * throws.Length;
        var next = (int)place;
        return next >= throws.Length
            ? Vector3.Zero
            : Vector3.Lerp(next == 0 ? Vector3.Zero : throws[next - 1], throws[next], Ease.InOutSine.At(place - next));
    }

    /// <summary>The last throw is the way home.</summary>
    private static int Count(float seconds, int vibrato) => Math.Max(2, (int)(seconds * vibrato));
}
