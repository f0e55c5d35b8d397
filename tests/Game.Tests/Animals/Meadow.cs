/*
 * Starts a game run in a chosen area, gets the rider on foot and gives the tests short ways to
 * reach the running game. The properties look their object up at each use, so they follow a change
 * of area but count on a level that is already running. A horse is made in stages: NewHorse builds
 * data from a breed and genes, Own enters it among the player's horses, and Place puts it into the
 * world near the rider.
 */
namespace Bramblemane.Game.Tests;

/// <summary>The first area with a new player in it, and horses made to order.</summary>
internal static class Meadow
{
    /// <summary>Where the pad is pressed: on the ground, beside the rider.</summary>
    public static readonly Vector2 Thumb = new(900, 200);

    /// <summary>Every place under the open sky, and the cave.</summary>
    public static readonly TheoryData<string> OpenAreas =
        ["Wetfoot Meadow", "Wornstone", "Lastgate", "Mutterwood", "Low Tidings", "The Withers", "Upper Hum", "The Ear"];

    public static HorseManager Herd => Core.Get<HorseManager>()!;

    public static HorseFactoryManager Factory => GameLevel.Instance!.SceneObject.Get<HorseFactoryManager>()!;

    public static UIManager Screens => GameLevel.Instance!.SceneObject.Get<UIManager>()!;

    public static User Owner => Core.Get<UserManager>()!.LocalUser;

    public static Player Rider => GameLevel.Instance!.Player!;

    public static Horse OwnHorse => GameLevel.Instance!.ActiveHorse!;

    public static GameRun Begin(string area = "Wetfoot Meadow") => Begin(new RunOptions { SceneName = area });

    /// <summary>
    /// OnFoot silently does nothing while there is no player, so it has to come after the wait for
    /// the area.
    /// </summary>
    public static GameRun Begin(RunOptions options) => GameRun.OfStart(options)
        .WaitForArea()
        .OnFoot()
        .Step(5);

    /// <summary>One arrives in the saddle.</summary>
    public static GameRun OnFoot(this GameRun run)
    {
        GameLevel.Instance?.Player?.Horse.Dismount();
        return run;
    }

    public static GameRun MountIfAllowed(GameRun run)
    {
        // With no active horse, or with the rider already up, the run goes back at once and no
        // time passes.
        if (GameLevel.Instance!.ActiveHorse is not { } horse || Rider.Horse.IsMounted)
        {
            return run;
        }

        Rider.Horse.Mount(horse);
        return run.Step(120);
    }

    public static SceneObject Villager(string name) => SceneLoader.FindAll<ActorBehaviour>().First(actor => actor.Actor!.Name == name).SceneObject;

    public static Vector2 OnScreen(Vector3 place)
    {
        var screen = Camera.Main!.WorldToScreen(place);
        return new Vector2(screen.X, screen.Y);
    }

    /// <summary>Genes stand in the order Ember (dominant), Ash, Clear Eye, Long Mane (dominant), Full Tail.</summary>
    public static HorseDataInstance NewHorse(string strand1 = "", string strand2 = "", string breed = "Lull Cob") =>
        Herd.GenerateHorseDataInstance(Herd.GenerateHorseModel(Assets.Get<HorseBreed>(breed), new HorseDNAPair(strand1, strand2)));

    /// <summary>
    /// The result is generated from the entry the herd has made, not from the instance passed in,
    /// so tests go on with what is returned.
    /// </summary>
    public static HorseDataInstance Own(HorseDataInstance horse, AnimalSourceType source = AnimalSourceType.Befriended) =>
        Herd.GenerateHorseDataInstance(Owner.Horses.Add(horse.Model, horse.Breed.Name, isNew: false, source));

    public static Horse Place(HorseDataInstance horse, float right, float ahead) =>
        Factory.CreateTameHorse(horse, Beside(right, ahead), Turn.Yaw(110));

    public static Vector3 Beside(float right, float ahead)
    {
        // Offsets turn with the rider: Beside(0.3f, -14) lies 14 behind and slightly to the right.
        // The test fails here if no ground to walk on is found near that spot.
        Assert.True(Navigation.TryFindNearest(Rider.Transform.Position + (Rider.Transform.Right * right) + (Rider.Transform.Forward * ahead), 8, out var ground));
        return ground;
    }

    public static void PassMinutes(double minutes)
    {
        var time = Core.Get<TimeManager>()!;
        // Only the clock moves, counted from its own reading; no frame is stepped, so a test still
        // has to step the run before the world can react.
        time.Setup(time.UtcNow().AddMinutes(minutes));
    }

    public static string DescribeLook(Horse horse) => string.Join(
        ", ",
        new[] { "body", "eyes", "mane", "tail" }.SelectMany(part => horse.HorseData.Parts!.Transform.Find(part)!.Children).Select(piece => piece.SceneObject.Name));
}
