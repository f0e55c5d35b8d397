/*
 * Opens the meadow, has PlacesBenchmark visit its places twice in the same run and then reads the
 * working set.
 */
namespace Bramblemane.Bench;

/// <summary>What the process holds after two journeys through all places. Needs a display.</summary>
public sealed class MemoryBenchmark : Benchmark
{
    public override IEnumerable<Figure> Measure()
    {
        if (!HasDisplay)
        {
            Console.WriteLine("  left out: there is no display");
            yield break;
        }

        using var run = GameRun.InWindow(new RunOptions { SceneName = "Wetfoot Meadow" }).WaitForArea();
        PlacesBenchmark.VisitAll(run);
        PlacesBenchmark.VisitAll(run);
        var circumstance = Sounds.AreHeard ? "" : ", without a loudspeaker";
        // The working set is in bytes and covers the whole process; 1e6 makes it millions. The run
        // is still open here.
        yield return new Figure($"after visiting all places twice{circumstance}", 900, Environment.WorkingSet / 1e6, "MB");
    }
}
