namespace Bramblemane.Game.Tests;

public class StartUpTests
{
    [Fact]
    public void A_new_player_comes_from_the_first_picture_into_the_world_by_mouse_alone()
    {
        using var run = GameRun.OfStart();
        TellAge(run).Tap("Bring it in").Tap("Ride out").Tap("Open the gate").StepUntil(() => IsIn("springfields"), what: "the first area");

        Assert.Equal("springfields", GameLevel.Instance!.SceneInformation!.AnalyticsName);
        Assert.Equal("Bertrude", Core.Get<UserManager>()!.LocalUser.Companions.Befriended.Single().Name);
    }

    [Fact]
    public void What_fails_at_the_start_is_tried_again_by_itself_alone_whenever_the_player_wishes()
    {
        using var run = GameRun.OfStart();
        var asked = new List<string>();
        AnalyticsLog.Written += written => asked.Add(written.Name);
        foreach (var call in (ReadOnlySpan<string>)["Login", "GateKeeper", "ServerTimeTicksLocal", "GetCatalog"])
        {
            run.Server.Faults.FailNext(call, 2);
        }

        TellAge(run);
        for (var failure = 0; failure < 8; failure++)
        {
            run.Tap("Try again");
        }

        run.StepUntil(() => IsIn("first_menu"), what: "the menu");
        Assert.Equal(1, asked.Count(name => name == "server_login"));
        Assert.Equal(8, asked.Count(name => name == "open_window") - 2);
    }

    [Fact]
    public void Twenty_areas_later_nothing_is_left_of_those_before()
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" });
        run.StepUntil(() => IsIn("springfields"), what: "the first area");
        var sceneManager = Core.Get<SceneManager>()!;
        (int Listeners, int Components, long Memory) second = default;
        for (var count = 1; count <= 20; count++)
        {
            var next = Assets.Get<SceneAsset>(count % 2 == 0 ? "Wetfoot Meadow" : "Main Menu");
            sceneManager.SwitchTo(next);
            run.StepUntil(() => !sceneManager.IsSwitching, what: "the next area").Step(10);
            if (count == 2)
            {
                second = Count();
            }
        }

        var last = Count();
        Assert.Equal((second.Listeners, second.Components), (last.Listeners, last.Components));
        Assert.InRange(last.Memory, 0, second.Memory + 2_000_000);

        static (int Listeners, int Components, long Memory) Count() =>
            (RunStatics.FindLeftovers().Count, SceneLoader.FindAll<Component>(inactiveToo: true).Count(), GC.GetTotalMemory(forceFullCollection: true));
    }

    private static bool IsIn(string area) =>
        SceneLoader.FindAll<SceneManager>().FirstOrDefault() is { IsSwitching: false, CurrentSceneInfo: { } current } && current.AnalyticsName == area;

    /// <summary>Turns the three drums away from their captions.</summary>
    private static GameRun TellAge(GameRun run) => run
        .StepUntil(() => SceneLoader.FindAll<AgeGateNewWindow>().Any(), what: "the age gate").Step(30)
        .Drag(new Vector2(430, 370), new Vector2(430, 560)).Drag(new Vector2(665, 370), new Vector2(665, 520)).Drag(new Vector2(905, 370), new Vector2(905, 700))
        .Step(60).Tap("Go on");
}
