namespace Bramblemane.Engine;

/// <summary>
/// Every time the game can read. A player's run follows the device; a test's run follows its own steps,
/// date included, so that a fast run plays exactly as a slow one.
/// </summary>
public static class Clock
{
    public const int StepsPerSecond = 60;

    public const float StepSeconds = 1f / StepsPerSecond;

    private const int StepsPerZoneCheck = 60 * StepsPerSecond;

    /// <summary>Sums of steps miss round seconds by a hair; comparisons allow for it.</summary>
    internal const double Tolerance = 1e-6;

    private static readonly TimeSpan LongestAwait = TimeSpan.FromSeconds(30);
    private static DateTime? _testStart;
    private static TimeSpan? _testOffset;
    private static double _startedAt = DeviceStopwatch.Seconds;

    /// <summary>How fast game time passes; 0 pauses it. It outlives scene changes.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>The number of this step, counted from the start of the run.</summary>
    public static long Step { get; private set; }

    /// <summary>Game seconds of this step: 0 while the game is paused.</summary>
    public static float Delta => StepSeconds * Scale;

    /// <summary>Seconds of this step as windows and menus count them, paused or not.</summary>
    public static float UnscaledDelta => StepSeconds;

    /// <summary>Game seconds since the run began.</summary>
    public static double Time { get; private set; }

    /// <summary>Seconds since the run began, counted in steps and unaffected by <see cref="Scale"/>.</summary>
    public static double UnscaledTime => Step * (double)StepSeconds;

    /// <summary>Seconds since the run began, those of a sleeping computer too. No change of the device's date moves it.</summary>
    public static double RealTime => FollowsSteps ? UnscaledTime : DeviceStopwatch.Seconds - _startedAt;

    /// <summary>True in tests: time passes by steps alone.</summary>
    public static bool FollowsSteps => _testStart is not null;

    public static DateTime UtcNow => _testStart is { } start ? start.AddSeconds(UnscaledTime) : DateTime.UtcNow;

    /// <summary>Summer time and a journey change it while the game runs.</summary>
    public static TimeSpan UtcOffset => _testOffset ?? TimeZoneInfo.Local.GetUtcOffset(DateTime.UtcNow);

    public static DateTime LocalNow => DateTime.SpecifyKind(UtcNow + UtcOffset, DateTimeKind.Unspecified);

    /// <summary>Makes time follow the steps from <paramref name="utcStart"/> on; also sets a device's clock forward or back in a test.</summary>
    public static void FollowSteps(DateTime utcStart, TimeSpan utcOffset = default)
    {
        _testStart = utcStart.AddSeconds(-UnscaledTime);
        _testOffset = utcOffset;
    }

    /// <summary>Under test a step waits for answers that are due, so that their delay counts no steps.</summary>
    internal static void AwaitUnderTest(Task task)
    {
        if (FollowsSteps && !task.IsCompleted)
        {
            Task.WaitAny([task], LongestAwait);
        }
    }

    internal static void BeginStep()
    {
        Step++;
        Time += Delta;
        if (Step % StepsPerZoneCheck == 0)
        {
            // The device's zone is otherwise read once for the whole run.
            TimeZoneInfo.ClearCachedData();
        }
    }

    internal static void Clear()
    {
        _testStart = null;
        _testOffset = null;
        _startedAt = DeviceStopwatch.Seconds;
        Scale = 1;
        Step = 0;
        Time = 0;
    }
}
