/*
 * Tests how an Animator plays an AnimatorGraph: states, actions, events, bones and properties.
 * Begin builds a horse whose clips hold the Root bone at a fixed height, so that HeightOf tells
 * which clip shows. Ear and NotingBehaviour write what the engine calls into the shared list
 * Calls, which Take reads and empties. Time passes through run.Step, and the expected values rest
 * on 60 steps a second: a short clip lasts 30 steps, a loop 60.
 */
namespace Bramblemane.Engine.Tests;

public class AnimatorTests
{
    /// <summary>Each clip of the test model holds its bone at a height of its own, and walking lifts it with every step.</summary>
    private const string Horse = """
        horse:
          is: AnimatorGraph
          parameters:
            Forward: float
            Mounted: bool
            Rear: trigger
            OneShotActionIndex: int
            LoopingActionIndex: int
            IsInLoopingState: bool
            IsResting: bool
          layers:
            body:
              states:
                Move:
                  gaits: {by: Forward, smooth: 0, steps: {0: idle, 1: {clip: walk, pace: 2}}}
                  go: {Rest: Mounted, Rearing: Rear}
                Rest:
                  states:
                    Down: {clip: down, go: {Asleep: end}}
                    Asleep: {clip: asleep}
                  behaviours: [{is: NotingBehaviour, name: rest}]
                  go: {Move: not Mounted}
                Rearing: {clip: rear, over: 0, calls: {0.1: Neigh 3}, behaviours: [{is: NotingBehaviour, name: rearing}], go: {Move: end}}
            loops:
              choose: LoopingActionIndex
              holds: IsInLoopingState
              states: {1: asleep}
            once:
              choose: OneShotActionIndex
              once: true
              states: {2: rear, 5: a clip this model lacks}

        rider:
          is: AnimatorGraph
          parameters: {Forward: float}
          layers: {body: {states: {Ride: {gaits: {by: Forward, isCarried: true, steps: {0: idle, 1: {clip: walk, pace: 2}}}}}}}
        """;

    /// <summary>
    /// Static, so that components and behaviours created by the engine can reach it. xUnit runs the
    /// tests of one class one after the other, so they can share it.
    /// </summary>
    private static readonly List<string> Calls = [];

    [Fact]
    public void Actions_end_by_themselves_and_unknown_ones_at_once()
    {
        using var run = Begin(out var animator, out var pose);
        run.Step();
        Assert.Equal(0, HeightOf(pose));

        // 1 belongs to the loops, 5 names a missing clip and 77 stands nowhere; the parameter must
        // be back at 0 within one step.
        foreach (var unknown in new[] { 1, 5, 77 })
        {
            animator.SetInt("OneShotActionIndex", unknown);
            run.Step();
            Assert.Equal(0, animator.GetInt("OneShotActionIndex"));
        }

        animator.SetInt("LoopingActionIndex", 1);
        run.Step(60);
        Assert.True(animator.GetBool("IsInLoopingState"));
        Assert.Equal(20, HeightOf(pose), 0.01f);

        // The rear clip lasts 30 steps: after 29 the action still runs and covers the loop's
        // height of 20 with its 30, after 32 it has reset its own parameter.
        animator.SetInt("OneShotActionIndex", 2);
        run.Step(29);
        Assert.Equal((2, 30), (animator.GetInt("OneShotActionIndex"), MathF.Round(HeightOf(pose))));
        run.Step(3);
        Assert.Equal(0, animator.GetInt("OneShotActionIndex"));

        animator.SetInt("LoopingActionIndex", 0);
        run.Step(30);
        Assert.False(animator.GetBool("IsInLoopingState"));
        Assert.Equal(0, HeightOf(pose), 0.01f);
    }

    [Fact]
    public void States_and_machines_tell_when_they_are_entered_and_left()
    {
        using var run = Begin(out var animator, out _);
        animator.SetBool("Mounted", true);
        run.Step(5);
        Assert.True(animator.IsIn("Rest/Down"));
        run.Step(40);
        Assert.True(animator.IsIn("Rest/Asleep"));
        Assert.Equal(["rest machine in"], Take());

        // Rest has no way out for Rear, so the trigger stays set until Mounted falls. Then a
        // single step leads through Move, which notes nothing, into Rearing, and uses the trigger
        // up.
        animator.SetTrigger(Animator.Hash("Rear"));
        run.Step(5);
        Assert.True(animator.GetBool("Rear"));
        animator.SetBool("Mounted", false);
        run.Step();
        Assert.Equal(["rest machine out", "rearing in"], Take());
        Assert.False(animator.GetBool("Rear"));
        run.Step(40);
        Assert.Equal(["neigh 3", "rearing out"], Take());
        Assert.True(animator.IsIn("Move"));
    }

    [Fact]
    public void A_change_shows_without_time_and_a_disabled_animator_freezes()
    {
        using var run = Begin(out var animator, out var pose);
        run.Step();
        animator.SetTrigger("Rear");
        // Rearing has over: 0, so even an update without time must show its full height of 30.
        animator.Update(0);
        Assert.Equal(30, HeightOf(pose), 0.01f);

        animator.Enabled = false;
        run.Step(100);
        Assert.True(animator.IsIn("Rearing"));
        animator.Enabled = true;
        run.Step(40);
        Assert.True(animator.IsIn("Move"));

        animator.SetInt("LoopingActionIndex", 1);
        run.Step();
        // While the object is inactive a new action reads as 0, and after waking the loop set
        // before is gone too.
        animator.SceneObject.ActiveSelf = false;
        animator.SetInt("OneShotActionIndex", 2);
        Assert.Equal(0, animator.GetInt("OneShotActionIndex"));
        animator.SceneObject.ActiveSelf = true;
        Assert.Equal(0, animator.GetInt("LoopingActionIndex"));
    }

    [Fact]
    public void Unseen_bones_rest_while_the_states_go_on()
    {
        using var run = Begin(out var animator, out var pose);
        run.Step();
        animator.SkipsUnseen = true;
        animator.SetInt("OneShotActionIndex", 2);
        // 35 steps are enough to end the action, which proves that states advance; an unchanged
        // version proves that the pose was left alone.
        var version = pose.Version;
        run.Step(35);
        Assert.Equal((0, version), (animator.GetInt("OneShotActionIndex"), pose.Version));
    }

    [Fact]
    public void Feet_keep_up_with_the_ground()
    {
        using var run = Begin(out var animator, out _);
        animator.SetFloat("Forward", 1);

        // Whoever never went anywhere may be shown walking on the spot; all others stop with the ground.
        foreach (var (speed, steps) in new[] { (0f, 10), (2f, 10), (3f, 15), (0f, 0) })
        {
            run.Step(20);
            Take();
            for (var step = 0; step < 600; step++)
            {
                // The speed is given by movement alone. At pace 2 the walk takes a second and has
                // one hoofbeat, so ten seconds at speed 3 bring 10 * 3 / 2 = 15, give or take one
                // for a cycle cut off.
                animator.Transform.Position += new Vector3(0, 0, speed * Clock.StepSeconds);
                run.Step();
            }

            Assert.InRange(Take().Count(call => call == "hoof 1"), steps - 1, steps + 1);
        }
    }

    [Fact]
    public void Riders_keep_step_with_the_horse()
    {
        using var run = Begin(out var horse, out _);
        horse.SetFloat("Forward", 1);
        // The horse gets ahead by 17 steps, so a rider who began the walk from its start would be
        // out of step.
        run.Step(17);

        var rider = SceneObject.Create("rider", horse.Transform);
        rider.Add<SkeletonPose>().Model = "horse";
        var seat = rider.Add<Animator>();
        seat.Graph = Assets.Get<AnimatorGraph>("rider");
        rider.Add<Ear>();
        seat.SetFloat("Forward", 1);
        run.Step(2);
        Take();
        var callsAtOnce = new SortedSet<int>();
        for (var step = 0; step < 600; step++)
        {
            run.Step();
            callsAtOnce.Add(Take().Count);
        }

        // Both have an Ear and play the same clip. In step they are heard together, as 2 calls, or
        // not at all; a 1 would mean that they have drifted apart.
        Assert.Equal([0, 2], callsAtOnce);
    }

    [Fact]
    public void Things_hang_on_bones()
    {
        using var run = Begin(out var animator, out var pose);
        var hat = SceneObject.Create("hat", pose.PointOf("Head"));
        animator.Transform.Position = new Vector3(5, 0, 0);
        animator.SetTrigger("Rear");
        run.Step(2);
        // 5 comes from the horse, 30 from Root in the rear clip and 1 from Head above Root.
        Assert.Equal(new Vector3(5, 31, 0), hat.Transform.Position);
        Assert.Equal(31, pose.Matrices[1].Translation.Y, 0.001f);
        Assert.Null(pose.PointOf("Wing"));
    }

    [Fact]
    public void Clips_move_properties_of_objects_too()
    {
        using var run = GameRun.OfEmptyScene();
        Assets.Use(AssetIndex.Parse(("ui.yaml", """
            pop: {is: PropertyClip, ease: Linear, tracks: {scale: {0: 0, 0.5: 1}, Icon/active: {0: false, 0.25: true}, Icon/Ear.volume: {0: 2, 0.5: 4}}}
            bubble: {is: AnimatorGraph, parameters: {Play: trigger}, layers: {all: {states: {Hidden: {go: {Shown: Play}}, Shown: {clip: pop}}}}}
            """)));
        var bubble = SceneObject.Create("bubble");
        var icon = SceneObject.Create("Icon", bubble.Transform);
        var ear = icon.Add<Ear>();
        var animator = bubble.Add<Animator>();
        animator.Graph = Assets.Get<AnimatorGraph>("bubble");
        run.Step(10);
        Assert.Equal(Vector3.One, bubble.Transform.LocalScale);

        animator.SetTrigger("Play");
        run.Step();
        Assert.Equal((Vector3.Zero, false), (bubble.Transform.LocalScale, icon.ActiveSelf));
        run.Step(18);
        // 18 steps are 0.3 of the 0.5 seconds: the scale is at 0.6, the volume at 2 + 2 * 0.6 =
        // 3.2, and the icon has been on since 0.25.
        Assert.Equal(0.6f, bubble.Transform.LocalScale.X, 0.001f);
        Assert.Equal((true, 3.2f), (icon.ActiveSelf, MathF.Round(ear.Volume, 2)));

        run.Step(20);
        // The clip is over after 30 steps and must no longer write, or it would put the scale back
        // to 1.
        bubble.Transform.LocalScale = new Vector3(7);
        run.Step(5);
        Assert.Equal(7, bubble.Transform.LocalScale.X);
    }

    [Fact]
    public void The_check_finds_wrong_names()
    {
        using var run = GameRun.OfEmptyScene();
        var index = AssetIndex.Parse(("wrong.yaml", """
            wrong: {is: AnimatorGraph, parameters: {A: int}, layers: {all: {speedBy: B, states: {One: {go: {Two: A > 1}}, Three: {go: {One: A ~ x and C}}}}}}
            """));
        // Each message is replaced by the first fragment it contains, so number and order are
        // compared but not the full wording. A message with none of them makes First throw.
        Assert.Equal(
            ["no parameter \"B\"", "no state \"Two\"", "\"~\"", "\"x\"", "no parameter \"C\""],
            index.CheckRules().Select(problem => new[] { "no parameter \"B\"", "no state \"Two\"", "\"~\"", "\"x\"", "no parameter \"C\"" }
                .First(problem.Message.Contains)));
    }

    /// <summary>
    /// The caller disposes the run. This assembly is registered before the graph is parsed, because
    /// the graph names NotingBehaviour, and the model is added before the pose asks for it.
    /// </summary>
    private static GameRun Begin(out Animator animator, out SkeletonPose pose)
    {
        Calls.Clear();
        var run = GameRun.OfEmptyScene();
        ContentTypes.AddFrom(typeof(AnimatorTests).Assembly);
        Assets.Use(AssetIndex.Parse(("horse.yaml", Horse)));
        Models.Add("horse", new ModelFile(
            [],
            new Skeleton(["Root", "Head"], [-1, 0], [BonePose.Identity, BonePose.Identity with { Position = Vector3.UnitY }]),
            [Clip("idle", true, 0), Clip("walk", true, 1, new ClipEvent(0.5f, "HoofDown", "1")), Clip("down", false, 10), Clip("asleep", true, 20), Clip("rear", false, 30)]));
        var horse = SceneObject.Create("horse");
        pose = horse.Add<SkeletonPose>();
        pose.Model = "horse";
        animator = horse.Add<Animator>();
        animator.Graph = Assets.Get<AnimatorGraph>("horse");
        horse.Add<Ear>();
        return run;
    }

    /// <summary>Half a second for the short ones, a second for loops.</summary>
    private static ClipData Clip(string name, bool isLoop, float height, params ClipEvent[] events)
    {
        // Both bones of a frame lie side by side. At 10 frames a second, 6 frames span five gaps,
        // half a second; a loop's 10 frames include the way back to the first.
        var frame = new[] { BonePose.Identity with { Position = new Vector3(0, height, 0) }, BonePose.Identity with { Position = Vector3.UnitY } };
        return new ClipData(name, 10, isLoop, new ClipFrames(2, [.. Enumerable.Repeat(frame, isLoop ? 10 : 6).SelectMany(bones => bones)]), events);
    }

    private static float HeightOf(SkeletonPose pose) => pose.Bones[0].Position.Y;

    private static List<string> Take()
    {
        var taken = Calls.ToList();
        Calls.Clear();
        return taken;
    }

    /// <summary>
    /// Its methods are called by name from the graph's calls and the clips' events, with the text
    /// after the name as a number; renaming one means changing those texts.
    /// </summary>
    public sealed class Ear : Component
    {
        public float Volume { get; set; }

        public void Neigh(int loudness) => Calls.Add($"neigh {loudness}");

        public void HoofDown(int hoof) => Calls.Add($"hoof {hoof}");
    }

    /// <summary>
    /// A state with states inside reports through the machine methods, a plain state through the
    /// others: thus "rest machine in" but "rearing in".
    /// </summary>
    public sealed class NotingBehaviour : StateBehaviour
    {
        public string Name = "";

        protected override void OnStateEnter(Animator animator) => Calls.Add($"{Name} in");

        protected override void OnStateExit(Animator animator) => Calls.Add($"{Name} out");

        protected override void OnMachineEnter(Animator animator) => Calls.Add($"{Name} machine in");

        protected override void OnMachineExit(Animator animator) => Calls.Add($"{Name} machine out");
    }
}
