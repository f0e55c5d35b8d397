/*
 * Opens the common dialogs and the game menu, presses their buttons through simulated taps and
 * keys, and checks what the window object reports afterwards. Most tests run in the scene of Start
 * and open windows through Open, which fetches the handle by name and passes the setup on to the
 * UI manager. The menu test brings its own content instead, because it needs a menu with a known
 * set of tabs. Closed windows are still read here: their answers stay on the C# object after the
 * scene object is gone.
 */
namespace Bramblemane.Game.Tests;

/// <summary>What the common dialogs and the game menu answer to their openers.</summary>
public sealed class DialogTests : PlayerTests
{
    /// <summary>
    /// Harmony, Inventory and Quests are the only states this menu knows, and all three show the
    /// same page template. The test relies on Clothes being absent, to see what happens when a tab
    /// is asked for that doesn't exist.
    /// </summary>
    private const string MenuOfThreeTabs = """

        Page: {is: Template, size: [10, 10]}
        page: {is: HUDHandle, template: Page}
        Full menu: {is: WindowHandle, template: Full menu window}
        Full menu window:
          is: Template
          GameMenuWindow:
            container: pages
            defaultStateStorageParameter: Permanent
            states: [{state: Harmony, handle: page, toggle: Harmony}, {state: Inventory, handle: page, toggle: Inventory}, {state: Quests, handle: page, toggle: Quests}]
          children: {pages: {}, Harmony: {uses: MenuTab}, Inventory: {uses: MenuTab}, Quests: {uses: MenuTab}}
        """;

    private static UIManager Manager => Core.Get<UIManager>()!;

    [Fact]
    public void A_question_has_the_buttons_it_was_given_and_tells_which_was_pressed()
    {
        using var run = Start();
        foreach (var answer in new[] { "red", "green", "later" })
        {
            // Only the round for "later" passes a third label. In the other two rounds it is null,
            // and the normal button has to be hidden.
            var question = Open<QuestionWindow>("QuestionWindow", window => window.Setup("Well?", "", "red", "green", answer == "later" ? answer : null));
            Assert.Equal(answer == "later", question.BtnNormal!.SceneObject.ActiveSelf);
            // Twenty steps must pass first, since a window that has just opened ignores taps;
            // No_tap_counts_twice shows one ignored after two steps.
            run.Step(20).Tap(answer);
            Assert.Equal((answer == "red", answer == "green", true), (question.SelectedRed, question.SelectedGreen, question.IsDestroyed));
        }

        foreach (var answer in new[] { "Yes", "No" })
        {
            // The empty title must hide the whole header rather than leave an empty bar.
            var confirmation = Open<ConfirmationWindow>("ConfirmationWindow", window => window.Setup("", "Sure?"));
            Assert.False(confirmation.Header!.SceneObject.ActiveSelf);
            run.Step(20).Tap(answer);
            Assert.Equal((answer == "Yes", true), (confirmation.Confirmed, confirmation.IsDestroyed));
        }
    }

    [Fact]
    public void No_tap_counts_twice()
    {
        using var run = Start();
        var found = Open<SpecialItemWindow>("SpecialItemWindow");
        // After two steps the tap still belongs to whatever opened the window, so it must not
        // close it. The same tap at the same place does so after twenty more steps.
        run.Step(2).Tap(new Vector2(100, 100));
        Assert.False(found.IsDestroyed);
        run.Step(20).Tap(new Vector2(100, 100));
        Assert.True(found.IsDestroyed);

        var bought = new List<string>();
        var details = Open<ItemAndDescriptionWindow>("ItemAndDescriptionWindow");
        details.ShowBuyButton(() => bought.Add("apple"));
        // The second call has to replace the first handler. If handlers piled up, one tap would
        // buy both the apple and the pear.
        details.ShowBuyButton(() => bought.Add("pear"));
        run.Step(20).Tap(LocalizationEnum.WINDOW_BUY);
        Assert.Equal(["pear"], bought);
    }

    /// <summary>
    /// A horse has two drums and a name of two words. A person has three, the last two being joined
    /// into one surname with a capital in its middle.
    /// </summary>
    [Theory]
    [InlineData("Naming a horse", @"^\w+ \w+$", 2)]
    [InlineData("Naming a person", @"^\w+ [A-Z]\w+[A-Z]\w+$", 3)]
    public void A_name_is_given_when_it_was_confirmed(string handle, string shape, int drums)
    {
        using var run = Start();
        var naming = Open<NamingWindow>(handle);
        var given = "";
        naming.OnWindowClosed += _ => given = naming.FullName;
        // Escape does nothing here, as no close button is shown. Choosing and then answering no
        // leads back to the drums, and the roll gets sixty steps to come to rest before they are
        // read.
        run.Step(40).Press(Key.Escape).Tap(LocalizationEnum.NAMING_CHOOSE).Step(40).Tap(LocalizationEnum.APP_NO).Tap(LocalizationEnum.NAMING_ROLL).Step(60);
        var chosen = naming.SceneObject.GetAllInChildren<TextSpinArea>().Select(drum => drum.Current).ToArray();
        Assert.Equal(("", drums), (given, chosen.Length));

        run.Tap(LocalizationEnum.NAMING_CHOOSE).Step(40).Tap(LocalizationEnum.APP_YES);
        Assert.Matches(shape, given);
        // The drums hold the parts without spaces, so the spaces are taken out of the full name
        // before the two are compared.
        Assert.Equal(string.Concat(chosen), given.Replace(" ", "", StringComparison.Ordinal));
        Assert.Equal((false, true), (naming.DidPressBack, Manager.IsScreenFree));

        var renaming = Open<NamingWindow>(handle, window => window.CloseButtonVisibility(true));
        renaming.Transform.Find("window/header/close")!.SceneObject.Get<Button>()!.OnSubmit();
        Assert.Equal((true, true), (renaming.DidPressBack, Manager.IsScreenFree));

        // With the close button visible, Escape counts as going back, unlike in the first window
        // above.
        var escaped = Open<NamingWindow>(handle, window => window.CloseButtonVisibility(true));
        run.Step(40).Press(Key.Escape);
        Assert.Equal((true, true), (escaped.DidPressBack, Manager.IsScreenFree));
    }

    [Fact]
    public void The_menu_opens_where_it_is_asked_to_else_where_there_is_news_else_where_it_was_left()
    {
        using var run = new PlayerRun(NewFolder(), content: TestContent.Text + MenuOfThreeTabs);
        Assets.Get<Template>("Menu Level").Instantiate();
        Assert.Equal("Harmony", Visit());
        Assert.Equal("Inventory", Visit(GameMenuWindow.MenuStates.Inventory));
        Assert.Equal("Inventory", Visit());
        // Clothes has no tab in this menu, so the request is passed over and the tab of the last
        // visit, Inventory, opens.
        Assert.Equal("Inventory", Visit(GameMenuWindow.MenuStates.Clothes));
        Assert.Equal("Harmony", Visit(press: "Harmony"));
        Assert.Equal("Harmony", Visit());

        // Starting a quest is the news. It outweighs the remembered tab, but not an explicit wish,
        // which is why Inventory is asked for first.
        run.User.Quests2.StartQuest(Assets.Get<Quest2Asset>("Errand"), force: true);
        Assert.Equal("Inventory", Visit(GameMenuWindow.MenuStates.Inventory));
        Assert.Equal("Quests", Visit());

        string Visit(GameMenuWindow.MenuStates wanted = default, string? press = null)
        {
            var menu = Open<GameMenuWindow>("Full menu", window => window.OverrideStartingState = wanted);
            var tabs = menu.SceneObject.GetAllInChildren<UIToggleButton>().ToArray();
            // Without a name to press, Find returns null and the click is skipped. A press comes
            // after opening, so it changes what the next visit remembers.
            Array.Find(tabs, tab => tab.SceneObject.Name == press)?.Get<Button>()!.Click();
            run.Play(0.1f);
            // Switching tabs must take the old page away, or two would lie in the container.
            Assert.Single(menu.Transform.Find("pages")!.Children);
            menu.Close();
            // Single also fails when no tab or more than one is switched on.
            return tabs.Single(tab => tab.IsOn).SceneObject.Name;
        }
    }

    private static GameRun Start() => GameRun.OfGame(new RunOptions { SceneName = "gallery windows" }).Step(5);

    private static T Open<T>(string handle, Action<T>? setup = null)
        where T : Window => Manager.OpenWindow<T>(Assets.Get<WindowHandle>(handle), window => setup?.Invoke(window!))!;
}
