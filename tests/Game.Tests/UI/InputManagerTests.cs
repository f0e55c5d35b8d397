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
        Manager.Register(second);
        run.Step(2);
        Release(run);
        Assert.Equal("down update up!", first.Take());
        Assert.Equal("down update up!", additive.Take());
        Assert.Equal("", second.Take());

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
        Assert.Equal([false, true, false], changes);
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

        public string Take()
        {
            var heard = string.Join(' ', _heard);
            _heard.Clear();
            return heard;
        }

        public void OnInputDown(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList) => _heard.Add("down");

        public void OnInputUpdate(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList)
        {
            if (_heard[^1] != "update")
            {
                _heard.Add("update");
            }
        }

        public void OnInputUp(InputManager.IInputData data, IReadOnlyList<InputManager.IInputData> dataList) => _heard.Add(data.Canceled ? "up!" : "up");
    }
}
