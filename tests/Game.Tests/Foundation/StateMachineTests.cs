/*
 * Checks the order in which FSM calls its states and which of them it keeps enabled. Both states
 * write each call into the shared list _calls, so a single comparison covers who was called, in
 * what order and with what arguments.
 */
namespace Bramblemane.Game.Tests;

public class StateMachineTests
{
    private readonly List<string> _calls = [];

    private enum Mood
    {
        None,
        Calm,
        Alert,
        Gone,
    }

    [Fact]
    public void States_are_left_before_the_next_is_entered_and_only_one_is_enabled()
    {
        using var run = GameRun.OfEmptyScene().ExpectErrors(1);
        var machine = new FSM<Mood>();
        var (calm, alert) = (new State("calm", _calls), new State("alert", _calls));
        machine.Register(Mood.Calm, calm);
        machine.Register(Mood.Alert, alert);
        machine.Register(Mood.Gone, null);
        // A state begins enabled, and registering it switches it off until it is entered.
        Assert.False(calm.Enabled);

        machine.SetState(Mood.Calm);
        machine.SetState(Mood.Alert, "a noise");
        // Setting the current state again is not ignored: it is left and entered once more, which
        // is why PreviousState is Alert too.
        machine.SetState(Mood.Alert);
        Assert.Equal(
            ["calm enters from None", "calm leaves for Alert", "alert enters from Calm a noise", "alert leaves for Alert", "alert enters from Alert"],
            _calls);
        Assert.Equal((false, true, Mood.Alert, Mood.Alert), (calm.Enabled, alert.Enabled, machine.CurrentState, machine.PreviousState));

        _calls.Clear();
        machine.Notify("whistle");
        // Gone is registered without a state. Alert is still told that it leaves for Gone, but the
        // machine then reports None, and later notifications reach both states as inactive.
        machine.SetState(Mood.Gone);
        machine.Notify("whistle");
        Assert.Equal(
            ["calm hears whistle False", "alert hears whistle True", "alert leaves for Gone", "calm hears whistle False", "alert hears whistle False"],
            _calls);
        Assert.Equal((false, Mood.None, Mood.Alert), (alert.Enabled, machine.CurrentState, machine.PreviousState));
    }

    private sealed class State(string name, List<string> calls) : IFSM<Mood>, IEnableableComponent
    {
        public bool Enabled { get; set; } = true;

        /// <summary>
        /// A null extra prints as nothing, and TrimEnd removes the space left before it.
        /// </summary>
        public void OnEnterState(Mood fromState, object? extra) => calls.Add($"{name} enters from {fromState} {extra}".TrimEnd());

        public void OnExitState(Mood toState) => calls.Add($"{name} leaves for {toState}");

        public void OnNotifyState(bool isActive, string id, object? extra) => calls.Add($"{name} hears {id} {isActive}");
    }
}
