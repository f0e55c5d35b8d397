/*
 * Checks when a routine goes on after each kind of wait, that its cleanup runs however it ends,
 * and that a shared lock counts its holders. The tests make an empty run, start iterators on a
 * Host component and move time with run.Step, sixty steps to the second. The iterators write to
 * _calls as they pass each yield, so the list shows which step woke them.
 */
namespace Bramblemane.Engine.Tests;

public class RoutineTests
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so this list starts empty without being
    /// cleared.
    /// </summary>
    private readonly List<string> _calls = [];

    [Fact]
    public void Waits_go_on_in_the_step_they_name()
    {
        using var run = GameRun.OfEmptyScene();
        var host = SceneObject.Create("host").Add<Host>();
        var isOpen = false;
        // The routine runs up to its first yield inside this call, so "begin" is there before any
        // step.
        host.StartRoutine(CoLog(() => isOpen));

        Assert.Equal(["begin"], _calls);
        run.Step();
        Assert.Equal("next step", _calls[^1]);
        // The half-second wait starts in the step that logged "next step" and takes 30 more: 29
        // leave it waiting, the next one ends it.
        run.Step(29);
        Assert.Equal("next step", _calls[^1]);
        run.Step();
        Assert.Equal("half a second", _calls[^1]);

        isOpen = true;
        run.Step();
        Assert.Equal("open", _calls[^1]);
    }

    [Fact]
    public void What_begins_within_a_step_goes_on_in_the_next()
    {
        using var run = GameRun.OfEmptyScene();
        // Begins is set after Add and still takes effect, because OnStart runs later, within a
        // step.
        SceneObject.Create("host").Add<Host>().Begins = () => CoLogAfter(null, "next step");
        run.Step();
        Assert.Empty(_calls);
        run.Step();
        Assert.Equal(["next step"], _calls);
    }

    [Fact]
    public void Game_time_waits_stand_still_while_paused_and_real_ones_do_not()
    {
        using var run = GameRun.OfEmptyScene();
        var host = SceneObject.Create("host").Add<Host>();
        Clock.Scale = 0;
        host.StartRoutine(CoLogAfter(Wait.Seconds(0.1f), "game"));
        host.StartRoutine(CoLogAfter(Wait.RealSeconds(0.1f), "real"));
        run.Step(30);
        Assert.Equal(["real"], _calls);
    }

    [Theory]
    [InlineData("stopped")]
    [InlineData("object switched off")]
    [InlineData("object destroyed")]
    [InlineData("run ended")]
    public void Cleanup_runs_however_a_routine_ends(string end)
    {
        // A block, not a using declaration, so that the run is disposed before the last assertion;
        // for "run ended" that disposal is what ends the routine.
        using (var run = GameRun.OfEmptyScene())
        {
            var host = SceneObject.Create("host").Add<Host>();
            var routine = host.StartRoutine(CoWithCleanup());
            run.Step();
            switch (end)
            {
                case "stopped":
                    routine.Stop();
                    break;
                case "object switched off":
                    host.SceneObject.ActiveSelf = false;
                    break;
                case "object destroyed":
                    host.SceneObject.Destroy();
                    // Destroy is checked after a further step, while stopping and switching off
                    // must clean up at once.
                    run.Step();
                    break;
            }

            if (end != "run ended")
            {
                Assert.True(routine.HasEnded);
                Assert.Equal(["cleaned"], _calls);
            }
        }

        // For the first three cases this also shows that ending the run does not clean up a second
        // time.
        Assert.Equal(["cleaned"], _calls);
    }

    [Fact]
    public void A_lock_ends_with_the_last_of_its_holders()
    {
        using var run = GameRun.OfEmptyScene();
        var inputOff = new SharedLock();
        inputOff.Changed += isHeld => _calls.Add(isHeld ? "off" : "on");
        var window = SceneObject.Create("window");
        var hold = inputOff.Take(SceneObject.Create("cut-scene"));
        inputOff.Take(window);

        hold.Dispose();
        // A second Dispose must not count again, or it would release the window's hold too.
        hold.Dispose();
        Assert.Equal(["off"], _calls);

        window.Destroy();
        run.Step();
        Assert.Equal(["off", "on"], _calls);
    }

    private IEnumerator<Wait?> CoLog(Func<bool> isOpen)
    {
        _calls.Add("begin");
        yield return null;
        _calls.Add("next step");
        yield return Wait.Seconds(0.5f);
        _calls.Add("half a second");
        yield return Wait.Until(isOpen);
        _calls.Add("open");
    }

    private IEnumerator<Wait?> CoLogAfter(Wait? wait, string text)
    {
        yield return wait;
        _calls.Add(text);
    }

    private IEnumerator<Wait?> CoWithCleanup()
    {
        // The loop has no end of its own, so the finally block runs when the suspended iterator is
        // disposed.
        try
        {
            while (true)
            {
                yield return null;
            }
        }
        finally
        {
            _calls.Add("cleaned");
        }
    }

    private sealed class Host : Component
    {
        public Func<IEnumerator<Wait?>>? Begins { get; set; }

        protected override void OnStart()
        {
            if (Begins is not null)
            {
                StartRoutine(Begins());
            }
        }
    }
}
