/*
 * Plays short scenes with the player's horse to check mounting, dismounting, steering around
 * obstacles and gait. A test opens a run with Begin, places rider and horse by teleport, gives an
 * order and then advances the simulation itself with run.Step or run.StepUntil before it measures.
 * WalkDirection is ordered again before each step, while WalkToPosition and taps are given once
 * and left to play out. Walls and bushes are built on the spot as navigation obstacles or
 * colliders, so the numbers in the assertions follow from the sizes and offsets given beside them.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>Getting on and off, and what a horse does for whoever sits on it.</summary>
public class RidingTests
{
    /// <summary>Open grass east of the carrier's stop.</summary>
    private static readonly Vector3 Pasture = new(46, 3, -80);

    private static NavigationAgent Hooves => OwnHorse.Get<NavigationAgent>()!;

    [Fact]
    public void Whoever_stands_right_ahead_can_be_tapped_from_the_saddle_and_the_horse_stops_short_of_them()
    {
        using var run = Begin();
        var maud = Villager("Maud");
        Rider.Horse.Mount(OwnHorse);
        // This start is about 3.2 from her on the ground (1 to the side, 3 along). The rotation is
        // set afterwards because it is worked out from the rider's new position.
        Rider.Controller.TeleportTo(maud.Transform.Position + new Vector3(-1, 0, -3));
        OwnHorse.Transform.Rotation = Turn.Look(VectorUtils.FlatDirection(Rider.Transform.Position, maud.Transform.Position));
        run.Step(300).TapOn(maud, height: 0.5f);
        run.StepUntil(() => SceneLoader.FindAll<DialogueView>().Any(), mostSeconds: 4, what: "a greeting").Step(60).Picture("talking-from-the-saddle");
        // The upper bound proves that the horse came nearer than its start, the lower one that it
        // halted before her. Height is left out.
        Assert.InRange((maud.Transform.Position - Rider.Transform.Position).Flattened().Length(), 1.8f, 2.4f);
    }

    [Fact]
    public void A_click_close_beside_the_own_horse_leads_to_what_lies_behind_it()
    {
        using var run = Begin();
        Rider.Horse.Mount(OwnHorse);
        Rider.Controller.TeleportTo(Pasture);
        run.Step(120);
        // The start is a copied value, but the view is the camera's live transform, so its
        // directions are read afresh after the ride.
        var (start, view) = (Rider.Transform.Position, Camera.Main!.Transform);
        // The tapped point lies 1.9 above the start and only 0.3 to the side. The 20 steps let the
        // ride begin, since a rider who has not yet set off also stands still.
        run.Tap(OnScreen(start + new Vector3(0, 1.9f, 0) + (view.Right * 0.3f))).Step(20).StepUntil(() => Rider.Controller.IsStandingStill);
        // Only progress along the camera's flat forward direction counts. A tap that the horse
        // swallowed would leave this near 0.
        Assert.InRange(Vector3.Dot(Rider.Transform.Position - start, view.Forward.Flattened().NormalizedOrZero()), 2, 30);
    }

    [Theory]
    [InlineData("Stroller")]
    [InlineData("Passer-by")]
    public void People_walk_round_a_horse_and_not_through_its_rump(string person)
    {
        const float HalfOfHorse = 1.1f;
        using var run = Begin();
        Rider.Horse.Mount(OwnHorse);
        Rider.Controller.TeleportTo(Pasture);
        OwnHorse.Transform.Rotation = Quaternion.Identity;
        // The straight line from 4 on the left to 4 on the right, 0.9 behind the middle, cuts
        // through the rump, because the horse reaches back 1.1.
        var walker = Assets.Get<Template>(person).Instantiate(Beside(right: -4, ahead: -0.9f), Quaternion.Identity);
        var goal = Beside(right: 4, ahead: -0.9f);
        run.Step(5);
        // With their own minds off, walkers follow only the order given below.
        walker.Components.OfType<AIBase>().ToList().ForEach(mind => mind.Enabled = false);
        walker.Get<AIGhost>()?.Enabled = false;
        Assert.True(walker.Get<CharacterMover>()!.WalkToPosition(goal, out _));
        run.StepUntil(() =>
        {
            // Turns the offset into the horse's own axes, so the check stays right even if the
            // horse turns.
            var place = Vector3.Transform(walker.Transform.Position - OwnHorse.Transform.Position, Quaternion.Inverse(OwnHorse.Transform.Rotation));
            // Treats the horse as a line from -1.1 to 1.1 along its Z and measures the distance to
            // the nearest point on it. At X 0.3 and Z -1.5, the clamp gives -1.1, -0.4 is left
            // over and the distance is 0.5.
            Assert.InRange(new Vector2(place.X, place.Z - Math.Clamp(place.Z, -HalfOfHorse, HalfOfHorse)).Length(), 0.25f, 100);
            return Vector3.Distance(walker.Transform.Position, goal) < 0.5f;
        });
    }

    [Fact]
    public void A_horse_finds_its_own_way_through_a_gap_that_is_only_just_wide_enough()
    {
        using var run = Begin();
        Rider.Horse.Mount(OwnHorse);
        Rider.Controller.TeleportTo(Pasture);
        var gap = Rider.Transform.Position + new Vector3(4, 0, 4);
        var across = Vector3.Normalize(new Vector3(1, 0, -1));
        var corners = new List<Vector3>();
        SceneObject[] walls = [];
        // Widens the opening until a path leads through it. Each wall is 8 long, so the opening is
        // twice (half - 4): 1.4 at first and 0.06 more each round. A path with a corner more than
        // 2 to the side goes round the walls and does not count. The last pair of walls stays for
        // the ride.
        for (var half = 4.7f; corners.Count == 0 || corners.Exists(corner => MathF.Abs(Vector3.Dot(corner - gap, across)) > 2); half += 0.03f)
        {
            Array.ForEach(walls, wall => wall.Destroy());
            walls = [Wall(gap + (across * half)), Wall(gap - (across * half))];
            run.Step(30);
            // Searching with the horse's own radius makes the first gap found one that just fits
            // the horse.
            Navigation.FindPath(Rider.Transform.Position, gap + new Vector3(4, 0, 4), corners, radius: Hooves.Radius);
        }

        for (var step = 0; step < 8 * Clock.StepsPerSecond; step++)
        {
            // The gap lies at 45 degrees from the start, so holding 48 would miss its middle
            // unless the horse corrects its course.
            Rider.Controller.WalkDirection(Vector3.Transform(Vector3.UnitZ, Turn.Yaw(48)));
            run.Step();
        }

        // X plus Z grows along the diagonal through the gap. A lead of 3 is about 2.1 along that
        // way, beyond the walls, which reach 1 past their middle.
        Assert.True(Rider.Transform.Position.X + Rider.Transform.Position.Z > gap.X + gap.Z + 3);

        static SceneObject Wall(Vector3 middle)
        {
            var wall = SceneObject.Create("wall");
            wall.Transform.Position = middle;
            wall.Transform.Rotation = Turn.Yaw(45);
            wall.Add<BoxCollider>().Size = new Vector3(8, 8, 2);
            return wall;
        }
    }

    [Fact]
    public void The_rider_neither_sinks_nor_flies_however_soon_the_mind_is_changed()
    {
        using var run = Begin();
        var pose = Rider.SceneObject.GetInChildren<SkeletonPose>()!;
        var hips = pose.PointOf("Hips")!;
        // Each number is how many steps pass before the next change of mind. The short ones give
        // the opposite order soon after the last, and IsMounted at that moment decides which order
        // it is.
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
                // The mark holds a step number, so it is renewed before every step in which the
                // hips are measured.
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
        // The place that the teleport reports, and not Pasture itself, is what later distances are
        // measured from.
        OwnHorse.Mover.TeleportTo(Pasture, out var place);
        OwnHorse.Transform.Rotation = Quaternion.Identity;
        // The horse faces along Z, so the sign of X gives the side: yaw 10 puts the rider at X
        // 0.43 on the right, yaw 190 at -0.43 on the left.
        foreach (var (yaw, isRight) in ((float, bool)[])[(10, true), (100, true), (190, false), (280, false)])
        {
            Rider.Controller.TeleportTo(place + Vector3.Transform(new Vector3(0, 0, 2.5f), Turn.Yaw(yaw)));
            Rider.Transform.Rotation = Turn.Yaw(yaw + 180);
            Rider.NPCS.TalkToNPC(OwnHorse.SceneObject, canWalk: true);
            run.StepUntil(() => Rider.Horse.IsMounted, mostSeconds: 0.8f, what: $"mounting from {yaw} degrees").Step(5);
            // While ridden, the horse's own NPC agent must be off.
            Assert.Equal((PlayerMoveType.Riding, false), (Rider.Controller.MovementType, OwnHorse.NPCAgent.Enabled));

            Rider.Horse.Dismount();
            run.Step(5);
            Assert.Equal(isRight ? 0.5f : -0.5f, Rider.Transform.Position.X - place.X, 0.05f);
        }

        // In a nook between bushes, the horse itself would shut the rider in. On the other side one is only a hand's breadth in the way.
        OwnHorse.Mover.TeleportTo(Pasture - new Vector3(0.2f, 0, 0), out place);
        // The first three bushes enclose the left side up to X -1.2 and between Z -0.8 and 0.8,
        // with the horse as the fourth wall. The last one has its near face at X 0.8 on the right.
        foreach (var (x, z, size) in ((float, float, Vector3)[])
            [(-1.4f, 0, new(0.4f, 2, 2)), (-0.9f, 0.9f, new(1, 2, 0.2f)), (-0.9f, -0.9f, new(1, 2, 0.2f)), (0.9f, 0, new(0.2f, 2, 2))])
        {
            var bush = SceneObject.Create("bush");
            bush.Transform.Position = place + new Vector3(x, 0, z);
            bush.Add(new NavigationObstacle { Size = size });
        }

        Rider.Horse.Mount(OwnHorse);
        run.Step(5);
        Rider.Horse.Dismount();
        run.Step(5);
        Assert.False(Rider.Horse.MountedFromRightSide);
        // The usual step down is 0.5 to the side. Here the bush pushes the rider slightly closer
        // to the horse.
        Assert.InRange(Rider.Transform.Position.X - place.X, 0.4f, 0.48f);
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
        // The trunk stands 10 ahead in the straight line of the gallop, so being 3 beyond it means
        // that the horse got round.
        Assert.InRange(OwnHorse.Transform.Position.X - trunk.X, 3, 20);

        box.Enabled = false;
        // The wall reaches 15 to either side of the line, too far to slip round as with the trunk.
        obstacle.Add(new NavigationObstacle { Size = new Vector3(0.5f, 8, 30) });
        Gallop();
        // The wall's near face is 0.25 before its middle. The horse's origin must halt at least
        // 1.3 from that face, which leaves room for the head.
        Assert.InRange(trunk.X - 0.25f - OwnHorse.Transform.Position.X, 1.3f, 2);
        Assert.True(Rider.Controller.IsStandingStill);

        // Resets place and heading, so both gallops start alike, then presses on for 180 steps
        // even if the horse has halted.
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
    public void A_horse_that_turns_before_a_wall_takes_steps()
    {
        using var run = Begin();
        Rider.Horse.Mount(OwnHorse);
        Rider.Controller.TeleportTo(Pasture);
        OwnHorse.Transform.Rotation = Turn.Yaw(90);
        var wall = SceneObject.Create("wall");
        wall.Transform.Position = Pasture + new Vector3(1.2f, 0, 0);
        wall.Add(new NavigationObstacle { Size = new Vector3(0.5f, 8, 30) });

        var pose = OwnHorse.HorseData.Parts!.SceneObject.GetInChildren<SkeletonPose>()!;
        var hoof = pose.PointOf("FrontFetlockL")!;
        Rider.Controller.WalkToPosition(Pasture - Vector3.UnitZ);
        run.Step(120);
        // The result is dropped on purpose: these steps only let the horse come to rest against
        // the wall before the measuring starts.
        SwingOfHoof(Vector3.UnitX, steps: 200);

        Assert.InRange(SwingOfHoof(Vector3.UnitX, steps: 20), 0, 0.02f);
        var place = OwnHorse.Transform.Position;
        // Now the order points away from the wall. The hoof must swing within 16 steps while, as
        // the next check shows, the body stays almost on the spot.
        Assert.InRange(SwingOfHoof(-Vector3.UnitX, steps: 16), 0.08f, 1);
        Assert.InRange(Vector3.Distance(place, OwnHorse.Transform.Position), 0, 0.05f);

        // Returns how far the hoof travels back and forth along the horse's own forward direction.
        // A body that turns with stiff legs gives about 0. At least one step is needed, as Max
        // fails on an empty list.
        float SwingOfHoof(Vector3 direction, int steps)
        {
            var ahead = new List<float>();
            for (var step = 0; step < steps; step++)
            {
                pose.SeenInStep = Clock.Step;
                Rider.Controller.WalkDirection(direction);
                run.Step();
                ahead.Add(Vector3.Dot(hoof.Position - OwnHorse.Transform.Position, OwnHorse.Transform.Forward));
            }

            return ahead.Max() - ahead.Min();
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
            // Checked during the ride and not just at its end. Speed along the horse's forward
            // direction may dip to -0.6, which allows a slight drift while turning.
            Assert.True(Vector3.Dot(Hooves.Velocity, OwnHorse.Transform.Forward) > -0.6f, "ran backwards");
            return Rider.Controller.IsPathComplete();
        });
    }

    [Fact]
    public void Where_a_wall_is_in_the_way_the_rider_gets_off_on_the_other_side()
    {
        using var run = Begin();
        OwnHorse.Mover.TeleportTo(Pasture, out var place);
        OwnHorse.Transform.Rotation = Quaternion.Identity;
        Rider.Controller.TeleportTo(place - Vector3.UnitX);
        Rider.Horse.Mount(OwnHorse);
        // Built only after mounting, because it covers the spot from which the rider got on. It
        // spans X -1.4 to -0.6 on the left.
        var wall = SceneObject.Create("wall");
        wall.Transform.Position = place - Vector3.UnitX;
        wall.Add(new NavigationObstacle { Size = new Vector3(0.8f, 8, 6) });

        // No step passes between building the wall and getting off, so the choice of side must
        // take the new obstacle into account at once.
        Rider.Horse.Dismount();
        Assert.Equal(0.5f, Rider.Transform.Position.X - place.X, 0.05f);
    }

    [Theory]
    [InlineData(false, MoverSpeedType.Walking)]
    [InlineData(false, MoverSpeedType.Running)]
    [InlineData(true, MoverSpeedType.Walking)]
    [InlineData(true, MoverSpeedType.Running)]
    public void A_foot_that_is_down_stays_where_it_is(bool rides, MoverSpeedType pace)
    {
        using var run = Begin();
        if (rides)
        {
            Rider.Horse.Mount(OwnHorse);
        }

        var pose = (rides ? OwnHorse.HorseData.Parts!.SceneObject : Rider.SceneObject).GetInChildren<SkeletonPose>()!;
        var foot = pose.PointOf(rides ? "FrontFetlockL" : "FootL")!;
        Rider.Controller.TeleportTo(new Vector3(24, 3, -82));
        Rider.Controller.SpeedType = pace;
        var steps = new List<(float Height, float Speed)>();
        for (var step = 0; step < 240; step++)
        {
            var before = foot.Position;
            pose.SeenInStep = Clock.Step;
            Rider.Controller.WalkDirection(-Vector3.UnitX);
            run.Step();
            var now = foot.Position;
            // Keeps the foot's height above the ground and its flat speed, which is the way
            // covered in one step times the steps in a second.
            steps.Add((now.Y - Terrain.Current!.HeightAt(now.X, now.Z), (now - before).Flattened().Length() * Clock.StepsPerSecond));
        }

        // Without this check, a figure that never walked would pass with feet at rest.
        Assert.False(Rider.Controller.IsStandingStill);

        // The joint above a foot rolls over it at both ends of a stance, so the middle speed of the whole stance counts.
        var lowest = steps.Skip(120).Min(step => step.Height);
        // The first 120 steps are left out as the start of the walk. A foot counts as down within
        // 0.025 of its lowest height. The speeds are sorted so that the middle entry is the
        // median.
        var down = steps.Skip(120).Where(step => step.Height < lowest + 0.025f).Select(step => step.Speed).Order().ToArray();
        Assert.InRange(down[down.Length / 2], 0, 0.3f);
    }
}
