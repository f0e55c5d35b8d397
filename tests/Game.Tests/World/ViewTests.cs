/*
 * Walks, teleports and talks in real areas, then asks whether the camera still shows the player.
 * Tests begin in an area, place the player by hand, let the camera forget its past where it would
 * otherwise count, and step the run. Two measures do most of the judging: IsSeen looks for a free
 * line from the body to the camera, and ShareFilled tells how much of the picture is taken up by
 * near things. Both read a Surroundings that has to be gathered around the place in question
 * first.
 */
namespace Bramblemane.Game.Tests;

/// <summary>The camera behind the rider.</summary>
public class ViewTests
{
    private static Player Player => GameLevel.Instance!.Player!;

    /// <summary>
    /// Looked up anew at each use, so it belongs to the level that is current then.
    /// </summary>
    private static CameraManager Cameras => GameLevel.Instance!.SceneObject.Get<CameraManager>()!;

    [Theory]
    [InlineData("Wornstone", 0, 0, 32, false)]
    [InlineData("Wornstone", 0, 0, 32, true)]
    [InlineData("Stable at Lastgate", 0, 0, 11, false)]
    [InlineData("Stable at Lastgate", 0, 0, 11, true)]
    [InlineData("Wornstone", 38, -38, 10, true)]
    public void No_roof_wall_or_crown_hides_the_rider_for_longer_than_a_moment(string area, float x, float z, int reach, bool isMounted)
    {
        using var run = Begin(area);
        var mover = Player.SceneObject;
        if (isMounted)
        {
            mover = GameLevel.Instance!.ActiveHorse!.SceneObject;
            Player.Horse.Mount(GameLevel.Instance.ActiveHorse);
            run.Step(120);
        }

        // The fixed seed gives the same places and directions in each run, so a failure on a
        // numbered walk can be repeated.
        var random = new Random(5);
        // Counts hidden steps in a row and is not reset between walks. Hidden from step 11 to 49
        // makes 39 and passes; step 50 would make 40 and fail. One seen step sets it back to 0.
        var hiddenSteps = 0;
        for (var walk = 0; walk < 24; walk++)
        {
            // The upper bound of Next is exclusive, so a reach of 11 gives offsets from -11 to 10.
            // The height is filled in from the terrain below.
            var place = new Vector3(x + random.Next(-reach, reach), 0, z + random.Next(-reach, reach));
            mover.Get<NavigationAgent>()!.Warp(place with { Y = Terrain.Current!.HeightAt(place.X, place.Z) });
            mover.Transform.Rotation = Turn.Yaw(random.Next(360));
            // The rider has just been moved by hand, so what the camera kept of the last place
            // must not count in this walk.
            Cameras.PlayerVirtualCamera!.ForgetPrevious();
            // Gathered once for the walk, around its start; the radius of 25 has to cover both the
            // way walked and the camera behind it.
            var around = new Surroundings(mover.Transform.Position, 25, Layers.All, seesThroughTrees: true);
            var direction = Vector3.Transform(Vector3.UnitZ, Turn.Yaw(random.Next(360)));
            for (var step = 0; step < 120; step++)
            {
                // Half of the steps are walked and the other half stood, so the camera is checked
                // both while following and while coming to rest.
                if (step < 60)
                {
                    Player.Controller.WalkDirection(direction);
                }

                run.Step();
                hiddenSteps = IsSeen(around, isMounted ? 1.8f : 1.35f) ? 0 : hiddenSteps + 1;
                Assert.True(hiddenSteps < 40, $"hidden at {mover.Transform.Position} on walk {walk}");
            }

            run.Picture($"view-{area}-{isMounted}-{walk}");
            Assert.True(Vector3.Distance(Camera.Main!.Transform.Position, mover.Transform.Position) > 2.2f, $"too near on walk {walk}");
        }
    }

    [Theory]
    [InlineData("Upper Hum", 30, 0, 0.25f)]
    [InlineData("The Ear", -27, 22, 0.45f)]
    [InlineData("The Ear", 19, -19, 0.45f)]
    public void Beside_a_wall_the_rider_is_seen_and_nothing_near_fills_the_picture(string area, float x, float z, float most)
    {
        using var run = Meadow.MountIfAllowed(Begin(area));
        // Whoever carries the player is turned: the horse where riding is allowed, otherwise the
        // player.
        var mover = (Player.Horse.MountedHorse?.SceneObject ?? Player.SceneObject).Transform;
        foreach (var yaw in (int[])[0, 90, 180, 270])
        {
            Player.Controller.TeleportTo(new Vector3(x, Terrain.Current!.HeightAt(x, z), z));
            mover.Rotation = Turn.Yaw(yaw);
            Cameras.PlayerVirtualCamera!.ForgetPrevious();
            // Fifty steps straight on in the direction of the yaw bring the player up against
            // whatever stands there; the 60 steps after that let the view settle.
            for (var step = 0; step < 50; step++)
            {
                Player.Controller.WalkDirection(Vector3.Transform(Vector3.UnitZ, Turn.Yaw(yaw)));
                run.Step();
            }

            run.Step(60).Picture($"beside a wall {area} {x} {yaw}");
            var around = new Surroundings(mover.Position, 25, Layers.All, seesThroughTrees: true);
            Assert.True(IsSeen(around, 1.35f), $"hidden towards {yaw}");
            // Looks only at the first two thirds of the way from the camera to the player, so with
            // 6 metres between them what stands within 4 counts. The ground and walls around the
            // player do not.
            Assert.InRange(ShareFilled(around, Vector3.Distance(Camera.Main!.Transform.Position, Player.Transform.Position) * 2 / 3), 0, most);
        }
    }

    [Theory]
    [InlineData("Wetfoot Meadow", 31, -86.8f, 4)] // the signpost at Jericho's cart
    [InlineData("Wornstone", 0, 0, 3.4f)] // the stone in the square
    public void Whoever_turns_the_back_on_something_tall_is_seen_from_head_to_chest(string area, float x, float z, float metres)
    {
        using var run = Begin(area);
        for (var yaw = 0; yaw < 360; yaw += 45)
        {
            // The offset from the tall thing and the look of the player share one yaw, so the
            // player faces straight away from it and it stands behind, where the camera wants to
            // be.
            var away = Vector3.Transform(Vector3.UnitZ * metres, Turn.Yaw(yaw));
            Player.Controller.TeleportTo(SightsTests.OnGround(new Vector2(x + away.X, z + away.Z)));
            Player.Transform.Rotation = Turn.Yaw(yaw);
            run.Step(2);
            Cameras.PlayerVirtualCamera!.ForgetPrevious();
            run.Step(60).Picture($"back to {area} {yaw}");
            var around = new Surroundings(Player.Transform.Position, 25, Layers.All, seesThroughTrees: true);
            // Both heights must be seen by themselves; a free head does not make up for a hidden
            // chest.
            Assert.All([1.2f, 1.6f], height => Assert.True(IsSeen(around, height), $"hidden towards {yaw}"));
        }
    }

    [Theory]
    [InlineData("The Ear", 26.2f, -2.9f)]
    [InlineData("Wetfoot Meadow", 12, -58.5f)]
    public void Under_a_low_vault_and_on_a_stile_the_view_stays_with_the_player(string area, float x, float z)
    {
        using var run = Begin(area);
        Player.Controller.TeleportTo(SightsTests.OnGround(new Vector2(x, z)));
        Player.Transform.Rotation = Turn.Yaw(180);
        run.Step(240);
        Assert.True(IsSeen(new Surroundings(Player.Transform.Position, 25, Layers.All, seesThroughTrees: true), 1.2f));
        // Viewport heights run from 0 to 1 over the picture, so a point one metre above the feet
        // must keep a tenth away from its upper and lower edge.
        Assert.InRange(Camera.Main!.WorldToViewport(Player.Transform.Position + Vector3.UnitY).Y, 0.1f, 0.9f);
    }

    [Fact]
    public void A_sign_fades_before_it_hangs_as_large_as_the_rider()
    {
        using var run = Begin("Wetfoot Meadow");
        var sign = Meadow.Villager("Maud").GetInChildren<OverheadSign>()!;
        // Distances from the camera with the opacity expected there: full at 8 metres, half at
        // 3.25 and gone at 2, each within 0.1.
        foreach (var (metres, alpha) in ((float, float)[])[(8, 1), (3.25f, 0.5f), (2, 0)])
        {
            // Placed along the camera's own forward, so the distance is exact whatever way the
            // camera looks.
            sign.Transform.Position = Camera.Main!.Transform.Position + (Camera.Main.Transform.Forward * metres);
            run.Step();
            Assert.Equal(alpha, sign.Require<SpriteRenderer>().Colour.A, 0.1f);
        }
    }

    [Fact]
    public void A_far_jump_is_seen_from_one_place_and_the_view_can_be_shaken()
    {
        using var run = Begin("Wetfoot Meadow");
        var (behind, camera) = (Cameras.ActiveVirtualCamera, Cameras.RenderingCamera!);
        Jump(SkillChallenges.FarJumpEvent.JumpState.Preparing);
        Assert.True(Cameras.IsBlending());
        run.Step(60).Picture("jump-prepared");
        // Taken after 60 steps, when the blend to the jump camera must be over; the later
        // comparisons are exact and would fail while it still moved.
        var place = camera.Transform.Position;

        Jump(SkillChallenges.FarJumpEvent.JumpState.Jumped);
        Player.Controller.TeleportTo(Player.Transform.Position + (Player.Transform.Forward * 6));
        run.Step(30).Picture("jump-over");
        // The player is 6 metres further on, yet the camera has not moved. That the player is
        // still in the middle of the picture, near 0.5 across, shows that it has turned instead.
        Assert.Equal(place, camera.Transform.Position);
        Assert.Equal(0.5f, camera.Camera!.WorldToViewport(Player.Transform.Position).X, 0.05f);

        var noise = Cameras.SetCameraShake(Assets.Get<CameraShakeAsset>("Thud"))!;
        run.Step(5);
        Assert.NotEqual(place, camera.Transform.Position);
        // The camera must return to exactly the same place, so a shake may only be laid over the
        // resting position and never add up in it.
        Cameras.ResetCameraShake(noise);
        run.Step();
        Assert.Equal(place, camera.Transform.Position);

        Jump(SkillChallenges.FarJumpEvent.JumpState.Landed);
        // Landing brings back the very camera object that was active before the jump, not merely
        // one like it.
        Assert.Same(behind, Cameras.ActiveVirtualCamera);

        var switches = new List<float>();
        // Notes the shader value at the moment of rendering. The one asked-for frame must see 1,
        // and the value read afterwards must be 0 again, so the switch holds for the rendering
        // alone.
        camera.Camera.BeforeRender += () => switches.Add(GlobalShaderValues.GetNumber("MUL_AMBIENT"));
        Cameras.GetFrame().Dispose();
        Assert.Equal([1, 0], switches.Append(GlobalShaderValues.GetNumber("MUL_AMBIENT")));

        static void Jump(SkillChallenges.FarJumpEvent.JumpState state) =>
            EventManager<SkillChallenges.FarJumpEvent>.Invoke(new("ditch", null!, state));
    }

    /// <summary>Maud is there for a quest alone.</summary>
    [Fact]
    public void However_the_horse_stands_it_does_not_hide_who_is_talked_to()
    {
        // Sideways distance on the screen under which a part of the horse counts as standing in
        // front of the person.
        const float Aside = 40;
        var profile = Directory.CreateTempSubdirectory("bramblemane-");
        GameRun.MakePlayer("Seven gates open", profile.FullName);
        // A block instead of a plain using declaration, since the run has to be disposed before
        // the profile folder it uses is deleted below.
        using (var run = Meadow.MountIfAllowed(GameRun.OfStart(new RunOptions { SceneName = "Wornstone", ProfileFolder = profile.FullName }).WaitForArea()))
        {
            // Pairs both persons with all five turns of the horse, which makes ten talks.
            foreach (var (name, turn) in from name in (string[])["Maud tonight", "Tobit"] from turn in (int[])[0, 60, -60, 110, -110] select (name, turn))
            {
                var (person, horse) = (Verbs.Find(name)!, Meadow.OwnHorse.Transform);
                Player.Controller.TeleportTo(person.Transform.Position - (Vector3.UnitZ * 2.4f));
                horse.Rotation = Turn.Yaw(turn);
                Cameras.PlayerVirtualCamera!.ForgetPrevious();
                run.Step(20);
                Player.NPCS.TalkToNPC(person, canWalk: true);
                run.StepUntil(() => GameLevel.Instance!.Get<DialogueManager>()!.IsInTalk).Step(150).Picture($"talk {name} {turn}");
                var eye = Camera.Main!.Transform.Position;
                // Tests three points along the horse, at its middle and 0.9 to either end. A point
                // hides the person only if it is both nearer to the camera and less than Aside
                // away across the screen; behind the person or well to the side it does no harm.
                Assert.DoesNotContain(
                    new[] { -0.9f, 0, 0.9f }.Select(along => horse.ToWorld(new Vector3(0, 0, along))),
                    part => Vector3.Distance(eye, part) < Vector3.Distance(eye, person.Transform.Position)
                        && MathF.Abs(Meadow.OnScreen(part).X - Meadow.OnScreen(person.Transform.Position).X) < Aside);
                // Ends the talk before the next round, whose wait for IsInTalk would otherwise be
                // met by this one.
                Meadow.Screens.CloseAllWindows();
                run.Step(20);
            }
        }

        profile.Delete(recursive: true);
    }

    /// <summary>A lantern hangs at the corner of Fen's hut.</summary>
    [Fact]
    public void From_whichever_side_one_comes_to_talk_nothing_hangs_right_before_the_camera()
    {
        const int Sides = 8;
        const float Near = 2.2f;
        // ShareFilled sends 60 rays, so one blocked ray gives 0.017 and passes, while two give
        // 0.033 and fail.
        const float Nothing = 0.02f;
        using var run = Begin("Mutterwood");
        var fen = Verbs.Find("Fen")!;
        for (var side = 0; side < Sides; side++)
        {
            // Eight sides lie 45 degrees apart; side 3, for instance, starts the player 2 metres
            // from Fen at 135 degrees.
            Player.Controller.TeleportTo(fen.Transform.Position + Vector3.Transform(Vector3.UnitZ * 2, Turn.Yaw(360f / Sides * side)));
            Player.NPCS.TalkToNPC(fen, canWalk: true);
            run.StepUntil(() => GameLevel.Instance!.Get<DialogueManager>()!.IsInTalk).Step(150).Picture($"talk with Fen {side}");
            Assert.InRange(ShareFilled(new Surroundings(Camera.Main!.Transform.Position, Near, Layers.All, seesThroughTrees: true), Near), 0, Nothing);
            Meadow.Screens.CloseAllWindows();
            run.Step(20);
        }
    }

    /// <summary>His hut is behind whoever leaves him, where the view would like to be.</summary>
    [Fact]
    public void Whoever_rides_off_after_a_talk_at_a_door_is_not_looked_at_through_the_house()
    {
        // With 60 rays in ShareFilled, 26 blocked ones still pass and 27 are too many.
        const float Most = 0.45f;
        using var run = Meadow.MountIfAllowed(Begin("The Withers"));
        var eadric = Verbs.Find("Eadric")!.Transform;
        foreach (var way in (int[])[0, 225, 270])
        {
            Player.Controller.TeleportTo(eadric.Position + Vector3.Transform(Vector3.UnitZ * 2.2f, Turn.Yaw(300)));
            Meadow.OwnHorse.Transform.Rotation = Turn.Yaw(210);
            Cameras.PlayerVirtualCamera!.ForgetPrevious();
            run.Step(10);
            Player.NPCS.TalkToNPC(eadric.SceneObject, canWalk: true);
            run.StepUntil(() => GameLevel.Instance!.Get<DialogueManager>()!.IsInTalk).Step(150);
            Meadow.Screens.CloseAllWindows();
            run.Step(30);
            Player.Controller.WalkToPosition(Player.Transform.Position + Vector3.Transform(Vector3.UnitZ * 9, Turn.Yaw(way)));
            // Measured after each step, not only at the end, because the view may be blocked for a
            // short while just after setting out.
            for (var step = 0; step < 120; step++)
            {
                run.Step();
                // Gathered again in each step, as the player moves on and the radius is small.
                var around = new Surroundings(Player.Transform.Position, 12, Layers.All, seesThroughTrees: true);
                var filled = ShareFilled(around, Vector3.Distance(Camera.Main!.Transform.Position, Player.Transform.Position) * 2 / 3);
                Assert.True(filled < Most, $"{filled:P0} of the picture is filled {step} steps after setting out towards {way}");
            }
        }
    }

    /// <summary>How much of the picture, but for its foot, shows what is nearer than that.</summary>
    private static float ShareFilled(Surroundings around, float depth)
    {
        var eye = Camera.Main!.Transform.Position;
        // Sends a ray through the middle of each cell of a grid of 12 by 8, leaving out the three
        // lowest rows: 60 rays, the lowest at 3.5 / 8 of the height. A ray that is blocked even in
        // part before the given depth counts as filled, and the mean of the ones and zeros is the
        // share.
        return (float)(from across in Enumerable.Range(0, 12)
                       from up in Enumerable.Range(3, 5)
                       select Camera.Main.RayThrough(new Vector2((across + 0.5f) / 12 * Display.Width, (up + 0.5f) / 8 * Display.Height)).Direction)
            .Average(direction => around.FreeShare(eye, eye + (direction * depth)) < 1 ? 1 : 0);
    }

    /// <summary>
    /// Tries three points at that height, in the middle and 0.2 to either side as the camera sees
    /// it. One wholly free line is enough, so a thin post before the middle does not count as
    /// hiding.
    /// </summary>
    private static bool IsSeen(Surroundings around, float height)
    {
        var (chest, eye) = (Player.Transform.Position + new Vector3(0, height, 0), Camera.Main!.Transform);
        return new[] { -0.2f, 0, 0.2f }.Any(aside => around.FreeShare(chest + (eye.Right * aside), eye.Position) == 1);
    }

    /// <summary>
    /// Leaves the player on foot and the area settled; tests that need a horse mount afterwards.
    /// </summary>
    private static GameRun Begin(string area) => GameRun.OfStart(new RunOptions { SceneName = area })
        .WaitForArea()
        .OnFoot()
        .Step(30);
}
