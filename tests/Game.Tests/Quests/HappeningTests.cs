/*
 * Sets the game's clock to chosen days and checks which happening runs, what its windows show and
 * what its rewards, tokens and quests bring. The days given to Play count from Errands.Morning, so
 * a negative number lies before it. The first test starts twice on the profile in Home, which
 * RestartTests creates on first use and deletes at the end. The others need a single run, and the
 * last one checks how rewards unlock without opening a window.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

public class HappeningTests : RestartTests
{
    private static CommunityQuest Scarf => Assets.Get<CommunityQuest>("25,000 rows");

    [Fact]
    public void A_happening_s_rewards_and_quests_are_had_once_and_the_next_round_starts_from_nothing()
    {
        // Declared outside the block because the second run compares its purse with what the first
        // one left.
        int coins;
        // The block closes the first run before the second opens the same profile.
        using (var run = Play("Wornstone", Home, days: -7))
        {
            coins = Purse.Coins;
            Assert.Equal(2, Scarf.AvailableRewards);
            run.Tap("happening button").Step(20);
            Assert.Contains("Wool tuft", TextOf(Shown<CommunityQuestWindowOverlay>().Single().SceneObject));
            run.Tap("next").Tap("next").Step(10);
            Assert.Single(Shown<CommunityQuestWindow>());
            // Opening the happening once more must bring nothing: the 50 coins, the 3 tufts and
            // the empty list of rewards are checked only after it.
            run.Press(Key.Escape).Step(30).Tap("happening button").Press(Key.Escape);
            Assert.Equal((coins + 50, 3, 0), (Purse.Coins, Owned("Wool tuft"), Scarf.AvailableRewards));

            Owner.Currency.UpdateEvent(Owner.Currency.Event + 4);
            SkipWhatComesBefore(Quest("Casting On"));
            // Waits until everything is credited before the purse is read again, or late coins
            // would be counted as rewards of the quests.
            run.Travel("Upper Hum").Do(StoryVerbs.ReadThrough(), 120).Settle();
            coins = Purse.Coins;
            run.Take("Casting On").AskAbout("Casting On", "Agnes").ReadOn().Take("Today's Row");
            // The rewards left 3 tufts and this makes 4. None may be left once Today's Row is
            // handed in.
            Owner.Items.AddItem(Thing("Wool tuft"));
            run.Step(5).AskAbout("Today's Row", "Agnes").ReadOn().Settle();
            Assert.Equal((coins + 80, 0, 4), (Purse.Coins, Owned("Wool tuft"), Scarf.CollectedTokens(Core.Get<HappeningManager>()!.ActiveHappening)));
        }

        // Twenty days after the first run a new round is on. The coins stay, claimed rewards and
        // tokens are back to 0, Casting On can be taken again and Today's Row waits once more.
        using var next = Play("Wornstone", Home, days: 13);
        Assert.InRange(Scarf.CurrentPoints, 0, 50);
        Assert.Equal((coins + 80, 0, 0), (Purse.Coins, Scarf.ClaimedRewards, Scarf.CollectedTokens(Core.Get<HappeningManager>()!.ActiveHappening)));
        Assert.Equal((true, true), (Quests.IsQuestAvailable(Quest("Casting On")), Quests.IsQuestWaiting(Quest("Today's Row"))));
    }

    [Fact]
    public void Midwinter_has_a_goal_without_tokens_and_the_pedlar_knows_how_long_it_lasts()
    {
        // 284 days after the twelfth of March is the twenty-first of December.
        using var run = Play("Wetfoot Meadow", days: 284);
        run.Tap("happening button").Step(20).Tap("next").Tap("next").Step(30).Picture("midwinter");
        Assert.Single(Shown<ChristmasCommunityQuestWindow>());
        Assert.Equal(2, Owned("Apple flapjack"));

        run.Press(Key.Escape).JumpTo("Jericho").TalkTo("Jericho").Answer(LocalizationEnum.JERICHO_ASK_2).Answer(LocalizationEnum.JERICHO_ASK_EXACTLY);
        run.Step(30).Picture("countdown");
        Assert.Contains(
            Core.Get<HappeningManager>()!.TimeLeftActiveHappeningAsString(), TextOf(Shown<HappeningPopupWindow>().Single().SceneObject));
        run.Tap(LocalizationEnum.APP_OK).Step(60).Picture("hud");

        // In some years it falls into the lamps, whose last reward can be had on their last day alone.
        Core.Get<TimeManager>()!.Setup(new DateTime(2027, 12, 21, 12, 0, 0, DateTimeKind.Utc));
        // Lets a little over a minute of game time pass after the clock was changed, by which time
        // the other happening must have taken over.
        run.Step(61 * Clock.StepsPerSecond);
        Assert.Equal("Lamps for Low Water", Core.Get<HappeningManager>()!.ActiveHappening!.Name);
    }

    [Fact]
    public void The_pedlar_s_weekend_falls_into_a_scarf_whose_tokens_go_on_counting()
    {
        // Twelve days before Morning is the twenty-eighth of February, a Saturday.
        using var run = Play("Wetfoot Meadow", days: -12);
        Owner.Currency.UpdateEvent(12);
        // The weekend is the active happening, yet the tokens have to count for the scarf that it
        // interrupts.
        Assert.Equal(("Sundry's Weekend", 12), (Core.Get<HappeningManager>()!.ActiveHappening!.Name, Scarf.CollectedTokens(Assets.Get<HappeningAsset>("The Long Scarf"))));

        run.Visit("Sundry's Cart").Picture("cart");
        Assert.Contains(Shown<UITieToCurrency>(), counter => counter.Amount == 12);
        run.Choose("Long scarf").Choose("Long scarf").Tap("pay tokens").Step(30).Picture("more tokens");
        Assert.Single(Shown<CommunityQuestWindow>());
    }

    [Fact]
    public void The_notices_in_Wornstone_tell_of_the_season_and_of_the_happening()
    {
        using var run = Play("Wornstone", days: -7);
        run.TalkTo("notices").Step(30).Picture("notices").Answer(LocalizationEnum.NOTICES_SEASON).Step(60).Picture("season");
        Assert.Single(Shown<AdventurePassMenuWindow>());
        run.Press(Key.Escape).Step(30).TalkTo("notices").Answer(LocalizationEnum.NOTICES_HAPPENING).Tap("next").Tap("next").Step(30).Picture("happening");
        Assert.Single(Shown<CommunityQuestWindow>());
    }

    [Fact]
    public void Rewards_can_unlock_evenly_up_to_the_goal()
    {
        using var run = Play("Wornstone");
        // The first reward is free at 0 points and the other four follow in steps of 1250: 1249
        // points unlock 1, 1250 unlock 2, 4999 unlock 4, and 9000 cannot unlock more than the 5
        // there are. A lone reward needs no points, and without rewards the result is 0.
        foreach (var (rewards, points, unlocked) in new[] { (5, 1249, 1), (5, 1250, 2), (5, 4999, 4), (5, 9000, 5), (1, 0, 1), (0, 5000, 0) })
        {
            // Shares the scarf's points parameter, so the value stored below is the one this quest
            // reads.
            var quest = new CommunityQuest
            {
                UseAutomaticUnlock = true, CurrentPointsParam = Scarf.CurrentPointsParam, CommunityQuestRewards = Scarf.CommunityQuestRewards[..rewards],
            };
            Core.Get<StorageParametersManager>()!.SetValue(quest.CurrentPointsParam, points);
            Assert.Equal(unlocked, quest.AmountOfUnlockedRewards);
        }
    }
}
