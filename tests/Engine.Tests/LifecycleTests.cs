/*
 * Checks when the hooks of components run, what happens to objects that are being destroyed, and
 * that an exception stays with the component that threw it. The nested components write each call
 * into the static list Calls, and Take returns what has gathered and empties the list, so each
 * assertion sees only the calls since the last one. Since the tests share the list, each clears it
 * first.
 */
namespace Bramblemane.Engine.Tests;

public class LifecycleTests
{
    private static readonly List<string> Calls = [];

    [Fact]
    public void Hooks_run_in_order_and_end_with_the_object()
    {
        Calls.Clear();
        using var run = GameRun.OfEmptyScene();
        var parent = SceneObject.Create("parent");
        var child = SceneObject.Create("child", parent.Transform);
        // Switched off before anything is added, so no component wakes until the whole tree is
        // ready.
        parent.ActiveSelf = false;
        child.Add<Recorder>();
        parent.Add<EarlyRecorder>();
        Assert.Empty(Calls);

        parent.ActiveSelf = true;
        // All components wake before the first is enabled. The early one comes first because of
        // its creation order, although it was added last.
        Assert.Equal(["early wake", "wake", "early enable", "enable"], Take());

        run.Step();
        Assert.Equal(["early start", "start", "fixed", "step", "late"], Take());

        Clock.Scale = 0;
        run.Step();
        // With time standing still the fixed step is left out, but the ordinary ones go on.
        Assert.Equal(["step", "late"], Take());

        parent.Destroy();
        // Destroy takes effect at the end of the next step, so the child lives on and gets one
        // more step before its hooks for the end run.
        Assert.True(child.IsAlive());
        run.Step();
        Assert.Equal(["step", "late", "early disable", "disable", "early destroy", "destroy"], Take());
        Assert.False(child.IsAlive());
        Assert.Null(child.OrNone());
    }

    [Fact]
    public void What_is_ending_cannot_be_switched_on_again()
    {
        Calls.Clear();
        using var run = GameRun.OfEmptyScene();
        var parent = SceneObject.Create("parent");
        var child = SceneObject.Create("child", parent.Transform);
        child.Add<Recorder>();
        child.ActiveSelf = false;
        // Added to an inactive object, this one never wakes and so must not hear of its end
        // either.
        child.Add<EarlyRecorder>();
        SceneObject.Create("stand-in", parent.Transform).Add(new Returner { Hidden = child });
        var livesOn = SceneObject.Create("lives on");
        var alone = livesOn.Add(new Returner { Hidden = livesOn });
        // Uses up the calls from setting up, so that Take below holds only what the destruction
        // causes.
        run.Step();
        Take();

        parent.Destroy();
        alone.Destroy();
        run.Step();
        // The recorder was already disabled, so only "destroy" is left. "enable" or "back" here
        // would mean that a Returner had revived something that is ending.
        Assert.Equal(["destroy"], Take());

        // A routine begun during the end would write "went on" one step later, hence the extra
        // step. Only the component of livesOn was destroyed, so the object itself remains active.
        run.Step();
        Assert.Empty(Take());
        Assert.True(livesOn.IsActive);
    }

    [Fact]
    public void An_exception_ends_its_own_call_alone()
    {
        Calls.Clear();
        // Three errors: one from OnStep in each of two steps, and one from the routine.
        using var run = GameRun.OfEmptyScene().ExpectErrors(3);
        var broken = SceneObject.Create("broken").Add<Thrower>();
        SceneObject.Create("sound").Add<Recorder>();
        broken.StartRoutine(FailLater());

        run.Step(2);

        Assert.Equal(2, Calls.Count(call => call == "step"));
        Assert.All(run.Errors, error => Assert.Same(broken, error.Context));
    }

    private static IEnumerator<Wait?> FailLater()
    {
        // Waits once, so that the exception comes when the run resumes the routine and not inside
        // StartRoutine.
        yield return null;
        throw new InvalidOperationException("in a routine");
    }

    private static List<string> Take()
    {
        // Copied before clearing, as the caller would otherwise be left with the emptied list.
        var taken = Calls.ToList();
        Calls.Clear();
        return taken;
    }

    private class Recorder : Component
    {
        protected virtual string Prefix => "";

        protected override void OnWake() => Calls.Add(Prefix + "wake");

        protected override void OnEnable() => Calls.Add(Prefix + "enable");

        protected override void OnStart() => Calls.Add(Prefix + "start");

        protected override void OnStep() => Calls.Add("step");

        protected override void OnLateStep() => Calls.Add("late");

        protected override void OnFixedStep() => Calls.Add("fixed");

        protected override void OnDisable() => Calls.Add(Prefix + "disable");

        protected override void OnDestroy() => Calls.Add(Prefix + "destroy");
    }

    [CreationOrder(-10)]
    private sealed class EarlyRecorder : Component
    {
        protected override void OnWake() => Calls.Add("early wake");

        protected override void OnEnable() => Calls.Add("early enable");

        protected override void OnStart() => Calls.Add("early start");

        protected override void OnDisable() => Calls.Add("early disable");

        protected override void OnDestroy() => Calls.Add("early destroy");
    }

    private sealed class Returner : Component
    {
        public required SceneObject Hidden { get; init; }

        protected override void OnEnable() => Calls.Add("back");

        protected override void OnDisable()
        {
            // Off and then on, so that switching on is a real change even if the object was still
            // active.
            Hidden.ActiveSelf = false;
            Hidden.ActiveSelf = true;
            Hidden.Components[0].StartRoutine(GoOn());
        }

        private static IEnumerator<Wait?> GoOn()
        {
            yield return null;
            Calls.Add("went on");
        }
    }

    private sealed class Thrower : Component
    {
        protected override void OnStep() => throw new InvalidOperationException("in a step");
    }
}
