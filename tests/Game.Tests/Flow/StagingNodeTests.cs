/*
 * Checks graphs that stage things: moving objects, taking over input, camera and HUD, finding
 * objects, showing hints and playing sound. Most tests start a graph, step to a point where it
 * holds something, check that hold, then finish and check that it was given back. The last test
 * ends graphs before they can give anything back, first by destroying their runner and then by
 * leaving the area, and expects the game to become playable anyway. Step counts matter, since they
 * place the checks between two stages of a graph.
 */
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public sealed class StagingNodeTests
{
    [Fact]
    public void Things_walk_follow_roll_turn_and_fly()
    {
        using var workshop = new Workshop();
        var (post, ball, cart) = (workshop["post"].Transform, workshop["ball"].Transform, workshop["cart"].Transform);
        // The ball's start is copied before the graph moves it, because the Transform held above
        // will show the new position.
        var (ballBefore, endOfWay) = (ball.Position, workshop["way"].Get<BezierSpline>()!.GetPoint(1));

        workshop.Start("Workshop Errands").Run.Step(10);
        Assert.False(Workshop.HasInput);
        workshop.Finish();

        Assert.True(Workshop.HasInput);
        Stage.AssertNear(post.Position.Flattened(), workshop["kite"].Transform.Position.Flattened(), 1.5f);
        Stage.AssertNear(endOfWay.Flattened(), workshop["walker"].Transform.Position.Flattened(), 0.3f);
        Stage.AssertNear(endOfWay, cart.Position);
        // The cart must face the post from where it stopped: with the cart at (0, 0, 0) and the
        // post at (3, 0, 4), Forward would be (0.6, 0, 0.8).
        Stage.AssertNear(Vector3.Normalize(post.Position - cart.Position), cart.Forward);
        // Measures the distance covered, not the place reached: one unit along X, give or take
        // 0.15, wherever the ball started.
        Stage.AssertNear(Vector3.UnitX, (ball.Position - ballBefore).Flattened(), 0.15f);
        Assert.True(workshop["ball"].Get<Collider>()!.Enabled && workshop["ball"].Get<LooseBody>()!.IsKinematic);
    }

    [Fact]
    public void A_play_has_the_stage_to_itself_and_gives_it_back()
    {
        using var workshop = new Workshop();
        var tune = Assets.Get<SoundInstanceHandle>("Workshop Tune playing");

        workshop.Start("Workshop Stage");
        // Looked at directly after Start, with no step between, so the one-shot has to begin with
        // the graph itself.
        Assert.True(workshop["keeper"].Get<CharacterAnims>()!.IsInOneShot);
        workshop.Run.StepUntil(() => workshop.Heard.Contains("Workshop Bell"));
        // At the bell the graph is still in the middle of its play, so input, horse and screen
        // must all be taken; the same three are checked as returned after Finish.
        Assert.Equal((false, false, false), (Workshop.HasInput, OwnHorse.SceneObject.IsActive, Screens.IsScreenFree));
        Assert.Equal((false, true), (workshop["lid/hinge"].IsActive, workshop["hearts"].Get<ParticleSystem>()!.IsPlaying));
        Assert.True(workshop["walker"].Get<CharacterAnims>()!.IsInLooping);
        // The instance is kept here because the handle lets go of it at the end, and its last
        // parameter value and stopped state still have to be read.
        var sound = tune.Instance!;
        Assert.Equal((0.25f, 0.5f), (sound.GetParameter("Night"), Sounds.GetParameter("Wind")));

        workshop.Finish();
        Assert.Equal((true, true, true), (Workshop.HasInput, OwnHorse.SceneObject.IsActive, Screens.IsScreenFree));
        Assert.Equal((1, false, null), (sound.GetParameter("Night"), sound.IsPlaying, tune.Instance));
    }

    [Fact]
    public void Graphs_find_objects_steer_the_screen_and_add_scenes()
    {
        using var workshop = new Workshop();
        workshop.Play("Workshop Finding");
        Assert.Equal((false, true), (workshop["kite"].IsActive, workshop["post"].IsActive));

        var flashes = new List<HUD.FlashingButtonEvent.ButtonType>();
        using var listener = new Listener<HUD.FlashingButtonEvent>(ev => flashes.Add(ev.Type));
        workshop.Start("Workshop Screen").Run.Step(20);
        Assert.Equal((false, HUD.State.Empty), (Workshop.HasInput, Workshop.MainHUD.CurrentState!.State));
        workshop.Run.Step(60);
        Assert.True(Screens.IsWindowOpen(Assets.Get<WindowHandle>("Languages")));
        // The languages window is still open, so the button must not flash yet; the Escape below
        // is what lets the graph go on to it.
        Assert.Empty(flashes);
        workshop.Run.Press(Key.Escape);
        workshop.Finish();
        Assert.Equal([HUD.FlashingButtonEvent.ButtonType.Hamburger], flashes);

        workshop.Play("Workshop Ways");
        Assert.InRange(Utilities.FindSceneObjectByPath("annex/list")!.Get<ScrollView>()!.NormalizedPosition.Y, 0, 0.01f);
        Assert.Equal("At Paint Gate", Core.Get<SceneManager>()!.NextPlayerSpawn!.Name);
    }

    [Fact]
    public void A_lesson_goes_on_as_each_hint_ends()
    {
        using var workshop = new Workshop();
        workshop.Start("Workshop Lesson").Run.Step(10);
        // The hints come one after another, so each check must fall while its own hint is on show:
        // the press first, then the long press, then the button window.
        Assert.Single(SceneLoader.FindAll<PressGestureTutorial>());
        workshop.Run.Step(30);
        Assert.Single(SceneLoader.FindAll<LongPressGestureTutorial>());

        workshop.Run.Step(90).Picture("lesson");
        Assert.Single(SceneLoader.FindAll<TutorialButtonWindow>());
        // Nothing may be heard before the menu button is tapped, which shows that the last hint
        // waits for the player and not for time.
        Assert.Empty(workshop.Heard);
        workshop.Run.Tap(LocalizationEnum.HUD_MENU);
        workshop.Finish();
    }

    /// <summary>Each graph takes something from the player, and is ended before it gives it back.</summary>
    [Fact]
    public void A_graph_that_ends_early_leaves_the_game_playable()
    {
        using var workshop = new Workshop();
        // Each text is spliced into the take line of the template below. It closes that node's
        // brace itself, adds a run node on the next line and leaves the last brace open for the
        // template to close. The first row disables input twice and enables it once, so one hold
        // must remain: input that came back at the first Enable would fail the check.
        string[] takers =
        [
            "InputEnabledNode}\nrun: {is: DoNode, OnRun: [take.Disable, take.Disable, take.Enable]",
            "DisableInputForNode, Seconds: 60}\nrun: {is: DoNode, OnRun: take.OnForSeconds",
            "SceneObjectFindMeNode, Identifier: Emote button, Subpath: nowhere, DisableInputWhileWaiting: true}\nrun: {is: DoNode, OnRun: take",
            "MoverNode, Owner: {from: walker}, Destination: {from: post}, DisablePlayerInputDuringMovement: true}\nrun: {is: DoNode, OnRun: take.WalkTo",
            "TimelineDirectorNode, Target: {from: play}, CinemaMode: true, HidePlayer: true}\nrun: {is: DoNode, OnRun: take.Play",
            "TimelineDirectorNode, Target: {from: endless}, CinemaMode: true, HidePlayer: true}\nrun: {is: DoNode, OnRun: take.Play",
            "SetHUDStateNode, HudHandle: MainHUD, State: Empty}\nrun: {is: DoNode, OnRun: take",
            "TimeNode}\nrun: {is: DoNode, OnRun: take.Pause",
            "TogglePlayerMovementNode}\nrun: {is: DoNode, OnRun: take",
        ];

        foreach (var taker in takers)
        {
            var runner = workshop.Start(Taking(taker));
            workshop.Run.Step(10);
            // Without this check a graph that took nothing would pass, as the wait below would
            // succeed at once.
            Assert.False(IsPlayable(), taker);
            // Ends the graph while it still holds what it took; the wait then allows two seconds
            // for the game to recover.
            runner.Destroy();
            workshop.Run.StepUntil(IsPlayable, mostSeconds: 2, taker);
        }

        // The other way to end early: all graphs but the TimeNode one run together and are cut off
        // by the change of area, with no runner destroyed by hand.
        Array.ForEach(takers.Where(taker => !taker.StartsWith("TimeNode", StringComparison.Ordinal)).ToArray(), taker => workshop.Start(Taking(taker)));
        workshop.Run.Step(10);
        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>("Wornstone"));
        workshop.Run.WaitForArea("Wornstone").StepUntil(IsPlayable, mostSeconds: 2, "the next area");

        static FlowGraph Taking(string taker) => Workshop.Write($$"""
            start: {is: StarterNode, Run: run}
            walker: {is: SceneObjectOwnerNode, Subpath: walker}
            post: {is: SceneObjectOwnerNode, Subpath: post}
            play: {is: SceneObjectOwnerNode, Subpath: play}
            endless: {is: SceneObjectOwnerNode, Subpath: endless play}
            take: {is: {{taker}}}
            """);

        // True only when nothing at all is held back, so one predicate serves for every taker. The
        // mover looked at is the horse's while the rider is mounted and the rider's own otherwise.
        // A HUD without a current state counts as not playable, as the pattern doesn't match null.
        static bool IsPlayable() =>
            Workshop.HasInput && Clock.Scale == 1 && Screens.IsScreenFree && Rider.SceneObject.IsActive && OwnHorse.SceneObject.IsActive
            && (Rider.Horse.MountedHorse?.Mover ?? Rider.Get<MoverBehaviour>()!).MoverEnabled
            && Workshop.MainHUD is { IsVisible: true, CurrentState.State: HUD.State.Main };
    }
}
