/*
 * Compares the engine's step over 10,000 components with a plain loop over the same objects, and
 * times the loading of 5,000 generated entries from a temporary folder. The first figure is a
 * ratio of two medians, so the speed of the machine largely cancels out, while the second is in
 * plain milliseconds. Tick and OnStep do the same sum in each component, which leaves the way they
 * are reached as the difference.
 */
using System.Text;

namespace Bramblemane.Bench;

/// <summary>Stepping many small components against a plain loop, and reading a full game's worth of content.</summary>
public sealed class CoreBenchmark : Benchmark
{
    private const int Components = 10_000;
    private const int Entries = 5_000;

    public override IEnumerable<Figure> Measure()
    {
        yield return StepAgainstPlainLoop();
        yield return ReadContent();
    }

    private static Figure StepAgainstPlainLoop()
    {
        using var run = GameRun.OfEmptyScene();
        var counters = new Ticker[Components];
        for (var index = 0; index < Components; index++)
        {
            var counter = SceneObject.Create("counter");
            // The classes alternate, so neighbours in the array differ and the loop's virtual call
            // keeps changing its target.
            counters[index] = (index % 3) switch
            {
                0 => counter.Add<Counter>(),
                1 => counter.Add<Doubler>(),
                _ => counter.Add<Halver>(),
            };
        }

        var plain = Median(500, () =>
        {
            foreach (var counter in counters)
            {
                counter.Tick();
            }
        });
        var stepped = Median(500, StepLoop.Step);
        return new Figure($"{Components:N0} components: step against plain loop", 1.5, stepped / plain, "x");
    }

    private static Figure ReadContent()
    {
        var folder = Directory.CreateTempSubdirectory("bramblemane-content-");
        for (var file = 0; file < 50; file++)
        {
            var text = new StringBuilder("every: {is: BenchItem}\n");
            for (var entry = 0; entry < Entries / 50; entry++)
            {
                var name = $"item{file}x{entry}";
                // The last entry of a file links back to its first, which makes a ring of 100.
                // That 100 has to equal Entries / 50, or links would name the wrong entries.
                text.Append($"{name}:\n  title: {name}\n  weight: 1.5\n  price: 12\n  colour: '#804020'\n  tags: [a, b, c]\n  next: item{file}x{(entry + 1) % 100}\n");
            }

            File.WriteAllText(Path.Combine(folder.FullName, $"items{file}.yaml"), text.ToString());
        }

        ContentTypes.AddFrom(typeof(BenchItem).Assembly);
        // Median makes two rounds of calls 0 to 4. The first round ends on day 4 and the second
        // begins on day 0, so the file times differ from those of the load before even there.
        var milliseconds = Median(5, call =>
        {
            // Files that stayed as they were would not be read again.
            foreach (var file in folder.EnumerateFiles())
            {
                file.LastWriteTimeUtc = DateTime.UnixEpoch.AddDays(call);
            }

            AssetIndex.Load(folder.FullName);
        });
        folder.Delete(recursive: true);
        return new Figure($"{Entries:N0} entries read and linked", 500, milliseconds);
    }

    /// <summary>Makes the plain loop's calls virtual and of several classes, as those of a game are.</summary>
    private abstract class Ticker : Component
    {
        public abstract void Tick();
    }

    private sealed class Counter : Ticker
    {
        private int _count;

        public override void Tick() => _count++;

        protected override void OnStep() => _count++;
    }

    private sealed class Doubler : Ticker
    {
        /// <summary>
        /// In C#'s default unchecked arithmetic this wraps to 0 after 32 doublings; the
        /// multiplication goes on all the same.
        /// </summary>
        private int _value = 1;

        public override void Tick() => _value *= 2;

        protected override void OnStep() => _value *= 2;
    }

    private sealed class Halver : Ticker
    {
        /// <summary>
        /// After 150 halvings this is 0, well within the 500 calls that Median makes before it
        /// times any.
        /// </summary>
        private float _value = 1;

        public override void Tick() => _value *= 0.5f;

        protected override void OnStep() => _value *= 0.5f;
    }
}

/// <summary>
/// The generated YAML names this class and, in lower case, its fields, so renaming either means
/// changing the text in ReadContent too.
/// </summary>
public sealed class BenchItem : DataAsset
{
    public string Title = "";
    public float Weight;
    public int Price;
    public Rgba Colour;
    public string[] Tags = [];
    public BenchItem? Next;
}
