namespace Bramblemane.Engine;

/// <summary>
/// The dynamic level of detail. It follows the time that frames take, so that a slow machine shows less grass
/// instead of fewer frames. Everything depends on <see cref="Level"/> evenly, so no change is ever seen as a jump.
/// </summary>
public static class Detail
{
    /// <summary>How far bushes, stones and other small things are drawn, in metres.</summary>
    internal const float SmallRange = 130;

    /// <summary>However slow the machine, the rider is never so far away as to show her coarsest level.</summary>
    internal const float LeastMiddleBodyRange = 10;

    private const float SlowSeconds = 1 / 32f;
    private const float FastSeconds = 1 / 50f;
    private const float Rise = 0.005f;

    /// <summary>The fall after a frame that took twice as long as it may; less for less, or it would fall too far.</summary>
    private const float Fall = 0.04f;
    private const float Smoothing = 0.1f;

    private static float _seconds = FastSeconds;

    static Detail() => RunStatics.Register(() => (Level, IsFixed, _seconds) = (0.5f, false, FastSeconds));

    /// <summary>From 0, the least that still looks like a meadow, to 1.</summary>
    public static float Level { get; private set; } = 0.5f;

    /// <summary>Leaves the level as it is, for measurements and frames.</summary>
    public static bool IsFixed { get; set; }

    /// <summary>How far grass is drawn, in metres.</summary>
    public static float GrassRange => Between(20, 46);

    /// <summary>The share of the tufts that is drawn.</summary>
    public static float GrassShare => Between(0.45f, 1);

    /// <summary>Up to how many times its own size away a model shows its finest level.</summary>
    public static float ModelRange => Between(2.7f, 6.5f);

    /// <summary>
    /// The same for bodies that bend, whose finest level adds nothing but smaller triangles: in a small window or portrait
    /// those are smaller than its pixels sooner.
    /// </summary>
    internal static float BodyRange(int pixelsHigh) => MathF.Min(ModelRange, pixelsHigh / 160f);

    /// <summary>The share of the screen's pixels, in width and height, that the world is drawn in before it is smoothed.</summary>
    internal static float Sharpness => Math.Clamp(0.72f + (Level * 0.7f), 0, 1);

    public static void Fix(float level)
    {
        Level = Math.Clamp(level, 0, 1);
        IsFixed = true;
    }

    /// <summary>Learns how long the last frame took.</summary>
    public static void Follow(double seconds)
    {
        // A frame that waited for an area to load says little about the next.
        _seconds += ((float)Math.Min(seconds, SlowSeconds * 2) - _seconds) * Smoothing;
        if (IsFixed)
        {
            return;
        }

        if (_seconds > SlowSeconds)
        {
            Level = MathF.Max(0, Level - (Fall * ((_seconds / SlowSeconds) - 1)));
        }
        else if (_seconds < FastSeconds)
        {
            Level = MathF.Min(1, Level + Rise);
        }
    }

    private static float Between(float least, float most) => least + ((most - least) * Level);
}
