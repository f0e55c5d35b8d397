/*
 * Checks the way from the first picture into the world, with and without failing server calls, and
 * what stays behind after many changes of area. Each test begins with GameRun.OfStart and plays by
 * taps, drags and steps; TellAge passes the age gate, which a new profile meets first. IsIn is the
 * condition for waiting: it compares the analytics name of the current area, so "Wetfoot Meadow"
 * is awaited as "springfields".
 */
namespace Bramblemane.Game.Tests;

public class StartUpTests
{
    [Fact]
    public void A_new_player_comes_from_the_first_picture_into_the_world_by_mouse_alone()
    {
        using var run = GameRun.OfStart();
        TellAge(run).Tap(LocalizationEnum.GIFT_TAKE).Tap(LocalizationEnum.MENU_PLAY).Tap(LocalizationEnum.MENU_INFO_GO_ON).StepUntil(() => IsIn("springfields"), what: "the first area");

        Assert.Equal("springfields", GameLevel.Instance!.SceneInformation!.AnalyticsName);
        Assert.Equal("Bertrude", Core.Get<UserManager>()!.LocalUser.Companions.Befriended.Single().Name);
    }

    /// <summary>
    /// partsBefore is the number of the last loading part announced when the call fails. For
    /// GetCatalog it is 4, so the parts noted by then are 0, 1, 2, 3 and 4.
    /// </summary>
    [Theory]
    [InlineData("Login", 1)]
    [InlineData("GateKeeper", 2)]
    [InlineData("ServerTimeTicksLocal", 3)]
    [InlineData("GetCatalog", 4)]
    [InlineData("GetFiles", 5)]
    public void What_fails_at_the_start_is_tried_again_by_itself_alone_whenever_the_player_wishes(string call, int partsBefore)
    {
        using var run = GameRun.OfStart();
        var reported = new List<string>();
        var parts = new List<int>();
        AnalyticsLog.Written += written => reported.Add(written.Name);
        EventManager<Scenes.LoadingPercentEvent>.Subscribe(NotePart);
        run.Server.Faults.FailNext(call, 3);

        TellAge(run);
        for (var failure = 0; failure < 3; failure++)
        {
            run.StepUntil(() => Widget.FindPlace("Try again") is not null, what: "the question").Step(120).Picture("offline");
            // The list is the same after each of the three failures, so a retry repeats neither
            // the finished parts nor their announcements. The 120 steps before it show that
            // nothing goes on until the player taps.
            Assert.Equal(Enumerable.Range(0, partsBefore + 1), parts);
            run.Tap(LocalizationEnum.OFFLINE_RETRY);
        }

        run.StepUntil(() => IsIn("first_menu"), what: "the menu");
        EventManager<Scenes.LoadingPercentEvent>.Unsubscribe(NotePart);
        // Parts 0 to 10 have each come once and in order, in spite of three retries; Take leaves
        // aside whatever is announced after them.
        Assert.Equal(Enumerable.Range(0, 11), parts.Take(11));
        Assert.Single(reported, "server_login");
        Assert.Single(reported, "startup_load_time");

        // Percent is a fraction of 11 parts, and rounding undoes the division: 4/11 times 11 may
        // come out just below 4, which a bare cast would turn into 3.
        void NotePart(Scenes.LoadingPercentEvent loading) => parts.Add((int)MathF.Round(loading.Percent * 11));
    }

    [Fact]
    public void The_welcome_gift_waits_through_a_failed_start_and_comes_once()
    {
        // All runs of this test share one profile folder, so each start finds what the one before
        // has saved.
        var options = new RunOptions { ProfileFolder = Directory.CreateTempSubdirectory("bramblemane-").FullName };
        using (var failed = GameRun.OfStart(options))
        {
            failed.Server.Faults.FailNext("GetCatalog");
            // The run is left at the window that reports the failure, before the menu is reached,
            // so the gift is still to come.
            TellAge(failed).StepUntil(() => SceneLoader.FindAll<InternetRequirementWindow>().Any());
        }

        foreach (var isShown in (bool[])[true, false, false])
        {
            // No age is told here: it was given in the failed start, and the profile has kept it.
            using var run = GameRun.OfStart(options).WaitForArea("First Menu").Step(30);
            var user = Core.Get<UserManager>()!.LocalUser;
            Assert.Equal(isShown, SceneLoader.FindAll<BetaUpdateGiftWindow>().Any());
            // The balance is the same in all three starts, which shows that the gift is credited
            // once and not each time.
            Assert.Equal((150, 15, 1), (user.Currency.Soft, user.Currency.Hard, user.Companions.Befriended.Count));
        }

        Directory.Delete(options.ProfileFolder, recursive: true);
    }

    [Theory]
    [InlineData("Main Menu")]
    [InlineData("Wornstone")]
    [InlineData("Stable at Lastgate")]
    public void Twenty_areas_later_nothing_is_left_of_those_before(string visited)
    {
        using var run = GameRun.OfStart(new RunOptions { SceneName = "Wetfoot Meadow" });
        run.StepUntil(() => IsIn("springfields"), what: "the first area");
        var sceneManager = Core.Get<SceneManager>()!;

        // Passers-by dress by chance, and a model stays once it was worn: the wardrobe is filled before anything is counted.
        foreach (var file in Directory.GetFiles(Path.Combine(Assets.Folder, "models"), "*" + ModelFile.Extension))
        {
            Models.Find(Path.GetFileNameWithoutExtension(file));
        }

        Detail.Fix(0.5f);
        (int Listeners, int Components, long Memory) second = default;
        for (var count = 1; count <= 20; count++)
        {
            // Odd rounds go to the visited area and even ones back to the meadow, so rounds 2 and
            // 20 are both counted in the same place.
            var next = Assets.Get<SceneAsset>(count % 2 == 0 ? "Wetfoot Meadow" : visited);
            sceneManager.SwitchTo(next);
            run.StepUntil(() => !sceneManager.IsSwitching, what: "the next area").Step(20);
            // The first round trip may load things that stay for good, so counting starts only
            // after it.
            if (count == 2)
            {
                second = Count();
            }
        }

        var last = Count();
        TestContext.Current.TestOutputHelper!.WriteLine($"second {second}, last {last}");
        Assert.Equal((second.Listeners, second.Components), (last.Listeners, last.Components));
        // Listeners and components must match exactly, but memory may grow by two million bytes,
        // since its size is never quite the same.
        Assert.InRange(last.Memory, 0, second.Memory + 2_000_000);

        // Inactive components are counted too, and the forced collection keeps garbage that is
        // merely waiting out of the memory figure.
        static (int Listeners, int Components, long Memory) Count() =>
            (RunStatics.FindLeftovers().Count, SceneLoader.FindAll<Component>(inactiveToo: true).Count(), GC.GetTotalMemory(forceFullCollection: true));
    }

    /// <summary>
    /// Without a scene manager, during a switch or before an area is set the pattern does not match
    /// and the answer is false, so this can be polled from the very start.
    /// </summary>
    private static bool IsIn(string area) =>
        SceneLoader.FindAll<SceneManager>().FirstOrDefault() is { IsSwitching: false, CurrentSceneInfo: { } current } && current.AnalyticsName == area;

    /// <summary>Turns the three drums away from their captions.</summary>
    internal static GameRun TellAge(GameRun run) => run
        .StepUntil(() => SceneLoader.FindAll<AgeGateNewWindow>().Any(), what: "the age gate").Step(30)
        .Drag(new Vector2(430, 370), new Vector2(430, 560)).Drag(new Vector2(665, 370), new Vector2(665, 520)).Drag(new Vector2(905, 370), new Vector2(905, 700))
        .Step(60).Tap(LocalizationEnum.AGE_GO_ON);
}
