/*
 * Starts the game, mostly at the main menu, and uses it by taps, keys and typed text, then looks
 * at windows, labels and managers. Arrive starts a run and waits for the menu; Begin also closes
 * the news, so that a test can tap what lies behind. Find and Shows search the loaded scene and
 * serve other test classes too. Tests that open web pages put their own action into WebPage.Show,
 * which collects the addresses in _opened.
 */
namespace Bramblemane.Game.Tests;

/// <summary>The main menu and the windows behind it, used by mouse.</summary>
public class MenuTests : PlayerTests
{
    private readonly List<string> _opened = [];

    [Fact]
    public void News_are_shown_once_with_their_picture_and_without_their_data()
    {
        var folder = NewFolder();
        using (var run = Arrive(folder, new DateTime(2026, 3, 10, 9, 0, 0, DateTimeKind.Utc)))
        {
            // The picture may come later than the window, so the test waits for it before
            // measuring anything.
            run.StepUntil(() => Find<NewsWindow>()?.SceneObject.GetAllInChildren<Image>().Any(image => image.Sprite is TextureSprite) == true, what: "a picture");
            run.Step(30).Picture("news");
            var picture = Find<NewsWindow>()!.SceneObject.GetAllInChildren<Image>().Single(image => image.Sprite is TextureSprite).Rectangle.WorldRect;
            var text = Find<NewsWindow>()!.SceneObject.GetAllInChildren<Label>().Single(label => label.Text.Contains("Eadric", StringComparison.Ordinal));
            // The picture is centred on the text, half as wide as it, and half as high as it is
            // wide: with a text 600 wide it measures 300 by 150.
            Assert.Equal(text.Rectangle.WorldRect.Center.X, picture.Center.X, 1f);
            Assert.Equal(text.Rectangle.WorldRect.Width / 2, picture.Width, 1f);
            Assert.Equal(picture.Width / 2, picture.Height, 1f);
            Assert.False(Shows("Rows knitted"));

            var again = Core.Get<UIManager>()!.OpenWindow<NewsWindow>(
                Assets.Get<WindowHandle>("News"),
                window => window.SetupNewsItems([new("again", "NEWS_SCARF", "NEWS_SCARF_BODY", Clock.UtcNow), new("too", "NEWS_GATE", "NEWS_GATE_BODY", Clock.UtcNow)]));
            run.Step(30);
            // Single also demands that two items bring just one picture between them, and it has
            // to be as wide as the one before.
            Assert.Equal(picture.Width, again.SceneObject.GetAllInChildren<Image>().Single(image => image.Sprite is TextureSprite).Rectangle.WorldRect.Width, 1f);
            // Waits until the profile is saved, since the next run learns from the same folder
            // that the news have been read.
            run.StepUntil(() => Core.Get<StorageManager>()!.IsSaved);
        }

        // By now the data is the latest.
        using var next = Arrive(folder, new DateTime(2026, 3, 12, 9, 0, 0, DateTimeKind.Utc)).Step(60);
        Assert.Null(Find<NewsWindow>());
    }

    [Theory]
    [InlineData("Lull Cob", "The cob greets", "cob")]
    [InlineData("Hum Alpaca", "The alpaca greets", "alpaca")]
    public void The_own_animal_takes_the_place_of_its_kind_at_the_gate(string breed, string timeline, string standIn)
    {
        using var run = Begin(NewFolder());
        var horses = Core.Get<UserManager>()!.LocalUser.Horses;
        horses.SetActive(horses.Add(Core.Get<HorseManager>()!.GenerateHorseModel(Assets.Get<HorseBreed>(breed)), null, AnimalSourceType.Given));
        // The menu on the screen was loaded before the horse was added, so it is loaded again to
        // greet the active one.
        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>("Main Menu"));
        run.StepUntil(() => !Core.Get<SceneManager>()!.IsSwitching).Step(230).Picture(timeline);

        var director = Find<TimelineDirector>()!;
        Assert.Equal((timeline, true), (director.Timeline!.Name, director.IsPlaying));
        Assert.Equal(breed, Find<HorseData>()!.Data!.Breed.Name);
        Assert.False(director.Find(standIn)!.ActiveSelf);
    }

    [Fact]
    public void The_way_to_friends_shows_to_players_who_have_come_far_enough()
    {
        using var player = new PlayerRun(NewFolder(), content: """
            friends: {is: Template, MenuPlayWithFriendsButton: {questThatNeedToBeFinished: Pedlar's Map, sceneToChangeTo: Wornstone}}
            """);
        // The button decides once. This one is played before the quest is finished and stays
        // hidden afterwards; the later one is made when the quest is done and shows.
        var early = Assets.Get<Template>("friends").Instantiate();
        player.Play(0.1f).User.Quests2.ForceFinishQuest(Assets.Get<Quest2Asset>("Pedlar's Map"));
        var late = Assets.Get<Template>("friends").Instantiate();
        player.Play(0.1f);
        Assert.Equal((false, true), (early.ActiveSelf, late.ActiveSelf));

        late.Get<MenuPlayWithFriendsButton>()!.ButtonOnClick();
        Assert.Equal(("Wornstone", true), (Core.Get<SceneManager>()!.CurrentSceneInfo!.Name, GameLevel.ShowMultiplayerOnStart));
    }

    [Fact]
    public void The_survey_is_put_once_and_only_after_the_story()
    {
        using var run = Begin(NewFolder());
        // The visits build on each other: the story not ended, then ended, then ended with the
        // survey already answered. The menu is loaded anew each time, as the survey is put on
        // arrival.
        foreach (var (hasEnded, isAsked) in new[] { (false, false), (true, true), (true, false) })
        {
            Core.Require<StorageParametersManager>().SetValue(Assets.Get<StorageParameterBool>("The new Pappus is met"), hasEnded);
            Core.Require<SceneManager>().SwitchTo(Assets.Get<SceneAsset>("Main Menu"));
            run.StepUntil(() => !Core.Require<SceneManager>().IsSwitching).Step(60);
            Assert.Equal(isAsked, Find<AgeSurveyWindow>() is not null);
            if (isAsked)
            {
                run.Tap(LocalizationEnum.SURVEY_ADULT).Step(10).Picture("survey").Tap(LocalizationEnum.SURVEY_DONE).Step(30);
            }
        }
    }

    [Fact]
    public void The_back_key_closes_what_is_open_before_it_asks_to_leave()
    {
        using var run = Begin(NewFolder());
        run.Tap(LocalizationEnum.HUD_SETTINGS).Step(30).Press(Key.Escape).Step(10);
        Assert.Null(Find<Window>());

        // With nothing left to close, the key now brings up the question, and pressed once more it
        // closes the question instead of leaving.
        run.Press(Key.Escape).Step(30).Picture("exit");
        Assert.True(Shows("Leave the Lull?"));
        run.Press(Key.Escape).Step(10);
        Assert.Null(Find<Window>());
    }

    [Fact]
    public void The_back_key_asks_to_leave_the_world_too_unless_it_has_something_to_go_back_from()
    {
        using var run = Home.Visit(Home.Yard).ReadOn();
        run.Tap(LocalizationEnum.HUD_MENU).Step(30).Press(Key.Escape).Step(30);
        Assert.Null(Find<Window>());

        run.Press(Key.Escape).Step(30).Picture("leaving the world");
        Assert.True(Shows("Leave the Lull?"));
        run.Press(Key.Escape).Step(30);
        Assert.Null(Find<Window>());

        // No window is open while decorating, yet the key must not ask, because there is a mode to
        // go back from.
        run.Decorate().Press(Key.Escape).Step(30);
        Assert.False(Shows("Leave the Lull?"));
    }

    [Fact]
    public void A_version_that_is_too_old_leaves_only_the_way_to_the_new_one()
    {
        using var run = Begin(NewFolder());
        WebPage.Show = uri => _opened.Add(uri.AbsoluteUri);
        // The forced window comes second because Escape cannot close it: it is still there for the
        // tap on VERSION_GET after the loop.
        foreach (var isForced in new[] { false, true })
        {
            Core.Get<UIManager>()!.OpenWindow<NewVersionAvailableWindow>(Assets.Get<WindowHandle>("New version"), window => window!.Setup(isForced));
            run.Step(30).Picture($"version {isForced}");
            Assert.Equal(isForced, Widget.FindPlace("No") is null);
            run.Press(Key.Escape);
            Assert.Equal(isForced, Find<NewVersionAvailableWindow>() is not null);
        }

        run.Tap(LocalizationEnum.VERSION_GET);
        Assert.Single(_opened);
    }

    [Fact]
    public void Volumes_are_heard_at_once_and_kept_when_the_settings_close()
    {
        using var run = Begin(NewFolder());
        var sound = Core.Get<SoundManager>()!;
        run.Tap(LocalizationEnum.HUD_SETTINGS).Step(30).Picture("settings").Tap("slider");
        // The tap lands in the middle of the slider, hence 0.5. What is heard changes at once,
        // while SoundManager keeps 1 until the window closes.
        Assert.Equal(0.5f, Sounds.GetVolume(SoundGroup.Music), 0.02f);
        Assert.Equal(1, sound.GetVolume(SoundManager.Channel.Music));
        run.Tap("close");
        Assert.Equal(0.5f, sound.GetVolume(SoundManager.Channel.Music), 0.02f);

        // For a player born in 2018 the settings leave out the way to write a message.
        LegalAge.SetDateOfBirth(2018, 1, 1);
        run.Tap(LocalizationEnum.HUD_SETTINGS).Step(30);
        Assert.Null(Widget.FindPlace("Write to us"));
    }

    [Fact]
    public void A_message_goes_out_when_it_is_whole_and_stays_when_it_cannot()
    {
        using var run = Begin(NewFolder());
        run.Tap(LocalizationEnum.HUD_SETTINGS).Tap(LocalizationEnum.SETTINGS_FEEDBACK).Step(30);
        // The first field takes the address, the second a number. The number set below is twelve
        // characters long with its spaces but has only nine digits, and is refused; ten digits go
        // through.
        var fields = Find<ReportIssueWindow>()!.SceneObject.GetAllInChildren<TextField>().ToArray();
        (fields[0].Text, fields[1].Text) = ("maud@stile.example", "  123456789 ");
        run.Tap(LocalizationEnum.REPORT_SEND).Step(30).Picture("report");
        // The settings and the report are still open with no answer on top of them, and the
        // refused field is told apart by the colour of its label.
        Assert.Equal(2, Core.Get<UIManager>()!.NumWindowsOpen);
        Assert.NotEqual(fields[0].Label!.Color, fields[1].Label!.Color);

        fields[1].Text = "1234567890";
        // The first sending is made to fail. The second types nothing anew, so the window must
        // have kept what was written.
        run.Server.Faults.FailNext("ReportTicket");
        run.Tap(LocalizationEnum.REPORT_SEND).StepUntil(() => Shows("That didn't work")).Tap(LocalizationEnum.APP_OK);
        run.Tap(LocalizationEnum.REPORT_SEND).StepUntil(() => Shows("Thank you")).Step(30).Picture("thanks").Tap(LocalizationEnum.APP_OK);
        Assert.Null(Find<ReportIssueWindow>());
    }

    [Fact]
    public void The_last_line_of_a_long_message_is_in_sight_and_can_be_clicked()
    {
        using var run = Begin(NewFolder());
        run.Tap(LocalizationEnum.HUD_SETTINGS).Tap(LocalizationEnum.SETTINGS_FEEDBACK).Step(30);
        var field = Find<ReportIssueWindow>()!.SceneObject.GetAllInChildren<TextField>().Last();
        var place = field.Rectangle.WorldRect;
        run.Tap(place.Center);
        Engine.Input.Post(new InputEvent.TextTyped(string.Join('\n', Enumerable.Range(1, 20))));
        run.Step().Press(Key.Home).Picture("long message").Tap(new Vector2(place.Center.X, place.YMin + 20));
        Engine.Input.Post(new InputEvent.TextTyped("!"));
        run.Step();
        Assert.EndsWith("\n20!", field.Text);
    }

    /// <summary>
    /// A www link opens a web address but neither a file nor a mail address. An email link takes an
    /// address with or without the scheme, adding mailto just where it is missing, and a word
    /// without an @ opens nothing. The scheme comes out in small letters, since the address is read
    /// back from a Uri.
    /// </summary>
    [Theory]
    [InlineData("www", "HTTPS://lull.example/", "https://lull.example/")]
    [InlineData("www", "file:///etc/passwd", null)]
    [InlineData("www", "mailto:maud@stile.example", null)]
    [InlineData("email", "maud@stile.example", "mailto:maud@stile.example")]
    [InlineData("email", "MailTo:maud@stile.example", "mailto:maud@stile.example")]
    [InlineData("email", "maud", null)]
    public void A_link_opens_only_an_address_of_its_kind(string kind, string text, string? opened)
    {
        using var run = GameRun.OfGame(new RunOptions { SceneName = "gallery windows" }).Step(3);
        WebPage.Show = uri => _opened.Add(uri.AbsoluteUri);
        var window = Core.Get<UIManager>()!.OpenWindow(Assets.Get<WindowHandle>("Credits"))!;
        var body = window.SceneObject.GetAllInChildren<Label>().Single(label => label.SceneObject.Name == "text");
        body.Text = $"<link={kind}>{text}</link>";
        run.Step(30);
        var place = body.Rectangle.WorldRect;
        // The link begins at the left edge of the label and may be short, so the tap goes 20
        // inside that edge: with the centre at 400 and a width of 600 it is 400 − 300 + 20 = 120.
        run.Tap(place.Center with { X = place.Center.X - (place.Width / 2) + 20 });
        // Gives null when nothing was opened and throws if one tap opened two addresses.
        Assert.Equal(opened, _opened.SingleOrDefault());
    }

    [Fact]
    public void A_look_at_the_other_game_is_paid_when_the_player_has_gone_to_look()
    {
        using var run = Begin(NewFolder());
        WebPage.Show = uri => _opened.Add(uri.AbsoluteUri);
        var currency = Core.Get<UserManager>()!.LocalUser.Currency;
        var before = currency.Hard;
        Core.Get<UIManager>()!.OpenWindow(Assets.Get<WindowHandle>("Other game"));
        run.StepUntil(() => Shows("+5")).Step(30).Picture("other game");
        // Going away and coming back without having tapped the button earns nothing.
        LookAway();
        Assert.Equal(before, currency.Hard);

        // The claim fails once on the server. The second look away shows that coming back does not
        // claim again by itself; it takes another tap, which is why two pages are opened for one
        // payment of 5.
        run.Server.Faults.FailNext("CollectKOVAAdCurrency");
        run.Tap(LocalizationEnum.PROMO_LOOK);
        LookAway();
        LookAway();
        Assert.Equal(before, currency.Hard);

        run.Tap(LocalizationEnum.PROMO_LOOK);
        LookAway();
        run.Picture("gems received");
        Assert.Equal((before + 5, 2), (currency.Hard, _opened.Count));
        Assert.True(Shows("5 gems are yours."));
        run.Tap(LocalizationEnum.APP_OK);
        Assert.Null(Find<Window>());

        void LookAway()
        {
            // Losing the focus and regaining it stands for leaving the game and returning. The
            // steps after each give the claim time to run.
            foreach (var hasFocus in new[] { false, true })
            {
                Engine.Input.Post(new InputEvent.FocusChanged(hasFocus));
                run.Step(20);
            }
        }
    }

    /// <summary>A grown player in the main menu who has read the news.</summary>
    internal static GameRun Begin(string folder) => Arrive(folder).Tap("close");

    /// <summary>
    /// Returns the first match or null, so tests also use it to show that a window is gone.
    /// </summary>
    internal static T? Find<T>()
        where T : class => SceneLoader.FindAll<T>().FirstOrDefault();

    internal static bool Shows(string text) => SceneLoader.FindAll<Label>().Any(label => label.Text.Contains(text, StringComparison.Ordinal));

    /// <summary>
    /// The menu can be there while the switch of scenes is still under way, so both are awaited.
    /// The date of birth is set on each arrival because what the windows offer depends on age; a
    /// test that needs a child sets it again.
    /// </summary>
    private static GameRun Arrive(string folder, DateTime? date = null)
    {
        var run = GameRun.OfStart(new RunOptions { ProfileFolder = folder, SceneName = "Main Menu", TestStart = date });
        run.StepUntil(() => Find<MainMenu>() is not null && !Core.Get<SceneManager>()!.IsSwitching, what: "the main menu");
        LegalAge.SetDateOfBirth(1990, 1, 1);
        return run;
    }
}
