/*
 * Checks what belongs to a place: things that change with the hour or the weekday, music,
 * strangers, views, wind, thrown objects and sounds along a line. Some tests visit a real area
 * through Visit or Meadow and look objects up by name, others build just the components they need
 * on a Stage. Visit returns only when the level has its player, and GroundTests relies on it as
 * well.
 */
namespace Bramblemane.Game.Tests;

public class PlaceTests
{
    [Fact]
    public void The_village_keeps_its_hours_and_its_washday_and_strangers_come_and_go()
    {
        using var run = Visit("Wornstone");
        var clock = Core.Get<GameTimeManager>()!;
        // Kept from the start, because the same object is switched off and on below and read again
        // in At.
        var attic = Named("attic");
        // Without this the hours set in At would not count.
        clock.OverrideRelativeTime = true;
        Assert.Equal((true, false, "Dark glass"), At(hour: 6));
        Assert.Equal((false, true, "Glass before a rose curtain"), At(hour: 20));

        // What it shows when it is switched on by night must not be taken for its look by day.
        attic.ActiveSelf = false;
        attic.ActiveSelf = true;
        Assert.Equal((true, false, "Dark glass"), At(hour: 6));

        foreach (var isMonday in (bool[])[true, false])
        {
            Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterBool>("Is Monday"), isMonday);
            // Read straight after the value is set, so the cloths have to change without a step.
            Assert.Equal((isMonday, !isMonday), (Named("best cloths").IsActive, Named("drying line").IsActive));
        }

        var stranger = SceneLoader.FindAll<AIGhost>().First();
        var start = stranger.Transform.Position;
        // Another place means a point more than 2 metres from the start with the stranger within 1
        // metre of it. Height is left out of both distances.
        run.StepUntil(
            () => stranger.POIs.Any(place => Flat(place.Position, start) > 2 && Flat(place.Position, stranger.Transform.Position) < 1),
            mostSeconds: 400,
            "a stranger at another place");

        (bool Fire, bool Covers, string? Glass) At(int hour)
        {
            clock.RelativeTimeOverride = new TimeManager.Time(hour, 0);
            run.Step(2);
            return (Named("work").IsActive, Named("covers").IsActive, attic.Get<Renderer>()!.MaterialAt(1)?.Name);
        }

        static float Flat(Vector3 one, Vector3 other) => (one - other).Flattened().Length();
    }

    [Fact]
    public void The_cave_has_music_only_for_whoever_stands_still()
    {
        using var run = Meadow.Begin("The Ear").Step(300);
        Assert.True(Named("music").IsActive);
        // The music is still off 60 steps after the player has let go, so a short halt does not
        // bring it back.
        run.Hold(Meadow.Thumb).MoveTo(Meadow.Thumb + new Vector2(0, 80)).Step(30).LetGo().Step(60);
        Assert.False(Named("music").IsActive);
    }

    [Fact]
    public void Strangers_appear_at_the_points_and_never_at_what_holds_them()
    {
        // The number is drawn between 20 and 20.9, so it is 20 whatever the draw, as long as the
        // fraction is dropped. The agents are switched off so that the ghosts stay where they
        // appear.
        using var stage = new Stage(
            "GhostsSpawner: {templateGhost: ghost, spawnNr: 20-20.9}, children: {points: {children: {one: {at: [1, 0, 0], children: {two: {at: [1, 0, 0]}}}}}}",
            """
            dot: {is: Panel}
            faces: {is: EmojiAssetMap, entries: {LOL: {sprite: dot}}}
            ghost:
              is: Template
              NavigationAgent: {enabled: no}
              CharacterMover:
              CharacterEmote: {emitter: ghost, templateEmitter: ghost, emoteMap: faces}
              AIGhost: {enabled: no}
            """);
        stage.Run.Step();
        var ghosts = stage.Shown.GetAllInChildren<AIGhost>().ToArray();
        Assert.Equal(20, ghosts.Length);
        // Point "two" lies inside "one", which puts it at X = 2. X = 0 would be the holder itself.
        // If both points are equally likely, twenty ghosts miss one of them about once in 500,000
        // runs.
        Assert.Equal([1, 2], ghosts.Select(ghost => ghost.Transform.Position.X).Distinct().Order());
        // As a place to go to, the holder does count, unlike as a place to appear at.
        Assert.Equal(["points", "one", "two"], ghosts[0].POIs.Select(point => point.SceneObject.Name));
    }

    [Fact]
    public void A_view_changes_whenever_the_player_walks_in()
    {
        using var run = Visit("Stable at Lastgate");
        var player = GameLevel.Instance!.Player!;
        var outside = player.Transform.Position;
        var door = Stage.Add(
            """
            at: [-5, 1.5, -14], SphereCollider: {isTrigger: yes, radius: 1.5}, DollyControll: {dollyCamera: dolly, exitCamera: exit},
            children: {dolly: {active: no}, exit: {}}
            """).Transform;
        // The first visit switches to the dolly camera and the second back to the exit. The steps
        // after each teleport let the trigger notice that the player has come or gone.
        foreach (var isDolly in (bool[])[true, false])
        {
            player.Controller.TeleportTo(door.Position);
            run.Step(5);
            player.Controller.TeleportTo(outside);
            run.Step(5);
            Assert.Equal([isDolly, !isDolly], door.Children.Select(view => view.SceneObject.ActiveSelf));
        }
    }

    [Fact]
    public void Wind_changes_its_speed_at_once_and_the_rest_bit_by_bit()
    {
        using var stage = new Stage("GlobalWindController: ");
        stage.Run.Step();
        Assert.Equal((0, 1, 1), Wind());
        stage.Shown.Get<GlobalWindController>()!.UpdateWindController(90, 2, 3, directionTimer: 2);
        stage.Run.Step(59);
        // About one of the two seconds has passed, so direction and amount are halfway, 45 of 90
        // and 1.5 between 1 and 2, while the speed is already 3.
        Assert.Equal((45, 1.5, 3), Wind());
        stage.Run.Step(90);
        // By now 149 steps have gone by, more than the 120 of the timer, and the values must rest
        // at their goals and not run past them.
        Assert.Equal((90, 2, 3), Wind());

        static (double, double, double) Wind() => (Read("Direction", 0), Read("Amount", 1), Read("Speed", 1));

        static double Read(string name, int digits) => Math.Round(GlobalShaderValues.GetNumber("GlobalWind" + name), digits);
    }

    [Fact]
    public void What_is_thrown_flies_ahead_and_is_held_and_made_solid_in_time_unless_it_is_gone()
    {
        using var stage = new Stage(
            "at: [0, 50, 0], RigidbodyThrower: {setKinematicAfter: 1, enableColliderAfter: 2, directionNoise: .5}, BoxCollider: {center: [0, -50, 0]}",
            "coin: {is: Template, LooseBody: {isKinematic: yes}, SphereCollider: {enabled: no}}");
        var heard = new List<string>();
        var coin = Throw("coin", Assets.Get<Template>("coin").Instantiate());
        var velocity = coin.Get<LooseBody>()!.Velocity;
        Assert.Equal(5, velocity.Length(), 0.01f);
        // Noise of up to 0.5 on two axes gives at most √0.5, about 0.71, sideways for each metre
        // ahead. The lower limit shows that there is some noise.
        Assert.InRange((velocity with { Z = 0 }).Length() / velocity.Z, 1e-5f, 0.71f);

        Throw("lost", Assets.Get<Template>("coin").Instantiate()).Destroy();
        Throw("rock", SceneObject.Create("rock"));
        // The rock has no LooseBody: one error is expected, and none of its three callbacks is
        // heard. The 65 steps lead just past the first second, when the coin is to be held.
        stage.Run.ExpectErrors(1).Step(65);
        var held = coin.Transform.Position;
        // At speed 5 the part that goes ahead lies between 5 / √1.5, about 4.1, and 5, so after
        // one second the coin is about that far; the range leaves some slack.
        Assert.InRange(held.Z, 3.5f, 5.2f);
        Assert.False(coin.Get<Collider>()!.Enabled);

        stage.Run.Step(60);
        Assert.Equal((held, true), (coin.Transform.Position, coin.Get<Collider>()!.Enabled));
        // The lost coin was destroyed in flight, so nothing is heard of it after its start.
        Assert.Equal(["coin flies", "lost flies", "coin is held", "coin is solid"], heard);

        SceneObject Throw(string name, SceneObject thing)
        {
            stage.Shown.Get<RigidbodyThrower>()!.Throw(
                thing, () => heard.Add(name + " flies"), () => heard.Add(name + " is held"), () => heard.Add(name + " is solid"));
            return thing;
        }
    }

    [Theory]
    [InlineData("yes", 20, 20, 20, 20)]
    [InlineData("no", 20, 20, 9, 9)]
    [InlineData("yes", 44, 36, 40, 36)]
    [InlineData("yes", 60, 20, 9, 9)]
    public void A_sound_keeps_to_its_way_near_the_listener_and_is_with_whoever_is_inside(string loop, float x, float z, float heardX, float heardZ)
    {
        // Thirteen points make four straight sides of a square 40 wide. Inside a closed loop the
        // sound is at the listener; at (44, 36) it goes to the nearest point of the line, (40,
        // 36); 20 metres from the line, outside or with the loop open, it stays at (9, 9).
        using var stage = new Stage($$$"""
            BezierSpline: {loop: {{{loop}}}, points: [[0, 0, 0], [0, 0, 9], [0, 0, 31], [0, 0, 40], [9, 0, 40], [31, 0, 40], [40, 0, 40],
            [40, 0, 31], [40, 0, 9], [40, 0, 0], [31, 0, 0], [9, 0, 0], [0, 0, 0]]},
            children: {listener: {at: [{{{x}}}, 0, {{{z}}}]}, sound: {at: [9, 0, 9], SplineFollower: {spline: shown, followTransform: listener} } }
            """);
        stage.Run.Step();
        Stage.AssertNear(new Vector3(heardX, 0, heardZ), stage["sound"].Transform.Position, 0.1f);
    }

    [Fact]
    public void What_only_helps_to_build_a_place_is_hidden_from_the_start()
    {
        using var stage = new Stage("children: {ruler: {DisableOnProductionBuild: {}}, wall: {}}");
        // No step is run first, so the ruler has to be hidden as soon as it is made.
        Assert.Equal((false, true), (stage["ruler"].IsActive, stage["wall"].IsActive));
    }

    internal static GameRun Visit(string area)
    {
        var run = GameRun.OfStart(new RunOptions { SceneName = area });
        return run.StepUntil(() => GameLevel.IsValid && GameLevel.Instance!.Player is not null, mostSeconds: 60).Step(5);
    }

    /// <summary>
    /// Finds things that are switched off too, and fails unless exactly one has the name.
    /// </summary>
    private static SceneObject Named(string name) =>
        SceneLoader.Active.Roots.SelectMany(root => root.Descend()).Single(found => found.Name == name);
}
