/*
 * Posts mouse and key events to the engine and checks which receivers the input manager tells of
 * them. Start builds a level with just the manager and an event system, Press and Release make one
 * click in two halves, and each Listener writes down what it hears as words. Tests read those
 * words with Take, which also empties the list, so each check covers only what came since the last
 * one.
 */
namespace Bramblemane.Game.Tests;

/// <summary>Who hears what of the player's fingers.</summary>
public sealed class InputManagerTests
{
    private static InputManager Manager => Core.Get<InputManager>()!;

    [Fact]
    public void The_latest_receiver_is_in_charge_until_it_leaves_and_additive_ones_always_listen()
    {
        using var run = Start();
        var (first, second, additive) = (new Listener(), new Listener(), new Listener());
        Manager.Register(first);
        Manager.Register(additive, additiveReceiver: true);
        Press(run);
        // The finger is still down when charge passes on. The first receiver and the additive one
        // get a cancelled up, and the second hears nothing of a press that began before its time.
        Manager.Register(second);
        run.Step(2);
        Release(run);
        Assert.Equal("down update up!", first.Take());
        Assert.Equal("down update up!", additive.Take());
        Assert.Equal("", second.Take());

        // The first tap goes to the second receiver. Once that has left, the next tap goes to the
        // first again, while the additive one hears both.
        run.Tap(new Vector2(50, 50));
        Manager.Unregister(second);
        run.Tap(new Vector2(50, 50));
        Assert.Equal("down up", first.Take());
        Assert.Equal("down up", second.Take());
        Assert.Equal("down up down up", additive.Take());
        Assert.Equal(0, Manager.FingersDown);
    }

    [Fact]
    public void Nobody_hears_anything_while_input_is_off()
    {
        using var run = Start();
        var changes = new List<bool>();
        Action<Input.ChangedEvent> note = change => changes.Add(change.Enabled);
        EventManager<Input.ChangedEvent>.Subscribe(note);
        var listener = new Listener();
        Manager.Register(listener);
        Press(run);
        Manager.DisableInputModule();
        // Switching off is counted: after two calls, the single switching on below must leave the
        // input off.
        Manager.DisableInputModule();
        run.Step(2);
        Assert.Equal("down update up!", listener.Take());

        Manager.EnableInputModule();
        run.Step(2);
        Release(run);
        run.Tap(new Vector2(50, 50));
        Engine.Input.Post(new InputEvent.KeyChanged(Key.Escape, true));
        run.Step();
        Assert.False(Manager.IsAndroidBackButtonDown);
        Assert.Equal("", listener.Take());

        // One too many is no credit for the next one who switches it off.
        Manager.EnableInputModule();
        Manager.EnableInputModule();
        run.Step(2).Tap(new Vector2(50, 50));
        Assert.Equal("down up", listener.Take());
        Manager.DisableInputModule();
        run.Step(2).Tap(new Vector2(50, 50));
        Assert.Equal("", listener.Take());
        EventManager<Input.ChangedEvent>.Unsubscribe(note);
        // Only real changes are announced. The second switching off and the surplus switching on
        // leave no entry.
        Assert.Equal([false, true, false], changes);
    }

    /// <summary>
    /// Handing over on "down" cancels the press at once, so the additive receiver, whose turn comes
    /// later, hears only the cancelled up. Handing over on "up" finds the press already finished,
    /// and nothing is cancelled.
    /// </summary>
    [Theory]
    [InlineData("down", "down up!", "up!")]
    [InlineData("up", "down update up", "down update up")]
    public void A_receiver_may_hand_over_while_it_listens_and_no_finger_stays_down(string when, string heard, string heardBeside)
    {
        using var run = Start();
        var (first, next, additive) = (new Listener(), new Listener(), new Listener());
        first.Heard += what =>
        {
            if (what == when)
            {
                Manager.Register(next);
            }
        };
        Manager.Register(first);
        Manager.Register(additive, additiveReceiver: true);
        Press(run);
        Release(run);
        Assert.Equal((heard, heardBeside, ""), (first.Take(), additive.Take(), next.Take()));
    }

    [Fact]
    public void Each_press_is_measured_from_its_own_beginning()
    {
        using var run = Start();
        var listener = new Listener();
        Manager.Register(listener);
        // The way is 30 across and 40 up, so its length is 50.
        run.Drag(new Vector2(50, 50), new Vector2(80, 90), seconds: 1);
        Assert.Equal(50, listener.Lifted.Way, 0.01f);
        Assert.InRange(listener.Lifted.Seconds, 1, 1.1f);

        run.Tap(new Vector2(300, 300));
        // The second press starts at (300, 300) and must not count the distance from where the
        // drag ended.
        Assert.Equal(0, listener.Lifted.Way);
        Assert.InRange(listener.Lifted.Seconds, 0, Manager.StandardClickDuration);
    }

    private static GameRun Start()
    {
        var run = GameRun.OfEmptyScene();
        SceneObject.Create("level").Add<Level>();
        var events = SceneObject.Create("events");
        events.Add<EventSystem>();
        events.Add<ZBStandaloneInputModule>();
        return run.Step(2);
    }

    private static void Press(GameRun run)
    {
        // The pointer is moved first, so that the press lands at a known place. Two steps give one
        // "down" and then an "update".
        Engine.Input.Post(new InputEvent.MouseMoved(new Vector2(50, 50)));
        Engine.Input.Post(new InputEvent.MouseChanged(MouseButton.Left, true));
        run.Step(2);
    }

    private static void Release(GameRun run)
    {
        Engine.Input.Post(new InputEvent.MouseChanged(MouseButton.Left, false));
        run.Step(2);
    }

    private sealed class Level : ComponentDependencyInstaller
    {
        protected override void OnWake()
        {
            Create();
            RegisterDependency(SceneObject.Add<InputManager>());
            Build();
        }
    }

    /// <summary>Notes what it hears; "up!" is a pointer that was taken away.</summary>
    private sealed class Listener : IInputReceiver
    {
        private readonly List<string> _heard = [];

        public event Action<string>? Heard;

        public (float Seconds, float Way) Lifted { get; private set; }

        public string Take()
        {
            var heard = string.Join(' ', _heard);
            _heard.Clear();
            return heard;
        }

        public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList) => Note("down");

        /// <summary>
        /// Updates come with every step, so a run of them is noted as one word. The list must not
        /// be empty here: an update without a "down" before it throws and fails the test. Heard is
        /// not raised for updates.
        /// </summary>
        public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
        {
            if (_heard[^1] != "update")
            {
                _heard.Add("update");
            }
        }

        public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
        {
            // Set before Note, so whoever listens to Heard already finds the values of this press.
            Lifted = (data.TimeSinceDown, data.DeltaDistanceSinceDown);
            Note(data.Canceled ? "up!" : "up");
        }

        private void Note(string what)
        {
            // The word is written down before Heard is raised, because a handler may register
            // another receiver and so cause an "up!" within this very call. That keeps "down"
            // ahead of it.
            _heard.Add(what);
            Heard?.Invoke(what);
        }
    }
}
