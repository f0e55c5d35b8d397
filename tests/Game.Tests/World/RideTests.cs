namespace Bramblemane.Game.Tests;

/// <summary>What a new player does first, by mouse alone.</summary>
public class RideTests
{
    private static readonly Vector2 Thumb = new(667, 260);

    private static GameLevel Level => GameLevel.Instance!;

    private static Player Player => Level.Player!;

    [Fact]
    public void The_first_ride_leads_to_a_neighbour_and_into_the_next_area_and_back()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" });
        Arrive(run, "springfields").Picture("ride-01-arrived");
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).Step(40).Picture("ride-02-on-foot").LetGo().Step(30);

        TapOn(run, Level.ActiveHorse!.SceneObject, height: 1);
        run.StepUntil(() => Player.Horse.IsMounted, what: "mounting").Step(20).Picture("ride-03-getting-on").Step(80).Picture("ride-04-mounted");

        var start = Player.Transform.Position;
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).Step(150).Picture("ride-05-gallop");
        Assert.InRange(Vector3.Distance(start, Player.Transform.Position), 8, 40);
        run.MoveTo(Thumb + new Vector2(70, 30)).Step(30).Picture("ride-06-turning").LetGo().Step(60);

        run.Tap("Get off").Step(15).Picture("ride-07-getting-off").Step(60).Picture("ride-08-off");
        Assert.False(Player.Horse.IsMounted);

        var maud = SceneLoader.FindAll<ActorBehaviour>().First(actor => actor.Actor!.Name == "Maud").SceneObject;
        Player.Controller.TeleportTo(maud.Transform.Position + new Vector3(-4, 0, -1));
        Player.Transform.Rotation = Turn.Look(VectorUtils.FlatDirection(Player.Transform.Position, maud.Transform.Position));
        run.Step(90);
        TapOn(run, maud, height: 1);
        run.StepUntil(() => Widget.FindPlace("Where, then?") is not null, what: "a greeting").Step(30).Picture("ride-09-maud");
        run.Tap("Where, then?").StepUntil(() => Widget.FindPlace("Thank you") is not null, what: "an answer").Step(30).Picture("ride-10-answer");
        run.Tap("Thank you").Step(60);

        Travel(run, "saltstone", "ride-11-signpost").Picture("ride-12-wornstone");
        Travel(run, "springfields", "ride-13-signpost-back").Picture("ride-14-home");
    }

    private static GameRun Arrive(GameRun run, string area) => run
        .StepUntil(() => GameLevel.IsValid && Level.SceneInformation!.AnalyticsName == area && !Core.Get<SceneManager>()!.IsSwitching, mostSeconds: 60, what: area)
        .Step(30);

    private static GameRun Travel(GameRun run, string area, string picture)
    {
        var signpost = SceneLoader.FindAll<NPCAgentFlowGraph>().First(flow => flow.Graph!.Name.StartsWith("The way", StringComparison.Ordinal)).SceneObject;
        Player.Controller.TeleportTo(signpost.Transform.Position + new Vector3(0, 0, -3));
        Player.Transform.Rotation = Quaternion.Identity;
        run.Step(120);
        TapOn(run, signpost, height: 1);
        run.StepUntil(() => Widget.FindPlace("Set out") is not null, what: "the signpost's question").Step(30).Picture(picture);
        return Arrive(run.Tap("Set out"), area);
    }

    private static void TapOn(GameRun run, SceneObject target, float height)
    {
        var screen = Camera.Main!.WorldToScreen(target.Transform.Position + new Vector3(0, height, 0));
        run.Tap(new Vector2(screen.X, screen.Y));
    }
}
