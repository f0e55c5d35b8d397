/*
 * Plays the store through simulated taps and key presses and compares what the player owns before
 * and after. The tests get their run from Begin, read the balance first as a baseline, then go
 * from store title to tab, product and payment; purchases for money also pass through the purchase
 * desk. Where something must outlast a session, the same folder goes to Begin again after the
 * first run has been disposed of. Products and buttons are found by their localised text or by
 * short names such as "close" and "pay gems", so a renamed label breaks the taps.
 */
using static Bramblemane.Game.LocalizationEnum;
using static Bramblemane.Game.Tests.Shopper;

namespace Bramblemane.Game.Tests;

/// <summary>The store by mouse.</summary>
public class StoreWindowTests : PlayerTests
{
    /// <summary>
    /// The point at which the player leaves the store's lesson: on its first window by the cross or
    /// by Escape, at the window of free gems, or at the satchel with the gems already claimed.
    /// NotNow is thus the one way out after which no gift remains.
    /// </summary>
    public enum WayOut
    {
        Cross,
        EscapeFromTheTab,
        EscapeFromTheGift,
        NotNow,
    }

    [Fact]
    public void The_first_visit_leads_through_the_free_sample_and_later_ones_do_not()
    {
        using var run = Begin(withTutorial: true, area: "Wetfoot Meadow");
        var gems = Money.Gems;
        run.Look("store-hud").Tap(STORE_TITLE).WaitFor<TutorialButtonWindow>().Look("tutorial-tab");
        // Single also asserts that exactly one pointing hand is in the scene. The centres are
        // compared in world space because hand and tab hang under different parents.
        var (hand, tab) = (SceneLoader.FindAll<PressGestureTutorial>().Single().AnimParent, (RectTransform)Open<TutorialButtonWindow>()!.Obj.Transform);
        Assert.InRange(Vector2.Distance(hand.WorldRect.Center, tab.WorldRect.Center), 0, 1);

        // A ring around the fingertip would cover the tab's word.
        Assert.Single(hand.SceneObject.GetAllInChildren<Image>());
        run.Tap(STORE_TAB_CURRENCY).WaitFor<TutorialButtonWindow>().Look("tutorial-gems").Tap(PRODUCT_FREE_GEMS).Tap(STORE_CLAIM).WaitFor<IAPPurchaseCelebrationWindow>();
        Assert.Equal(gems + 20, Money.Gems);

        run.Look("celebration").Tap(APP_OK).WaitFor<TutorialButtonWindow>().Tap(STORE_TAB_ITEMS).WaitFor<TutorialButtonWindow>();
        run.Tap(Item("Red satchel").HumanName).Look("buy-clothes");
        // While the lesson runs, the window that sells the satchel must offer no cross.
        Assert.Null(Widget.FindPlace("close"));
        run.Tap("pay gems").WaitUntilClosed<IAPBuyWindow>().Look("things");
        // The gift pays for the satchel to the last gem: gems + 20 - 20 is the balance at the
        // start.
        Assert.Equal((gems, 1), (Money.Gems, Count("Red satchel")));

        // The 60 steps give a second lesson time to appear; asserting at once would pass even if
        // one were on its way.
        run.Press(Key.Escape).Tap(STORE_TITLE).Step(60);
        Assert.Null(Open<TutorialButtonWindow>());
    }

    /// <summary>
    /// The flag decides whether the quest is started before the store is opened or after everything
    /// has been bought. The second case proves that earlier purchases still count.
    /// </summary>
    [Theory]
    [InlineData(WayOut.Cross, true)]
    [InlineData(WayOut.EscapeFromTheTab, false)]
    [InlineData(WayOut.EscapeFromTheGift, true)]
    [InlineData(WayOut.NotNow, true)]
    [InlineData(WayOut.NotNow, false)]
    public void Whoever_turns_the_free_sample_down_is_not_led_again_and_can_still_have_all_of_it(WayOut wayOut, bool isQuestFirst)
    {
        var folder = NewFolder();
        using (var run = Begin(folder, withTutorial: true, area: "Wetfoot Meadow"))
        {
            if (isQuestFirst)
            {
                StartTheQuest();
            }

            run.Tap(STORE_TITLE).WaitFor<TutorialButtonWindow>().Look($"store lesson {wayOut}");
            // The switch is run for its effects, and its value is discarded. The ways out by
            // Escape press it twice with 30 steps between, since more than one window has to close
            // before the count of open windows can be 0.
            _ = wayOut switch
            {
                WayOut.Cross => run.Tap("close"),
                WayOut.EscapeFromTheTab => run.Press(Key.Escape).Step(30).Press(Key.Escape),
                WayOut.EscapeFromTheGift => LeadToTheGift(run).Press(Key.Escape).Step(30).Press(Key.Escape),
                _ => LeadToTheGift(run).Tap(STORE_CLAIM).Tap(APP_OK).WaitFor<TutorialButtonWindow>().Tap(STORE_TAB_ITEMS).WaitFor<TutorialButtonWindow>()
                    .Tap(Item("Red satchel").HumanName).Tap(STORE_CANCEL).Step(30).Press(Key.Escape),
            };
            run.Step(30);
            Assert.Equal(0, Interface.NumWindowsOpen);
        }

        // The same folder is opened again, so that a lesson turned down in the first run has to be
        // remembered from the save.
        using (var run = Begin(folder, withTutorial: true, area: "Wetfoot Meadow"))
        {
            run.Tap(STORE_TITLE).Step(60);
            Assert.Null(Open<TutorialButtonWindow>());
            // After NotNow the gems were claimed in the first run and are still unspent, so there
            // is nothing left to claim before the satchel is bought.
            if (wayOut != WayOut.NotNow)
            {
                run.Tap(STORE_TAB_CURRENCY).Tap(PRODUCT_FREE_GEMS).Tap(STORE_CLAIM).Tap(APP_OK);
            }

            run.Tap(STORE_TAB_ITEMS).Tap(Item("Red satchel").HumanName).Tap("pay gems").WaitUntilClosed<IAPBuyWindow>().Press(Key.Escape).Step(30);
            if (!isQuestFirst)
            {
                StartTheQuest();
            }

            var sample = Assets.Get<Quest2Asset>("The Free Sample");
            // Only the first two tasks concern gems and satchel. The run steps until both count,
            // because a quest started late may need a moment to catch up.
            run.StepUntil(() => sample.Tasks[..2].All(task => Owned.Quests2.IsTaskFinished(sample, task)), what: "gems and satchel to count");
        }

        static void StartTheQuest() => Owned.Quests2.StartQuest(Assets.Get<Quest2Asset>("The Free Sample"));

        // Stops with the window of free gems open, so that one caller can escape from it and the
        // other can claim.
        static GameRun LeadToTheGift(GameRun run) => run.Tap(STORE_TAB_CURRENCY).WaitFor<TutorialButtonWindow>().Tap(PRODUCT_FREE_GEMS).WaitFor<IAPFreeGemsWindow>();
    }

    [Fact]
    public void Offers_are_bought_at_the_desk_once_and_a_level_opens_the_next()
    {
        var folder = NewFolder();
        SaveUp(folder);
        using var run = Begin(folder);
        var (coins, gems) = Money;
        // The promotion opens by itself and has to be closed before the store can be tapped.
        // Saying "no" at the desk must leave coins and gems as they were, and the offer open to be
        // paid for below.
        run.WaitFor<AdventurePassPromoWindow>().Press(Key.Escape).Tap(STORE_TITLE).Look("offers").Tap(PRODUCT_LASTGATE).Look("buy-offer").Tap("pay money").Look("desk").Tap("no").Step(10);
        Assert.Equal((coins, gems), Money);

        run.PayAtTheDesk().Step(5);
        Assert.Equal((coins + 300, gems + 60, 1), (Money.Coins, Money.Gems, Count("Garden parasol")));
        // Once bought, the offer is gone from the list, and the text about a locked level shows
        // what comes next.
        Assert.Null(Widget.FindPlace(new LocalizationKey(PRODUCT_LASTGATE).Text));
        Assert.True(Shows(new LocalizationKey(STORE_LEVEL_LOCKED).Text));

        run.Look("offers-after").Tap(STORE_TAB_EVENT).Look("event").Tap(PRODUCT_SCARF).Look("buy-event").PayAtTheDesk();
        Assert.Equal(5, Count("Wool tuft"));

        run.Press(Key.Escape);
        Owned.Harmonies.SetLevel(Assets.Get<Harmony>("Hooves"), 4);

        // The level is celebrated first.
        for (var clicks = 0; clicks < 60 && Open<IAPBuyWindowSpecialOffer>() is null; clicks++)
        {
            // Taps "next" where there is one and otherwise the middle of the screen near its edge,
            // to get through the celebration. The limit of 60 clicks keeps a missing pop-up from
            // hanging the test; the wait after the loop then reports it.
            run.Tap(Widget.FindPlace("next") ?? new Vector2(Display.Width / 2, 120)).Step(30);
        }

        run.WaitFor<IAPBuyWindowSpecialOffer>().Look("pop-up").Tap(STORE_GO_TO_STORE).Tap(PRODUCT_WITHERS).PayAtTheDesk();
        Assert.Equal(3, Count("Peace offering"));
    }

    [Fact]
    public void The_desk_says_what_is_left_and_refuses_more()
    {
        using var run = Begin();
        var gems = Money.Gems;
        // The desk shows what is left before the purchase: $5.00 at first, then $0.01, so the bag
        // took $4.99. The purse costs more than the cent that remains and is refused, which is why
        // the gems rise by the bag's 170 alone.
        run.Tap(STORE_TITLE).Tap(STORE_TAB_CURRENCY).Tap(PRODUCT_GEM_BAG).Tap("pay money").Look("desk-left");
        Assert.True(Shows("$5.00"));
        run.Tap(STORE_DESK_TAKE).Tap(APP_OK).Tap(PRODUCT_GEM_PURSE).Tap("pay money").Look("desk-empty");
        Assert.True(Shows("$0.01"));
        run.Tap(STORE_DESK_TAKE).WaitFor<TextAndOkButtonWindow>().Look("refused").Tap(APP_OK);
        Assert.Equal(gems + 170, Money.Gems);
    }

    [Theory]
    [InlineData("en", "$4.99")]
    [InlineData("de", "4,99 $")]
    [InlineData("ar", "4.99 $")]
    public void Prices_are_written_as_the_chosen_language_does(string language, string price)
    {
        using var run = Begin();
        // The language is changed before the store is opened, so the test covers prices written on
        // opening and not the rewriting of a window already open.
        Core.Get<LocalizationManager>()!.ChangeLanguage(language);
        run.Tap(STORE_TITLE).Tap(STORE_TAB_CURRENCY).Look($"{language} prices");
        Assert.True(Shows(price));
    }

    [Fact]
    public void A_horse_too_dear_leads_to_gems_and_is_then_bought_named_and_ridden()
    {
        using var run = Begin(area: "Wetfoot Meadow");
        var (gems, places) = (Money.Gems, Count("Horse place"));
        run.Tap(STORE_TITLE).Tap(STORE_TAB_COMPANIONS).Look("horses").Tap(Item("Fair Palomino").HumanName).Look("buy-horse");
        // The model on display is kept now, to be compared with the horse that is delivered.
        // Horses in the scene may have no data yet, hence the null check in the search.
        var shown = SceneLoader.FindAll<HorseData>().First(horse => horse.Data?.Breed.Name == "Fair Palomino").Data!.Model;
        run.Tap("pay gems");
        // With too few gems, the button for paying opens the window for buying gems. The horse's
        // window stays beneath it, so "pay gems" can be tapped again afterwards.
        Assert.Equal("hard_bag", Open<IAPBuyWindowCurrency>()!.IapItem.Id);

        run.Look("buy-gems").Tap("pay money").Tap(STORE_DESK_TAKE).WaitUntilClosed<IAPBuyWindowCurrency>().Tap("pay gems").WaitFor<NamingWindow>();
        // The name has to be read while the window is open, as it is closed before the horse is
        // checked.
        var name = Open<NamingWindow>()!.FullNameWithoutSpace;
        run.Step(40).Tap(NAMING_CHOOSE).Tap(APP_YES).WaitUntilClosed<NamingWindow>();
        var horse = Owned.Horses.Latest!;
        // The bag brings 170 gems and the horse costs 110, which leaves 60 more than at the start.
        // The horse also brings a place of its own, so a full herd is no obstacle.
        Assert.Equal((name, gems + 170 - 110, places + 1), (horse.Name, Money.Gems, Count("Horse place")));
        // The player must get the very horse that was shown, down to the same DNA object, while
        // the store's product has moved on to another model for the next buyer.
        Assert.Same(shown.HorseDNAPair, horse.HorseModel.HorseDNAPair);
        Assert.NotSame(shown, Item("Fair Palomino").GetComponent<AssetDBIAPMountComponent>()!.HorseData.Model);

        run.Tap(STORE_PETS).Look("pets").Tap(Item("Mill cat").HumanName).Look("buy-pet").Tap("pay gems").Step(40).Tap(NAMING_CHOOSE).Tap(APP_YES);
        Assert.Single(Owned.Companions.Befriended, pet => pet.Source == AnimalSourceType.Bought);

        run.WaitUntilClosed<NamingWindow>().Press(Key.Escape);
        Core.Get<HorseManager>()!.SetActive(horse);
        Core.Get<HorseFactoryManager>()!.SpawnActiveHorse();
        run.Step(30).TalkTo(GameLevel.Instance!.ActiveHorse!.SceneObject);
        run.StepUntil(() => GameLevel.Instance!.Player!.Horse.IsMounted, what: "riding").Look("ridden");
        Assert.Equal(horse, GameLevel.Instance!.ActiveHorse!.HorseData!.Data!.Entry);
    }

    [Fact]
    public void Gems_buy_coins_tack_and_a_quest()
    {
        using var run = Begin(area: "Wetfoot Meadow");
        var (coins, gems) = Money;
        run.Tap(STORE_TITLE).Tap(STORE_TAB_QUESTS).Step(10);
        Assert.True(Shows(new LocalizationKey(STORE_NO_QUESTS).Text));

        // Jericho's talk about the map is what puts a quest on sale; before it, the tab says that
        // there are none.
        run.Press(Key.Escape).TalkTo("Jericho").Answer(JERICHO_ASK_MAP).Answer(TALK_BYE);
        run.Tap(STORE_TITLE).BuyGems().Tap(STORE_COINS).Look("coins").Tap(PRODUCT_COIN_BAG).Tap("pay gems").Tap(APP_OK);
        run.Tap(STORE_TAB_ITEMS).Tap(STORE_TACK).Tap(Item("Sea plait").HumanName).Look("buy-tack").Tap("pay gems").WaitUntilClosed<IAPBuyWindow>();
        run.Tap(STORE_TAB_QUESTS).Look("quests").Tap("80").Look("buy-quest").Tap("pay gems").WaitUntilClosed<IAPBuyWindow>();

        // The bag of gems pays for all three: 170 - 25 - 20 - 80 leaves 45 more than at the start.
        // The quest was tapped by its price, 80, so that number has to stay unique on the tab.
        Assert.Equal((coins + 550, gems + 170 - 25 - 20 - 80, 1), (Money.Coins, Money.Gems, Count("Sea plait")));
        Assert.True(Owned.Quests2.IsQuestActive(Assets.Get<Quest2Asset>("Pedlar's Map")));
    }

    [Fact]
    public void Free_gems_come_once_a_day_and_double_for_a_notice_read_to_its_end()
    {
        var folder = NewFolder();
        using (var run = Begin(folder))
        {
            run.Tap(STORE_TITLE).Tap(STORE_TAB_CURRENCY).Look("gems").Tap(PRODUCT_FREE_GEMS).Step(20);
            Assert.Null(Widget.FindPlace(new LocalizationKey(STORE_GIFT_READ).Text));
            run.Tap(STORE_CLAIM).Tap(APP_OK).Look("countdown");
            Assert.True(Shows("20h 59m"));
        }

        // A clock turned back by three days must not bring the gift round again.
        using (Begin(folder, day: -3))
        {
            Assert.False(Store.CanCollectDailyCurrency);
        }

        using (var run = Begin(folder, day: 1))
        {
            var gems = Money.Gems;
            run.Tap(STORE_TITLE).Tap(STORE_TAB_CURRENCY).Tap(PRODUCT_FREE_GEMS).Look("free-gems");
            // Skipping the notice forfeits the gift for that attempt but does not use it up: the
            // balance stays, and the same product can be tapped again below.
            run.Tap(STORE_GIFT_READ).Look("notice").Tap(STORE_NOTICE_SKIP).Step(30).Tap(APP_OK).Step(10);
            Assert.Equal(gems, Money.Gems);

            // Nothing is skipped this time. The wait for the celebration lets the notice run to
            // its end, which brings 8 gems.
            run.Press(Key.Escape).Tap(PRODUCT_FREE_GEMS).Tap(STORE_GIFT_READ).WaitFor<IAPPurchaseCelebrationWindow>();
            Assert.Equal(gems + 8, Money.Gems);
        }
    }

    [Fact]
    public void The_connection_goes_while_gems_are_bought_and_comes_back_while_the_player_looks_at_them()
    {
        using var run = Begin();
        run.Tap(STORE_TITLE).Tap(STORE_TAB_CURRENCY).Tap(PRODUCT_GEM_PURSE).Tap("pay money").WaitFor<PurchaseDeskWindow>();
        // Confirm is called directly and not tapped, so that no step of the run passes between the
        // confirmation and the loss of the connection.
        Open<PurchaseDeskWindow>()!.Confirm();
        EventManager<Connection.ConnectionChangedEvent>.Invoke(new(false));
        Assert.NotNull(Open<IAPNoConnectionWindow>());

        // The paid purchase is still celebrated after the connection has gone. Its return must
        // then leave no window behind.
        run.WaitFor<IAPPurchaseCelebrationWindow>();
        EventManager<Connection.ConnectionChangedEvent>.Invoke(new(true));
        run.Tap(APP_OK).Step(10).Press(Key.Escape).Step(10);
        Assert.Equal(0, Interface.NumWindowsOpen);
    }

    [Fact]
    public void A_lost_answer_is_paid_once_and_a_lost_connection_traps_nobody()
    {
        using var run = Begin();
        run.Tap(STORE_TITLE).BuyGems();
        var (gems, horses) = (Money.Gems, Owned.Horses.Befriended.Count);
        // Three lost replies make the first press end in a message of failure. The player presses
        // again, yet the balance below falls by 70 and not 140, and one horse comes, not two.
        run.Server.Faults.LoseNextReplies("BuyItem", 3);
        run.Tap(STORE_TAB_COMPANIONS).Tap(Item("Ribbon Cob").HumanName).Tap("pay gems").WaitFor<TextAndOkButtonWindow>().Look("failed").Tap(APP_OK);

        // The connection goes between the second press and its answer.
        Open<IAPBuyWindow>()!.OnClickedBuyHardCurrencyButton();
        EventManager<Connection.ConnectionChangedEvent>.Invoke(new(false));
        run.Look("offline").Tap(APP_OK).Step(10);
        Assert.Equal((0, gems - 70, horses + 1), (Interface.NumWindowsOpen, Money.Gems, Owned.Horses.Befriended.Count));

        run.Tap(STORE_TITLE).Tap(PRODUCT_FEED).Tap("pay money").WaitFor<PurchaseDeskWindow>();
        run.Server.Faults.IsOffline = true;
        // A request whose answer is ignored, made so that the game has occasion to notice that the
        // server is out of reach.
        Core.Get<BackendManager>()!.GetUserInventory(_ => { });
        run.StepUntil(() => Open<IAPNoConnectionWindow>() is not null, mostSeconds: 40).Tap(APP_OK).Step(10);
        Assert.Equal((0, false), (Interface.NumWindowsOpen, Store.IsPurchaseInProgress));
    }
}
