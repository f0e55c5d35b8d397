/*
 * Sends one event to the same ten listeners in two ways, through a multicast delegate and through
 * EventManager, and compares the medians of 10,000 raises each. A further round of raises counts
 * allocated bytes; it comes after the timing, so that what is set up by first use lies outside the
 * count.
 */
using Bramblemane.Game;

namespace Bramblemane.Bench;

/// <summary>Raising an event of the whole game against a plain multicast call.</summary>
public sealed class EventBenchmark : Benchmark
{
    private const int Listeners = 10;
    private const int Raises = 10_000;

    public override IEnumerable<Figure> Measure()
    {
        using var run = GameRun.OfEmptyScene();
        var listeners = Enumerable.Range(0, Listeners).Select(_ => new Listener()).ToArray();
        Action<Player.ChangedNameEvent>? plain = null;
        foreach (var listener in listeners)
        {
            plain += listener.Hear;
            EventManager<Player.ChangedNameEvent>.Subscribe(listener.Hear);
        }

        var raised = new Player.ChangedNameEvent(1, 2, 3, "Nell", "HollyBrook");
        var called = Median(300, () =>
        {
            for (var count = 0; count < Raises; count++)
            {
                plain!(raised);
            }
        });
        var invoked = Median(300, () => Raise(raised));
        var before = GC.GetAllocatedBytesForCurrentThread();
        Raise(raised);
        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        // EventManager is static and would go on holding the listeners after this run. The
        // delegates made here are new, but equal those subscribed, as they have the same target
        // and method.
        Array.ForEach(listeners, listener => EventManager<Player.ChangedNameEvent>.Unsubscribe(listener.Hear));

        yield return new Figure($"event with {Listeners} listeners against a multicast call", 2, invoked / called, "x");
        yield return new Figure($"allocated by {Raises:N0} events", 0, allocated, "B");
    }

    private static void Raise(Player.ChangedNameEvent raised)
    {
        for (var count = 0; count < Raises; count++)
        {
            EventManager<Player.ChangedNameEvent>.Invoke(raised);
        }
    }

    private sealed class Listener
    {
        /// <summary>
        /// Gives each call a small effect, the same on both ways.
        /// </summary>
        private int _sum;

        public void Hear(Player.ChangedNameEvent heard) => _sum += heard.FirstNameIndex;
    }
}
