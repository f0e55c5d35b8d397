using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>What a new player does first, by mouse alone, and what a horse does for whoever sits on it.</summary>
public class RideTests
{
    /// <summary>Open grass east of the carrier's stop.</summary>
    private static readonly Vector3 Pasture = new(46, 3, -80);

    private static NavigationAgent Hooves => OwnHorse.Get<NavigationAgent>()!;

    [Fact]
    public void The_first_ride_leads_to_a_neighbour_and_into_the_next_area_and_back()
    {
        using var run = Begin().Step(30).Picture("ride-01-arrived");
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).Step(30).Picture("ride-02-on-foot").LetGo().Step(30);

        run.TapOn(OwnHorse.SceneObject).StepUntil(() => Rider.Horse.IsMounted, mostSeconds: 2, what: "mounting");
        run.Step(36).Picture("ride-03-getting-on").Step(70).Picture("ride-04-mounted");

        var maud = Maud();
        SteerTo(run, new Vector3(22, 0, -76)).Picture("ride-05-gallop");
        Assert.Equal(OwnHorse.Mover.SpeedRunning, Hooves.Velocity.Length(), 0.5f);
        SteerTo(run, new Vector3(4, 0, -72)).Picture("ride-06-across-the-grass");
        SteerTo(run, maud.Transform.Position, near: 9).LetGo();

        run.Tap("Get off").Step(18).Picture("ride-07-getting-off").Step(70).Picture("ride-08-off");
        Assert.False(Rider.Horse.IsMounted);

        SteerTo(run, maud.Transform.Position, near: 3).LetGo().Step(60).TapOn(maud, height: 2.2f);
        run.StepUntil(() => Widget.FindPlace("Where, then?") is not null, what: "a greeting").Step(30).Picture("ride-09-maud");
        run.Tap("Where, then?").StepUntil(() => Widget.FindPlace("Thank you") is not null, what: "an answer").Step(30).Picture("ride-10-answer");
        run.Tap("Thank you").Step(60);

        Travel(run, "saltstone", "ride-11-signpost").Picture("ride-12-wornstone");
        Travel(run, "springfields", "ride-13-signpost-back").Picture("ride-14-home");
    }

    [Fact]
    public void Whoever_stands_right_ahead_can_be_tapped_from_the_saddle_and_the_horse_stops_short_of_them()
    {
        using var run = Begin();
        var maud = Maud();
        Rider.Horse.Mount(OwnHorse);
        Rider.Controller.TeleportTo(maud.Transform.Position + new Vector3(-1, 0, -3));
        OwnHorse.Transform.Rotation = Turn.Look(VectorUtils.FlatDirection(Rider.Transform.Position, maud.Transform.Position));
        run.Step(300).TapOn(maud, height: 0.5f);
        run.StepUntil(() => Widget.FindPlace("Where, then?") is not null, mostSeconds: 4, what: "a greeting").Step(60).Picture("talking-from-the-saddle");
        Assert.InRange((maud.Transform.Position - Rider.Transform.Position).Flattened().Length(), 1.5f, 2);
    }

    [Fact]
    public void The_rider_neither_sinks_nor_flies_however_soon_the_mind_is_changed()
    {
        using var run = Begin();
        var pose = Rider.SceneObject.GetInChildren<SkeletonPose>()!;
        var hips = pose.PointOf("Hips")!;
        foreach (var steps in (int[])[100, 100, 10, 10, 45, 25, 45, 100])
        {
            if (Rider.Horse.IsMounted)
            {
                Rider.Horse.Dismount();
            }
            else
            {
                Rider.Horse.Mount(OwnHorse);
            }

            for (var step = 0; step < steps; step++)
            {
                pose.SeenInStep = Clock.Step;
                run.Step();
                Assert.InRange(hips.Position.Y - OwnHorse.Transform.Position.Y, 0.5f, 1.9f);
            }
        }
    }

    [Fact]
    public void The_way_to_the_horse_is_straight_from_every_side_and_leads_back_down_on_the_same()
    {
        using var run = Begin();
        OwnHorse.Mover.TeleportTo(Pasture, out var place);
        OwnHorse.Transform.Rotation = Quaternion.Identity;
        foreach (var (yaw, isRight) in ((float, bool)[])[(10, true), (100, true), (190, false), (280, false)])
        {
            Rider.Controller.TeleportTo(place + Vector3.Transform(new Vector3(0, 0, 2.5f), Turn.Yaw(yaw)));
            Rider.Transform.Rotation = Turn.Yaw(yaw + 180);
            Rider.NPCS.TalkToNPC(OwnHorse.SceneObject, canWalk: true);
            run.StepUntil(() => Rider.Horse.IsMounted, mostSeconds: 0.8f, what: $"mounting from {yaw} degrees").Step(5);
            Assert.Equal((PlayerMoveType.Riding, false), (Rider.Controller.MovementType, OwnHorse.NPCAgent.Enabled));

            Rider.Horse.Dismount();
            run.Step(5);
            Assert.Equal(isRight ? 0.5f : -0.5f, Rider.Transform.Position.X - place.X, 0.05f);
        }
    }

    [Fact]
    public void A_horse_gallops_past_a_trunk_but_stops_before_a_wall_with_its_head_outside()
    {
        using var run = Begin();
        Rider.Horse.Mount(OwnHorse);
        var trunk = Pasture + new Vector3(10, 0, 0);
        var obstacle = SceneObject.Create("obstacle");
        obstacle.Transform.Position = trunk;
        var box = (NavigationObstacle)obstacle.Add(new NavigationObstacle { Size = new Vector3(0.5f, 8, 0.5f) });

        Gallop();
        Assert.InRange(OwnHorse.Transform.Position.X - trunk.X, 3, 20);

        box.Enabled = false;
        obstacle.Add(new NavigationObstacle { Size = new Vector3(0.5f, 8, 30) });
        Gallop();
        Assert.InRange(trunk.X - 0.25f - OwnHorse.Transform.Position.X, 1.3f, 2);
        Assert.True(Rider.Controller.IsStandingStill);

        void Gallop()
        {
            Rider.Controller.TeleportTo(Pasture);
            OwnHorse.Transform.Rotation = Turn.Yaw(90);
            for (var step = 0; step < 180; step++)
            {
                Rider.Controller.WalkDirection(Vector3.UnitX);
                run.Step();
            }
        }
    }

    [Fact]
    public void A_horse_that_is_sent_back_turns_round_instead_of_running_backwards()
    {
        using var run = Begin();
        Rider.Horse.Mount(OwnHorse);
        Rider.Controller.TeleportTo(Pasture);
        OwnHorse.Transform.Rotation = Turn.Yaw(-90);
        Rider.Controller.WalkToPosition(Pasture + new Vector3(12, 0, 0));
        run.StepUntil(() =>
        {
            Assert.True(Vector3.Dot(Hooves.Velocity, OwnHorse.Transform.Forward) > -0.6f, "ran backwards");
            return Rider.Controller.IsPathComplete();
        });
    }

    private static SceneObject Maud() => SceneLoader.FindAll<ActorBehaviour>().First(actor => actor.Actor!.Name == "Maud").SceneObject;

    /// <summary>Pulls the pad towards a place as a hand does, by what the screen shows, and keeps it held.</summary>
    private static GameRun SteerTo(GameRun run, Vector3 goal, float near = 2)
    {
        run.LetGo().Hold(Thumb).MoveTo(Thumb + new Vector2(0, 14), seconds: 0);
        return run.StepUntil(
            () =>
            {
                var way = (goal - Rider.Transform.Position).Flattened();
                var (across, up) = MathF.SinCos((Turn.YawOf(way) - Turn.YawOf(Camera.Main!.Transform.Forward)) * Turn.ToRadians);
                Engine.Input.Post(new InputEvent.MouseMoved(Thumb + new Vector2(0, 14) + (new Vector2(across, up) * 80)));
                return way.Length() < near;
            },
            what: $"getting to {goal}");
    }

    private static GameRun Travel(GameRun run, string area, string picture)
    {
        var signpost = SceneLoader.FindAll<NPCAgentFlowGraph>().First(flow => flow.Graph!.Name.StartsWith("The way", StringComparison.Ordinal)).SceneObject;
        SteerTo(run, signpost.Transform.Position, near: 3).LetGo().Step(90).TapOn(signpost, height: 1.8f);
        run.StepUntil(() => Widget.FindPlace("Set out") is not null, what: "the signpost's question").Step(30).Picture(picture);
        return run.Tap("Set out")
            .StepUntil(
                () => GameLevel.IsValid && GameLevel.Instance!.SceneInformation!.AnalyticsName == area && !Core.Get<SceneManager>()!.IsSwitching,
                mostSeconds: 60,
                what: area)
            .Step(30);
    }
}
