/*
 * Plays through a newcomer's first minutes: choosing looks and a name, the lessons, and the
 * introductions of new HUD buttons. Each test starts a run in the meadow or the wilderness, opens
 * the window in question by its handle's name through Open, and then acts as a player would, with
 * taps, drags and the back key. Progress is judged by whether the screen is free again, how many
 * windows are open, and what the rider wears or where he stands. Steps between actions matter,
 * because windows and icons need time to move before they can be used.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>Looks and a name, the lessons, and the entrances of new buttons.</summary>
public class FirstStepsTests
{
    private static HUD Hud => Screens.GetHUD(Assets.Get<HUDHandle>("MainHUD"))!;

    [Fact]
    public void Looks_and_name_are_kept_only_when_both_are_chosen_and_are_still_there_after_a_restart()
    {
        // Both runs below use these options, and so the same profile folder. That makes the second
        // Begin a restart of the same player.
        var options = new RunOptions { SceneName = "Wetfoot Meadow", ProfileFolder = Directory.CreateTempSubdirectory("bramblemane-").FullName };
        string[] chosen = ["Sturdy build", "Sunburnt face", "Short bob, red", "Straw hat"];
        string name;
        using (var run = Begin(options))
        {
            // Counted before the window opens and again after it has closed, so a figure left over
            // from the preview would be noticed.
            var figures = SceneLoader.FindAll<PlayerCustomization>().Count();
            Open("Choosing looks");
            run.Step(40).Picture("looks body").Tap("Head").Tap(Named("Freckled face")).Step(30).Picture("looks head").Tap("Body").Tap(Named("Sturdy build"));
            run.Tap("Hair").Tap(Named("Short bob, red")).Tap("Hat").Tap(Named("Straw hat")).Tap("Shoes").Tap(Named("Brown boots"));
            run.Tap("Hair").Step(60).Picture("looks hair").Tap(LocalizationEnum.LOOKS_DONE).Step(40);
            name = SceneLoader.FindAll<NamingWindow>().Single().FullName;
            // Going back from the name leaves just the window of looks open, and nothing that was
            // picked may be on the rider yet.
            run.Press(Key.Escape);
            Assert.Equal(1, Screens.NumWindowsOpen);
            Assert.DoesNotContain(Worn(), chosen.Contains);

            run.Tap(LocalizationEnum.LOOKS_DONE).Step(40);
            // The name proposed before must still be there on the second visit, not a newly drawn
            // one.
            Assert.Equal(name, SceneLoader.FindAll<NamingWindow>().Single().FullName);
            run.Tap(LocalizationEnum.NAMING_CHOOSE).Step(40).Tap("yes").Step(5);
            Assert.Superset(chosen.ToHashSet(), Worn());
            Assert.Equal(figures, SceneLoader.FindAll<PlayerCustomization>().Count());
        }

        using (var run = Begin(options))
        {
            Assert.Superset(chosen.ToHashSet(), Worn());
            Assert.DoesNotContain("Brown boots", Worn());
            // The sturdy build shows in the skeleton's scale: wider than 1.1 in X, while the
            // height stays exactly 1.
            Assert.True(Rider.SceneObject.GetInChildren<SkeletonPose>()!.Transform.LocalScale is { X: > 1.1f, Y: 1 });
            // The hat must be owned exactly once after the restart; loading the profile may not
            // hand it out again.
            Assert.Equal((name, 1), (Owner.Profile.FullName, Owner.Items.NumberOfItem(Wilderness.Item("Straw hat"))));
        }

        Directory.Delete(options.ProfileFolder, recursive: true);

        static string Named(string item) => Wilderness.Item(item).HumanName;

        // An item counts as worn only if it is both entered in the owner's customization and
        // present as a part below the rider, found by the name of its world template. A saved but
        // unbuilt item would therefore be missing here.
        static HashSet<string> Worn() =>
        [
            .. from item in Owner.Customization.Matrix.Values.OfType<AssetDBEntryAsset>()
               where Rider.SceneObject.Descend().Any(part => part.Name == item.TemplateWorld!.Pattern.Name)
               select item.Name,
        ];
    }

    [Fact]
    public void No_lesson_or_introduction_holds_the_player_whenever_the_back_key_comes()
    {
        using var run = Wilderness.Enter();
        // Picks the windows by the component on their template, so a new lesson or introduction is
        // tested without being named here.
        var lessons = Assets.AllOf<WindowHandle>().Where(handle => handle.Template!.Pattern.Get<Window>() is TutorialWindow or FeatureIntroWindow);
        // Each window is opened twice, and the back key comes once early, after 32 steps, and once
        // late, after 140.
        foreach (var (lesson, steps) in lessons.SelectMany(lesson => new[] { (lesson, 32), (lesson, 140) }))
        {
            Screens.OpenWindow(lesson);
            run.Step(steps).Picture(lesson.Name);

            // One that has nothing to point at is over by now.
            (Screens.IsScreenFree ? run : run.Press(Key.Escape)).StepUntil(() => Screens.IsScreenFree, 1, $"the end of {lesson.Name}").Step(2);
            // A free screen is not enough: the HUD must be back, and no pointing hand may be left
            // in the scene.
            Assert.True(Hud.IsVisible, lesson.Name);
            Assert.Empty(SceneLoader.FindAll<GestureTutorial>());
        }
    }

    [Fact]
    public void Each_lesson_ends_with_the_thing_it_teaches_and_with_nothing_else()
    {
        using var run = Wilderness.Enter();
        var start = Rider.Transform.Position;
        Open("Lesson in walking");
        // Pushes the thumb 80 upwards and holds it for sixty steps. The lesson must have ended,
        // and the rider must really have moved.
        run.Step(5).Hold(Thumb).MoveTo(Thumb + new Vector2(0, 80)).Step(60).LetGo();
        Assert.True(Screens.IsScreenFree && Vector3.Distance(start, Rider.Transform.Position) > 1);

        Open("Lesson in steering");
        // This lesson ends without any input, but not at once: it must still be open after sixty
        // steps.
        run.Step(60);
        Assert.False(Screens.IsScreenFree);
        run.StepUntil(() => Screens.IsScreenFree, 5);

        Open("Lesson in closing");
        Assert.Equal(1, AfterAStrayClick());
        // Taps the middle of the close image itself, since the click elsewhere has just been shown
        // to do nothing.
        run.Tap(SceneLoader.FindAll<TutorialClose>().Single().Transform.Find("close")!.SceneObject.Get<Image>()!.Rectangle.WorldRect.Center);
        Assert.True(Screens.IsScreenFree);

        Open("Lesson in the menu");
        Assert.Equal(1, AfterAStrayClick());
        run.Tap(LocalizationEnum.HUD_MENU).Step(5);
        Assert.Single(SceneLoader.FindAll<QuestsGameMenu>());
        // Closes the menu and walks to Maud, because the next lesson needs her within reach.
        run.Press(Key.Escape).GoTo("Maud").Step(40);

        Open("Lesson in talking");
        Assert.Equal(1, AfterAStrayClick());
        run.TapOn(Villager("Maud")).Answer(LocalizationEnum.TALK_BYE).StepUntil(() => Screens.IsScreenFree);

        Open("Lesson in picking up");
        Assert.Equal(1, AfterAStrayClick());
        run.Step(40).Picture("within reach").Tap("button").Answer(LocalizationEnum.TALK_BYE).StepUntil(() => Screens.IsScreenFree);

        // What has been done another way needs no lesson any more.
        Open("Lesson in talking");
        run.Step(5);
        // Starts the talk directly instead of tapping on Maud. The lesson has to notice that the
        // talk took place, not just the tap it asked for.
        Rider.NPCS.TalkToNPC(Villager("Maud"), canWalk: false);
        run.Answer(LocalizationEnum.TALK_BYE).StepUntil(() => Screens.IsScreenFree, 2, "the end of the lesson with the talk");
        // Back at the start there is nothing to pick up, so the lesson must end by itself.
        Rider.Controller.TeleportTo(start);
        Open("Lesson in picking up");
        run.StepUntil(() => Screens.IsScreenFree, 1, "the end of a lesson with nothing at hand");

        // Clicks at a spot that has nothing to do with the lesson and returns the number of open
        // windows. One means that the lesson is still there and that the click opened nothing
        // else.
        int AfterAStrayClick()
        {
            run.Step(5).Tap(new Vector2(300, 400));
            return Screens.NumWindowsOpen;
        }
    }

    [Fact]
    public void A_lesson_points_only_at_what_the_player_sees_and_has_not_clicked_yet()
    {
        using var run = Wilderness.Enter().GoTo("Maud", near: 4).Step(60);
        var lesson = new CanPointAtNode { Target = Villager("Maud") };
        Assert.True(lesson.IsTrue);

        // The rider stands some way off and has to walk first. After five steps no talk has
        // opened, yet the lesson must already stop pointing, since the order has been given.
        Rider.NPCS.TalkToNPC(Villager("Maud"), canWalk: true);
        run.Step(5);
        Assert.Equal((true, false), (Screens.IsScreenFree, lesson.IsTrue));

        run.Answer(LocalizationEnum.TALK_BYE).StepUntil(() => Screens.IsScreenFree).Step(30);
        // Leads on from the rider through Maud to the far side of her, so that she ends up behind
        // him and out of sight.
        var beyond = VectorUtils.FlatDirection(Rider.Transform.Position, Villager("Maud").Transform.Position) * 14;
        Rider.Controller.TeleportTo(Villager("Maud").Transform.Position + beyond);
        run.Step(30).Picture("left behind");
        Assert.False(lesson.IsTrue);
    }

    [Fact]
    public void A_new_button_can_be_pressed_once_it_has_flown_to_its_place_and_does_its_work_at_once()
    {
        using var run = Wilderness.Enter();
        // The befriending button shows only when its conditions hold. The apple and the horse a
        // little way ahead bring them about, and the next line waits for the button.
        Wilderness.Carry("Windfall apple");
        Wilderness.Meet("Lull Cob", ahead: 7);
        run.StepUntil(() => Hud.SceneObject.GetInChildren<HUDBefriendingButton>()!.Visible);
        Introduce<HUDBefriendingButton>("Introduction to befriending", LocalizationEnum.WILD_BEFRIEND);
        // The second tap in Introduce must already have done the button's real work, which is to
        // open this menu.
        Assert.Single(SceneLoader.FindAll<ContextMenuWindow>());

        // Taps the same label twice. The first tap sends the icon on its way, and its flashing
        // tells that it has landed, at most 1 away from where the HUD has the button of type T.
        // The second tap presses it there, and the introduction must then be gone.
        void Introduce<T>(string window, LocalizationEnum button)
            where T : HUDComponent
        {
            var intro = Open(window);
            var icon = intro.SceneObject.GetInChildren<UIStandardButton>()!;
            run.Step(40).Tap(button).StepUntil(() => icon.Flashing, 3);
            Assert.InRange(Vector3.Distance(icon.Transform.Position, Hud.GetVisiblePositionOfComponent(typeof(T))), 0, 1);
            run.Tap(button).StepUntil(() => !intro.IsAlive(), 3);
        }
    }

    /// <summary>
    /// Phase 0 teaches putting the item on, by a drag from the menu to the horse. Phase 1 teaches
    /// taking it off, by a drag the other way.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void The_hand_that_dresses_a_horse_goes_on_after_a_wrong_drop_and_reports_the_right_one(int phase)
    {
        using var run = Begin();
        var screen = Hud.Transform;
        var hint = Assets.Get<Template>("Tack hint").Instantiate(screen).Get<TutorialAnimalCustomization>()!;
        var reports = 0;
        // Places with X below 400 count as the horse. So (300, 300) is on it and (900, 900) beside
        // it, and which of them is the right drop depends on the phase.
        hint.Setup(screen, Wilderness.Item("Fly bonnet"), new Vector2(0.2f, 0.5f), screen, place => place.X < 400, () => reports++, phase);
        run.Step(20);
        var item = screen.Find("dragged item")!;
        var (onHorse, beside) = (new Vector2(300), new Vector2(900));
        Action<Vector2> drop = phase == 0 ? hint.AssetDraggedFromMenu : hint.AssetDraggedFromHorse;

        hint.OnStartDragAsset();
        // While the player drags, the item of the demonstration is out of the way; a wrong drop
        // brings it back.
        Assert.False(item.SceneObject.IsActive);
        drop(phase == 0 ? beside : onHorse);
        var before = item.Position.X;
        run.Step(30);
        // After a wrong drop nothing is reported and the demonstration goes on: towards the horse,
        // to smaller X, in phase 0, and away from it in phase 1.
        Assert.True(item.SceneObject.IsActive && reports == 0 && (item.Position.X < before) == (phase == 0));

        drop(phase == 0 ? onHorse : beside);
        // Either phase reports its right drop once, but only phase 1 finishes the hint.
        Assert.Equal((1, phase == 1), (reports, hint.IsFinished));
        hint.SceneObject.Destroy();
        run.Step(2);
        // The dragged item hangs on the screen and not below the hint, so the hint has to remove
        // it when it is destroyed.
        Assert.Null(screen.Find("dragged item"));
    }

    [Fact]
    public void Pappus_comes_down_and_is_replaced_by_the_real_one()
    {
        using var run = Begin();
        var manager = GameLevel.Instance!.Get<SidekickManager>()!;
        var before = manager.SidekickController;
        var arrival = Assets.Get<Template>("Pappus comes down").Instantiate(Beside(0, 2), Quaternion.Identity);
        arrival.ActiveSelf = true;
        run.StepUntil(() => arrival.Transform.Find("below/down")!.SceneObject.IsActive, 5);
        // Switching the arrival off ends the scene. By then the manager must have a new controller
        // in place of the one remembered above.
        arrival.ActiveSelf = false;
        Assert.NotSame(before, manager.SidekickController);
    }

    private static Window Open(string name) => Screens.OpenWindow(Assets.Get<WindowHandle>(name))!;
}
