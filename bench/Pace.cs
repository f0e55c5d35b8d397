using System.Diagnostics;

namespace Bramblemane.Bench;

/// <summary>
/// How much longer this machine takes for the same work now than when the limits were set, on a quiet day. What promises a time is held
/// against that, so that a slow day breaks no limit.
/// </summary>
internal static class Pace
{
    private const int Numbers = 1 << 18;
    private const int Tries = 9;

    /// <summary>Milliseconds on the quiet day: for one processor alone, and for all of them at once.</summary>
    private const double Alone = 1.4, Together = 4.4;

    private static readonly float[] Values = [.. Enumerable.Range(0, Numbers).Select(number => number * 0.37f)];
    private static readonly int[] Order = [.. Enumerable.Range(0, Numbers).OrderBy(number => (number * 7919L) % Numbers)];

    /// <summary>1 on a quiet day and on faster machines.</summary>
    public static double Measure() => Math.Max(1, Math.Max(
        Shortest(Work) / Alone,
        Shortest(() => Parallel.For(0, Environment.ProcessorCount, _ => Work())) / Together));

    /// <summary>The shortest of several tries: what disturbs only some of them is no slow day.</summary>
    internal static double Shortest(Action work) => Enumerable.Range(0, Tries).Min(_ =>
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    });

    /// <summary>Arithmetic on numbers that lie scattered in memory, as those of a game do.</summary>
    internal static void Work()
    {
        var sum = 0f;
        foreach (var place in Order)
        {
            sum = MathF.Sqrt((sum * 0.5f) + Values[place]);
        }

        GC.KeepAlive(sum);
    }
}
