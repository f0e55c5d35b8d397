/*
 * Turns the share of time that has passed into the share of the way to show. Each family of curves
 * but Linear is written once, in its "In" form from 0 to 1, and Out and InOut build the other two
 * forms from that. At limits the share, then picks the curve and form; nothing is remembered
 * between calls.
 */
namespace Bramblemane.Engine;

/// <summary>How a movement spreads over its time: "In" starts gently, "Out" ends gently.</summary>
public enum Ease
{
    /// <summary>
    /// Being first, it has the value 0, so a tween that is given no ease runs with it.
    /// </summary>
    OutQuad,
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
}

public static class Easing
{
    private const float Overshoot = 1.70158f;

    /// <summary>How far a movement is at a <paramref name="share"/> of its time; back and elastic eases leave 0 to 1 on the way.</summary>
    public static float At(this Ease ease, float share)
    {
        share = Math.Clamp(share, 0, 1);
        return ease switch
        {
            Ease.Linear => share,
            Ease.InSine => Sine(share),
            Ease.OutSine => Out(Sine, share),
            Ease.InOutSine => InOut(Sine, share),
            Ease.InQuad => share * share,
            Ease.OutQuad => Out(Quad, share),
            Ease.InOutQuad => InOut(Quad, share),
            Ease.InCubic => Cubic(share),
            Ease.OutCubic => Out(Cubic, share),
            Ease.InOutCubic => InOut(Cubic, share),
            Ease.InQuart => Quart(share),
            Ease.OutQuart => Out(Quart, share),
            Ease.InOutQuart => InOut(Quart, share),
            Ease.InQuint => Quint(share),
            Ease.OutQuint => Out(Quint, share),
            Ease.InOutQuint => InOut(Quint, share),
            Ease.InExpo => Expo(share),
            Ease.OutExpo => Out(Expo, share),
            Ease.InOutExpo => InOut(Expo, share),
            Ease.InBack => Back(share),
            Ease.OutBack => Out(Back, share),
            Ease.InOutBack => InOut(Back, share),
            Ease.InElastic => Elastic(share),
            Ease.OutElastic => Out(Elastic, share),
            Ease.InOutElastic => InOut(Elastic, share),
            Ease.InBounce => Bounce(share),
            Ease.OutBounce => Out(Bounce, share),
            Ease.InOutBounce => InOut(Bounce, share),
            _ => throw new ArgumentOutOfRangeException(nameof(ease), ease, null),
        };
    }

    /// <summary>
    /// Runs the curve from its end and upside down, so a gentle start becomes a gentle end: with
    /// Quad, 0.25 gives 1 - 0.75 * 0.75 = 0.4375.
    /// </summary>
    private static float Out(Func<float, float> curve, float share) => 1 - curve(1 - share);

    /// <summary>
    /// Half-size curve first, then the same turned about the middle, so both meet at 0.5: with
    /// Quad, 0.25 gives 0.125 and 0.75 gives 0.875.
    /// </summary>
    private static float InOut(Func<float, float> curve, float share) =>
        share < 0.5f ? curve(share * 2) / 2 : 1 - (curve((1 - share) * 2) / 2);

    private static float Sine(float share) => 1 - MathF.Cos(share * MathF.PI / 2);

    private static float Quad(float share) => share * share;

    private static float Cubic(float share) => share * share * share;

    private static float Quart(float share) => share * share * share * share;

    private static float Quint(float share) => share * share * share * share * share;

    /// <summary>
    /// The power is still about 0.001 at 0, so 0 is returned outright to begin without a jump.
    /// </summary>
    private static float Expo(float share) => share <= 0 ? 0 : MathF.Pow(2, 10 * (share - 1));

    /// <summary>
    /// Below 0 until the share passes 1.70158 / 2.70158, about 0.63; at 0.5 it is about -0.088.
    /// </summary>
    private static float Back(float share) => share * share * (((Overshoot + 1) * share) - Overshoot);

    /// <summary>
    /// The ends are returned as they are, since the formula would miss 0 by about 0.0005.
    /// </summary>
    private static float Elastic(float share) =>
        share is 0 or 1 ? share : -MathF.Pow(2, 10 * (share - 1)) * MathF.Sin(((share - 1) / 0.3f - 0.25f) * MathF.Tau);

    private static float Bounce(float share)
    {
        // Four hops, each half as long and a quarter as high as the next; seen from their end.
        var left = 1 - share;
        // Picks the middle of the hop and its distance from the top. A share of 0.5 falls in the
        // second hop: 7.5625 * 0.0455² + 0.75 is about 0.766, which gives 0.234.
        var (middle, height) = left < 1 / 2.75f ? (0f, 0f)
            : left < 2 / 2.75f ? (1.5f / 2.75f, 0.75f)
            : left < 2.5f / 2.75f ? (2.25f / 2.75f, 0.9375f)
            : (2.625f / 2.75f, 0.984375f);
        return 1 - ((7.5625f * (left - middle) * (left - middle)) + height);
    }
}
