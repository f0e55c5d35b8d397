/*
 * Drives the player by finger, mouse wheel and direct orders, and checks where the walk leads,
 * what is heard of it and when it ends. Input is given through the run (Hold, MoveTo, LetGo, Tap)
 * or posted to the engine, and takes effect as the run steps. Thumb is the screen place where
 * steering drags start, while OnScreen finds the screen place of something in the world. Other
 * movers, a small animal and a person on a spline, are tested by calling them straight.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class WalkTests
{
    private static Player Player => Rider;

    /// <summary>
    /// Looked up at each use, so it is still right after a test has replaced the player and the
    /// camera.
    /// </summary>
    private static Transform View => GameLevel.Instance!.SceneObject.Get<CameraManager>()!.RenderingCamera!.Transform;

    [Fact]
    public void The_pad_steers_by_the_view_which_turns_along_and_rests_with_the_player()
    {
        using var run = Begin();
        // Both are taken before the finger moves; later the view turns along and could no longer
        // tell what ahead meant at first.
        var (start, ahead) = (Player.Transform.Position, View.Forward.Flattened());
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).Step(60).Picture("pad-ahead");
        var way = (Player.Transform.Position - start).Flattened();
        Assert.InRange(way.Length(), 3, 6);
        Assert.InRange(Angle(way, ahead), -10, 10);

        // The drag now points about 69 degrees to the right of straight up (80 across, 30 up). The
        // player turns there within ten steps, and the view is given 50 more to come after.
        run.MoveTo(Thumb + new Vector2(80, 30)).Step(10).Picture("pad-aside");
        Assert.InRange(Angle(ahead, Player.Transform.Forward), 30, 120);
        run.Step(50);
        Assert.InRange(Angle(ahead, View.Forward), 20, 90);
        run.LetGo().Step(30).Picture("pad-released");
        Assert.True(Player.Controller.IsStandingStill);
        // Taken 30 steps after letting go. From here on the view may drift by no more than 2
        // degrees in 180 steps.
        var atRest = View.Forward;
        run.Step(180).Picture("pad-at-rest");
        Assert.InRange(Angle(atRest, View.Forward), -2, 2);
    }

    [Fact]
    public void However_fast_one_pulls_one_rides_and_a_wheel_that_opened_meanwhile_closes()
    {
        using var run = MountIfAllowed(Begin());
        Pull(run.Hold(Thumb));

        // A long hold on the horse opens the wheel. The finger stays down, so the next pull goes
        // on from this very hold and has to close the wheel again.
        run.Hold(OnScreen(OwnHorse.Transform.Position + Vector3.UnitY)).Step(40);
        Assert.NotNull(SceneLoader.FindAll<EmojiWindow>().SingleOrDefault());
        Pull(run);
        Assert.True(Screens.IsScreenFree);

        var befriending = GameLevel.Instance!.SceneObject.GetInChildren<BefriendingManager>()!;
        // While the horse is being befriended, the same long hold must not open a wheel.
        befriending.PlayerEnterBefriendingSphere(OwnHorse);
        befriending.StartBefriending();
        run.Step(60).Hold(OnScreen(OwnHorse.Transform.Position + Vector3.UnitY)).Step(40);
        Assert.True(Screens.IsScreenFree);
        run.LetGo();
        befriending.PlayerExitBefriendingSphere(OwnHorse);

        static void Pull(GameRun run)
        {
            var start = Player.Transform.Position;
            // With zero seconds the finger jumps to its goal at once, the fastest pull there can
            // be; the ride must still cover between 1 and 8 metres.
            run.MoveTo(Thumb + new Vector2(0, 80), seconds: 0).Step(60);
            Assert.InRange(Vector3.Distance(start, Player.Transform.Position), 1, 8);
            // Waits for a standstill, so that the next hold starts from rest.
            run.LetGo().StepUntil(() => Player.Controller.IsStandingStill);
        }
    }

    [Fact]
    public void A_tap_walks_to_the_place_and_nobody_gets_into_a_trunk()
    {
        using var run = Begin();
        var ahead = View.Forward.Flattened().NormalizedOrZero();
        var tapped = Player.Transform.Position + (ahead * 6);

        // The horse would be tapped instead: it stands between the camera and the place.
        OwnHorse.Mover.TeleportTo(Player.Transform.Position - (ahead * 14), out _);
        run.Tap(OnScreen(tapped)).Step(20).Picture("tap-under-way");
        Assert.False(Player.Controller.IsStandingStill);
        run.StepUntil(() => Player.Controller.IsStandingStill, mostSeconds: 4).Picture("tap-arrived");
        // Compared without height, since the tapped point was only moved level from the player's
        // position and need not lie on the ground.
        Assert.InRange(Vector3.Distance(tapped.Flattened(), Player.Transform.Position.Flattened()), 0, 0.5f);

        // Picks the obstacle whose foot is nearest to the player.
        var (foot, radius) = Terrain.Current!.Obstacles.MinBy(trunk => Vector3.Distance(trunk.Foot, Player.Transform.Position));
        for (var step = 0; step < 600; step++)
        {
            // Aims at the trunk anew in each step, so a player who slides along it is still
            // pressed against it for all 600 steps.
            Player.Controller.WalkDirection(VectorUtils.FlatDirection(Player.Transform.Position, foot));
            run.Step();
            Assert.True(Vector3.Distance(foot.Flattened(), Player.Transform.Position.Flattened()) > radius, "walked into the trunk");
        }

        run.Picture("trunk");
    }

    [Fact]
    public void Boots_are_heard_and_raise_dust_by_what_they_tread_on()
    {
        using var run = Begin();
        var (x, z) = (Player.Transform.Position.X, Player.Transform.Position.Z);
        // Makes sure of the soil first: if the start were no longer dirt, this would say so,
        // instead of a wait for dust that runs out.
        Assert.Equal((Soil.Dirt, Soil.Grass), (Terrain.Current!.SoilAt(x, z), Terrain.Current.SoilAt(x - 12, z)));
        Player.Controller.WalkToPosition(Player.Transform.Position + new Vector3(0, 0, 5));
        run.StepUntil(() => SceneLoader.FindAll<ParticleSystem>().Any(effect => effect.Effect!.Name == "StepDust" && effect.Count > 0), 2, "dust");
        Assert.True(Sounds.PlayingCount > 0);
    }

    [Fact]
    public void Near_a_shy_animal_only_whoever_makes_straight_off_may_run()
    {
        using var run = Begin();
        var animal = GameLevel.Instance!.ActiveHorse!;
        EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: true, animal));
        Assert.Equal(MoverSpeedType.Walking, Player.Controller.SpeedType);

        // Straight away from the animal, the direction that Walk would hand over as well; this
        // alone lifts the speed to running.
        Walk(_ => VectorUtils.FlatDirection(animal.Transform.Position, Player.Transform.Position), steps: 40);
        Assert.Equal(MoverSpeedType.Running, Player.Controller.SpeedType);
        // Turns the direction by a right angle: away along z, (0, 0, 1), becomes (1, 0, 0). That
        // leads around the animal and not off from it, so the speed falls back to walking.
        Walk(away => new Vector3(away.Z, 0, -away.X), steps: 20);
        Assert.Equal(MoverSpeedType.Walking, Player.Controller.SpeedType);

        // Some make off to their horse.
        Walk(away => away, steps: 40);
        // The befriending ends while the player sits on the horse. After getting off, the walking
        // pace must not be left over from it.
        Player.Horse.Mount(animal);
        EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: false, animal));
        Player.Horse.Dismount();
        Assert.Equal(MoverSpeedType.Running, Player.Controller.SpeedType);
        var isHeard = false;
        using var noise = new Listener<World.NoiseEvent>(step => isHeard |= step.Invoker == Player.SceneObject);
        Walk(away => away, steps: 40);
        // Whoever makes off from an animal is not heard, so a step that is heard shows that this
        // state has ended too.
        Assert.True(isHeard);

        void Walk(Func<Vector3, Vector3> way, int steps)
        {
            for (var step = 0; step < steps; step++)
            {
                // The direction is worked out from the current positions in each step, so it bends
                // along as the player moves around the animal.
                Player.Controller.WalkDirection(way(VectorUtils.FlatDirection(animal.Transform.Position, Player.Transform.Position)));
                run.Step();
            }
        }
    }

    [Fact]
    public void A_press_is_told_as_it_grows_and_whoever_uses_it_has_the_finger()
    {
        using var run = Begin();
        GameLevel.Instance!.ActiveHorse?.SceneObject.ActiveSelf = false;
        var (told, usesDrag) = (new List<string>(), false);
        using var down = new Listener<Player.FingerDownEvent>(_ => told.Add("down"));
        using var begun = new Listener<Player.BegunLongPressEvent>(_ => told.Add("begun"));
        using var held = new Listener<Player.LongPressEvent>(_ => told.Add("long"));
        using var up = new Listener<Player.FingerUpEvent>(_ => told.Add("up"));
        // Reads usesDrag whenever a drag is told, so the test can begin to claim the finger in the
        // middle of a drag.
        using var dragged = new Listener<Player.InputDragEvent>(drag => drag.Used = usesDrag);

        run.Hold(Thumb).Step(22);
        // After 22 steps the press has begun to count as long but is not yet complete; the 60
        // steps that follow complete it.
        Assert.Equal(["down", "begun"], told);
        run.Step(60).LetGo().Step(5);
        Assert.Equal(["down", "begun", "long", "up"], told);
        Assert.True(Player.Controller.IsStandingStill);

        told.Clear();
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).Step(30);
        Assert.False(Player.Controller.IsStandingStill);
        usesDrag = true;
        run.Step(40);
        // The finger is still pulled aside, but since a listener marks the drag as used, it no
        // longer steers the player.
        Assert.True(Player.Controller.IsStandingStill);
        run.LetGo();
        // A press that turns into a drag tells neither of a long press nor of the finger going up.
        Assert.Equal(["down"], told);
    }

    [Fact]
    public void Steps_are_heard_by_their_pace_but_not_from_whoever_makes_off()
    {
        using var run = Begin();
        var heard = new List<NoiseType>();
        // Adds the noise only if the player made it, so other noises in the area do not upset the
        // counts.
        using var noise = new Listener<World.NoiseEvent>(step => heard.AddRange(step.Invoker == Player.SceneObject ? [step.Type] : []));
        (MoverSpeedType Pace, bool RunsAway, NoiseType Noise, int Times)[] cases =
        [
            (MoverSpeedType.Walking, false, NoiseType.WalkStep, 2),
            (MoverSpeedType.Running, false, NoiseType.RunStep, 4),
            (MoverSpeedType.Running, true, NoiseType.RunStep, 0),
        ];
        foreach (var (pace, runsAway, type, times) in cases)
        {
            Player.Controller.SpeedType = pace;
            Player.Get<PlayerMover>()!.SetPlayerRunningAway(runsAway);
            // Cleared after the previous case has come to a stop, so that its last steps are not
            // counted here.
            heard.Clear();
            Player.Controller.WalkToPosition(Player.Transform.Position + new Vector3(-2, 0, 12));
            // The counts of 2 and 4 in the cases belong to just these 58 steps from a standstill;
            // change one and the other must follow.
            run.Step(58);
            Assert.Equal(Enumerable.Repeat(type, times), heard);
            Player.Controller.Stop();
            run.StepUntil(() => Player.Controller.IsStandingStill).Step();
        }
    }

    [Fact]
    public void The_wheel_zooms_within_limits()
    {
        using var run = Begin();
        // The zoom carries over from one pair to the next. Fifty notches from 44 stop at the lower
        // limit of 20 degrees, and fifty back stop at the upper one of 70.
        foreach (var (notches, degrees) in ((float, float)[])[(2, 44), (50, 20), (-50, 70)])
        {
            Engine.Input.Post(new InputEvent.MouseMoved(Thumb));
            Engine.Input.Post(new InputEvent.WheelTurned(notches));
            run.Step(2);
            Assert.Equal(degrees, Camera.Main!.FieldOfView, 0.01f);
        }
    }

    [Fact]
    public void Two_fingers_zoom_and_the_first_steers_on_when_the_second_is_lifted()
    {
        using var run = Begin();
        Touch(0, TouchPhase.Began, 0, 0);
        Touch(1, TouchPhase.Began, -100, 0);
        Touch(1, TouchPhase.Moved, -150, 0);
        // Spreading the fingers from 100 to 150 apart narrows the view to 40 degrees; at 700 it
        // stops at 20, the same limit as for the wheel.
        Assert.Equal(40, Camera.Main!.FieldOfView, 0.01f);
        Touch(1, TouchPhase.Moved, -700, 0);
        Assert.Equal(20, Camera.Main.FieldOfView, 0.01f);
        Assert.True(Player.Controller.IsStandingStill);

        Touch(1, TouchPhase.Ended, -700, 0);
        // The finger that stayed down takes up steering without being set down again.
        Touch(0, TouchPhase.Moved, 0, 20);
        Touch(0, TouchPhase.Moved, 0, 100);
        Assert.False(Player.Controller.IsStandingStill);

        void Touch(int finger, TouchPhase phase, float right, float up)
        {
            Engine.Input.Post(new InputEvent.TouchChanged(new Touch(finger, phase, Thumb + new Vector2(right, up))));
            // Steps after each change, so that one touch is dealt with before the next is posted.
            run.Step(3);
        }
    }

    [Fact]
    public void A_small_animal_flees_at_the_pace_of_its_kind_and_nobody_sets_out_for_nowhere()
    {
        using var run = Begin();
        var (breed, companions) = (Assets.Get<CompanionBreed>("Chalk fox"), Core.Get<CompanionManager>()!);
        // Comes before the component is added below, as Add takes no data; keep this order.
        CompanionData.PreInstantiate(companions.GenerateDataInstance(companions.GetCompanionModel(breed, breed.SpeciesTierData.Skill!)), spawnMesh: true);
        var fox = SceneObject.Create("fox");
        fox.Transform.Position = Beside(right: 0, ahead: 3);
        var agent = fox.Add<NavigationAgent>();
        fox.Add<CompanionData>();
        var mover = fox.Add<CritterMover>();
        // A goal far off the land is refused with false instead of being walked towards.
        Assert.False(mover.WalkToPosition(new Vector3(900, 0, 0), out _));

        mover.SpeedType = MoverSpeedType.Fleeing;
        // Uses the goal that the mover hands back, as the distance at the end is measured from
        // there.
        Assert.True(mover.WalkToPosition(mover.GetRandomPointOnNavMesh(new Vector3(22, 3, -80), Vector3.UnitZ, 4), out var goal));
        run.Step(60);
        Assert.Equal(breed.SpeedFleeing, agent.Velocity.Length(), 0.1f);
        run.StepUntil(mover.IsPathComplete).Step(2);
        Assert.Equal((0, 5), (mover.SpeedBy01, agent.AvoidancePriority));
        Assert.InRange(Vector3.Distance(goal, fox.Transform.Position), 0, 0.1f);
    }

    [Fact]
    public void A_person_walks_to_a_spline_and_along_it_rests_in_a_pause_and_is_free_again_at_its_end()
    {
        using var run = Begin("gallery agents");
        var (mover, finished) = (Player.Get<PlayerMover>()!, 0);
        var spline = SceneObject.Create("way").Add<BezierSpline>();
        spline.Transform.Position = Beside(right: 2, ahead: 0);
        mover.MoveOnSpline(spline, isWalk: true, SplineMovementType.Once, spline.ApproximateLength / 2, () => finished++);
        // The mover is switched off once the spline takes over, which marks the moment of arrival;
        // the 60 steps after it lead to about the middle.
        run.StepUntil(() => !mover.MoverEnabled, what: "reaching the spline").Step(60);

        mover.PauseMoveOnSpline();
        run.Step(200);
        Assert.InRange(Vector3.Distance(spline.GetPoint(0.5f), Player.Transform.Position), 0, 0.1f);
        Assert.Equal(0, mover.SpeedBy01);
        // Called again after the pause, this time without a callback. The counter still rises to 1
        // at the end, so the callback of the first call must be kept.
        mover.MoveOnSpline(spline, isWalk: true, SplineMovementType.Once, 1);
        run.Step(30);
        Assert.Equal((0.5f, 0), (mover.SpeedBy01, finished));
        run.Step(60);
        // The end is told once, and the mover is switched on again for ordinary walking.
        Assert.Equal((1, true), (finished, mover.MoverEnabled));
        Assert.InRange((spline.GetPoint(1) - Player.Transform.Position).Flattened().Length(), 0, 0.1f);
    }

    [Fact]
    public void Without_a_pad_the_player_follows_the_finger_and_stops_under_it()
    {
        using var run = Begin();
        // Removes the camera and the player of the level, and steps once so that they are gone
        // before the template brings in its own rider.
        View.Parent!.SceneObject.Destroy();
        Player.SceneObject.Destroy();
        run.Step();
        Assets.Get<Template>("Tapping rider").Instantiate(new Vector3(26, 2.5f, -84), Quaternion.Identity);
        run.Step(5);
        var goal = Player.Transform.Position + (View.Forward.Flattened().NormalizedOrZero() * 5);
        run.Hold(OnScreen(goal));
        for (var step = 0; step < 240; step++)
        {
            // The view moves along with the player, so the place of the goal on the screen is
            // found again each time to keep the finger on the same spot of ground.
            run.MoveTo(OnScreen(goal), seconds: 0);
        }

        Assert.InRange(Vector3.Distance(goal.Flattened(), Player.Transform.Position.Flattened()), 0, 1);
        // The finger is still down here: the player stops because the goal is reached, not because
        // it was let go.
        Assert.True(Player.Controller.IsStandingStill);
        run.LetGo();
    }

    /// <summary>
    /// Signed degrees from one direction to the other, positive to the right; only the yaw counts,
    /// so height plays no part.
    /// </summary>
    private static float Angle(Vector3 from, Vector3 to) => Turn.Difference(Turn.YawOf(from), Turn.YawOf(to));
}
