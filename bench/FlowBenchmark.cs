/*
 * Writes a graph as YAML, a starter followed by a chain of 100 branches, and times whole runs
 * through it. Each branch asks the one NotNode for its condition, so the time of a node includes a
 * question to another.
 */
using System.Text;
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>What scripts cost: a chain of nodes that ask each other questions on the way.</summary>
public sealed class FlowBenchmark : Benchmark
{
    private const int Nodes = 100;
    private const int Runs = 2_000;

    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.OfEmptyScene();
        ContentTypes.AddFrom(typeof(FlowGraph).Assembly);
        Assets.Use(AssetIndex.Parse(("graphs.yaml", Describe())));
        var graph = Assets.Get<FlowGraph>("chain");
        var start = graph.FindNode<StarterNode>()!;
        var runner = SceneObject.Create("runner").Add<FlowGraphAddComponentBehaviour>();
        runner.Init(graph);

        var milliseconds = Median(15, () =>
        {
            for (var done = 0; done < Runs; done++)
            {
                start.Start(runner);
            }
        });
        // A call of 20 ms is spread over 2,000 runs of 100 nodes and gives 100 ns, just the limit.
        yield return new Figure("one node of a graph with its condition", 100, milliseconds * 1e6 / (Runs * Nodes), "ns");

        var needle = Allocated(() => runner.NewNeedle());
        yield return new Figure("memory of a run beyond its needle", 0, Allocated(() => start.Start(runner)) - needle, "B");
    }

    private static string Describe()
    {
        // The NotNode turns false into true, so each branch goes on to the next; otherwise a run
        // would end at n0.
        var text = new StringBuilder("chain:\n  is: FlowGraph\n  start: {is: StarterNode, Run: n0}\n  no: {is: NotNode, In: false}\n");
        for (var index = 0; index < Nodes; index++)
        {
            text.Append($"  n{index}: {{is: BranchNode, Condition: {{from: no}}, IfTrue: {(index < Nodes - 1 ? $"n{index + 1}" : "none")}}}\n");
        }

        return text.ToString();
    }

    private static long Allocated(Action action)
    {
        // The first call is not counted, so what is allocated once on first use stays out of the
        // figure.
        action();
        var before = GC.GetAllocatedBytesForCurrentThread();
        action();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }
}
