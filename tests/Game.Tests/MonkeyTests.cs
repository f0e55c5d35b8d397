/*
 * Lets a Monkey play with random input for a while and fails if the game breaks under it. The
 * first test varies the player, the area and the seed. The second breaks one thing on purpose and
 * expects the monkey to report just that, so that a silent monkey cannot be mistaken for a sound
 * game.
 */
using System.Globalization;

namespace Bramblemane.Game.Tests;

public sealed class MonkeyTests(ITestOutputHelper output) : IDisposable
{
    /// <summary>
    /// The order decides which area a seed leads to, so inserting a name changes what an old seed
    /// plays.
    /// </summary>
    private static readonly string[] Areas =
    [
        "Wetfoot Meadow", "Wornstone", "Lastgate", "Stable at Lastgate", "Low Tidings", "Mutterwood", "Main Menu", "Kitchen at Lastgate",
        "The Withers", "Upper Hum", "The Ear",
    ];

    /// <summary>
    /// Playing time for each case, 2 minutes unless the environment sets it. The invariant culture
    /// reads 0.5 alike on every machine.
    /// </summary>
    private static readonly double Minutes = double.Parse(Environment.GetEnvironmentVariable("BRAMBLEMANE_MONKEY") ?? "2", CultureInfo.InvariantCulture);

    private readonly DirectoryInfo _profile = Directory.CreateTempSubdirectory("bramblemane-");

    /// <summary>
    /// xUnit makes a new instance for each case, so each has a folder of its own. The run inside
    /// the test is disposed before this.
    /// </summary>
    public void Dispose() => _profile.Delete(recursive: true);

    [Theory]
    [InlineData("New player", 0)]
    [InlineData("Mid game", 1)]
    [InlineData("Rich player", 2)]
    [InlineData(null, 3)]
    [InlineData("Seven gates open", 1)]
    public void Senseless_input_breaks_nothing(string? player, int place)
    {
        // With a first seed of 5, place 1 picks the area at index 6, the Main Menu, and the monkey
        // gets seed 51. The same first seed repeats the same choice.
        using var run = player is null ? StartForTheFirstTime() : StartAs(player, Areas[(GameRun.FirstSeed + place) % Areas.Length]);

        output.WriteLine(new Monkey(run, seed: (GameRun.FirstSeed * 10) + place).Play(TimeSpan.FromMinutes(Minutes)));
    }

    [Theory]
    [InlineData("An error was logged")]
    [InlineData("Input stays switched off")]
    [InlineData("Nothing on the screen can be pressed any more")]
    [InlineData("The sun stands still")]
    [InlineData("The rider is not seen")]
    [InlineData("Somebody stands inside the rider")]
    [InlineData("The hand button does nothing")]
    [InlineData("The player has lost")]
    public void The_monkey_notices_what_it_is_there_for(string fault)
    {
        using var run = Meadow.Begin("Kitchen at Lastgate");
        var monkey = new Monkey(run, seed: 1);
        // Each name is also the start of the message that Play has to throw, so the wording here
        // and there must change together. A name without an arm of its own gets the window that
        // covers all input.
        Action breakIt = fault switch
        {
            "An error was logged" => () => Log.E("On purpose"),
            "Input stays switched off" => Errands.Level<InputManager>().DisableInputModule,
            "The sun stands still" => () => Errands.Level<GameTimeManager>().OverrideRelativeTime = true,
            "The rider is not seen" => () => Meadow.Rider.Display.IsShown = false,
            "Somebody stands inside the rider" => () => Assets.Get<Template>("Maud in person").Instantiate(Meadow.Rider.Transform).Require<NavigationAgent>().Enabled = false,
            "The hand button does nothing" => () => OfferNothing(run),
            "The player has lost" => () => Meadow.Owner.Items.TakeItem(Meadow.Owner.Items.UniqueItems.First().Id, 1),
            _ => () => Meadow.Screens.OpenWindow(Assets.Get<WindowHandle>("InputCover")),
        };
        breakIt();

        Assert.StartsWith(fault, Assert.Throws<InvalidOperationException>(() => monkey.Play(TimeSpan.FromMinutes(1))).Message);
    }

    /// <summary>Somebody is beside the rider, and the button that turns to them is dead.</summary>
    private static void OfferNothing(GameRun run)
    {
        var hand = SceneLoader.FindAll<HUDInteractButton>().Single().SceneObject.GetInChildren<Button>()!;
        hand.OnClick = null;
        Assets.Get<Template>("Maud in person").Instantiate(Meadow.Beside(0, 1), Quaternion.Identity);
        // The button is tapped once it offers itself, so that the dead press has really happened
        // before the monkey plays.
        run.StepUntil(() => hand.CanBeUsed).Step(30).Tap(hand.Rectangle.WorldRect.Center);
    }

    private static GameRun StartForTheFirstTime() => StartUpTests.TellAge(GameRun.OfStart());

    private GameRun StartAs(string player, string area)
    {
        // The player is written into the folder first, as the game reads its profile from there
        // when it starts.
        GameRun.MakePlayer(player, _profile.FullName);
        return GameRun.OfGame(new RunOptions { SceneName = area, ProfileFolder = _profile.FullName }).WaitForArea();
    }
}
