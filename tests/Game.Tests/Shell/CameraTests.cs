/*
 * Checks which camera renders, how testers may move it, how an animal is brought into view, and
 * where a horse may appear in relation to the view. Every test builds its own small scene in an
 * empty run. Begin creates and binds a CameraManager, and must come before AddCamera in the tests
 * that use both, so that the cameras find it.
 */
namespace Bramblemane.Game.Tests;

public class CameraTests
{
    [Fact]
    public void Only_the_camera_that_came_last_is_on_and_the_one_below_returns()
    {
        using var run = GameRun.OfEmptyScene();
        var manager = Begin();
        var (first, second, third) = (AddCamera(), AddCamera(), AddCamera());
        Assert.Equal((false, false, true, third), (first.IsActiveAndEnabled, second.IsActiveAndEnabled, third.IsActiveAndEnabled, manager.RenderingCamera));

        // Taking away a camera from the middle changes nothing for first, because third is still
        // above it.
        second.SceneObject.Destroy();
        run.Step();
        Assert.False(first.IsActiveAndEnabled);

        third.SceneObject.Destroy();
        run.Step();
        Assert.Equal((true, first), (first.IsActiveAndEnabled, manager.RenderingCamera));

        first.SceneObject.Destroy();
        run.Step();
        // With no camera left there is nothing to render or to blend between, and both questions
        // still have an answer.
        Assert.Equal((null, false), (manager.RenderingCamera, manager.IsBlending()));
    }

    [Fact]
    public void Testers_move_the_camera_about_what_it_looks_at_and_never_past_it()
    {
        using var run = GameRun.OfEmptyScene();
        var manager = Begin();
        var view = SceneObject.Create("view").Add<VirtualCamera>();
        view.Transform.Position = new Vector3(0, 0, -5);
        (view.LookAt, view.LookOffset) = (SceneObject.Create("horse").Transform, Vector3.Zero);
        var camera = AddCamera();
        camera.VirtualCameraBrain = camera.SceneObject.Add<CameraBrain>();
        run.Step();

        manager.HasCameraBeenMoved = true;
        // Of the five units to the horse, 9 would lead past it and leaves no trace in the result;
        // the 2 leaves a distance of 3.
        manager.SetCameraDistance(new Vector2(0, 9));
        manager.SetCameraDistance(new Vector2(0, 2));
        // Turning by 90 degrees about the vertical moves the camera from the -Z side to +X, and
        // the offset lifts it by 1, which gives (3, 1, 0) looking along -X.
        manager.SetCameraRotation(new Vector2(90, 0));
        manager.SetCameraOffset(new Vector2(0, 1));
        run.Step();
        Assert.Equal((new Vector3(3, 1, 0), -Vector3.UnitX), (Vector3.Round(camera.Transform.Position), Vector3.Round(camera.Transform.Forward)));

        // Once the flag is cleared, the camera is back at the exact position of its virtual
        // camera.
        manager.HasCameraBeenMoved = false;
        run.Step();
        Assert.Equal(view.Transform.Position, camera.Transform.Position);
    }

    [Fact]
    public void An_animal_being_befriended_comes_into_view_and_turns_round_on_its_way_out()
    {
        using var run = GameRun.OfEmptyScene();
        ContentTypes.AddFrom(typeof(CameraManager).Assembly);
        Assets.Use(AssetIndex.Parse(("camera.yaml", """
            view:
              is: Template
              TargetGroup:
              ThirdPersonCameraController: {targetGroup: ., tweenTime: 1}
            """)));
        var controller = Assets.Get<Template>("view").Instantiate().Get<ThirdPersonCameraController>()!;
        var group = controller.Get<TargetGroup>()!;
        var animal = SceneObject.Create("animal").Add<Beast>();

        Toggle(true);
        run.Step(30);
        // The tween takes one second, so 30 steps are half of it; the tolerance covers about one
        // step of 1/60.
        Assert.Equal(0.5f, Assert.Single(group.Members).Weight, 0.02f);
        run.Step(60);
        Assert.Equal(1, group.Members[0].Weight);

        // The second call finds the animal already on its way out and must not disturb that.
        Toggle(false);
        Toggle(false);
        run.Step(45);
        // After 45 steps out the weight is 0.25, and 15 steps in bring it to 0.5, so the way back
        // starts from the present weight and not from zero.
        Toggle(true);
        run.Step(15);
        Assert.Equal(0.5f, Assert.Single(group.Members).Weight, 0.02f);

        Toggle(false);
        run.Step(60);
        // An animal that has faded out is removed from the group, not kept with a weight of zero.
        Assert.Empty(group.Members);

        void Toggle(bool befriending) =>
            EventManager<Animal.ToggleBefriending>.Invoke(new Animal.ToggleBefriending(befriending, animal));
    }

    [Fact]
    public void A_horse_appears_where_it_can_walk_and_out_of_sight_when_asked()
    {
        using var run = GameRun.OfEmptyScene();
        Assets.Use(AssetIndex.Parse(("layers.yaml", "layers: {is: LayerTable, names: {Walkable: 8}}")));
        Begin();
        var camera = AddCamera();
        camera.Transform.SetPose(new Vector3(0, 1.5f, -8), Quaternion.Identity);
        var player = SceneObject.Create("player").Transform;
        // Without any ground the search fails, and the place handed back is the player's own
        // position.
        Assert.False(NavMeshUtils.DetermineSafeSpawn(player, out var place, out _));
        Assert.Equal(player.Position, place);

        var ground = SceneObject.Create("ground");
        // The box is 1 high, so a centre at -0.5 puts the walkable surface at height 0, where the
        // player stands.
        ground.Transform.Position = new Vector3(0, -0.5f, 0);
        ground.Layer = Layers.Number("Walkable");
        var floor = new BoxCollider { Size = new Vector3(60, 1, 60), IsFloor = true };
        ground.Add(floor);
        run.Step(2);

        Assert.True(NavMeshUtils.DetermineSafeSpawn(player, out place, out _));
        Assert.Equal(2, place.X, 0.3f);
        // The ground that just offered a place offers none once the view is ruled out.
        Assert.False(NavMeshUtils.DetermineSafeSpawn(player, out _, out _, forceOutsideCameraFrustrum: true));

        // A single search may fail, so a hundred are made and the failures are left out; NotEmpty
        // then keeps the check below from passing on an empty list.
        var found = Enumerable.Range(0, 100)
            .Select(_ => NavMeshUtils.FindSafeSpawnOutsideFrustum(player.Position, out var spawn, 0.2f, 2) ? spawn : (Vector3?)null)
            .OfType<Vector3>()
            .ToArray();
        Assert.NotEmpty(found);
        Assert.All(found, spawn => Assert.False(camera.IsInsideFrustum(spawn)));
    }

    private static CameraManager Begin()
    {
        var manager = SceneObject.Create("cameras").Add<CameraManager>();
        DependencyManager.Instance.Bind(manager);
        return manager;
    }

    private static MainCamera AddCamera()
    {
        var camera = SceneObject.Create("camera");
        camera.Add<Camera>();
        return camera.Add<MainCamera>();
    }
}
