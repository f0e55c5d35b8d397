/*
 * Plays the debug menu as a tester would, in whole runs of the game, and checks what its controls
 * do to the live state. A test begins a run with Start, goes to a page with Open and uses a
 * control on it with Work, then reads the managers, or asks Shown, Titles and Says what the menu
 * shows. The runs of one test share a profile folder, so a later one goes on from what an earlier
 * one saved. Each run is disposed before the next one starts.
 */
using Bramblemane.Game.DebugMenu;

namespace Bramblemane.Game.Tests;

public sealed class DebugMenuTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new object of this class for each test and each row of a theory. So no test
    /// meets the profile of another, while the runs within one test find the same folder.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("bramblemane-").FullName;

    private static User User => Core.Get<UserManager>()!.LocalUser;

    private static DebugManager Manager => Core.Get<DebugManager>()!;

    private static Page Shown => SceneLoader.FindAll<Page>().Single();

    /// <summary>
    /// Pages that are not shown are counted too, so this tells with which set of pages the menu was
    /// opened: 23 after F1, but two after F2.
    /// </summary>
    private static string[] Titles => [.. SceneLoader.FindAll<Page>(inactiveToo: true).Select(page => page.Title)];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void The_keys_open_the_menu_only_for_testers_and_on_the_page_used_last()
    {
        using (var player = Start(isDebug: false))
        {
            player.Press(Key.F1);
            Assert.False(Manager.IsMenuOpen);
        }

        using var run = Start().Press(Key.F1);
        Assert.Equal(23, Titles.Length);
        run.Tap("<").Tap("Log").Press(Key.F1).Press(Key.F1);
        Assert.Equal("Log", Shown.Title);

        for (var line = 0; line <= DebugManager.MostLogMessages; line++)
        {
            EngineLog.Information($"line {line}");
        }

        Assert.Equal(("line 1", "line 1000"), (Manager.LogMessages.First().Message, Manager.LogMessages.Last().Message));
        run.Step(2);
        Assert.True(Says("line 1000"));
        Work(run, "Log", "Show", "Messages");
        Assert.False(Says("line 1000"));

        run.Press(Key.F1).Press(Key.F2);
        Assert.Equal(["Quests", "Stave States"], Titles);

        run.Press(Key.Escape).Step(10);
        Assert.Equal((false, true), (Manager.IsMenuOpen, Core.Require<UIManager>().IsScreenFree));
    }

    [Theory]
    [InlineData("New player")]
    [InlineData("Rich player")]
    public void Every_control_of_every_page_works(string player)
    {
        GameRun.MakePlayer(player, _folder);
        using var run = Start().Press(Key.F1);
        // The titles are read into an array once, so the menu may close and open during the loop.
        // False sorts before true, which puts Areas last and leaves the other pages in their
        // order.
        foreach (var title in Titles.Where(title => title != "Camera Controller").OrderBy(title => title == "Areas"))
        {
            Open(run, title).Step(20).Picture($"{player} {title}");

            // Of controls that are repeated for each breed or item, only the first is used.
            HashSet<string> worked = [];
            // The search begins again after each use, because a control may have changed the page.
            // Add is reached only for a control that can be used, so one that is disabled now
            // still gets its turn if it becomes usable later. It returns false for a kind already
            // worked, and the loop ends when no new kind is left.
            while (Shown.SceneObject.GetAllInChildren<Widget>().FirstOrDefault(widget => widget.CanBeUsed && worked.Add(KindOf(widget))) is { } control)
            {
                ((ISubmit)control).OnSubmit();
                run.Step(3);
                if (!Manager.IsMenuOpen)
                {
                    run.StepUntil(() => Core.Get<SceneManager>() is { IsSwitching: false, IsLoading: false } && GameLevel.IsValid, 60).Step(5);
                    Core.Get<UIManager>()!.CloseAllWindows();
                    Open(run, title);
                }
            }
        }

        // Controls of the same kind count as one. On the pages listed here the row belongs to the
        // kind, so Override hour/+1 and Override minute/+1 are both used; on others a +1 in ten
        // rows is used once. The row's name is cut at its first colon.
        static string KindOf(Widget widget) =>
            widget.SceneObject.Name.Contains(" - ", StringComparison.Ordinal) ? "quest"
            : widget.Transform.Parent!.SceneObject.Name.Split(':')[0] is var row && Shown is TimePage or HerdPage or ReviewPromptPage or FlowsPage
                ? $"{row}/{widget.SceneObject.Name}"
                : widget.SceneObject.Name;
    }

    [Fact]
    public void Controls_change_the_game()
    {
        using var run = Start();
        var hooves = Assets.Get<Harmony>("Hooves");
        var ignace = Assets.Get<ActorProfile>("Ignace");
        var season = Core.Get<AdventurePassManager>()!;
        var recipe = Core.Get<AssetDBManager>()!.GetManyByFilter<AssetDBRecipeComponent>().First(known => !User.Items.HasItem(known));
        var dish = CraftingManager.Read(recipe)!.Result!;
        var time = SceneLoader.FindAll<GameTimeManager>().Single();
        // At 0:59 both time controls have to wrap. Hour -1 turns 0 into 23, a change of 23. Minute
        // +1 then turns 23:59 into 23:00 without touching the hour, so 1439 minutes become 1380, a
        // change of -59.
        time.RelativeTimeOverride = new(0, 59);
        (string Page, string Row, string Control, Func<int> Read, int Change)[] cases =
        [
            ("General", "Coins", "+500", () => User.Currency.Soft, 500),
            ("Time", "Override hour", "-1", () => time.RelativeTimeOverride.Hour, 23),
            ("Time", "Override minute", "+1", () => time.RelativeTimeOverride.MinutesSinceMidnight, -59),
            ("Get Horse", "", "Bought", () => User.Horses.Active!.Source == AnimalSourceType.Bought ? 1 : 0, 1),
            ("Animal Friendship", "Level", "3", () => User.Horses.GetFriendshipLevelAndPercent(User.Horses.Active!).Level, 3),
            ("Get Companion", "", "Given", () => GameLevel.Instance!.ActiveCompanion.IsAlive() ? 1 : 0, 1),
            ("Harmony", "Lvl", "4", () => User.Harmonies.Level(hooves), 4 - User.Harmonies.Level(hooves)),
            ("NpcFriendship", "Ignace", "Become friends", () => User.NPCFriends.GetFriends().Length, 1),
            ("NpcFriendship", "Level", "Add level", () => SceneLoader.FindAll<NPCFriendsManager>().Single().GetFriendshipLevel(ignace), 1),
            ("Crafting", dish.HumanName, "Give Recipe", () => User.Items.NumberOfItem(recipe), 1),
            ("Crafting", dish.HumanName, $"Give {dish.HumanName}", () => User.Items.NumberOfItem(dish), 1),
            ("Get Item", "Carrot:", "+10", () => User.Items.NumberOfItem(Assets.Get<AssetDBEntryAsset>("Carrot")), 10),
            ("Adventure Pass", "Level", "Complete level", () => season.CurrentLevel, 1),
            ("IAP", "", "Reset", () => User.IAPLocal.HasSeenId("placeholder") ? 1 : 0, 1),
            ("HomeStead", "Workshop Plot", "Unlock", () => User.Homestead.IsGridUnlocked(Assets.Get<GridData>("Workshop Plot")) ? 1 : 0, 1),
            ("Areas", "", "Unlock all", () => Assets.AllOf<SceneAsset>().All(User.Areas.IsUnlocked) ? 1 : 0, 1),
            ("Review Prompt", "Times", "+1", () => SceneLoader.FindAll<ReviewPromptManager>().Single().TimesRequested, 1),
            ("UI", "", "Main HUD", () => SceneLoader.FindAll<MainHUD>(inactiveToo: true).Single().Get<Canvas>()!.Enabled ? 1 : 0, -1),
        ];
        // The rows share one game and run in order, and some lean on earlier ones: level 3 is a
        // change of 3 only for a horse at level 0, which Get Horse has just made the active one.
        // States that are on or off are read as 1 and 0 to fit the same sum. Page and control are
        // compared only so that a failure names its row.
        foreach (var (page, row, control, read, change) in cases)
        {
            var before = read();
            Work(run, page, row, control);
            Assert.Equal((page, control, before + change), (page, control, read()));
        }
    }

    [Fact]
    public void A_task_is_finished_and_so_are_the_quests_before_a_chosen_one()
    {
        using var run = Start();
        // Picks the quest with the most quests before it, counted over two generations. One that
        // needs two quests, each with one before it, scores (1 + 1) + (1 + 1) = 4. The check at
        // the end looks at the same two generations.
        var quest = Assets.AllOf<Quest2Asset>().MaxBy(late => late.After.Sum(previous => 1 + previous.After.Length))!;
        Work(run, "Quests", "", quest.Type.ToString()).Picture("quest list");
        Work(run, "Quests", "", $"{quest.Name} - Waiting");
        Work(run, "Quests", "", "Start");
        Work(run, "Quests", "", "Tasks").Picture("quest");
        Work(run, "Quests", "", "Finish task");
        Assert.True(User.Quests2.IsTaskFinished(quest, quest.Tasks[0]));

        Work(run, "Quests", "", "Reset");
        Work(run, "Quests", "", "Finish them and reload").StepUntil(() => !Core.Get<SceneManager>()!.IsSwitching, 60);

        Assert.All(quest.After.Concat(quest.After.SelectMany(previous => previous.After)), previous => Assert.True(User.Quests2.IsQuestFinished(previous)));
        Assert.False(User.Quests2.IsQuestFinished(quest));
    }

    [Fact]
    public void The_free_camera_follows_the_mouse_until_it_is_reset()
    {
        using var run = Start().Press(Key.F1).Tap("<").Tap("<").Tap("Camera Controller").Tap("Zoom");
        var camera = Camera.Main!;
        var before = camera.FieldOfView;
        // The button stays down while the mouse moves. With Zoom chosen, 150 pixels change the
        // field of view by about 10, in either direction.
        Engine.Input.Post(new InputEvent.MouseChanged(MouseButton.Middle, true));
        run.Step(2).MoveTo(Engine.Input.MousePosition + new Vector2(0, 150)).Picture("free camera");
        Engine.Input.Post(new InputEvent.MouseChanged(MouseButton.Middle, false));
        Assert.Equal(10, Math.Abs(camera.FieldOfView - before), 0.5);

        run.Step(2).Tap("Reset camera").Press(Key.Up).Step(30).Press(Key.F1);
        Assert.Equal(before, camera.FieldOfView, 0.5);
        Assert.Equal("General", Shown.Title);
        Assert.Empty(SceneLoader.FindAll<CameraControllerWindow>());
    }

    [Fact]
    public void A_snapshot_is_played_across_restarts_and_leaves_the_own_game_as_it_was()
    {
        // The coins of the welcome gift are in the account from the second start on.
        Start().Dispose();
        int ownCoins, snapshotCoins;
        string ownAccount;
        using (var run = Start())
        {
            // The choice counts only from the next start on. The 100 coins that follow still go to
            // the own game and belong to the sum that the last run has to find.
            Work(run, "Stave States", "Mid game", "Play it");
            Work(run, "General", "Coins", "+100");
            (ownCoins, ownAccount) = (User.Currency.Soft, Core.Get<BackendManager>()!.BackendId);
        }

        using (var run = Start())
        {
            Assert.Equal("Mistmane", User.Horses.Active!.Name);
            Assert.NotEqual(ownAccount, Core.Get<BackendManager>()!.BackendId);
            Work(run, "General", "Coins", "+5000");
            snapshotCoins = User.Currency.Soft;
        }

        using (var run = Start())
        {
            // The rewards of its harmony levels have come meanwhile.
            Assert.True(User.Currency.Soft >= snapshotCoins);
            Assert.Equal(5, User.Horses.Befriended.Count);
            // Used on the snapshot that is being played, the same control leads back to the own
            // game, again only at the next start. The horse given after it therefore still goes to
            // the snapshot, and the last run must find Barleyboots alone.
            Work(run, "Stave States", "Mid game", "Play it");
            Work(run, "Get Horse", "", "Given");
        }

        using (Start())
        {
            Assert.Equal((ownAccount, ownCoins), (Core.Get<BackendManager>()!.BackendId, User.Currency.Soft));
            Assert.Equal("Barleyboots", Assert.Single(User.Horses.Befriended).Name);
        }
    }

    [Fact]
    public void A_captured_game_is_a_player_like_those_that_are_written()
    {
        // The captured player is written among the content, so the test works on a copy and leaves
        // the folder that other runs read unchanged.
        var content = Path.Combine(_folder, "content");
        var original = new RunOptions().ContentFolder;
        foreach (var file in Directory.GetFiles(original, "*", SearchOption.AllDirectories))
        {
            var copy = new FileInfo(Path.Combine(content, Path.GetRelativePath(original, file)));
            copy.Directory!.Create();
            File.Copy(file, copy.FullName);
        }

        static (int, int, int) Owned() => (User.Currency.Soft, User.Items.NumberOfItem(Assets.Get<AssetDBEntryAsset>("Carrot")), User.Horses.Befriended.Count);
        (int, int, int) captured;
        GameRun.MakePlayer("Mid game", _folder);
        using (var run = Start())
        {
            // Until it is taken, the welcome gift waits for whoever plays this game on, and its money comes with the next login.
            Core.Get<BackendManager>()!.TakeGift();
            run.Step().StepUntil(() => Core.Get<StorageManager>()!.IsSaved);
            SaveCapture.Save(User, Path.Combine(content, "players"), "Maud's visitor");
            SaveState.CurrentSelectedSave = "Maud's visitor";
            captured = Owned();
        }

        using (GameRun.OfStart(new RunOptions { ProfileFolder = _folder, SceneName = "Wetfoot Meadow", IsDebug = true, ContentFolder = content }).WaitForArea())
        {
            Assert.True(SaveState.IsPlayingSnapshot);
            Assert.Equal(captured, Owned());
        }
    }

    private static bool Says(string text) => Shown.SceneObject.GetAllInChildren<Label>().Any(label => label.Text == text);

    private static GameRun Open(GameRun run, string title)
    {
        // Asks for the full set of pages even if the menu is open already, so callers need not
        // know its state.
        Manager.OpenDebugMenu(limitPages: false);
        if (Shown.Title != title)
        {
            SceneLoader.FindAll<PageSelectionButton>(inactiveToo: true).Single(button => button.SceneObject.Name == title).Choose();
        }

        return run.Step(2);
    }

    /// <summary>Works the control in the first row that begins so, wherever the list is scrolled to.</summary>
    private static GameRun Work(GameRun run, string title, string row, string control)
    {
        Open(run, title);
        // The control's name has to match as a whole, the row's only at its beginning. Carrot:
        // with its colon finds the row of the carrots, but no row whose longer name merely starts
        // with Carrot.
        var found = Shown.SceneObject.GetAllInChildren<Widget>().FirstOrDefault(widget =>
            widget.SceneObject.Name == control && widget.Transform.Parent!.SceneObject.Name.StartsWith(row, StringComparison.Ordinal));
        Assert.True(found is not null, $"{title} has no {control} in a row {row}.");
        ((ISubmit)found).OnSubmit();
        return run.Step(3);
    }

    private GameRun Start(bool isDebug = true) =>
        GameRun.OfStart(new RunOptions { ProfileFolder = _folder, SceneName = "Wetfoot Meadow", IsDebug = isDebug }).WaitForArea();
}
