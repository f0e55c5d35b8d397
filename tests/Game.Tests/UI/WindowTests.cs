/*
 * Plays short scripts against a UIManager and checks which windows and HUDs are left in view.
 * Start loads the handles in Windows, adds a Level that registers the managers and opens the world
 * HUD, so its runs begin with that HUD showing. Open asks the manager for windows and titles them,
 * and All walks the active scene, hidden objects included, to compare what is there with what is
 * expected. TestWindow adds back-button rules chosen by title, a refusal to close and work that
 * ends after closing.
 */
namespace Bramblemane.Game.Tests;

/// <summary>What is in view while windows, HUDs, maps and cut-scenes cover each other.</summary>
public sealed class WindowTests
{
    /// <summary>
    /// The window handles differ only in what they leave uncovered: plain hides windows and HUDs
    /// beneath it, bare spares the windows, layer spares both. The map HUD hides the world HUD,
    /// while extra lets it stay. The tags are what the HUD assertions read.
    /// </summary>
    private const string Windows = """
        TestWindow: {is: Template, Canvas: {}, TestWindow: {}}
        plain: {is: WindowHandle, template: TestWindow}
        layer: {is: WindowHandle, template: TestWindow, keepWindowsVisible: yes, keepHUDSVisible: yes}
        bare: {is: WindowHandle, template: TestWindow, keepWindowsVisible: yes}
        TestHud: {is: Template, tag: world, Canvas: {}, LevelMapHUD: {}}
        world: {is: HUDHandle, template: TestHud}
        MapHud: {extends: TestHud, tag: map}
        ExtraHud: {extends: TestHud, tag: extra}
        map: {is: HUDHandle, template: MapHud}
        extra: {is: HUDHandle, template: ExtraHud, keepHUDSVisible: yes}
        """;

    /// <summary>
    /// The YAML names component types, and TestWindow lives in the test assembly, so both
    /// assemblies must be registered before the first parse.
    /// </summary>
    static WindowTests()
    {
        ContentTypes.AddFrom(typeof(Window).Assembly);
        ContentTypes.AddFrom(typeof(WindowTests).Assembly);
    }

    /// <summary>
    /// Looked up on each use, since a run brings its own manager and a cached one would outlive it.
    /// </summary>
    private static UIManager Manager => Core.Get<UIManager>()!;

    /// <summary>
    /// Each row is a script of steps, then the titles and tags expected in view. In "plain plain
    /// layer" the second plain hides the first; layer hides nothing, but plain still covers the
    /// HUD. In "plain scene map unscene" the cut-scene ends while the map still covers, so plain
    /// stays hidden until unmap.
    /// </summary>
    [Theory]
    [InlineData("plain", "plain", "")]
    [InlineData("layer", "layer", "world")]
    [InlineData("plain plain layer", "plain layer", "")]
    [InlineData("plain layer bare", "plain layer bare", "")]
    [InlineData("plain plain close:1", "plain", "")]
    [InlineData("plain plain close:0 close:0", "", "world")]
    [InlineData("plain layer close:0", "layer", "world")]
    [InlineData("layer plain layer close:1", "layer layer", "world")]
    [InlineData("bare layer close:1 close:0", "", "world")]
    [InlineData("hud:extra plain close:0", "", "world extra")]
    [InlineData("hud:world", "", "world")]
    [InlineData("hud:extra unhud:extra", "", "world")]
    [InlineData("hud:map", "", "map")]
    [InlineData("hud:map unhud:map", "", "world")]
    [InlineData("hud:map plain unhud:map", "plain", "")]
    [InlineData("scene plain", "plain", "")]
    [InlineData("scene plain unscene", "plain", "")]
    [InlineData("scene plain unscene close:0", "", "world")]
    [InlineData("plain scene unscene close:0", "", "world")]
    [InlineData("plain scene map unscene", "", "")]
    [InlineData("plain scene map unscene unmap", "plain", "")]
    [InlineData("back", "", "world")]
    [InlineData("layer back", "layer", "world")]
    [InlineData("closable back", "", "world")]
    [InlineData("closable layer back", "closable layer", "")]
    [InlineData("scene closable unscene back", "", "world")]
    [InlineData("closable scene back unscene", "closable", "")]
    [InlineData("closable locked back", "closable", "")]
    [InlineData("acting back back", "acting acted", "")]
    public void What_covers_is_counted(string steps, string windowsInView, string hudsInView)
    {
        using var run = Start();
        var windows = new List<Window>();
        foreach (var step in steps.Split(' '))
        {
            // Without a colon IndexOf gives -1, so the slice starts at 0 and name is the whole
            // step; "close:1" splits into "close" and "1".
            var colon = step.IndexOf(':', StringComparison.Ordinal);
            var name = step[(colon + 1)..];
            switch (colon < 0 ? step : step[..colon])
            {
                case "close":
                    var closed = windows[int.Parse(name, System.Globalization.CultureInfo.InvariantCulture)];
                    // Removal shifts later indices down, which is why "plain plain close:0
                    // close:0" closes both. A window closed by back keeps its place in the list.
                    windows.Remove(closed);
                    closed.Close();
                    break;
                case "hud":
                    Manager.OpenHUD(Assets.Get<HUDHandle>(name), HUD.State.Main);
                    break;
                case "unhud":
                    Manager.CloseHUD(Assets.Get<HUDHandle>(name));
                    break;
                case "scene":
                    Core.Get<CutsceneManager>()!.EnterCutscene();
                    break;
                case "unscene":
                    Core.Get<CutsceneManager>()!.LeaveCutscene();
                    break;
                case "map" or "unmap":
                    EventManager<Scenes.OverworldMapChangedEvent>.Invoke(new(Opened: step == "map"));
                    break;
                case "back":
                    run.Press(Key.Escape);
                    break;
                case "locked":
                    Core.Get<InputManager>()!.DisableInputModule();
                    break;
                default:
                    // Any other word becomes a window's title, so closable and acting are windows,
                    // not commands.
                    windows.Add(Open(step)!);
                    break;
            }
        }

        run.Step();
        Assert.Equal(windowsInView, string.Join(' ', All<TestWindow>().Where(window => window.SceneObject.IsActive).Select(window => window.Title)));
        Assert.Equal(hudsInView, string.Join(' ', All<HUD>().Where(hud => hud.IsVisible).Select(hud => hud.SceneObject.Tag)));
        // Sorting orders must run without gaps from 2 in scene order, hidden windows included:
        // three open windows give 2, 3, 4.
        Assert.Equal(Enumerable.Range(2, Manager.NumWindowsOpen), All<Window>().Select(window => window.Get<Canvas>()!.SortingOrder));
        Assert.Equal(hudsInView.Length > 0, Manager.IsAnyHudShowing());
    }

    [Fact]
    public void A_window_closes_once_however_often_it_is_asked_to()
    {
        using var run = GameRun.OfGame();
        var heard = new List<string>();
        var window = SceneObject.Create("window").Add<TestWindow>();
        window.OnWindowClosed += closed =>
        {
            heard.Add("closed");
            // Closing again from inside the handler must not raise the event twice, and a handler
            // added this late must not be called, or "too late" would turn up in heard.
            closed.Close();
            closed.OnWindowClosed += _ => heard.Add("too late");
        };
        window.OnWindowDestroyed += () => heard.Add("destroyed");
        window.Close();
        window.Close();
        Assert.Equal(["closed", "destroyed"], heard);
        // OnClose waits before it counts, so both events are out while the work is still to come.
        Assert.Equal(0, window.WorkDone);

        run.Step(4);
        Assert.True(window.IsDestroyed);
        Assert.Equal(1, window.WorkDone);
    }

    [Fact]
    public void A_window_that_refuses_to_close_stays_until_the_area_is_left()
    {
        using var run = Start();
        var refusing = (TestWindow)Open("plain")!;
        refusing.Refuses = true;
        Open("plain");
        refusing.Close();
        Assert.Equal(2, Manager.NumWindowsOpen);

        // Leaving the area takes down even the window whose Close does nothing, and the HUDs with
        // it.
        EventManager<Scenes.ChangedEvent>.Invoke(new(Scenes.ChangedEvent.EventType.WillChange, null, null));
        run.Step();
        Assert.Equal(0, Manager.NumWindowsOpen);
        Assert.Empty(All<Window>());
        Assert.Empty(All<HUD>());
        Assert.Equal("", Manager.DebugVisibleWindows);
    }

    /// <summary>
    /// Three windows open and close in a chain, yet only two false/true pairs are expected: a
    /// successor opened during a closing can keep the screen taken without a word in between.
    /// </summary>
    [Fact]
    public void One_window_may_lead_to_the_next_while_the_screen_is_told_to_be_free_only_when_it_is()
    {
        using var run = Start();
        var screen = new List<bool>();
        // Kept in a local because Unsubscribe needs the same delegate; a second identical lambda
        // would not match.
        Action<UI.ScreenFreeEvent> listener = change => screen.Add(change.IsFree);
        EventManager<UI.ScreenFreeEvent>.Subscribe(listener);

        // Before the manager hears of the closing, and after it.
        var first = Manager.OpenWindow(Assets.Get<WindowHandle>("plain"), window => window.OnWindowClosed += _ => Open("layer"))!;
        first.Close();
        Assert.Equal("layer,", Manager.DebugVisibleWindows);
        Manager.GetWindow(Assets.Get<WindowHandle>("layer"))!.OnWindowClosed += _ => Open("plain");
        Manager.GetWindow(Assets.Get<WindowHandle>("layer"))!.Close();
        Assert.Equal("plain,", Manager.DebugVisibleWindows);
        // Last picks the newest window, as closed ones may still wait in the scene for OnClose.
        // Its order is 2 again because nothing else is open.
        Assert.Equal(2, All<Window>().Last().Get<Canvas>()!.SortingOrder);
        All<Window>().Last().Close();
        run.Step();
        EventManager<UI.ScreenFreeEvent>.Unsubscribe(listener);
        Assert.Equal([false, true, false, true], screen);
        Assert.True(Manager.IsAnyHudShowing());
    }

    [Fact]
    public void A_window_that_closes_while_it_is_set_up_leaves_nothing_covered()
    {
        using var run = Start().ExpectErrors(1);
        // The setup callback closes the window before the routine below waits on it; the wait must
        // still end.
        var waiting = Manager.OpenWindowAsync<TestWindow>(Assets.Get<WindowHandle>("plain"), window => window!.Close());
        var routine = Manager.StartRoutine(new List<Wait?> { waiting }.GetEnumerator());
        // The throwing setup accounts for the one expected error. OpenWindow must still return the
        // window, which then closes like any other.
        Manager.OpenWindow(Assets.Get<WindowHandle>("plain"), _ => throw new InvalidOperationException("Nothing to show."))!.Close();
        run.Step();
        Assert.Equal(0, Manager.NumWindowsOpen);
        Assert.True(Manager.IsAnyHudShowing());
        Assert.True(waiting.Window!.IsDestroyed);
        Assert.True(routine.HasEnded);
    }

    [Fact]
    public void A_tap_beside_a_window_closes_it_but_one_on_it_does_not()
    {
        using var run = Start("""
            tappable: {is: WindowHandle, template: Tappable}
            Tappable:
              is: Template
              Canvas:
              Image:
              DefaultWindow:
              CloseOnTap: {overlay: Tappable}
              children: {panel: {size: [200, 200], Image: {}}}
            """);
        var events = SceneObject.Create("events");
        events.Add<EventSystem>();
        events.Add<ZBStandaloneInputModule>();
        Open("tappable");
        // The middle of the screen lies on the panel, so this tap leaves the window open; the one
        // at 30, 30 falls beside it and closes the window.
        run.Step(2).Tap(new Vector2(Display.Width, Display.Height) / 2);
        Assert.Equal(1, Manager.NumWindowsOpen);
        run.Tap(new Vector2(30, 30));
        Assert.Equal(0, Manager.NumWindowsOpen);
    }

    /// <summary>
    /// The order matters: handles must be loaded before the HUD is fetched, and the Level must wake
    /// before Manager can find a UIManager. The caller disposes the run.
    /// </summary>
    private static GameRun Start(string more = "")
    {
        var run = GameRun.OfEmptyScene();
        Assets.Use(AssetIndex.Parse(("windows.yaml", Windows + "\n" + more)));
        SceneObject.Create("level").Add<Level>();
        Manager.OpenHUD(Assets.Get<HUDHandle>("world"), HUD.State.Main);
        return run;
    }

    /// <summary>
    /// A name without a handle falls back to plain but still becomes the title. The callback must
    /// run before Initialize reads the title, which "closable back" depends on. The cast leaves
    /// windows of another class untitled.
    /// </summary>
    private static Window? Open(string name)
    {
        var handle = Assets.Find<WindowHandle>(name) ?? Assets.Get<WindowHandle>("plain");
        return Manager.OpenWindow(handle, window => (window as TestWindow)?.Title = name);
    }

    /// <summary>
    /// Inactive objects are included so that covered windows can be told from closed ones. Scene
    /// order fixes the order of names in the expected strings.
    /// </summary>
    private static IEnumerable<T> All<T>()
        where T : class => SceneLoader.Active.Roots.SelectMany(root => root.GetAllInChildren<T>(inactiveToo: true));

    private sealed class Level : ComponentDependencyInstaller
    {
        protected override void OnWake()
        {
            Create();
            RegisterDependency(SceneObject.Add<InputManager>());
            RegisterDependency(SceneObject.Add<CutsceneManager>());
            RegisterDependency(SceneObject.Add<UIManager>());
            Build();
        }
    }

    private sealed class TestWindow : Window
    {
        public string Title { get; set; } = "";

        public bool Refuses { get; set; }

        public int WorkDone { get; private set; }

        /// <summary>
        /// Title chooses what back does: closable lets it close the window, acting makes it open a
        /// layer window titled acted, and other titles get neither. As acted has no action of its
        /// own, the second back in "acting back back" changes nothing.
        /// </summary>
        public override void Initialize()
        {
            CanCloseWithBackButton = Title == "closable";
            CanCloseWithBackButtonAction = Title == "acting" ? () => Manager.OpenWindow(Assets.Get<WindowHandle>("layer"), window =>
            {
                ((TestWindow)window).Title = "acted";
            }) : null;
        }

        /// <summary>
        /// A refusal holds back the base call, so the manager goes on counting the window.
        /// </summary>
        public override void Close()
        {
            if (!Refuses)
            {
                base.Close();
            }
        }

        /// <summary>
        /// The yield puts the count behind Close, which lets a test see that closing work is run to
        /// its end, and once.
        /// </summary>
        protected override IEnumerator<Wait?> OnClose()
        {
            yield return null;
            WorkDone++;
        }
    }
}
