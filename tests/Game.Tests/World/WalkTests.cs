namespace Bramblemane.Game.Tests;

public class WalkTests
{
    private static readonly Vector2 Thumb = new(667, 260);

    private static Player Player => GameLevel.Instance!.Player!;

    private static Transform View => GameLevel.Instance!.SceneObject.Get<CameraManager>()!.RenderingCamera!.Transform;

    [Fact]
    public void The_pad_steers_by_the_view_and_the_view_comes_round_behind()
    {
        using var run = Begin();
        var (start, ahead) = (Player.Transform.Position, View.Forward.Flattened());
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).Step(60).Picture("pad-ahead");
        var way = (Player.Transform.Position - start).Flattened();
        Assert.InRange(way.Length(), 3, 6);
        Assert.InRange(Angle(way, ahead), -5, 5);

        run.MoveTo(Thumb + new Vector2(80, 30)).Step(10).Picture("pad-aside");
        Assert.InRange(Angle(ahead, Player.Transform.Forward), 30, 120);
        run.LetGo().Step(30).Picture("pad-released");
        Assert.True(Player.Controller.IsStandingStill);
        run.Step(180).Picture("pad-behind");
        Assert.InRange(Angle(View.Forward, Player.Transform.Forward), -10, 10);
    }

    [Fact]
    public void A_tap_walks_to_the_place_and_nobody_gets_into_a_trunk()
    {
        using var run = Begin();
        var tapped = Player.Transform.Position + (View.Forward.Flattened().NormalizedOrZero() * 6);
        run.Tap(OnScreen(tapped)).Step(20).Picture("tap-under-way");
        Assert.False(Player.Controller.IsStandingStill);
        run.StepUntil(() => Player.Controller.IsStandingStill, mostSeconds: 4).Picture("tap-arrived");
        Assert.InRange(Vector3.Distance(tapped.Flattened(), Player.Transform.Position.Flattened()), 0, 0.5f);

        var (foot, radius) = Terrain.Current!.Obstacles.MinBy(trunk => Vector3.Distance(trunk.Foot, Player.Transform.Position));
        for (var step = 0; step < 600; step++)
        {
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

        Walk(_ => VectorUtils.FlatDirection(animal.Transform.Position, Player.Transform.Position), steps: 40);
        Assert.Equal(MoverSpeedType.Running, Player.Controller.SpeedType);
        Walk(away => new Vector3(away.Z, 0, -away.X), steps: 20);
        Assert.Equal(MoverSpeedType.Walking, Player.Controller.SpeedType);
        EventManager<Animal.ToggleBefriending>.Invoke(new(Befriending: false, animal));
        Assert.Equal(MoverSpeedType.Running, Player.Controller.SpeedType);

        void Walk(Func<Vector3, Vector3> way, int steps)
        {
            for (var step = 0; step < steps; step++)
            {
                Player.Controller.WalkDirection(way(VectorUtils.FlatDirection(animal.Transform.Position, Player.Transform.Position)));
                run.Step();
            }
        }
    }

    [Fact]
    public void Without_a_pad_the_player_follows_the_finger_and_stops_under_it()
    {
        using var run = Begin();
        Player.Transform.Parent!.SceneObject.Destroy();
        run.Step();
        Assets.Get<Template>("Tapping rider").Instantiate(new Vector3(26, 2.5f, -84), Quaternion.Identity);
        run.Step(5);
        var goal = Player.Transform.Position + (View.Forward.Flattened().NormalizedOrZero() * 5);
        run.Hold(OnScreen(goal));
        for (var step = 0; step < 240; step++)
        {
            run.MoveTo(OnScreen(goal), seconds: 0);
        }

        Assert.InRange(Vector3.Distance(goal.Flattened(), Player.Transform.Position.Flattened()), 0, 1);
        Assert.True(Player.Controller.IsStandingStill);
        run.LetGo();
    }

    private static GameRun Begin()
    {
        var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" });
        return run.StepUntil(() => GameLevel.IsValid && Player is not null, mostSeconds: 60).Step(5);
    }

    private static Vector2 OnScreen(Vector3 place)
    {
        var screen = Camera.Main!.WorldToScreen(place);
        return new Vector2(screen.X, screen.Y);
    }

    private static float Angle(Vector3 from, Vector3 to) => Turn.Difference(Turn.YawOf(from), Turn.YawOf(to));
}
