using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>What a new player does first, by mouse alone. It is also played in a real window, of which a process has one.</summary>
public class RideTests
{
    [Fact]
    public void The_first_ride_leads_to_a_neighbour_and_into_the_next_area_and_back()
    {
        using var run = Begin().Step(30).Picture("ride-01-arrived");
        run.Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).Step(30).Picture("ride-02-on-foot").LetGo().Step(30);

        run.TapOn(OwnHorse.SceneObject).StepUntil(() => Rider.Horse.IsMounted, mostSeconds: 2, what: "mounting");
        run.Step(36).Picture("ride-03-getting-on").Step(70).Picture("ride-04-mounted");

        var maud = Villager("Maud");
        SteerTo(run, new Vector3(22, 0, -76)).Picture("ride-05-gallop");
        Assert.Equal(OwnHorse.Mover.SpeedRunning, OwnHorse.Get<NavigationAgent>()!.Velocity.Length(), 0.5f);
        SteerTo(run, new Vector3(4, 0, -72)).Picture("ride-06-across-the-grass");
        SteerTo(run, maud.Transform.Position, near: 9).LetGo();

        run.Tap("Get off").Step(18).Picture("ride-07-getting-off").Step(70).Picture("ride-08-off");
        Assert.False(Rider.Horse.IsMounted);

        SteerTo(run, maud.Transform.Position, near: 3).LetGo().Step(60).TapOn(maud, height: 2.2f);
        run.StepUntil(() => Widget.FindPlace("Where, then?") is not null, what: "a greeting").Step(30).Picture("ride-09-maud");
        run.Tap("Where, then?").StepUntil(() => Widget.FindPlace("Thank you") is not null, what: "an answer").Step(30).Picture("ride-10-answer");
        run.Tap("Thank you").Step(60);

        Travel(run, "saltstone", "ride-11-signpost").Picture("ride-12-wornstone");
        Travel(run, "springfields", "ride-13-signpost-back").Picture("ride-14-home");
    }

    /// <summary>Pulls the pad towards a place as a hand does, by what the screen shows, and keeps it held.</summary>
    private static GameRun SteerTo(GameRun run, Vector3 goal, float near = 2)
    {
        run.LetGo().Hold(Thumb).MoveTo(Thumb + new Vector2(0, 14), seconds: 0);
        return run.StepUntil(
            () =>
            {
                var way = (goal - Rider.Transform.Position).Flattened();
                var (across, up) = MathF.SinCos((Turn.YawOf(way) - Turn.YawOf(Camera.Main!.Transform.Forward)) * Turn.ToRadians);
                Engine.Input.Post(new InputEvent.MouseMoved(Thumb + new Vector2(0, 14) + (new Vector2(across, up) * 80)));
                return way.Length() < near;
            },
            what: $"getting to {goal}");
    }

    private static GameRun Travel(GameRun run, string area, string picture)
    {
        var signpost = SceneLoader.FindAll<NPCAgentFlowGraph>().First(flow => flow.Graph!.Name.StartsWith("The way", StringComparison.Ordinal)).SceneObject;
        SteerTo(run, signpost.Transform.Position, near: 3).LetGo().Step(90).TapOn(signpost, height: 1.8f);
        run.StepUntil(() => Widget.FindPlace("Set out") is not null, what: "the signpost's question").Step(30).Picture(picture);
        return run.Tap("Set out")
            .StepUntil(
                () => GameLevel.IsValid && GameLevel.Instance!.SceneInformation!.AnalyticsName == area && !Core.Get<SceneManager>()!.IsSwitching,
                mostSeconds: 60,
                what: area)
            .Step(30);
    }
}
