/*
 * Checks timelines played by a TimelineDirector: moving and switching bound objects, running code,
 * reporting the stop, changing timelines, and the chain of intro, loop and outro. Begin loads the
 * YAML and puts a director with the "arrive" timeline on a stage object; tests create objects
 * under the names its tracks target and then play. Sixty steps are one second, so the state after
 * a number of steps can be read off the YAML.
 */
namespace Bramblemane.Engine.Tests;

public class TimelineTests
{
    /// <summary>
    /// The open clip raises its target evenly from 0 to 10 in one second, so its height shows the
    /// time played. The bell is due at 0 and 0.9.
    /// </summary>
    private const string Scene = """
        arrive:
          is: Timeline
          length: 1
          tracks:
            Gate: {is: AnimationTrack, target: gate, clips: {0: open}}
            Lamp: {is: ActivationTrack, target: lamp, active: {0.5: true, 0.75: false}}
            View: {is: CameraTrack, shots: {0: near, 0.4: far}}
            Bell: {is: CodeTrack, clips: {0: {is: RingBell}, 0.9: {is: RingBell}}}
        open: {is: PropertyClip, ease: Linear, tracks: {position: {0: [0, 0, 0], 1: [0, 10, 0]}}}
        leave: {is: Timeline, tracks: {Gate: {is: AnimationTrack, target: back gate, clips: {0: open}}}}
        short: {is: Timeline, length: 0.1}
        """;

    /// <summary>
    /// Static because the loader makes the RingBell objects, which know no test instance; Begin
    /// sets it back to zero.
    /// </summary>
    private static int _rings;

    [Fact]
    public void A_play_moves_bound_things_and_says_once_that_it_stopped()
    {
        using var run = Begin(out var director);
        var (gate, lamp) = (SceneObject.Create("gate").Transform, SceneObject.Create("lamp"));
        var (near, far) = (SceneObject.Create("near"), SceneObject.Create("far"));
        var calls = new List<string>();
        director.Stopped += First;
        director.Stopped += _ => calls.Add("second");

        // Stopping a director that is not playing must raise no event.
        director.Stop();
        Assert.Empty(calls);

        director.Play();
        // Half a second in: the gate is at 5, the lamp has just come on, the view changed to far
        // at 0.4, and the bell rang at 0.
        run.Step(30);
        Assert.Equal(5, gate.LocalPosition.Y, 0.001f);
        Assert.Equal((false, true, 1), (!lamp.ActiveSelf, director.IsPlaying, _rings));
        Assert.Equal(["Gate", "Lamp", "View", "Bell"], director.Tracks);
        Assert.Equal((false, true), (near.ActiveSelf, far.ActiveSelf));
        var other = SceneObject.Create("other gate").Transform;
        // Binding during play hands the track to the other object at once: the first gate stays
        // near 5 and the other one goes on to 10. A track name the timeline lacks answers false.
        Assert.True(director.Bind("Gate", other.SceneObject));
        Assert.False(director.Bind("Moat", other.SceneObject));
        run.Step(20);
        Assert.False(lamp.ActiveSelf);
        // Step 61 is past the end. First removes itself while the event is being raised, and
        // "second" must still be called.
        run.Step(11);
        Assert.Equal((5, 10), (MathF.Round(gate.LocalPosition.Y), other.LocalPosition.Y));
        Assert.Equal(["first", "second"], calls);
        Assert.False(far.ActiveSelf);

        director.Play();
        run.Step(5);
        // Switching the object off stops the play and raises the event within this assignment;
        // First is no longer subscribed.
        director.SceneObject.ActiveSelf = false;
        Assert.Equal(["first", "second", "second"], calls);

        void First(TimelineDirector stopped)
        {
            calls.Add("first");
            stopped.Stopped -= First;
        }
    }

    [Fact]
    public void Jumping_to_the_end_leaves_out_no_code_and_pauses_do_not_hold_unscaled_plays()
    {
        using var run = Begin(out var director);
        Clock.Scale = 0;
        director.Play();
        run.Step(10);
        // Time stands still at 0, yet the code due at 0 has run, and once rather than in each of
        // the ten steps.
        Assert.Equal((0, 1), (director.Time, _rings));
        director.IsUnscaled = true;
        run.Step(10);
        Assert.Equal(10 / 60f, director.Time, 0.001f);
        // Jumps over the bell at 0.9, which must still ring before the play ends, making two.
        director.Time = director.Duration;
        run.Step();
        Assert.Equal((false, 2), (director.IsPlaying, _rings));
    }

    [Fact]
    public void Another_timeline_finds_its_own_things_and_shows_its_first_frame_before_it_plays()
    {
        using var run = Begin(out var director);
        var (gate, backGate) = (SceneObject.Create("gate").Transform, SceneObject.Create("back gate").Transform);
        director.Play();
        run.StepUntil(() => !director.IsPlaying);
        // Moved away from the origin, so that a return to zero shows that Evaluate did it.
        backGate.Position = Vector3.One;

        director.Timeline = Assets.Get<Timeline>("leave");
        director.Time = 0;
        // Applies the first frame without play or step. The track has the same name as before but
        // targets the back gate, so the first gate must keep its 10.
        director.Evaluate();

        Assert.Equal((10, Vector3.Zero), (gate.Position.Y, backGate.Position));
    }

    [Fact]
    public void A_loop_follows_the_intro_until_the_outro()
    {
        using var run = Begin(out var intro);
        intro.Timeline = Assets.Get<Timeline>("short");
        // Three directors on one object share a timeline of 0.1 seconds, which is six steps; just
        // the second repeats it.
        var directors = new[] { intro, intro.SceneObject.Add<TimelineDirector>(), intro.SceneObject.Add<TimelineDirector>() };
        Array.ForEach(directors, director => director.Timeline = intro.Timeline);
        directors[1].Loops = true;
        var box = intro.SceneObject.Add<TimelineInLoopOut>();
        (box.InTimelineDirector, box.LoopTimelineDirector, box.OutTimelineDirector) = (directors[0], directors[1], directors[2]);

        box.PlayIntro();
        run.Step(4);
        Assert.Equal([true, false, false], directors.Select(director => director.IsPlaying));
        // Sixty steps are many rounds of the loop, which must not move on to the outro by itself.
        run.Step(60);
        Assert.Equal([false, true, false], directors.Select(director => director.IsPlaying));
        box.PlayIntro();
        // Called with no step after PlayIntro, the outro must replace the intro at once, leaving
        // one director playing.
        box.PlayOutro();
        Assert.Equal([false, false, true], directors.Select(director => director.IsPlaying));
        run.Step(10);
        Assert.DoesNotContain(directors, director => director.IsPlaying);
    }

    private static GameRun Begin(out TimelineDirector director)
    {
        _rings = 0;
        var run = GameRun.OfEmptyScene();
        // RingBell must be registered before the YAML that names it is used.
        ContentTypes.AddFrom(typeof(TimelineTests).Assembly);
        Assets.Use(AssetIndex.Parse(("scene.yaml", Scene)));
        director = SceneObject.Create("stage").Add<TimelineDirector>();
        director.Timeline = Assets.Get<Timeline>("arrive");
        return run;
    }

    public sealed class RingBell : TimelineCode
    {
        protected override void Run(TimelineDirector director) => _rings++;
    }
}
