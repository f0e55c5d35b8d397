/*
 * Follows the season pass through play, purchase, expiry and restart. The tests raise game events
 * or add points, then read the level, the points and the money from the managers. Longer stories
 * start the game several times on one folder with a later day, so that the stored state and the
 * clock together decide what is shown. Money is read again after each start, because gifts and
 * purchases in between would upset the sums.
 */
using static Bramblemane.Game.LocalizationEnum;
using static Bramblemane.Game.Tests.Shopper;

namespace Bramblemane.Game.Tests;

public class PassTests : PlayerTests
{
    private static AdventurePassEngagementManager Board => Core.Get<AdventurePassEngagementManager>()!;

    [Fact]
    public void A_season_is_earned_claimed_made_premium_and_bought_out_when_it_has_ended()
    {
        var folder = NewFolder();
        using (var run = Begin(folder))
        {
            var (coins, gems) = Money;
            // The first level takes 400 points. These 340 and the 60 collected for the daily task
            // fill it exactly, leaving level 1 with 0 points.
            Pass.AddPoints(340);
            run.Look("stars");
            Owned.Quests2.ForceFinishQuest(Board.DailyTasks[0].Quest);
            run.Tap(PASS_BUTTON).Tap(PASS_TAB_TASKS).Look("tasks").Tap(PASS_COLLECT);
            Assert.Equal((1, 0), (Pass.CurrentLevel, Pass.CurrentPoints));

            run.Tap(PASS_TAB_LEVELS).Look("levels").Tap("free reward").Unwrap("gift");
            // The premium reward is locked at first, and tapping it leads to the purchase. The
            // same reward is then tapped again and can be unwrapped.
            run.Tap("premium reward").Look("locked-reward").Tap(WINDOW_BUY).Look("buy-premium").PayAtTheDesk().Press(Key.Escape);
            run.Tap("premium reward").Unwrap("gift-premium").Tap(PASS_LAST_REWARD).Look("last-levels");
            // The level counts as completed only now that both its free and its premium reward
            // have been taken.
            Assert.Equal((coins + 90, gems + 20, APLevelState.Completed), (Money.Coins, Money.Gems, Pass.GetLevelState(0)));
            // Raises the pass from level 1 to level 4, the state in which the season will end.
            Pass.AddPoints(700 + 1000 + 1300);
        }

        using (var run = Begin(folder, day: 8))
        {
            run.WaitFor<AdventurePassPromoWindow>().Look("promotion").Press(Key.Escape).WaitFor<AdventurePassExpirationInfoWindow>().Look("ending");
            // The gems are bought now because buying out the six missing levels takes 90 after the
            // season has ended.
            run.Press(Key.Escape).Tap(STORE_TITLE).BuyGems();
        }

        using (var run = Begin(folder, day: 12))
        {
            var (coins, gems) = Money;
            // Finishing pays 6 times 15 gems and hands out the rewards, among them 66 gems, so the
            // balance falls by 24.
            run.Tap(PASS_PROMO_LOOK).WaitFor<AdventurePassExpiredOfferWindow>().Look("ended").Tap("finish").Unwrap("gift-ended");

            // Four levels were reached, and only the other six are paid for.
            Assert.Equal((coins + 730, gems - (6 * 15) + 66, 1), (Money.Coins, Money.Gems, Count("Gatekeeper's coat")));
            // The old season is closed for good: the new pass starts empty and without premium,
            // and the offer cannot be taken twice.
            Assert.Equal((0, false, false), (Pass.CurrentLevel, Pass.HasPremium, Pass.CanUnlockExpiredAdventurePass(out _)));
        }
    }

    [Fact]
    public void Bought_levels_are_each_paid_and_given_also_when_the_game_ends_between()
    {
        var folder = NewFolder();
        using (var run = Begin(folder))
        {
            run.Tap(STORE_TITLE).BuyGems().Press(Key.Escape);
            var gems = Money.Gems;
            Interface.OpenWindow(Assets.Get<WindowHandle>("Buy levels"));
            // Two taps raise the number from one level to three. At 15 gems each the price button
            // then reads 45.
            run.Step(30).Tap("+").Tap("+").Look("buy-levels").Tap("45").WaitUntilClosed<AdventurePassLevelBuyWindow>();
            Assert.Equal((3, gems - 45), (Pass.CurrentLevel, Money.Gems));

            var backend = Core.Get<BackendManager>()!;
            var isUsed = false;
            // Goes straight to the server, so that the pass in the running game does not take
            // part. The token can be used only after the level has been paid for, hence the
            // nesting.
            backend.PurchaseAdventurePassLevel(Pass.Pass.Id, 15, (_, _, _) => backend.UseAdventurePassLevelToken((success, _, _) => isUsed = success));
            run.StepUntil(() => isUsed);
        }

        using (LogIn(folder))
        {
            // Three levels from the window and one that only the server knew about when the game
            // ended.
            Assert.Equal(4, Pass.CurrentLevel);
        }
    }

    [Fact]
    public void Play_brings_points()
    {
        using var player = LogIn(NewFolder());
        // Adds 400 for a finished level, so that a gain across the border is still measured
        // rightly: from 365 points, 200 more give level 1 with 165, and 165 + 400 - 365 = 200.
        // This holds for the first level only, which is enough for the 565 points raised here.
        int PointsFor<T>(T raised)
        {
            var before = Pass.CurrentPoints + (Pass.CurrentLevel * 400);
            EventManager<T>.Invoke(raised);
            return Pass.CurrentPoints + (Pass.CurrentLevel * 400) - before;
        }

        // Friendship pays only when its level rises, and more for higher levels. Finishing a task
        // of the board brings nothing by itself, as its points come when it is collected.
        Assert.Equal(
            [80, 25, 0, 40, 220, 200, 0],
            [
                PointsFor(new Animal.BefriendEvent(SceneObject.Create("hedgepig"))),
                PointsFor(new Player.ItemSeenEvent("anything")),
                PointsFor(new Animal.FriendshipChanged { FromLevel = 2, ToLevel = 2 }),
                PointsFor(new Animal.FriendshipChanged { FromLevel = 1, ToLevel = 2 }),
                PointsFor(new Animal.FriendshipChanged { FromLevel = 8, ToLevel = 9 }),
                PointsFor(new Quest2.ChangedEvent(new() { Type = QuestType.DailyQuest }, Quest2.ChangedEvent.EventType.Finished, false)),
                PointsFor(new Quest2.ChangedEvent(new() { Type = QuestType.EngagementDaily }, Quest2.ChangedEvent.EventType.Finished, false)),
            ]);
    }

    [Fact]
    public void Play_finishes_the_tasks_of_the_board()
    {
        using var run = Begin().Step(10);
        var (present, ignace) = (Assets.Get<Quest2Asset>("Not Empty-Handed"), Assets.Get<ActorProfile>("Ignace"));
        // This task needs a friend to give something to, so it becomes active only after Ignace
        // has been added.
        Assert.False(Owned.Quests2.IsQuestActive(present));
        Owned.NPCFriends.Add(ignace);
        Repeat(2, new Horse.FinishedEatingBait(Assets.AllOf<Species>().First()));
        Repeat(1, new Horse.InteractionEvent(Horse.InteractionEvent.EventType.Treat, Meadow.OwnHorse));
        Repeat(1, new Player.CraftedItemEvent(Item("Berry bar"), true));
        Repeat(1, new NPCFriendship.FinishedQuest(ignace));
        Repeat(5, new Animal.ForagingEvent(Assets.Get<SceneAsset>("Wetfoot Meadow"), Started: false, ReceivedRewards: true, ForageDonePercent: 1));
        Repeat(10, new Quest2.ChangedEvent(Assets.Get<Quest2Asset>("Bread Run"), Quest2.ChangedEvent.EventType.Finished, false));
        // Collect works as the filter and collects at the same time, so only finished tasks
        // remain. The names come in the order of the board, not of the events above.
        Assert.Equal(
            ["Three Mouths", "Made by Hand", "Not Empty-Handed", "Ten Errands", "Five Outings"],
            Board.DailyTasks.Concat(Board.WeeklyTasks).Where(Board.Collect).Select(task => task.Quest.Name));

        // Steps after each event, so that the game can deal with one before the next is raised.
        void Repeat<T>(int times, T raised)
        {
            for (var time = 0; time < times; time++)
            {
                EventManager<T>.Invoke(raised);
                run.Step(5);
            }
        }
    }

    /// <summary>The game is started every sixth day, and is left running while the five days after pass.</summary>
    [Fact]
    public void In_ninety_days_seasons_turn_offers_come_and_go_and_tasks_renew()
    {
        var folder = NewFolder();
        var (seasons, offers, collected) = (new HashSet<string>(), new HashSet<string>(), new List<QuestType>());
        // Fifteen starts of six days each make ninety days without a gap.
        for (var start = 0; start < 90; start += 6)
        {
            using var run = Begin(folder, start);
            var time = Core.Get<TimeManager>()!;
            seasons.Add(Pass.Pass.Id);
            for (var day = start; day < start + 6; day++)
            {
                // Moves the clock of the running game, so five of the six days begin without a
                // restart.
                time.Setup(FirstDay.AddDays(day).AddHours(1));
                run.Step(10);
                offers.UnionWith(Store.GetCarouselOffers().Concat(Store.GetEventOffers()).Select(offer => offer.Id));
                foreach (var task in (APTask[])[Board.DailyTasks[0], Board.WeeklyTasks[0], Board.TimedTasks[0]])
                {
                    // A weekly or timed task that was already collected is inactive until it is
                    // renewed, so each renewal is counted once.
                    if (Owned.Quests2.IsQuestActive(task.Quest))
                    {
                        Owned.Quests2.ForceFinishQuest(task.Quest);
                        collected.AddRange(Board.Collect(task) ? [task.Type] : []);
                    }
                }
            }
        }

        Assert.Equal(["s15", "s16", "s17", "s18"], seasons);
        Assert.Superset(new HashSet<string> { "starter_lastgate", "autumn_lamps_5", "event_scarf_15", "event_scarf_18" }, offers);
        // One daily task for each day, whether the day began with a start or in a running game.
        Assert.Equal(90, collected.Count(type => type == QuestType.EngagementDaily));
        // Ninety days are a little under thirteen weeks, and the range leaves room for some extra
        // renewals.
        Assert.InRange(collected.Count(type => type == QuestType.EngagementWeekly), 13, 16);
        Assert.Equal(4, collected.Count(type => type == QuestType.EngagementTimed));
    }
}
