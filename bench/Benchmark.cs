using System.Diagnostics;

namespace Bramblemane.Bench;

/// <summary>
/// The figures that one area of the code promises to keep. Derive from it and the runner finds the class by itself.
/// </summary>
public abstract class Benchmark
{
    /// <summary>Whether what is drawn can be measured.</summary>
    protected static bool HasDisplay => !OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 };

    /// <summary>Yields each figure when it is measured; start worlds of your own with <see cref="GameRun"/> and dispose them.</summary>
    public abstract IEnumerable<Figure> Measure();

    /// <summary>Milliseconds of one call in the median, after enough calls for the compiler to have settled.</summary>
    protected static double Median(int calls, Action run) => Median(calls, _ => run());

    /// <summary>Hands <paramref name="run"/> the number of the call, from 0.</summary>
    protected static double Median(int calls, Action<int> run)
    {
        for (var call = 0; call < calls; call++)
        {
            run(call);
        }

        // The compiler replaces busy methods by better ones a moment after they became busy.
        Thread.Sleep(150);
        return MiddleOf([.. Enumerable.Range(0, calls).Select(call => Time(run, call))]);
    }

    /// <summary>
    /// How many times as long as <paramref name="other"/> one call takes, and the milliseconds of the other, both in the median.
    /// They are called in turn, so that a busy moment of the machine hits both; of each two calls the first one only brings back its data.
    /// </summary>
    protected static (double Times, double Other) Compare(int calls, Action run, Action other)
    {
        Median(calls, other);
        var pairs = Enumerable.Range(0, calls).Select(_ => (Run: TimeSecond(run), Other: TimeSecond(other))).ToArray();
        return (MiddleOf([.. pairs.Select(pair => pair.Run / pair.Other)]), MiddleOf([.. pairs.Select(pair => pair.Other)]));
    }

    private static double TimeSecond(Action run)
    {
        run();
        return Time(_ => run(), 0);
    }

    private static double Time(Action<int> run, int call)
    {
        var start = Stopwatch.GetTimestamp();
        run(call);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private static double MiddleOf(double[] values)
    {
        Array.Sort(values);
        return values[values.Length / 2];
    }
}

/// <summary>One measured value and the most it may be on a quiet day, both in <paramref name="Unit"/>.</summary>
public sealed record Figure(string Name, double Limit, double Measured, string Unit = "ms")
{
    /// <summary>Beyond what the game promises: shown beside the limit, but not held to it.</summary>
    public bool IsOnlyShown { get; init; }

    /// <summary>See <see cref="Bench.Pace"/>; it counts for times alone.</summary>
    public double Pace { get; init; } = 1;

    public double MostNow => Unit is "s" or "ms" or "µs" or "ns" ? Limit * Pace : Limit;

    public bool IsKept => IsOnlyShown || Measured <= MostNow;
}
