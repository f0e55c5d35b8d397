/*
 * Puts a player in front of one task, lets something go wrong, and checks that the tracker names a
 * task that can still be done. Mishap lists the cases, and No_mishap_is_a_dead_end picks the
 * method for each. Most cases begin with StandBefore, which builds the player and skips ahead;
 * those of the first lesson call Start and play from the cart. The methods share _run and
 * _profile, and a visit broken off is taken up again from the same profile. Told carries most of
 * the checks, often by expecting an earlier task to come back.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>A saved player without coins or treats is put before a task, does the unforeseen, and gets on by what the tracker says.</summary>
public sealed partial class StoryTests
{
    public enum Mishap
    {
        LeftWhilePappusSpeaksAndInTheLesson,
        StoodStillWhileTheFirstCobAte,
        FirstApplesGoneAndLeftBeforeTheNaming,
        BenchSetDownBeforeJossAsks,
        LeftDuringTheVisit,
        NoPlaceForTheHedgepigAndThenReleased,
        NobodyLeftToSendForagingAndCalledBackAtOnce,
        WoodUsedUpAndThenTheBoxGone,
        BoxSetDownAtHome,
        ApplesEatenBeforeTheBaking,
        OnlyHayToReachALevel,
        NoBeetNoPlaceAndLeftWhileThePonyEats,
        LeaperWonBeforeEadricAsks,
        NoPlaceForTheLeaperAndThenReleased,
        AlpacaReleasedBeforeHumGate,
        LampPartsUsedUp,
        LampsSetDownAtHome,
        NoAlpacaLeftForLastgate,
        LeftWhileBramblemaneComes,
        WoolGivenAway,
    }

    /// <summary>
    /// Built from the enum, so a new member becomes a test case without further ado.
    /// </summary>
    public static TheoryData<Mishap> Mishaps => [.. Enum.GetValues<Mishap>()];

    [Theory]
    [MemberData(nameof(Mishaps))]
    public void No_mishap_is_a_dead_end(Mishap mishap)
    {
        // The default arm plays LeftWhileBramblemaneComes. A new member needs an arm of its own,
        // or it would run the last night under its name.
        Action play = mishap switch
        {
            Mishap.LeftWhilePappusSpeaksAndInTheLesson => LeaveWhilePappusSpeaks,
            Mishap.StoodStillWhileTheFirstCobAte => StandStillInTheLesson,
            Mishap.FirstApplesGoneAndLeftBeforeTheNaming => LoseTheFirstApples,
            Mishap.BenchSetDownBeforeJossAsks => SetTheBenchDownEarly,
            Mishap.LeftDuringTheVisit => LeaveDuringTheVisit,
            Mishap.NoPlaceForTheHedgepigAndThenReleased => ReleaseTheHedgepig,
            Mishap.NobodyLeftToSendForagingAndCalledBackAtOnce => SpoilTheDayOff,
            Mishap.WoodUsedUpAndThenTheBoxGone => LoseTheOwlBox,
            Mishap.BoxSetDownAtHome => KeepTheOwlBox,
            Mishap.ApplesEatenBeforeTheBaking => LoseTheBakingApples,
            Mishap.OnlyHayToReachALevel => BefriendWithHay,
            Mishap.NoBeetNoPlaceAndLeftWhileThePonyEats => LeaveThePony,
            Mishap.LeaperWonBeforeEadricAsks => BringALeaper,
            Mishap.NoPlaceForTheLeaperAndThenReleased => ReleaseTheLeaper,
            Mishap.AlpacaReleasedBeforeHumGate => ReleaseTheAlpaca,
            Mishap.LampPartsUsedUp => LoseTheLampParts,
            Mishap.LampsSetDownAtHome => KeepTheLamps,
            Mishap.NoAlpacaLeftForLastgate => ComeWithoutAnAlpaca,
            Mishap.WoolGivenAway => LoseTheWool,
            _ => LeaveTheLastNight,
        };
        play();
    }

    /// <summary>And not behind the card for the string.</summary>
    [Fact]
    public void Wind_Gate_opens_before_the_players_eyes()
    {
        StandBefore("String", LocalizationEnum.QUEST_STRING_LAMP, "The Withers");
        // Reading stops the moment the gate is open, so the next line can check that no window
        // covers it although the string has already been handed over.
        Ask("Eadric").Do(StoryVerbs.ReadThrough().TakeWhile(_ => !IsOpen("Wind Gate")), 120).StepUntil(() => IsOpen("Wind Gate"));
        Assert.Equal((true, 1), (Screens.IsScreenFree, Owned("Good string")));
        _run.Step(80).Picture("Wind Gate opens");
    }

    private static void UseUp(params string[] items)
    {
        // The filter is evaluated as the loop goes, so an item that is not owned, or is named
        // twice, is passed over and TakeItem is not asked for zero.
        foreach (var item in items.Where(item => Owned(item) > 0))
        {
            Owner.Items.TakeItem(Thing(item), Owned(item));
        }
    }

    private void LeaveWhilePappusSpeaks()
    {
        Start();
        _run.Tap(LocalizationEnum.LOOKS_DONE).Step(40).Do(BefriendingVerbs.Name()).Step(400).Answer(LocalizationEnum.QUEST_KETTLE_ASK_SEED);
        // The first round leaves before the lines are read, the second while the lesson in walking
        // is on screen. Both times Pappus has to begin again, and exactly one lesson must appear.
        foreach (var place in new[] { "during the talk", "during the lesson" })
        {
            Quit();
            Start();
            _run.Step(360).Picture($"Pappus comes back to who left {place}").Answer(LocalizationEnum.QUEST_KETTLE_ASK_HELLO).Do(StoryVerbs.ReadLines());
            Assert.Single(Shown<TutorialDPad>());
        }

        // The drag fulfils the lesson. After this third departure the tracker must go straight on
        // to the apples, and the menu button must come without the lesson being repeated.
        _run.Drag(Thumb, Thumb + new Vector2(0, 80), seconds: 1);
        Quit();
        Start();
        Told(LocalizationEnum.QUEST_KETTLE_APPLES).Step(600);
        Assert.True(Shows(LocalizationEnum.HUD_MENU));
    }

    private void StandStillInTheLesson()
    {
        Start();
        FromTheCartToMaud();
        var cob = Assert.Single(SceneLoader.FindAll<Horse>());
        _run.Do(BefriendingVerbs.Approach(cob), 90).StepUntil(() => Shown<HeartIntroWindow>().Any(), 2, "the introduction of the button").Step(150);
        // Two of the three apples are thrown and eaten while the player stands still: the count is
        // 3, then 2, and the loop ends with one in hand. That last one has to be enough to begin
        // befriending her.
        for (var apples = 3; apples > 1; apples--)
        {
            Assert.Equal(apples, Owned("Windfall apple"));
            _run.Do(BefriendingVerbs.Throw(Wilderness.Apple)).StepUntil(() => !cob.Wild.BaitController.HaveSelectedBait, 30, "her to eat up");
        }

        _run.Do(BefriendingVerbs.Befriend(cob, Wilderness.Apple), 180);
        Told(LocalizationEnum.QUEST_KETTLE_NAME);
    }

    private void LoseTheFirstApples()
    {
        Start();
        FromTheCartToMaud();
        // All the apples go before the cob is approached, so befriending her depends on the game
        // providing more.
        UseUp("Windfall apple");
        var cob = Assert.Single(SceneLoader.FindAll<Horse>());
        _run.Do(BefriendingVerbs.Approach(cob), 90).Step(150).Do(BefriendingVerbs.Befriend(cob, Wilderness.Apple), 180);
        Quit();
        // A day passes between leaving and returning. The cob, befriended but not yet named, must
        // still be there to be adopted.
        _now = _now.AddDays(1);
        Start();
        ReadOn();

        Told(LocalizationEnum.QUEST_KETTLE_NAME).Do(StoryVerbs.Adopt(Assert.Single(SceneLoader.FindAll<Horse>())), 120).Step(90);
        Told(LocalizationEnum.QUEST_DRIBBLE_MOUNT);
    }

    private void SetTheBenchDownEarly()
    {
        StandBefore("Lastgate", LocalizationEnum.QUEST_FARM_CLEAR, "Lastgate");
        Owner.Items.AddItem(Thing("Wooden bench"));
        SetDownTheBench();
        // Three pieces of debris, with the task unchanged before each; the tracker moves on to the
        // stove only after the last.
        foreach (var debris in new[] { "Nettle patch", "Nettle patch", "Fallen branch" })
        {
            Told(LocalizationEnum.QUEST_FARM_CLEAR).TalkTo(debris).Step(90);
        }

        // The promised one comes beside the player's own.
        Told(LocalizationEnum.QUEST_FARM_STOVE);
        Assert.Equal(1, Owner.CountSpare(Thing("Wooden bench")));
    }

    private void LeaveDuringTheVisit()
    {
        StandBefore("Someone at the Gate", LocalizationEnum.QUEST_SOMEONE_SIT, "Lastgate");
        Mount().TalkTo("bench by the gate").Do(StoryVerbs.ReadLines()).Step(60 * 12);
        Quit();

        // 0.01 of a day is a little over 14 minutes, so the player is back soon after leaving in
        // the midst of the visit.
        _run = Errands.Play("Lastgate", _profile.FullName, days: 0.01);
        // The walk to the bench is broken off as soon as the visit begins, and then the player
        // keeps still for half a minute until the answer can be given.
        Told(LocalizationEnum.QUEST_SOMEONE_STILL).Do(Verbs.GoTo("bench by the gate").TakeWhile(_ => !IsVisitOn()), 90).LetGo();
        _run.Step(60 * 30).Answer(LocalizationEnum.QUEST_SOMEONE_SILENCE);
        Told(LocalizationEnum.QUEST_OWL_FEN);

        // The mare is in the scene only during the visit, so finding her is the sign that it is
        // on.
        static bool IsVisitOn() => Verbs.Find("mare") is not null;
    }

    private void ReleaseTheHedgepig()
    {
        StandBefore("The Owl's Tenancy", LocalizationEnum.QUEST_OWL_FEN, "Mutterwood");
        Ask("Fen").Answer(LocalizationEnum.QUEST_OWL_EMPTY);

        // One more than there are places.
        while (Level<BefriendingManager>().EmptyCompanionSlots >= 0)
        {
            // The loop also runs at zero free places and so ends at -1. With two places free it
            // adds three jackdaws, and the hedgepig must still find room.
            Core.Get<CompanionManager>()!.AddCompanion(Assets.Get<CompanionBreed>("Jackdaw"), "", AnimalSourceType.Befriended);
        }

        Told(LocalizationEnum.QUEST_OWL_HEDGEPIG);
        UseUp("Wild strawberry");
        _run.Step(90);
        Win("Fen's hedgepig", "Wild strawberry");
        Told(LocalizationEnum.QUEST_OWL_TRAIL);

        UseUp("Wild strawberry");
        var hedgepig = Owner.Companions.Befriended[^1];
        // Another companion is made active first, so that the hedgepig is not the active one when
        // it is released.
        Core.Get<CompanionManager>()!.SetActive(Owner.Companions.Befriended[0]);
        Release(hedgepig.Name, LocalizationEnum.HERD_COMPANIONS);
        // Releasing it takes the tracker back from the trail to the hedgepig, which can then be
        // won a second time.
        Told(LocalizationEnum.QUEST_OWL_HEDGEPIG);
        Win("Fen's hedgepig", "Wild strawberry");
        Told(LocalizationEnum.QUEST_OWL_TRAIL);
        GoInto("At the end of Fen's trail");
        Pass("Fen's trail");
        Told(LocalizationEnum.QUEST_OWL_SQUIRREL);
        // The player began with more companions than places, so a free one at the end shows that
        // the quest has made room.
        Assert.True(Level<BefriendingManager>().HasEmptyCompanionSlots);
    }

    private void LoseTheOwlBox()
    {
        StandBefore("The Owl's Tenancy", LocalizationEnum.QUEST_OWL_MAKE, "Mutterwood");
        // The materials go before Fen is asked, and the finished box goes after it is made. Both
        // times asking again must lead to a box that can be made.
        UseUp("Birch bark", "Oak twig");
        Ask("Fen");
        MakeTheOwlBox();
        UseUp("Owl box");
        Ask("Fen");
        MakeTheOwlBox();
        Ask("Fen");
        Told(LocalizationEnum.QUEST_FLOUR_IGNACE);
    }

    private void KeepTheOwlBox()
    {
        StandBefore("The Owl's Tenancy", LocalizationEnum.QUEST_OWL_BRING, "Lastgate");
        Home.Put("Owl box", new Vector3(2, 1, -2));
        _run.Travel("Mutterwood");
        Ask("Fen").Picture("the owl box stands at home");
        ReadOn();
        Ask("Fen");
        MakeTheOwlBox();
        Ask("Fen");
        Told(LocalizationEnum.QUEST_FLOUR_IGNACE);
        // One box is owned and none is spare: the one at home still stands, and Fen was given the
        // second.
        Assert.Equal((1, 0), (Owned("Owl box"), Home.Spare("Owl box")));
    }

    private void LoseTheBakingApples()
    {
        StandBefore("Something for the Oven", LocalizationEnum.QUEST_OVEN_APPLES, "Wetfoot Meadow");
        Owner.Items.AddItem(Wilderness.Apple, 2);
        _run.Step(240);
        // Two apples had met the need. Taking them away must bring the task of gathering back, and
        // two more must lead on to the baking.
        UseUp("Windfall apple");
        Told(LocalizationEnum.QUEST_OVEN_APPLES);
        Owner.Items.AddItem(Wilderness.Apple, 2);
        _run.Step(240).AssertLed().Tap(LocalizationEnum.HUD_CRAFT).Step(30).Tap(LocalizationEnum.CRAFTING_MAKE).Step(300);
        Told(LocalizationEnum.QUEST_OVEN_SHOW);
    }

    private void BefriendWithHay()
    {
        StandBefore("Seven Latches", LocalizationEnum.QUEST_LATCHES_LEVEL, "Wetfoot Meadow");
        // The hay is looked up as the single reward of an earlier quest, so a second reward there
        // would break this test. StandBefore leaves "Meadow hay" when it takes the other treats.
        var hay = Assert.Single(Quest("Round the Dribble").Rewards.Items).Item!;
        Owner.Items.AddItem(hay);
        var wasBefriended = false;
        Rider.Listen<Animal.BefriendEvent>(_ => wasBefriended = true);
        _run.Do(BefriendingVerbs.Befriend(Wilderness.Meet("Lull Cob", ahead: 12), hay), 300);
        // Hay must both win the cob and still be in the bag afterwards, so that a player without
        // other treats can go on befriending.
        Assert.True(wasBefriended && Owner.Items.HasItem(hay));
    }

    private void LeaveThePony()
    {
        StandBefore("String", LocalizationEnum.QUEST_STRING_EADRIC, "The Withers");
        FillTheHerd();
        Ask("Eadric").Answer(LocalizationEnum.QUEST_STRING_ASK_2);
        Told(LocalizationEnum.QUEST_STRING_PONY);
        var pony = LivesAt("pony");
        // The wait ends when the pony takes an interest, so the player leaves while the bait is
        // working. The remaining beets go too, and on return Eadric has to make a new attempt
        // possible.
        Dismount().Do(BefriendingVerbs.Approach(pony), 120).Do(BefriendingVerbs.Throw(Thing("Beet"))).StepUntil(() => pony.Wild.IsInterested);
        _run.Travel("Mutterwood");
        UseUp("Beet");
        Tell(LocalizationEnum.QUEST_STRING_PONY, "The Withers", "Eadric");
        ReadOn();
        Win("pony", "Beet");
        Told(LocalizationEnum.QUEST_STRING_SOCKS);
    }

    private void BringALeaper()
    {
        StandBefore("String", LocalizationEnum.QUEST_STRING_EADRIC, "The Withers");
        // The horse is owned before Eadric asks, so his task with the pony must be passed over and
        // the socks come next.
        Own(NewHorse(breed: "Withers Grey"));
        Ask("Eadric").Answer(LocalizationEnum.QUEST_STRING_ASK_2);
        Told(LocalizationEnum.QUEST_STRING_SOCKS);
    }

    private void ReleaseTheLeaper()
    {
        StandBefore("String", LocalizationEnum.QUEST_STRING_PONY, "The Withers");
        // With the herd full, winning the pony shows that Eadric's quest provides a place for it.
        FillTheHerd();
        Ask("Eadric");
        ReadOn();
        Win("pony", "Beet");
        Told(LocalizationEnum.QUEST_STRING_SOCKS);
        // The last in the list is the pony just won. Without it the tracker must return to the
        // task of winning one.
        Release(Owner.Horses.Befriended[^1].Name, LocalizationEnum.HERD_HORSES);
        Told(LocalizationEnum.QUEST_STRING_PONY);
    }

    private void SpoilTheDayOff()
    {
        StandBefore("A Day Off", LocalizationEnum.QUEST_DAY_OFF_SECOND, "Wornstone");
        Own(NewHorse(breed: "Withers Grey"));
        _run.Travel("Wornstone");
        Told(LocalizationEnum.QUEST_DAY_OFF_CHANGE);
        // Once the second horse is gone, the task has to step back from changing horses to finding
        // one.
        Release("Withers Grey", LocalizationEnum.HERD_HORSES);
        Told(LocalizationEnum.QUEST_DAY_OFF_SECOND);

        Own(NewHorse(breed: "Withers Grey"));
        Own(NewHorse(breed: "Tidings Pony"));
        _run.Travel("Wornstone");
        Ride("Withers Grey");
        Told(LocalizationEnum.QUEST_DAY_OFF_SHOW);
        Ask("Lorcan").Answer(LocalizationEnum.QUEST_DAY_OFF_BORED_ANSWER_1);
        Told(LocalizationEnum.QUEST_DAY_OFF_SEND);
        // The Tidings Pony is ridden before the Withers Grey is released. As Lorcan has not seen
        // this one, the tracker goes back from sending to showing.
        Ride("Tidings Pony");
        Release("Withers Grey", LocalizationEnum.HERD_HORSES);
        Told(LocalizationEnum.QUEST_DAY_OFF_SHOW);
        Ask("Lorcan").Answer(LocalizationEnum.QUEST_DAY_OFF_BORED_ANSWER_1);
        Told(LocalizationEnum.QUEST_DAY_OFF_SEND);

        // The first horse is mounted again to leave the pony free for foraging.
        Ride(Owner.Horses.Befriended[0].Name);
        _run.Open(LocalizationEnum.MENU_HERD).TapOnCard("Tidings Pony", "animal/trips/send foraging").Open(Assets.Get<SceneAsset>("Mutterwood").HumanName);
        Told(LocalizationEnum.QUEST_DAY_OFF_BACK);
        // Calling the pony back at once ends the trip before it has counted, so the task of
        // sending has to return and not wait for a trip that is over.
        _run.Open(LocalizationEnum.MENU_HERD).TapOnCard("Tidings Pony", "animal/trips/on a trip").Open("yes");
        Told(LocalizationEnum.QUEST_DAY_OFF_SEND);

        void Ride(string horse) => ReadOn().Open(LocalizationEnum.MENU_HERD).Open(horse).Open(LocalizationEnum.HERD_RIDE);
    }

    private void LoseTheWool()
    {
        StandBefore("Casting On", LocalizationEnum.QUEST_CASTING_ON_GATHER, "Upper Hum");
        Owner.Items.AddItem(Thing("Wool tuft"), 3);
        Told(LocalizationEnum.QUEST_CASTING_ON_BRING);
        // Three tufts were enough to go on. With fewer in the bag the tracker must fall back to
        // gathering.
        Owner.Items.TakeItem(Thing("Wool tuft"));
        Told(LocalizationEnum.QUEST_CASTING_ON_GATHER);
    }

    private void ReleaseTheAlpaca()
    {
        StandBefore("A Second Opinion", LocalizationEnum.QUEST_OPINION_ALPACA, "Upper Hum");
        Own(NewHorse(breed: "Hum Alpaca"));
        _run.Travel("Upper Hum");
        Told(LocalizationEnum.QUEST_OPINION_EAT);
        // The alpaca is released after the tracker has moved on to feeding it. Agnes has to offer
        // another, and the bramble is then ridden through to prove that the new one serves as
        // well.
        Release("Hum Alpaca", LocalizationEnum.HERD_HORSES);
        Tell(LocalizationEnum.QUEST_OPINION_ALPACA, "Upper Hum", "Agnes");
        ReadOn();
        Win("alpaca", "Carrot");
        Told(LocalizationEnum.QUEST_OPINION_EAT);
        Ride("brambles in Hum Gate");
        Told(LocalizationEnum.QUEST_OPINION_THROUGH);
    }

    private void LoseTheLampParts()
    {
        StandBefore("Seven Latches", LocalizationEnum.QUEST_LATCHES_LIST, "Wornstone");
        Ask("Dorothea");
        Told(LocalizationEnum.QUEST_LATCHES_LAMPS);
        // The parts are lost after the task of the lamps has begun, so Dorothea is asked again
        // before each of the two lamps.
        UseUp("Seaglass", "Driftwood");
        for (var lamp = 0; lamp < 2; lamp++)
        {
            ReadOn();
            Ask("Dorothea");
            MakeAGateLamp();
        }

        Told(LocalizationEnum.QUEST_LATCHES_WASH);
    }

    private void KeepTheLamps()
    {
        StandBefore("Seven Latches", LocalizationEnum.QUEST_LATCHES_LATCH, "Lastgate");
        Home.Put("Gate lamp", new Vector3(2, 1, -2));
        _run.TalkTo("gatepost").Do(StoryVerbs.ReadLines());
        // The gate opens with a lamp of the quest's own: the one at home is still owned and still
        // in use, so none is spare.
        Assert.Equal((true, 1, 0), (IsOpen("The fifth gate"), Owned("Gate lamp"), Home.Spare("Gate lamp")));
    }

    private void ComeWithoutAnAlpaca()
    {
        StandBefore("Seven Latches", LocalizationEnum.QUEST_LATCHES_HALE, "Low Tidings");
        GoInto("Beside Hale");
        Told(LocalizationEnum.QUEST_LATCHES_ALPACA).Travel("Upper Hum");
        // The herd is filled before Agnes is asked, so the alpaca has to be won without a free
        // place to begin with.
        FillTheHerd();
        Ask("Agnes");
        ReadOn();
        Win("alpaca", "Carrot");
        Told(LocalizationEnum.QUEST_LATCHES_BRAMBLE).Travel("Lastgate");
        Ride("brambles in Lastgate");
        Told(LocalizationEnum.QUEST_LATCHES_LATCH);
    }

    private void LeaveTheLastNight()
    {
        StandBefore("Standing Still", LocalizationEnum.QUEST_STILL_STAND, "Wornstone");
        // Leaves when she has come as near as she does while the player waits. The task must stay
        // open, and the whole night is then played again from the lamps.
        _run.GoTo("place of waiting", near: 1.6f).WatchTheLamps().StepUntil(() => LastNight.Approach.Distance == 12, mostSeconds: 60);
        RideTo("Low Tidings");
        Told(LocalizationEnum.QUEST_STILL_STAND);
        Mount();
        RideTo("Wornstone").GoTo("place of waiting", near: 1.6f).WatchTheLamps().WaitForBramblemane().StepAside().SeeTheNightOut();
        Told(LocalizationEnum.QUEST_MORNING_BREAKFAST);
    }

    /// <summary>The quest has begun, and all before the task is done.</summary>
    private void StandBefore(string name, LocalizationEnum task, string area)
    {
        // The player has to be written before Play, which loads the same profile.
        GameRun.MakePlayer("New player", _profile.FullName);
        _run = Errands.Play(area, _profile.FullName);
        var quest = Quest(name);
        ReadOn();
        SkipWhatComesBefore(quest);
        // Switched off after the skipping and before the start, so that the quest under test has
        // its flow graphs created.
        Level<Quest2Manager>().DiscardCreatingFlowGraphs = false;
        Quests.StartQuest(quest);
        // Finishes the tasks in order up to the wanted one. ToList fixes the selection before any
        // task is finished. A key that the quest does not contain would finish them all.
        quest.Tasks.TakeWhile(earlier => earlier.DescriptionKey != task).ToList().ForEach(earlier => Quests.FinishTask(quest, earlier, force: true));
        // Caps the level at 2 and never raises it: 5 becomes 2, while 1 stays 1. What the skipped
        // quests gave must not make the task easier.
        Owner.Harmonies.SetLevel(Hooves, Math.Min(2, Owner.Harmonies.Level(Hooves)));
        ReadOn().Settle();
        ReadOn().Travel(area);
        // Purse and treats are emptied last, because the quests skipped above may have paid
        // rewards. Meadow hay is spared.
        Owner.Currency.UpdateSoft(0);
        Owner.Currency.UpdateHard(0);
        UseUp([.. Assets.AllOf<AssetDBEntryAsset>().Where(item => item.GetComponent<AssetDBTreatComponent>() is not null && item.Name != "Meadow hay")
            .Select(item => item.Name)]);
        Quests.SetCurrentQuest(quest);
        Told(task);
    }

    private static void FillTheHerd()
    {
        // Goes by the places still free and not by a fixed number, so it fits whatever herd the
        // player starts with.
        while (Level<BefriendingManager>().HasEmptyHorseSlots)
        {
            Own(NewHorse());
        }
    }

    /// <summary>
    /// Goes through the menu as a player would, confirmation included. The card is found by its
    /// name, so the animal must bear one that no other text on the screen shares.
    /// </summary>
    private void Release(string name, LocalizationEnum tab) =>
        _run.Open(LocalizationEnum.MENU_HERD).Open(tab).Open(name).Open(LocalizationEnum.HERD_RELEASE).Open("let go");
}
