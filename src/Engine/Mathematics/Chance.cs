using System.Diagnostics;

namespace Bramblemane.Engine;

/// <summary>The one source of random numbers of a run, so that a run can be played again from its seed. Game thread only.</summary>
public static class Chance
{
    public static int Seed { get; private set; }

    public static Random Source { get; private set; } = new(0);

    internal static void BeginRun(int? seed)
    {
        // Any number that differs from start to start will do; better chance would have to load a library first.
        Seed = seed ?? (int)(Stopwatch.GetTimestamp() & int.MaxValue);
        Source = new Random(Seed);
    }
}
