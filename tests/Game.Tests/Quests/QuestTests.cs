/*
 * Plays quests in a running game and checks what the player then sees, owns and is paid. A test
 * opens a run with Play, drives it through chained calls that act and let steps pass, and compares
 * the tracker's text, the purse, the bag and the state of the quests. Runs that are given the same
 * profile folder carry on from one another: a using block closes the first before the next one
 * opens, so what the second finds is what was saved. Other tests look at the arrow, the mark and
 * the quests page, or leave to the main menu and come back through RideOut.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>
/// The tests without a profile look at a single run. Those that pass Home to Play depend on what an
/// earlier run of the same test has left there.
/// </summary>
public class QuestTests : RestartTests
{
    /// <summary>
    /// These names are keys as well as texts: Quest(name) looks the quest up by them, and AskAbout
    /// and the quests page use them too.
    /// </summary>
    private const string Stone = "A Stone with a Dip in It";
    private const string Oven = "Something for the Oven";
    private const string Marrow = "Marrow's Marrow";

    [Fact]
    public void A_main_quest_and_the_side_quest_after_it_are_played_across_travel_and_restarts_and_paid_once()
    {
        // Declared outside the first run, because the last run still compares its purse with what
        // was there before anything was paid.
        int coins, gems;
        using (var run = Play("Wornstone", Home))
        {
            (coins, gems) = Purse;
            Assert.Equal(NPCInteractionType.QuestAvailable, SignOf("Dorothea"));
            Assert.True(Quests.IsQuestWaiting(Quest(Marrow)));
            // Until now the quest after it was only waiting. Taking this one puts its first task
            // into the tracker.
            run.Take(Stone);
            Assert.Equal("Lay a hand in the stone's dip.", Tracked);

            run.TalkTo("dip in the stone").Step(5).ReadOn().Step(120);
            Assert.False(Rider.Horse.IsMounted);
            // Tracker and sign are compared together, so the task that has just opened must show
            // over Tobit's head as well as in the text.
            Assert.Equal(("Ask Tobit why no horse comes.", NPCInteractionType.QuestTaskEnabled), (Tracked, SignOf("Tobit")));
            run.AskAbout(Stone, "Tobit").ReadOn().Settle();
        }

        // The first run closed right after Tobit's talk. The tracker must now name Mina, which
        // shows that the finished task was saved and the quest did not begin again.
        using (var run = Play("Wornstone", Home))
        {
            Assert.Equal("Ask Mina why no horse comes.", Tracked);
            run.AskAbout(Stone, "Mina").ReadOn().AskAbout(Stone, "Perpetua").ReadOn().AskAbout(Stone, "Dorothea").ReadOn();
            // The first quest pays 50 coins, no gems and one key. The last run counts the key
            // again, so a second payment would show there.
            Assert.Equal((coins + 50, gems, 1), (Purse.Coins, Purse.Gems, Owned("Lastgate key")));
            Assert.Equal(20, Owner.Harmonies.Reputation(Hooves));

            // The second quest could not be taken before, as it was waiting for the first to end.
            // Its first task lies in another area and the next ones back in Wornstone, so it has
            // to last through two journeys.
            run.Take(Marrow).Travel("Wetfoot Meadow").JumpTo("honesty box").TalkTo("honesty box").ReadOn().Travel("Wornstone");
            run.AskAbout(Marrow, "Kit").ReadOn().AskAbout(Marrow, "Tobit").ReadOn().Settle();
        }

        using var again = Play("Wornstone", Home);
        // The 140 coins are 50 from the first quest and 90 from the second, and both gems come
        // from the second. The key is still one, so the restart has not paid the first quest
        // again.
        Assert.Equal((coins + 140, gems + 2, 1, 3, new LocalizationKey(LocalizationEnum.QUEST_FARM_JOSS).Text), (Purse.Coins, Purse.Gems, Owned("Lastgate key"), Owned("Marrow"), Tracked));
    }

    [Fact]
    public void Tasks_count_what_is_in_the_bag_what_is_made_and_each_place_once()
    {
        using var run = Play("Wetfoot Meadow");
        // This apple is in the bag before the quest is taken. It must count from the start, which
        // is why the tracker reads 1/2 at once and one more apple is enough.
        Owner.Items.AddItem(Thing("Windfall apple"));
        run.Take(Oven);
        Assert.Equal(("Pick up windfall apples. 1/2", 1), (Tracked, Owned("Recipe: Apple flapjack")));
        Owner.Items.PickupItem(Thing("Windfall apple"));
        run.Step(120);
        // Making something else must not count. The tracker is read after this event and before
        // the right one, and still asks for the flapjack.
        EventManager<Player.CraftedItemEvent>.Invoke(new(Thing("Beet biscuit"), Success: true));
        Assert.Equal("Make: Apple flapjack.", Tracked);
        EventManager<Player.CraftedItemEvent>.Invoke(new(Thing("Apple flapjack"), Success: true));
        run.AskAbout(Oven, "Ignace").ReadOn();
        Assert.Equal((2, true), (Owned("Apple flapjack"), Owner.NPCFriends.IsFriend(Assets.Get<ActorProfile>("Ignace"))));

        Quests.StartQuest(Quest(Marrow));
        Quests.StartQuest(Quest("Pedlar's Map"));
        // Tracked is read for the current quest, so the count of crosses below can only be seen if
        // Pedlar's Map has taken the place of the other quest.
        Assert.Equal("Pedlar's Map", Quests.GetCurrentQuest()!.Name);
        // Three arrivals at two places: the second visit to the first cross adds nothing, so the
        // count is 2/4 and not 3/4.
        run.JumpTo("first cross").JumpTo("third cross").JumpTo("first cross").Step(60);
        Assert.EndsWith("2/4", Tracked);
    }

    [Fact]
    public void A_daily_is_paid_on_two_days_and_takes_only_what_is_really_brought()
    {
        int coins, gems;
        using (var run = Play("Wetfoot Meadow", Home))
        {
            // The purse is read only after this quest is finished by force, so that its payment
            // does not mix with that of the daily.
            Quests.ForceFinishQuest(Quest(Oven));
            (coins, gems) = Purse;
            run.Step(5).Take("Bread Run");
            Assert.Equal("Bring Maud a stale bun.", Tracked);
            // With nothing aside, the player lands on the spot itself, and the bun gets into the
            // bag. The next line takes it out again, so the task of fetching is done but there is
            // nothing to bring.
            run.JumpTo("the wagtails' bridge", aside: 0).ReadOn();
            Owner.Items.TakeItem(Thing("Stale bun"));
            run.AskAbout("Bread Run", "Maud").ReadOn();
            // Maud was asked with empty hands, so the quest has to stay open instead of being
            // paid.
            Assert.True(Quests.IsQuestActive(Quest("Bread Run")));

            // Two buns where one is asked for: the one that is left afterwards shows that a single
            // bun was taken.
            Owner.Items.AddItem(Thing("Stale bun"), 2);
            run.AskAbout("Bread Run", "Maud").ReadOn().Travel("Wetfoot Meadow").Settle();
            Assert.Equal((coins + 30, gems + 1, 1, true), (Purse.Coins, Purse.Gems, Owned("Stale bun"), Quests.IsQuestFinished(Quest("Bread Run"))));
        }

        // A day later the same daily can be taken again. The bun left over from the first day is
        // brought, so there is no need to go to the bridge.
        using (var run = Play("Wetfoot Meadow", Home, days: 1))
        {
            run.Take("Bread Run").AskAbout("Bread Run", "Maud").ReadOn().Settle();
        }

        // A tenth of a day later nothing new may have been paid. The 55 coins are 30 from the
        // first day and 25 from the second, with a gem on both.
        using var again = Play("Wetfoot Meadow", Home, days: 1.1);
        Assert.Equal((coins + 55, gems + 2), Purse);
    }

    [Fact]
    public void A_daily_that_was_left_undone_and_is_dealt_again_the_next_day_can_be_followed_again()
    {
        // The quest is started on day 0 and the run closes with it unfinished. On day 1 it must be
        // available again, and once started it must lead the player as on the first day.
        foreach (var day in (int[])[0, 1])
        {
            using var run = Play("Wetfoot Meadow", Home, day);
            Assert.True(Quests.IsQuestAvailable(Quest("Five of Anything")));
            Quests.StartQuest(Quest("Five of Anything"));
            run.Step(5).AssertLed();
        }
    }

    [Fact]
    public void Nobody_is_sent_to_Maud_while_she_is_away_for_the_last_night()
    {
        using var run = Play("Wornstone");
        var (bread, wild, night) = (Quest("Bread Run"), Quest("Somebody Wild"), Quest("Standing Still"));
        // An errand that comes after other quests could not be started before those are finished.
        SkipWhatComesBefore(bread);
        Quests.StartQuest(bread);
        Quests.AvailableQuest(wild);
        // Set before the quest of the last night starts, so that its graph is created and can take
        // effect.
        Level<Quest2Manager>().DiscardCreatingFlowGraphs = false;
        Quests.StartQuest(night);
        run.Step(5);
        // The errand that was under way has ended, and the other quest is back to waiting and
        // cannot be offered, even when asked for directly.
        Assert.Equal((true, true, false), (Quests.IsQuestFinished(bread), Quests.IsQuestWaiting(wild), Level<Quest2Manager>().TryOffer(wild)));

        Quests.ForceFinishQuest(night);
        run.Step(5);
        // Once the night is over the quest may already have been offered by itself during the
        // steps, and then a second offer need not succeed. Either way will do.
        Assert.True(Level<Quest2Manager>().TryOffer(wild) || Quests.IsQuestAvailable(wild));
    }

    [Fact]
    public void Quests_without_a_giver_start_by_themselves_and_come_back_by_their_kind()
    {
        string[] names = ["The Bench That Faces the Hedge", "From the Stile to the Mill", "Ten New Friends", "A Place for Everything"];
        IEnumerable<Quest2Asset> Rides() => Assets.AllOf<Quest2Asset>().Where(quest => quest.Type == QuestType.AnimalQuest);
        // Gives five answers: first whether any of the rides is finished, then one for each name
        // in the order of the list above. The expected arrays below are read in that order.
        bool[] Finished() => [Rides().Any(Quests.IsQuestFinished), .. names.Select(name => Quests.IsQuestFinished(Quest(name)))];
        using (var run = Play("Wetfoot Meadow", Home))
        {
            // The ride begins without the wheel, as it goes on after travel or a restart.
            Owner.Horses.ForceSetFriendShipLevel(Owner.Horses.Active!, 3, null);
            // Taken before the ride, as the bench further down is compared with these values.
            var (coins, friendship) = (Purse.Coins, Owner.Horses.GetFriendship(Owner.Horses.Active!));
            Quests.StartQuest(Quest(Marrow));
            // The event starts the ride without a tap on the wheel, while another quest is already
            // running that the ride must displace in the tracker.
            EventManager<Horse.InteractionEvent>.Invoke(new(Horse.InteractionEvent.EventType.MountQuest, OwnHorse));
            run.JumpTo("around the boundary stone").Step(120);
            Assert.StartsWith("Let Barleyboots take you to ", Tracked, StringComparison.Ordinal);
            // The horse gets another name while its ride is being tracked. The text has to follow
            // the new name instead of keeping the one it was first written with.
            run.Open(LocalizationEnum.MENU_HERD).Open("Barleyboots").Open(LocalizationEnum.HERD_RENAME).TakeTheName().Dismiss().Dismiss();
            Assert.StartsWith($"Let {Owner.Horses.Active!.Name} take you to ", Tracked, StringComparison.Ordinal);
            Assert.DoesNotContain("Barleyboots", Tracked, StringComparison.Ordinal);
            // The goal of the ride is not fixed here, so it is read from what is open on screen.
            // Single also fails if more than one goal is shown.
            run.JumpTo(Shown<QuestGoals>().Single().Open.Single().SceneObject.Name, aside: 3).ReadOn();
            run.JumpTo("hedge bench").TalkTo("hedge bench").ReadOn();
            // The ride and the bench both lie between the two readings, so 25 coins and 25
            // friendship are what they bring together.
            Assert.Equal((coins + 25, friendship + 25), (Purse.Coins, Owner.Horses.GetFriendship(Owner.Horses.Active!)));

            run.JumpTo("around the stile", aside: 4).JumpTo("Ignace");
            ((Quest2CounterTaskAsset)Quest("A Place for Everything").Tasks[0]).SetCount(3);
            // The counter stood at 3 when the quest was finished. The last run of this test checks
            // that it has gone back to 0 and did not keep the old count.
            Quests.ForceFinishQuest(Quest("A Place for Everything"));
            Quests.ForceFinishQuest(Quest("Ten New Friends"));
            run.Settle();
            Assert.Equal([true, true, true, true, true], Finished());
        }

        // After one day the rides and the way to the mill are open again. After fifteen days only
        // the bench is still finished, so the friends and the counting quest return somewhere
        // between these two days.
        foreach (var (days, finished) in new (int, bool[])[] { (1, [false, true, false, true, true]), (15, [false, true, false, false, false]) })
        {
            using var run = Play("Wetfoot Meadow", Home, days).Settle();
            Assert.Equal(finished, Finished());
        }

        // A little later than the run that brought the quest back, so the cleared counter must
        // have been saved too.
        using var again = Play("Wetfoot Meadow", Home, days: 15.1);
        Assert.Equal(0, ((Quest2CounterTaskAsset)Quest("A Place for Everything").Tasks[0]).Value);
    }

    [Fact]
    public void A_befriending_that_ends_a_quest_and_a_level_at_once_shows_one_thing_after_the_other()
    {
        using var run = Wilderness.Enter();
        var coins = Purse.Coins;
        // Brings the level so near that the befriending below completes the quest and the level
        // together.
        Owner.Harmonies.AddReputation(Hooves, 30);
        Quests.StartQuest(Quest("Somebody Wild"));
        Wilderness.Carry("Windfall apple");
        // Waits for the window of the finished quest before reading on, since reading on too early
        // would find nothing to close. ReadOn then has to get through what follows it.
        run.Win(Wilderness.Meet("Lull Cob")).Do(BefriendingVerbs.Touch(), 60).StepUntil(() => Shown<QuestFinishedWindow>().Any()).ReadOn();
        // The 25 coins are the quest's and the 40 the level's. If one of the two had swallowed the
        // other, one sum would be missing.
        Assert.Equal((coins + 25 + 40, 1), (Purse.Coins, Owner.Harmonies.Level(Hooves)));
    }

    [Theory]
    [InlineData("the server is gone")]
    [InlineData("the answer is lost")]
    public void What_was_earned_before_a_crash_arrives_once(string mishap)
    {
        int coins;
        string crashed;
        using (var run = Play("Wornstone", Home))
        {
            coins = Purse.Coins;
            Owner.Harmonies.AddReputation(Hooves, 40);
            // The replies are lost in both cases, but only the first takes the server away as
            // well. In the second case a request can arrive without the game hearing of it, which
            // is where a careless repeat would pay twice.
            run.Server.Faults.IsOffline = mishap == "the server is gone";
            // A hundred is meant to outlast the tries made in this run, so that none of them is
            // answered before the copy is taken.
            run.Server.Faults.LoseNextReplies("CollectRewardPackage", 100);
            Quests.ForceFinishQuest(Quest(Stone));
            run.Settle();
            Assert.True(Level<DialogueManager>().IsCharacterDialogueShowing);
            // Copied while the run is still open, because closing it in the usual way could save
            // more than a crash would leave. The dialogue is still on screen at this moment, so it
            // has not been read yet.
            crashed = CopyAsAfterCrash(Home);
        }

        // Both starts use the same copied folder. The first shows the dialogue and collects the
        // reward, and the second must find everything settled.
        foreach (var start in (int[])[1, 2])
        {
            using var run = Play("Wornstone", crashed, days: start * 0.01);
            Assert.Equal(start == 1, Level<DialogueManager>().IsCharacterDialogueShowing);
            run.ReadOn().Settle();
            // The same sums hold after both starts. The quest gives 50 coins, and the level that
            // 40 plus its 20 reputation reach gives 40. A reward collected twice would raise them
            // in the second round.
            Assert.Equal((coins + 50 + 40, 1, 3, 1), (Purse.Coins, Owned("Lastgate key"), Owned("Carrot"), Owner.Harmonies.Level(Hooves)));
            Assert.Empty(Owner.RewardPackage.Pending());
        }
    }

    [Fact]
    public void The_tracker_says_when_there_is_no_quest_and_shows_news_of_another_for_a_while()
    {
        // The tracker starts folded when there is no quest, so it has to be opened before its text
        // can be seen.
        using var run = Play("Wetfoot Meadow").Tap("fold").Step(30).Picture("no quest");
        var none = new LocalizationKey(LocalizationEnum.MENU_QUESTS_NONE).Text;
        Assert.True(MenuTests.Shows(none));
        // Goes away and comes back to see that the tracker is still open and still says so after
        // an area has been loaded anew.
        run.Travel("Wornstone").Travel("Wetfoot Meadow").Step(30);
        Assert.True(MenuTests.Shows(none));
        foreach (var name in (string[])["Somebody Wild", "Five of Anything", Marrow])
        {
            Quests.StartQuest(Quest(name));
        }

        run.Step(5);
        Assert.False(MenuTests.Shows(none));
        // A daisy counts for Five of Anything, which is not the current quest. Its news is shown
        // for a while, and 300 steps later the tracker is back at the quest it follows.
        Owner.Items.PickupItem(Thing("Daisy"));
        run.Step(60);
        Assert.Equal("Pick up any ingredients. 1/5", Tracked);
        run.Step(300);
        Assert.Equal("Befriend a wild animal.", Tracked);

        Quests.ForceFinishQuest(Quest("Somebody Wild"));
        run.Step(120);
        // With the current quest gone, another one that is still running takes its place without
        // the player choosing it.
        Assert.Equal(Quest(Marrow), Quests.GetCurrentQuest());

        // A tap on the tracker's text opens the quests page. The finished quest must no longer be
        // listed there.
        run.Tap("Look at the honesty box in Wetfoot Meadow.").Step(20);
        Assert.Equal([Marrow, "Five of Anything"], Shown<QuestMenuItem>().Select(entry => TextOf(entry.SceneObject)));
        // Choosing an entry on the page makes it the current quest, which shows in the tracker
        // once the page is closed.
        run.Tap("Five of Anything").Press(Key.Escape).Step(30);
        Assert.Equal("Pick up any ingredients. 1/5", Tracked);

        run.Tap(LocalizationEnum.HUD_MENU).Step(60);
        // Finished while the menu covers the tracker. The 420 steps that follow are longer than
        // news usually stays, yet it must still be shown after closing, so its time may not run
        // out behind the menu.
        Quests.FinishTask(Quest(Marrow), Quest(Marrow).Tasks[0]);
        run.Step(60 * 7).Press(Key.Escape).Step(90).Picture("news that came while the menu was open");
        Assert.Equal(Quest(Marrow).Tasks[1].Description, Tracked);
        run.Step(300);
        Assert.Equal("Pick up any ingredients. 1/5", Tracked);
    }

    [Fact]
    public void The_quests_page_marks_what_is_new_until_it_closes_and_opens_on_another_quest_when_one_has_just_ended()
    {
        using var run = Play("Wetfoot Meadow");
        Quest2Asset[] quests = [Quest(Marrow), Quest("Five of Anything")];
        foreach (var quest in quests)
        {
            Quests.StartQuest(quest);
            // Finishing the first task opens the second, and that is what the page marks as new.
            Quests.FinishTask(quest, quest.Tasks[0], force: true);
        }

        // The long wait lets the news of the quests pass, so the tracker is back at the first
        // quest and the tap opens the page on it.
        run.Step(60 * 7).Tap(quests[0].Tasks[1].Description).Step(20);
        Assert.Equal([quests[0].Tasks[1].Description], NewOnPage());
        run.Tap(quests[1].Title);
        // Only the quest that has been opened shows its marks, so the second task of the other one
        // appears after the tap and not before.
        Assert.Equal([quests[1].Tasks[1].Description], NewOnPage());
        run.Press(Key.Escape).Step(30);
        // Closing the page is what counts as having seen the news, not opening it.
        Assert.False(Quests.HasUnseenRecentlyChanged);

        Quests.ForceFinishQuest(quests[1]);
        // Taps the text of the quest that has just ended, before the tracker has moved on. The
        // page must then open on the quest that is left and not stay empty.
        run.Tap(quests[1].Tasks[1].Description).Step(20).Picture("the page after a quest has ended");
        Assert.Equal(quests[0], Quests.GetCurrentQuest());
        Assert.NotEmpty(Shown<QuestMenuTask>());

        // A task carries its mark all the time, and only whether the mark is active tells that the
        // task is new.
        static IEnumerable<string> NewOnPage() =>
            Shown<QuestMenuTask>().Where(task => task.Transform.Find("new")!.SceneObject.IsActive).Select(task => TextOf(task.SceneObject));
    }

    [Theory]
    [InlineData("de", 44)]
    [InlineData("ar", 306)]
    public void The_trackers_button_stands_where_one_begins_to_read_and_folded_at_the_edge(string language, float unfolded)
    {
        using var run = Play("Wetfoot Meadow");
        Core.Get<LocalizationManager>()!.ChangeLanguage(language);
        // Folded, the button stands at 44 in both languages. Only the tap that unfolds the tracker
        // tells them apart: Arabic is read from the right, so the button moves to 306 there.
        Assert.Equal(44, Widget.FindPlace("fold")!.Value.X, 0.1f);
        run.Tap("fold").Step(30).Picture($"{language} tracker");
        Assert.Equal(unfolded, Widget.FindPlace("fold")!.Value.X, 0.1f);
    }

    [Fact]
    public void The_arrow_points_to_a_goal_out_of_view_unless_the_tracker_is_folded()
    {
        using var run = Play("Wetfoot Meadow");
        var arrow = Shown<CanvasQuestArrow>().Single();
        Quests.StartQuest(Quest(Marrow));
        // The goal is moved around the player instead of the player around the goal, so the camera
        // stays as it is in all cases.
        var box = Verbs.Find("honesty box")!.Transform;
        var view = Camera.Main!.Transform;
        (float Right, float Ahead, string Side)[] cases = [(40, 0, "right"), (-40, 0, "left"), (0, -40, "below"), (1, 2, "nowhere"), (1.5f, -2, "nowhere")];
        foreach (var (right, ahead, side) in cases)
        {
            // The offsets follow the camera's view, with its forward direction laid flat. For (0,
            // -40) the box lies 40 behind the player as the camera sees it, and the arrow must
            // point below.
            box.Position = Rider.Transform.Position + (view.Right * right) + (Vector3.Normalize(view.Forward.Flattened()) * ahead);
            run.Step(30);
            // Measured from the point (667, 375). An arrow at (900, 375) gives an X of 233, which
            // is over 200 and so counts as right.
            var way = arrow.Transform.Children[0].Position - new Vector3(667, 375, 0);
            // Sideways is asked first, so an arrow in a corner counts as left or right. No case
            // expects "above", which makes an arrow that fits none of the limits fail.
            Assert.Equal(side, !arrow.IsShown ? "nowhere" : way.X > 200 ? "right" : way.X < -200 ? "left" : way.Y < -150 ? "below" : "above");
        }

        // A mark that the tracker or the clock covers is not in view; its goal may be, and nearer to the middle than the arrow.
        var mark = Shown<QuestGoalMark>().Single();
        foreach (var covered in (Vector2[])[new(170, 580), new(667, 700)])
        {
            var behind = Camera.Main!.RayThrough(covered);
            // Moves the box by the gap between the mark and a point 9 along the ray. It is the
            // mark that has to end up behind the covered spot, and it does not hang exactly where
            // the box stands.
            box.Position += behind.Origin + (behind.Direction * 9) - mark.Place;
            run.Step(30);
            Assert.True(arrow.IsShown);
            var pointer = arrow.Transform.Children[0];
            var tip = pointer.Children[0].Children[0].Position - pointer.Position;
            // The dot product of two unit vectors is 1 when they agree. A tolerance of 0.02 lets
            // the tip be off by about 11 degrees from the covered spot.
            Assert.Equal(1, Vector3.Dot(Vector3.Normalize(tip), Vector3.Normalize(new Vector3(covered, 0) - pointer.Position)), 0.02f);
        }

        // Puts the goal out of view again, so that the arrow would be shown if the tracker were
        // open. Its absence is then due to the folding.
        box.Position += view.Right * 40;
        run.Tap("fold").Step(30);
        Assert.Equal((false, ""), (arrow.IsShown, Tracked));
    }

    [Fact]
    public void A_mark_hangs_over_the_goal_or_over_the_way_there_and_the_map_has_it_too()
    {
        using var run = Play("Wetfoot Meadow");
        Quests.StartQuest(Quest(Marrow));
        AssertMarked(Verbs.Find("honesty box")!);
        run.JumpTo("honesty box").TalkTo("honesty box").Step(30);
        // While the talk is open nothing may hang in the view, so the visible part of the mark is
        // switched off until it has been read.
        Assert.False(Mark().Transform.Children[0].SceneObject.IsActive);

        run.ReadOn().Step(60);
        Assert.Equal("Kit", Quests.GetOpenTasks(Quest(Marrow)).Single().Actor!.Name);
        // Kit is in another area, so the mark hangs over an exit that leads there. Of several such
        // exits, the one nearest to the player is expected.
        AssertMarked(Ways.FindExits(Assets.Get<SceneAsset>("Wornstone")).MinBy(exit => Vector3.Distance(exit.Transform.Position, Rider.Transform.Position))!.SceneObject);
        run.OpenMap();
        Assert.Single(Atlas.Markers<LevelMapMarkerDefault>(), marker => marker.Element.SceneObject == Mark());

        // Looks among inactive objects as well, because the mark must be found while it is hidden
        // too. Its parent stays in place, and the first child is the part that is switched on and
        // off.
        SceneObject Mark() => SceneLoader.FindAll<AnimateQuestMarker>(inactiveToo: true).Single().Transform.Parent!.SceneObject;

        void AssertMarked(SceneObject goal)
        {
            run.Step(30);
            Assert.True(Mark().Transform.Children[0].SceneObject.IsActive);
            // Only the place on the ground is compared here. The height depends on whether the
            // goal carries a sign, over which the mark must hang by 0.2 to 0.7.
            Assert.Equal(goal.Transform.Position.Flattened(), Mark().Transform.Position.Flattened());
            if (goal.Get<OverheadSignController>() is { } signs)
            {
                Assert.InRange(Mark().Transform.Children[0].Position.Y - signs.OverheadSign.Transform.Position.Y, 0.2f, 0.7f);
            }
        }
    }

    [Fact]
    public void Whoever_arrives_by_night_has_daylight_for_an_hour_behind_every_door()
    {
        using var run = Play("Wornstone", days: 0.015);
        Assert.True(Level<GameTimeManager>().IsNightTime);
        Level<GameTimeManager>().SkipTo(new(4, 30));
        foreach (var area in new[] { "Stable at Lastgate", "Kitchen at Lastgate", "Lastgate", "Wornstone" })
        {
            var hour = Level<GameTimeManager>().RelativeTime01Now();
            run.Travel(area);
            // The journey itself may hardly move the clock, so daylight must not be won by
            // skipping ahead to the morning.
            Assert.InRange(Level<GameTimeManager>().RelativeTime01Now() - hour, 0, 0.01f);
            // Four stays of 14 minutes make 56, so the last check still falls within the hour that
            // began with the first arrival.
            PassMinutes(14);
            run.Step(5);
            Assert.True(Level<GameTimeManager>().IsDayTime);
        }
    }

    [Fact]
    public void Whoever_follows_the_fox_into_the_cave_is_waited_for()
    {
        using var run = Play("The Ear");
        var ear = Quest("What the Ear Heard");
        SkipWhatComesBefore(ear);
        Quests.StartQuest(ear);
        // Finishes what comes before the following, in order and by force, so the test begins with
        // the task in which the fox leads.
        ear.Tasks.TakeWhile(task => task.DescriptionKey != LocalizationEnum.QUEST_EAR_FOLLOW).ToList().ForEach(task => Quests.FinishTask(ear, task, force: true));
        // Gives the fox plenty of time to run off while the player stands still. If it did not
        // wait, it would be far away by now.
        run.Step(60 * 30);
        var fox = Verbs.Find("the fox leads")!.GetInChildren<SplineMover>()!.MoverObject!.Transform;
        for (var way = 0; way < 3; way++)
        {
            var place = fox.Position;
            Rider.Controller.TeleportTo(place);
            run.Step(60 * 20);
            // At least 5 shows that the fox has gone on after being caught up with, and at most 12
            // that it has stopped again to wait.
            Assert.InRange(Vector3.Distance(place, fox.Position), 5, 12);
        }
    }

    [Fact]
    public void Ride_out_leads_back_to_where_the_player_was_if_a_way_leads_there()
    {
        var profile = Home;
        Vector3 entrance, stop, forward;
        using (var run = Play("Upper Hum", profile))
        {
            Core.Require<StorageParametersManager>().SetValue(Assets.Get<StorageParameterBool>("Has ridden out"), true);
            entrance = Rider.Transform.Position;
            // Walks away from the entrance first, since otherwise the place where the player
            // stopped could not be told from the place where one arrives.
            run.GoTo("Agnes", near: 8).Settle();
            (stop, forward) = (Rider.Transform.Position, Rider.Transform.Forward);
        }

        // Starts the game from its beginning with the same folder instead of using Play, because
        // the way through the main menu is what is being tested.
        using var again = RideOut(StartUpTests.TellAge(GameRun.OfStart(new RunOptions { ProfileFolder = profile, TestStart = Morning })), "Upper Hum");
        Assert.True(Rider.Horse.IsMounted);
        Assert.InRange(Vector3.Distance(stop, Rider.Transform.Position), 0, 0.5f);
        Assert.InRange(Vector3.Dot(forward, Rider.Transform.Forward), 0.99f, 1.01f);

        again.Do(StoryVerbs.ReadThrough()).Press(Key.Escape).Tap(LocalizationEnum.EXIT_LEAVE).WaitForArea("Main Menu");
        // A stop at a height of 200 cannot be reached by any way. The player must then arrive at
        // the entrance, as on a first visit.
        Owner.Areas.SetLatestStop(new() { Position = stop with { Y = 200 } });
        RideOut(again, "Upper Hum");
        Assert.InRange(Vector3.Distance(entrance, Rider.Transform.Position), 0, 3);
    }

    [Theory]
    [InlineData("Wornstone", 19.3f, -19.1f)]
    [InlineData("Wornstone", -27.5f, 19.3f)]
    [InlineData("Lastgate", -9, -9)]
    public void Whoever_left_where_no_horse_can_stand_and_leave_is_back_there_on_foot_and_the_horse_comes(string area, float x, float z)
    {
        using var run = Play(area, Home).OnFoot().ReadOn();
        Core.Require<StorageParametersManager>().SetValue(Assets.Get<StorageParameterBool>("Has ridden out"), true);
        var (entrance, stop) = (Rider.Transform.Position, SightsTests.OnGround(new Vector2(x, z)));
        // Home alone means the profile folder here, so the class of that name is reached through
        // Tests. In the yard the place to return to is a seat, and the player must really be
        // sitting on it before leaving.
        if (area == Tests.Home.Yard)
        {
            run.TalkTo(Tests.Home.Put("Wooden bench", stop).SceneObject).Step(120);
            Assert.True(Rider.Animator.IsInLooping);
        }
        else
        {
            Rider.Controller.TeleportTo(stop);
        }

        RideOut(run.Step(30).Press(Key.Escape).Tap(LocalizationEnum.EXIT_LEAVE), area).Picture($"back {area} {x}");
        Assert.False(Rider.Horse.IsMounted);
        Assert.InRange(Vector3.Distance(stop, Rider.Transform.Position), 0, 1);

        // Leaves the horse time to come to the player, who was put down without it.
        run.Step(60 * 10);
        Assert.InRange(Vector3.Distance(OwnHorse.Transform.Position, Rider.Transform.Position), 0, 5);
        run.Do(Verbs.Mount(), mostSeconds: 60);
        // Being close is not enough. The horse must stand where a way leads out, or the player
        // would mount and be stuck.
        Assert.True(OwnHorse.Mover.CanGetTo(entrance));
    }

    [Fact]
    public void Whoever_is_back_in_the_stable_is_not_hidden_by_the_horse()
    {
        using var run = Play("Stable at Lastgate", Home).ReadOn();
        Core.Require<StorageParametersManager>().SetValue(Assets.Get<StorageParameterBool>("Has ridden out"), true);

        // The horse has appeared at the right hand, so it would be behind whoever stands there.
        Rider.Controller.TeleportTo(Beside(right: 2, ahead: 2.5f));
        RideOut(run.Step(30).Press(Key.Escape).Tap(LocalizationEnum.EXIT_LEAVE), "Stable at Lastgate").Picture("back in the stable");
        // Looks from the camera to a point one unit above the player's feet. Hitting nothing or
        // the player counts as a free view, and anything else is named in the message.
        var isHidden = Physics.CastBetween(Camera.Main!.Transform.Position, Rider.Transform.Position + Vector3.UnitY, out var seen) && seen.SceneObject != Rider.SceneObject;
        Assert.False(isHidden, $"{seen.Collider} hides the player.");
        // The horse must be near as well, since a horse that is missing could not hide anybody and
        // would prove nothing.
        Assert.InRange(Vector3.Distance(OwnHorse.Transform.Position, Rider.Transform.Position), 1, 4);
    }

    [Fact]
    public void An_errand_that_cannot_be_done_yet_does_not_keep_back_a_more_important_quest()
    {
        using var run = Play("Wetfoot Meadow");
        var (errand, marrow) = (Quest("Bread Run"), Quest(Marrow));
        // Both quests now belong to Maud, and the one that is offered ranks just above the errand
        // that is already running.
        marrow.QuestGiver = Assets.Get<ActorProfile>("Maud");
        marrow.Priority = errand.Priority + 1;
        Quests.StartQuest(errand);
        Quests.AvailableQuest(marrow);
        run.Step(5).JumpTo("the wagtails' bridge", aside: 0).ReadOn();
        // Without the bun the errand stays active but cannot be handed in, so it must not take up
        // the talk with Maud.
        Owner.Items.TakeItem(Thing("Stale bun"));
        run.Take(Marrow);
        Assert.True(Quests.IsQuestActive(marrow));
    }

    [Fact]
    public void A_place_that_comes_out_after_its_task_has_opened_is_pointed_at_and_reached()
    {
        using var run = Play("Wetfoot Meadow");
        var (ride, place) = (Quest("The Long Way Round"), Verbs.Find("around the boundary stone")!);
        place.Transform.Position = Rider.Transform.Position + (Camera.Main!.Transform.Right * 40);
        // Hidden before the quest starts, so there is no place to be found when the task opens. It
        // has to be noticed when it appears later.
        place.ActiveSelf = false;
        Quests.StartQuest(ride);
        Quests.SetCurrentQuest(ride);
        run.Step(30);
        place.ActiveSelf = true;
        run.Step(30);
        Assert.True(Shown<CanvasQuestArrow>().Single().IsShown);
        // The place comes to the player this time. Arriving must count although the player has not
        // taken a step.
        place.Transform.Position = Rider.Transform.Position;
        run.Step(5);
        Assert.True(Quests.IsTaskFinished(ride, ride.Tasks[0]));
    }

    [Fact]
    public void A_quest_that_ends_while_its_graph_holds_the_player_lets_go()
    {
        using var run = Play("Wetfoot Meadow");
        var quest = Quest("Somebody Wild");
        // The graph takes away the input, the movement and the HUD, and then waits for something
        // that never comes. It cannot end by itself, so only the end of the quest can give these
        // back.
        quest.Graph = (FlowGraphQuest2)Workshop.Write(
            """
            quest: {is: FlowGraphQuest2Node, OnStarted: [input.Disable, stand, bare, never.WaitFor]}
            input: {is: InputEnabledNode}
            stand: {is: TogglePlayerMovementNode}
            bare: {is: SetHUDStateNode, HudHandle: MainHUD, State: Empty}
            never: {is: SceneObjectFindMeNode, Identifier: Dial of day and night, Subpath: nowhere, DisableInputWhileWaiting: true}
            """,
            nameof(FlowGraphQuest2));
        Quests.StartQuest(quest);
        run.Step(5);
        // Makes sure that the graph really holds the player, since otherwise the checks after the
        // end would pass without a reason.
        Assert.False(Workshop.HasInput);
        Quests.ForceFinishQuest(quest);
        run.Step(5);
        Assert.Equal((true, HUD.State.Main), (Workshop.HasInput, Workshop.MainHUD.CurrentState!.State));
        // Walking is tried out last, because neither the input nor the HUD tells whether the
        // movement has been given back.
        run.GoTo("Maud");
    }

    /// <summary>
    /// Expects a run that is on its way to the main menu. Windows that lie over the menu are closed
    /// one by one until the button for playing can be found, and the run is handed back when the
    /// area has loaded.
    /// </summary>
    private static GameRun RideOut(GameRun run, string area)
    {
        for (run.WaitForArea("Main Menu").Step(60); Widget.FindPlace(new LocalizationKey(LocalizationEnum.MENU_PLAY).Text) is null; run.Step(30))
        {
            run.Tap("close");
        }

        return run.Tap(LocalizationEnum.MENU_PLAY).WaitForArea(area).Step(60);
    }

    private static NPCInteractionType SignOf(string person) => Villager(person).Get<CharacterOverheadSign>()!.CurrentState;
}
