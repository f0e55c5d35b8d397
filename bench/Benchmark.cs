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
        var times = new double[calls];
        for (var call = 0; call < calls; call++)
        {
            var start = Stopwatch.GetTimestamp();
            run(call);
            times[call] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        Array.Sort(times);
        return times[calls / 2];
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
