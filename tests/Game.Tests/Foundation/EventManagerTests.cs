/*
 * Pins the rules of EventManager for order, repeated subscription, changes during a raise and
 * exceptions. The handlers write their name and the event's number into one list, which thus shows
 * who was called and in what order. Subscriptions are static and outlive the test instance, so
 * each test takes its handlers off before its run ends, except the last, which leaves one on
 * purpose.
 */
namespace Bramblemane.Game.Tests;

public class EventManagerTests
{
    /// <summary>
    /// Starts empty in each test, because xUnit makes a new instance of the class for each.
    /// </summary>
    private readonly List<string> _calls = [];

    private record struct Rang(int Number);

    [Fact]
    public void Subscribing_again_moves_a_handler_to_the_end_and_never_doubles_it()
    {
        using var run = GameRun.OfEmptyScene();
        EventManager<Rang>.Subscribe(First);
        EventManager<Rang>.Subscribe(Second);
        EventManager<Rang>.Subscribe(First);

        EventManager<Rang>.Invoke(new Rang(1));
        Assert.Equal(["second 1", "first 1"], _calls);

        // A delegate includes its target, so First of another instance is a handler that was never
        // subscribed. Removing it, like removing First twice below, must pass without an
        // exception.
        EventManager<Rang>.Unsubscribe(new EventManagerTests().First);
        EventManager<Rang>.Unsubscribe(First);
        EventManager<Rang>.Unsubscribe(First);
        EventManager<Rang>.Invoke(new Rang(2));
        Assert.Equal(["second 1", "first 1", "second 2"], _calls);
        EventManager<Rang>.Unsubscribe(Second);
    }

    [Fact]
    public void Changes_during_a_raise_count_from_the_next_one_on()
    {
        using var run = GameRun.OfEmptyScene();
        EventManager<Rang>.Subscribe(SwapSecondForFirst);
        EventManager<Rang>.Subscribe(Second);

        EventManager<Rang>.Invoke(new Rang(1));
        // The handlers of a raise are fixed when it starts: Second still runs although it was just
        // removed, and First, just added, has to wait for the next raise.
        Assert.Equal(["second 1"], _calls);

        EventManager<Rang>.Invoke(new Rang(2));
        Assert.Equal(["second 1", "first 2"], _calls);
        EventManager<Rang>.Unsubscribe(SwapSecondForFirst);
        EventManager<Rang>.Unsubscribe(First);
    }

    [Fact]
    public void A_throwing_handler_ends_the_raise_and_reaches_the_raiser()
    {
        using var run = GameRun.OfEmptyScene();
        EventManager<Rang>.Subscribe(First);
        EventManager<Rang>.Subscribe(ThrowOnce);
        EventManager<Rang>.Subscribe(Second);

        Assert.Throws<InvalidOperationException>(() => EventManager<Rang>.Invoke(new Rang(1)));
        // Second stands behind the throwing handler and is not reached.
        Assert.Equal(["first 1"], _calls);

        // The exception costs no subscription: all three handlers are called again, and ThrowOnce
        // lets this number pass.
        EventManager<Rang>.Invoke(new Rang(2));
        Assert.Equal(["first 1", "first 2", "second 2"], _calls);
        EventManager<Rang>.Unsubscribe(First);
        EventManager<Rang>.Unsubscribe(ThrowOnce);
        EventManager<Rang>.Unsubscribe(Second);
    }

    [Fact]
    public void A_run_tells_which_handlers_it_left_behind()
    {
        // Has no "using", because disposal itself is expected to throw and is called inside the
        // assertion.
        var run = GameRun.OfEmptyScene();
        EventManager<Rang>.Subscribe(First);

        var complaint = Assert.Throws<InvalidOperationException>(run.Dispose);
        Assert.Contains($"{nameof(EventManagerTests)}.{nameof(First)}", complaint.Message, StringComparison.Ordinal);

        // The complaint also clears the handler away, so this raise reaches nobody and cannot
        // disturb a later test.
        EventManager<Rang>.Invoke(new Rang(1));
        Assert.Empty(_calls);
    }

    private void First(Rang rang) => _calls.Add($"first {rang.Number}");

    private void Second(Rang rang) => _calls.Add($"second {rang.Number}");

    /// <summary>
    /// Changes the subscriptions from inside a raise. It runs in the second raise too, where Second
    /// is already gone and First is only subscribed again.
    /// </summary>
    private void SwapSecondForFirst(Rang rang)
    {
        EventManager<Rang>.Unsubscribe(Second);
        EventManager<Rang>.Subscribe(First);
    }

    private void ThrowOnce(Rang rang)
    {
        if (rang.Number == 1)
        {
            throw new InvalidOperationException("once");
        }
    }
}
