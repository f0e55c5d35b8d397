/*
 * Checks the hints that point at buttons, horses and the map by showing them in a running game and
 * making the gesture they ask for, or another one. Hints come from the tutorial manager or, in the
 * later tests, from a quest or the map itself. Callbacks write to a list, so the order in which
 * hints end can be compared.
 */
using static Bramblemane.Game.Tests.Shopper;

namespace Bramblemane.Game.Tests;

public class TutorialHintTests
{
    private static TutorialManager Tutorials => Core.Get<TutorialManager>()!;

    [Fact]
    public void A_highlighted_button_of_the_HUD_does_its_work_and_a_thing_that_is_none_traps_nobody()
    {
        using var run = Begin().Step(40);
        var button = SceneLoader.FindAll<HUDHamburgerButton>().Single();
        // The button keeps its own listeners, so one tap both opens the menu and removes the hint.
        Tutorials.HighlightUIButtonOrToggleStringVersion(button.SceneObject, "Open your bag.", removeListeners: false, addPointerGesture: true);
        run.Look("highlight").Tap(LocalizationEnum.HUD_MENU).WaitFor<GameMenuWindow>().Step(3);
        Assert.Equal(1, Interface.NumWindowsOpen);
        Assert.Empty(SceneLoader.FindAll<GestureTutorial>());

        // This object has no button, so highlighting it must open nothing: the one window counted
        // is still the menu.
        Tutorials.HighlightUIButtonOrToggle(RectTransform.Create("nothing to press").SceneObject, null, removeListeners: false, addPointerGesture: false);
        Assert.Equal(1, Interface.NumWindowsOpen);
    }

    [Fact]
    public void Hints_over_the_world_replace_each_other_and_go_when_the_gesture_is_made()
    {
        using var run = Begin(area: "Wetfoot Meadow").Step(40);
        var horse = GameLevel.Instance!.ActiveHorse!;
        var ended = new List<string>();
        Tutorials.ShowPressGestureOverTransform(horse.Transform, () => ended.Add("first"));
        Tutorials.ShowPressGestureOverTransform(horse.Transform, () => ended.Add("second"), worldSpaceOffset: Vector3.UnitY);
        // The second hint ended the first and ran its callback. A hint without a target changes
        // nothing, so "second" is not in the list yet.
        Tutorials.ShowPressGestureOverTransform(null);
        run.Look("press-hint");
        Assert.Equal(["first"], ended);

        // The hand stays in the world when something else is looked at.
        run.OpenOverworld().Picture("no hand over the country").CloseMap().Step(20).Tap(LocalizationEnum.HUD_MENU).Step(20).Look("no hand beside the menu");
        // The horse's place on the screen now lies outside the display, and the hand has to be
        // there with it.
        Assert.False(new Rect(0, 0, Display.Width, Display.Height).Contains(SceneLoader.FindAll<PressGestureTutorial>().Single().AnimParent.WorldRect.Center));
        run.Press(Key.Escape).Step(20);

        // This hint replaces the second one, whose callback runs, and it hides the HUD until it is
        // over.
        Tutorials.ShowLongPressGestureOverTransform(horse.Transform, () => ended.Add("long"));
        Assert.False(Interface.IsAnyHudShowing());
        // Holding for 70 steps is long enough to count as the long press.
        run.Hold(SceneLoader.FindAll<PressGestureTutorial>().Single().AnimParent.WorldRect.Center).Step(70).LetGo();
        Assert.Equal(["first", "second", "long"], ended);

        Interface.CloseAllWindows();
        Assert.True(Interface.IsAnyHudShowing());

        Tutorials.ShowLongPressGestureOverTransform(horse.Transform, () => ended.Add("skipped"));
        // Escape ends the hint as well: its callback still runs and the HUD returns, so nobody is
        // stuck.
        run.Step(5).Press(Key.Escape).Step(2);
        Assert.Equal(("skipped", true), (ended[^1], Interface.IsAnyHudShowing()));
    }

    [Fact]
    public void Whoever_is_to_brush_a_horse_is_shown_once_to_press_and_hold_it()
    {
        using var run = Begin(area: "Wetfoot Meadow").Step(40);
        Owned.Quests2.StartQuest(Assets.Get<Quest2Asset>("Good Morning, Horse"));
        // Each call mounts and dismounts before it looks. The first must find one hint, and the
        // second, after the horse was held, none.
        var hint = GetOnAndOff().Single();
        run.Picture("hold the horse").Hold(hint.AnimParent.WorldRect.Center).Step(70).LetGo().WaitFor<EmojiWindow>();
        Interface.CloseAllWindows();
        Assert.Empty(GetOnAndOff());

        IEnumerable<LongPressGestureTutorial> GetOnAndOff()
        {
            run.Do(Verbs.Mount()).Step(90).Tap(LocalizationEnum.HUD_DISMOUNT).Step(120);
            return SceneLoader.FindAll<LongPressGestureTutorial>();
        }
    }

    [Fact]
    public void The_dial_on_the_map_explains_mornings_at_once_and_leaves_the_map_open()
    {
        using var run = Begin(area: "Wetfoot Meadow").Step(40);
        var map = Core.Get<LevelMapManager>()!;
        map.OpenMap(highlightWorldMap: false);
        run.Step(120).Picture("dial on the map").Tap("dial").WaitFor<TutorialRespawnTimeWindow>().Look("mornings over the map");
        // Escape closes the explanation only; the map beneath it stays open.
        run.Press(Key.Escape).WaitUntilClosed<TutorialRespawnTimeWindow>().Step(5);
        Assert.True(map.IsOpen);
    }
}
