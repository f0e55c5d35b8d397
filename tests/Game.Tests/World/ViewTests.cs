namespace Bramblemane.Game.Tests;

/// <summary>The camera behind the rider.</summary>
public class ViewTests
{
    private static Player Player => GameLevel.Instance!.Player!;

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

        var random = new Random(5);
        var hiddenSteps = 0;
        for (var walk = 0; walk < 24; walk++)
        {
            var place = new Vector3(x + random.Next(-reach, reach), 0, z + random.Next(-reach, reach));
            mover.Get<NavigationAgent>()!.Warp(place with { Y = Terrain.Current!.HeightAt(place.X, place.Z) });
            mover.Transform.Rotation = Turn.Yaw(random.Next(360));
            Cameras.PlayerVirtualCamera!.ForgetPrevious();
            var around = new Surroundings(mover.Transform.Position, 25, Layers.All);
            var direction = Vector3.Transform(Vector3.UnitZ, Turn.Yaw(random.Next(360)));
            for (var step = 0; step < 120; step++)
            {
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

    [Fact]
    public void A_far_jump_is_seen_from_one_place_and_the_view_can_be_shaken()
    {
        using var run = Begin("Wetfoot Meadow");
        var (behind, camera) = (Cameras.ActiveVirtualCamera, Cameras.RenderingCamera!);
        Jump(SkillChallenges.FarJumpEvent.JumpState.Preparing);
        Assert.True(Cameras.IsBlending());
        run.Step(60).Picture("jump-prepared");
        var place = camera.Transform.Position;

        Jump(SkillChallenges.FarJumpEvent.JumpState.Jumped);
        Player.Controller.TeleportTo(Player.Transform.Position + (Player.Transform.Forward * 6));
        run.Step(30).Picture("jump-over");
        Assert.Equal(place, camera.Transform.Position);
        Assert.Equal(0.5f, camera.Camera!.WorldToViewport(Player.Transform.Position).X, 0.05f);

        var noise = Cameras.SetCameraShake(Assets.Get<CameraShakeAsset>("Thud"))!;
        run.Step(5);
        Assert.NotEqual(place, camera.Transform.Position);
        Cameras.ResetCameraShake(noise);
        run.Step();
        Assert.Equal(place, camera.Transform.Position);

        Jump(SkillChallenges.FarJumpEvent.JumpState.Landed);
        Assert.Same(behind, Cameras.ActiveVirtualCamera);

        var switches = new List<float>();
        camera.Camera.BeforeRender += () => switches.Add(GlobalShaderValues.GetNumber("MUL_AMBIENT"));
        Cameras.GetFrame().Dispose();
        Assert.Equal([1, 0], switches.Append(GlobalShaderValues.GetNumber("MUL_AMBIENT")));

        static void Jump(SkillChallenges.FarJumpEvent.JumpState state) =>
            EventManager<SkillChallenges.FarJumpEvent>.Invoke(new("ditch", null!, state));
    }

    private static bool IsSeen(Surroundings around, float height)
    {
        var (chest, eye) = (Player.Transform.Position + new Vector3(0, height, 0), Camera.Main!.Transform);
        return new[] { -0.2f, 0, 0.2f }.Any(aside => around.FreeShare(chest + (eye.Right * aside), eye.Position) == 1);
    }

    private static GameRun Begin(string area) => GameRun.OfStart(new RunOptions { SceneName = area })
        .WaitForArea()
        .OnFoot()
        .Step(30);
}
