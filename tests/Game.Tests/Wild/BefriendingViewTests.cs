/*
 * Plays befriending encounters in a running game and judges them by what the main camera shows:
 * whether the animal, its sign and the player can be seen apart, whether the hand reaches the
 * horse, and whether the camera stays above the ground. A test begins a run, places an animal with
 * Meet, steps the game forward until the wanted moment, and then measures positions.
 * AsideFromPlayer measures sideways distance on the screen, and FindHidden tests lines of sight in
 * the world. Because the measurements read the live camera, enough steps must pass after each
 * teleport or change of scene before they mean anything.
 */
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Wilderness;

namespace Bramblemane.Game.Tests;

public class BefriendingViewTests
{
    /// <summary>In pixels.</summary>
    private const float Aside = 60;

    private static readonly string[] Breeds = ["Lull Cob", "Hum Alpaca", "Hedgepig"];

    /// <summary>From every side of every place where one can be met. A hedgepig in the heather may stay hidden.</summary>
    [Theory]
    [InlineData("Wetfoot Meadow")]
    [InlineData("Mutterwood")]
    public void Hardly_ever_is_the_animal_hidden_or_how_it_feels(string area)
    {
        // The comparison at the end is strict: of 40 attempts three may be hidden, but not four.
        // It also fails if no place could be tried, since 0 is not less than 0.
        const float Hardly = 0.1f;
        using var run = Begin(area);
        // ToArray reads the positions before Clear is called. A lazy query would search the scene
        // only once the loop below runs.
        var homes = SceneLoader.FindAll<HorseSpawner>().SelectMany(spawner => spawner.SpawnPoints).Select(point => point.Transform.Position).ToArray();
        Clear();
        run.Step(5);
        var (attempts, hidden) = (0, new List<string>());
        foreach (var (number, home) in homes.Index())
        {
            for (var side = 0; side < 4; side++)
            {
                // The four sides lie 90 degrees apart, and each further home turns them by another
                // 37, so that the views differ from home to home: home 2, side 1 gives 90 + 74 =
                // 164 degrees.
                var away = Vector3.Transform(Vector3.UnitZ, Turn.Yaw((side * 90) + (number * 37)));
                // A side without walkable ground within 1.5 of the wanted spot, or without a way
                // from the home to it, is left out and does not count as an attempt.
                if (!Navigation.TryFindNearest(home + (away * 8), 1.5f, out var stand) || !Navigation.CanReach(home, stand))
                {
                    continue;
                }

                // Breeds take turns over homes and sides: home 1, side 2 gives index 3 % 3 = 0,
                // the cob.
                var animal = Meet(Breeds[(number + side) % Breeds.Length], home);
                Rider.Controller.TeleportTo(stand);
                Rider.Transform.Rotation = Turn.Look(-away);
                GameLevel.Instance!.Get<CameraManager>()!.PlayerVirtualCamera!.ForgetPrevious();
                run.StepUntil(() => Befriending.ActiveBefriendingAnimal == animal, 2, $"{animal.SceneObject.Name} at {home}");
                // This has to wait until the new animal is the active one, or befriending would
                // not begin with the animal that is measured.
                Befriending.StartBefriending();
                run.Step(100);
                attempts++;
                if (FindHidden(animal) is { } what)
                {
                    hidden.Add($"the {what} of {animal.SceneObject.Name} at {home} from {stand}");
                    run.Picture($"hidden {area} {attempts}");
                }

                // The animal goes before the next is placed, and a few steps pass, so that it can
                // neither become active again nor stand in the next view.
                animal.SceneObject.Destroy();
                run.Step(3);
            }
        }

        Assert.True(hidden.Count < attempts * Hardly, $"{hidden.Count} of {attempts} were hidden: {string.Join(", ", hidden)}");
    }

    [Fact]
    public void From_the_saddle_the_animal_is_seen_past_the_rider_and_on_foot_the_player_past_the_own_horse()
    {
        using var run = MountIfAllowed(Enter());
        var animal = Meet("Lull Cob", ahead: 11);
        run.Do(BefriendingVerbs.Approach(animal), 60).Step(90).Picture("past the rider");
        Assert.True(AsideFromPlayer(animal.Transform.Position) > Aside);

        // The horse is turned and set moving just before befriending starts again, so the view has
        // to cope with a horse that does not stand conveniently still.
        OwnHorse.Transform.Rotation = Turn.Yaw(90);
        OwnHorse.Require<NavigationAgent>().Velocity = OwnHorse.Transform.Forward * 5;
        Befriending.StartBefriending();
        run.Step(100).Picture("past the own horse");
        // For unit vectors, more than 0.9 means that the rider faces the animal to within about 26
        // degrees.
        Assert.True(Vector3.Dot(Rider.Transform.Forward, VectorUtils.FlatDirection(Rider.Transform.Position, animal.Transform.Position)) > 0.9f);
        var eye = Camera.Main!.Transform.Position;
        // Three points along the horse stand for its body. One is in the way only if it is both
        // nearer to the camera than the rider and less than 60 pixels to the side of the rider.
        Assert.DoesNotContain(
            new[] { -0.9f, 0, 0.9f }.Select(along => OwnHorse.Transform.ToWorld(new Vector3(0, 0, along))),
            part => Vector3.Distance(eye, part) < Vector3.Distance(eye, Rider.Transform.Position) && AsideFromPlayer(part) < Aside);
    }

    [Theory]
    [InlineData(8, true)]
    [InlineData(-6, false)]
    public void Only_an_animal_ahead_moves_the_player_out_of_the_middle(float ahead, bool isAside)
    {
        using var run = Enter();
        var animal = Meet("Lull Cob", ahead);
        run.StepUntil(() => Befriending.ActiveBefriendingAnimal == animal).Step(90).Picture($"animal {ahead} ahead");
        // A point straight ahead of the camera falls on the middle of the screen, so its sideways
        // distance from the player tells how far the player is out of the middle.
        Assert.Equal(isAside, AsideFromPlayer(Camera.Main!.Transform.Position + (Camera.Main.Transform.Forward * 5)) > Aside);
    }

    [Theory]
    [InlineData("Lull Cob")]
    [InlineData("Tidings Pony")]
    [InlineData("Mutterwood Pinto")]
    public void The_hand_finds_the_head_of_a_horse_of_any_size(string breed)
    {
        using var run = Begin();
        run.Win(Meet(breed));
        run.StepUntil(() => SceneLoader.FindAll<BefriendScene>().Any(scene => scene.IsWaitingForTouch)).Step(60).Picture($"offering {breed}");
        AssertTouches(EmotePlayerHorseType.Treat);
        run.Tap(Thumb).Step(110).Picture($"stroking {breed}");
        AssertTouches(EmotePlayerHorseType.Pet);

        // The smallest gap over the spots of this kind and five places along the stroke counts,
        // because the hand may be anywhere in its movement. Single also demands that exactly one
        // pair of hands is enabled.
        static void AssertTouches(EmotePlayerHorseType spot)
        {
            const float Touching = 0.1f;
            var palm = SceneLoader.FindAll<CaringHands>().Single(hands => hands.Enabled).Palm;
            var gap = SceneLoader.FindAll<CareSpots>()
                .Min(spots => new[] { 0, 0.25f, 0.5f, 0.75f, 1 }.Min(stroke => Vector3.Distance(spots.Find(spot)!.PlaceAt(stroke), palm)));
            Assert.InRange(gap, 0, Touching);
        }
    }

    /// <summary>The first cob of all grazes beside a slope.</summary>
    [Fact]
    public void The_cut_scene_is_never_seen_from_within_the_hill()
    {
        using var run = Begin();
        var home = SceneLoader.Active.Roots.SelectMany(root => root.Descend()).First(thing => thing.Name == "before the stile").Transform.Position;
        Clear();
        Rider.Controller.TeleportTo(home - (Vector3.UnitZ * 8));
        run.Step(5).Win(Meet("Lull Cob", home));
        // The height is checked after each single step, as the camera may dip into the slope for
        // only a moment on its way.
        while (!SceneLoader.FindAll<BefriendScene>().Any(scene => scene.IsWaitingForTouch))
        {
            run.Step();
            var eye = Camera.Main!.Transform.Position;
            Assert.True(Terrain.Current!.HeightAt(eye.X, eye.Z) + 0.5f < eye.Y, $"The camera stands at {eye}.");
        }
    }

    /// <summary>
    /// Only the horizontal part counts: two points straight above each other are 0 apart.
    /// </summary>
    private static float AsideFromPlayer(Vector3 place) => MathF.Abs(OnScreen(place).X - OnScreen(Rider.Transform.Position).X);

    /// <summary>
    /// Names what is hidden, the body before the sign, or gives null if both are seen. One of the
    /// three body points may be covered.
    /// </summary>
    private static string? FindHidden(IBefriendable animal)
    {
        var (body, camera) = (animal.Transform, Camera.Main!);
        var around = new Surroundings(body.Position, 25, Layers.All);
        var height = animal.SceneObject.Get<CapsuleCollider>()!.Height;
        // The points scale with the collider, so that small and large breeds are judged alike: at
        // a height of 2 they lie 1.1 up and at -0.8, 0 and 0.8 along the body.
        var seen = new[] { -0.4f, 0, 0.4f }.Count(along => IsSeen(body.ToWorld(new Vector3(0, 0.55f, along) * height)));
        return seen < 2 ? "body" : IsSeen(animal.SceneObject.Get<HorseOSD>()!.SignPosition) ? null : "sign";

        // A point must lie inside the picture and in front of the camera, and the line to the
        // camera must be wholly free; a partly covered one counts as hidden.
        bool IsSeen(Vector3 point) =>
            camera.WorldToViewport(point) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 } && around.FreeShare(point, camera.Transform.Position) == 1;
    }
}
