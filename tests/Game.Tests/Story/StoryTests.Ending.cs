/*
 * Plays the last seven quests of the story, which run either after the earlier ones or alone from
 * a saved player with two gates open. Each chapter works through the current _run: it waits for
 * the tracker to name a task, then travels, talks or rides through a gate, and checks gates and
 * belongings at the turning points. Restart, found in each chapter, replaces _run, so a run kept
 * from before it must not be used again. Play waits for the quest to be finished once the chapter
 * returns. ReachHooves raises the level that some quests ask for first.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>From the string on Wind Gate to the morning after.</summary>
public sealed partial class StoryTests
{
    /// <summary>
    /// The names serve to look up the quest and to name the folder of the kept profile. The order
    /// counts too, as going on from a kept profile means skipping the entries up to that one.
    /// </summary>
    private (string Quest, Action Play)[] Ending =>
    [
        ("String", TheString),
        ("A Second Opinion", ASecondOpinion),
        ("The Minutes of the Meeting", TheMinutes),
        ("What the Ear Heard", WhatTheEarHeard),
        ("Seven Latches", SevenLatches),
        ("Standing Still", StandingStill),
        ("An Ordinary Morning", AnOrdinaryMorning),
    ];

    private void TheString()
    {
        // Comes first because it quits and starts the game, and so gets the dawn window read
        // before any riding begins.
        SeeDawn();
        ReachHooves(3, LocalizationEnum.QUEST_STRING_LEVEL, "Wetfoot Meadow");
        Follow(LocalizationEnum.QUEST_STRING_EADRIC, "The Withers");
        Ask("Eadric").Answer(LocalizationEnum.QUEST_STRING_ASK_1);

        // Horses learn as harmony grows, so the player's own may have come to leap.
        ReadOn();
        // The pony is won only if no befriended horse has a skill. With one that has, the tracker
        // is expected to go straight on to the socks.
        if (!Owner.Horses.Befriended.Any(horse => horse.HorseModel.SkillId != Assets.Get<Skill>("No skill").Id))
        {
            Told(LocalizationEnum.QUEST_STRING_PONY);
            Win("pony", "Beet");
        }

        Told(LocalizationEnum.QUEST_STRING_SOCKS);
        foreach (var gully in new[] { "first", "second", "third" })
        {
            // Each gully is leapt before its windsock is clicked, and the lines are read before
            // the next gate is looked up.
            Ride($"leap over the {gully} gully").TalkTo($"{gully} blown windsock");
            ReadOn();
        }

        // One windsock from each of the three gullies.
        Assert.Equal(3, Owned("Windsock"));
        Tell(LocalizationEnum.QUEST_STRING_RETURN, "The Withers", "Eadric");
        Told(LocalizationEnum.QUEST_STRING_PIN);
        Restart();

        // The same task was on the tracker before the restart, so this also shows that the quest
        // took up again where it was.
        Tell(LocalizationEnum.QUEST_STRING_PIN, "Wornstone", "Mina");
        Follow(LocalizationEnum.QUEST_STRING_LAMP, "The Withers");
        Assert.False(IsOpen("Wind Gate"));
        Ask("Eadric");
        Told(LocalizationEnum.QUEST_STRING_CAIRN);
        // Told has waited for the next task by now, so the talk has had its effect: the gate is
        // open, windsocks and hinge pin are gone, and one string is there.
        Assert.Equal((true, 0, 0, 1), (IsOpen("Wind Gate"), Owned("Windsock"), Owned("Hinge pin"), Owned("Good string")));

        _run.GoTo("below the cairn", near: 6).Step(60 * 4).Picture("from the cairn").Step(60 * 8).Do(StoryVerbs.ReadLines());
    }

    private void ASecondOpinion()
    {
        ReachHooves(4, LocalizationEnum.QUEST_OPINION_LEVEL, "The Withers");
        Follow(LocalizationEnum.QUEST_OPINION_AGNES, "Upper Hum");
        Ask("Agnes").Answer(LocalizationEnum.QUEST_OPINION_ASK_1);
        Told(LocalizationEnum.QUEST_OPINION_ALPACA);
        Win("alpaca", "Carrot");
        Told(LocalizationEnum.QUEST_OPINION_EAT);
        Restart();

        // The task to eat is awaited again after the restart, and only then are the brambles
        // ridden at.
        Follow(LocalizationEnum.QUEST_OPINION_EAT, "Upper Hum");
        Ride("brambles in Hum Gate");
        Told(LocalizationEnum.QUEST_OPINION_THROUGH);
        // Checked before going through, while the area with the gate is still the active one.
        Assert.True(IsOpen("Hum Gate"));
        GoInto("Beyond Hum Gate");
        Follow(LocalizationEnum.QUEST_OPINION_FIELD, "Wetfoot Meadow");
        Ride("thorns before Tablecloth Field");
        GoInto("Among the tables").Do(StoryVerbs.ReadLines());
    }

    private void TheMinutes()
    {
        // Each Tell waits for the tracker before it sets off, so the round of visits must follow
        // the order in which the quest asks for them.
        Tell(LocalizationEnum.QUEST_MINUTES_BOOK, "Wornstone", "Dorothea");
        Tell(LocalizationEnum.QUEST_MINUTES_TIDE, "Low Tidings", "Marisol");
        Follow(LocalizationEnum.QUEST_MINUTES_LAST, "Lastgate").TalkTo("gatepost");
        Tell(LocalizationEnum.QUEST_MINUTES_MILL, "Wetfoot Meadow", "Ignace");
        Tell(LocalizationEnum.QUEST_MINUTES_OWL, "Mutterwood", "Fen");
        Tell(LocalizationEnum.QUEST_MINUTES_WIND, "The Withers", "Eadric");
        Tell(LocalizationEnum.QUEST_MINUTES_HUM, "Upper Hum", "Agnes");
        Told(LocalizationEnum.QUEST_MINUTES_FIRST);
        Restart();

        // Two answers are chosen one after the other, so the talk has to go on after the first.
        // The 30 steps give the next choices time to come up.
        Tell(LocalizationEnum.QUEST_MINUTES_FIRST, "Wornstone", "Dorothea").Answer(LocalizationEnum.QUEST_MINUTES_IS_HUM).Step(30);
        _run.Answer(LocalizationEnum.QUEST_MINUTES_IS_LAST).Answer(LocalizationEnum.QUEST_MINUTES_ASK_1);
        Told(LocalizationEnum.QUEST_MINUTES_BELL).TalkTo("bell").Step(60).Picture("the meeting");
        Told(LocalizationEnum.QUEST_MINUTES_PAINT).TalkTo("latch of Paint Gate").Do(StoryVerbs.ReadLines());
        // The book must be gone by the time Paint Gate stands open.
        Assert.Equal((true, 0), (IsOpen("Paint Gate"), Owned("Minute book")));
    }

    private void WhatTheEarHeard()
    {
        ReachHooves(5, LocalizationEnum.QUEST_EAR_LEVEL, "The Withers");
        Tell(LocalizationEnum.QUEST_EAR_EADRIC, "The Withers", "Eadric");
        Follow(LocalizationEnum.QUEST_EAR_FOX, "The Ear");
        GoInto("Where the fox waits");
        Told(LocalizationEnum.QUEST_EAR_FOLLOW);
        GoInto("Before the drawings");
        Told(LocalizationEnum.QUEST_EAR_FIRST).TalkTo("first lantern");
        Told(LocalizationEnum.QUEST_EAR_SECOND).TalkTo("second lantern");
        Told(LocalizationEnum.QUEST_EAR_THIRD).TalkTo("third lantern");
        Told(LocalizationEnum.QUEST_EAR_MARE);
        Restart();

        Follow(LocalizationEnum.QUEST_EAR_MARE, "The Ear");
        // Looked up after the restart, since the horses of the run before are gone. Single fails
        // the test unless exactly one horse is sick. ReachHooves passes over sick horses, so it
        // does not try to befriend her.
        var mare = SceneLoader.FindAll<Horse>().Single(horse => horse.FSM.CurrentState == HorseFSM.AIStates.Sick);
        // Whisper gets a function and not a value, so that panic can be read anew while the
        // whispering goes on.
        _run.TalkTo(mare.SceneObject).Step(60).Picture("whispering").Whisper(() => mare.Wild.IsPanicking).LetGo().Step(180);
        Tell(LocalizationEnum.QUEST_EAR_TELL, "The Withers", "Eadric").Do(StoryVerbs.ReadLines());
    }

    private void SevenLatches()
    {
        ReachHooves(6, LocalizationEnum.QUEST_LATCHES_LEVEL, "The Withers");
        Tell(LocalizationEnum.QUEST_LATCHES_LIST, "Wornstone", "Dorothea");
        // Two lamps are made, each waiting for the same task, so the tracker must still ask for
        // lamps after the first.
        MakeAGateLamp();
        MakeAGateLamp();
        Told(LocalizationEnum.QUEST_LATCHES_WASH).TalkTo("flank of the stone").Step(120).Picture("washing").Step(120);
        Tell(LocalizationEnum.QUEST_LATCHES_FOLD, "Wetfoot Meadow", "Ignace").Step(60).Picture("folding");
        Told(LocalizationEnum.QUEST_LATCHES_HALE);
        Restart();

        RideTo("Wetfoot Meadow");
        // IsOpen sees only the active scene, hence the ride to the meadow first. Coming after the
        // restart, this shows that the open gate was saved.
        Assert.True(IsOpen("Mill Gate"));
        RideTo("Low Tidings");
        GoInto("Beside Hale");
        Follow(LocalizationEnum.QUEST_LATCHES_BRAMBLE, "Lastgate");
        Ride("brambles in Lastgate");
        Told(LocalizationEnum.QUEST_LATCHES_LATCH).TalkTo("gatepost").Do(StoryVerbs.ReadLines());
        // Both lamps must be used up when the fifth gate opens.
        Assert.Equal((true, 0), (IsOpen("The fifth gate"), Owned("Gate lamp")));
    }

    private void MakeAGateLamp()
    {
        Told(LocalizationEnum.QUEST_LATCHES_LAMPS).Tap(LocalizationEnum.HUD_CRAFT).Step(30).Tap("RecipeDecor").Step(10);
        // The recipe is tapped by the name shown to the player. Nothing is checked here: a lamp
        // that was not made shows up when the caller waits for its next task.
        _run.Tap(Thing("Gate lamp").HumanName).Step(10).Tap(LocalizationEnum.CRAFTING_MAKE).Step(300);
    }

    private void StandingStill()
    {
        Follow(LocalizationEnum.QUEST_STILL_MAUD, "Wornstone").TalkTo("Maud tonight").Answer(LocalizationEnum.QUEST_STILL_ASK_2);
        // The waiting is broken off by the restart on purpose of the test: afterwards the tracker
        // must still ask for it, and the player walks to the place again.
        Told(LocalizationEnum.QUEST_STILL_STAND).GoTo("place of waiting", near: 1.6f).Step(60 * 10);
        Restart();

        Follow(LocalizationEnum.QUEST_STILL_STAND, "Wornstone").GoTo("place of waiting", near: 1.6f);
        _run.WatchTheLamps().WaitForBramblemane().StepAside().SeeTheNightOut();
    }

    private void AnOrdinaryMorning()
    {
        Tell(LocalizationEnum.QUEST_MORNING_BREAKFAST, "Kitchen at Lastgate", "Odila");
        // The result is null only if neither letter can be found.
        Assert.Null(Verbs.Find("second letter") ?? Verbs.Find("third letter"));
        Follow(LocalizationEnum.QUEST_MORNING_STABLE, "Stable at Lastgate");
        GoInto("At the straw corner").Step(120).Picture("Hither");
        Told(LocalizationEnum.QUEST_MORNING_STONE);
        Restart();

        // Fails unless exactly one befriended horse is of this breed. Read after the restart, so
        // her name and DNA have come from the saved profile.
        var hither = Assert.Single(Owner.Horses.Befriended, horse => horse.HorseModel.BreedId == Assets.Get<HorseBreed>("Gate Filly").Id);
        Assert.Equal(("Hither", "11100"), (hither.Name, hither.HorseModel.HorseDNAPair.DNA1));
        Follow(LocalizationEnum.QUEST_MORNING_STONE, "Wornstone").TalkTo("thistle").Step(60).Picture("the thistle");
        Assert.True(IsDay);
        Tell(LocalizationEnum.QUEST_MORNING_MINUTES, "Wornstone", "Dorothea").Do(StoryVerbs.ReadLines());
        Assert.True(Owner.Spawns.HasItemChangedActive(Assets.Get<HorseBreed>("Saltway Grey").Id));
    }

    /// <summary>
    /// A gate is open when its leaf is switched off. It is sought under the one root called "land"
    /// in the active scene, so ride to the gate's area before asking.
    /// </summary>
    private static bool IsOpen(string gate) =>
        !SceneLoader.Active.Roots.Single(root => root.Name == "land").Transform.Find($"{gate}/leaf")!.SceneObject.IsActive;

    /// <summary>Waits for the tracker to ask for it, and rides to where it is done.</summary>
    private GameRun Follow(LocalizationEnum task, string area)
    {
        Told(task);

        // A click meant for the player's own horse may land on a wild one beside it.
        var isAmongWild = SceneLoader.FindAll<Horse>()
            .Any(horse => horse != GameLevel.Instance!.ActiveHorse && Vector3.Distance(horse.Transform.Position, Rider.Transform.Position) < 15);
        // Mounts only for a ride to another area, and only where mounting is allowed. With another
        // horse 14 away the player sets off as he is, with the nearest at 15 or more he whistles
        // first.
        if (!isAmongWild && GameLevel.Instance!.SceneInformation is { PlayerMountDisallowed: false } here && here.Name != area)
        {
            Mount();
        }

        RideTo(area);
        return ReadOn();
    }

    /// <summary>
    /// Hands back the run in the middle of the talk, just after the quest was chosen, so the caller
    /// can go on with Answer.
    /// </summary>
    private GameRun Tell(LocalizationEnum task, string area, string person)
    {
        Follow(task, area);
        return Ask(person);
    }

    /// <summary>Rides up to a skill gate and clicks it, and changes to an animal that can pass if the gate asks for that.</summary>
    private GameRun Ride(string name)
    {
        var gate = Verbs.Find(name)!.Transform;
        Mount();
        // Two points straight before the gate, in its own space: first 8 away, then 3. Going from
        // one to the other turns the rider towards it.
        foreach (var (place, near) in new[] { (gate.ToWorld(new Vector3(0, 0, -8)), 2f), (gate.ToWorld(new Vector3(0, 0, -3)), 1f) })
        {
            // The turn of day and night may be explained on the way. Who rides back after gliding past looks away from the gate.
            for (var isHeldUp = true; isHeldUp; ReadOn())
            {
                // The ride stops as soon as a window comes up. The loop then reads it away and
                // heads for the same place again, until a ride ends with the screen free.
                _run.Do(Verbs.GoTo(() => place, near).TakeWhile(_ => Screens.IsScreenFree), 180).LetGo();
                isHeldUp = !Screens.IsScreenFree;
            }
        }

        _run.Step(120);
        // The point on the screen is worked out only after the reading and the picture, so it fits
        // the view at the moment of the click.
        ReadOn().Picture(name).Tap(OnScreen(gate.ToWorld(new Vector3(0.9f, 1.6f, 0)))).Step(40);
        // A window after the click is the question whether to change animals.
        if (!Screens.IsScreenFree)
        {
            _run.Tap(LocalizationEnum.APP_YES);
        }

        // Waits for the start before the end. Waiting for the end alone would be over at once,
        // before the animal had begun.
        return _run.StepUntil(() => Rider.Horse.UsingSkillGate, what: name).StepUntil(() => !Rider.Horse.UsingSkillGate).Step(120);
    }

    /// <summary>Befriends the wild horses of an area with carrots from Marrow's, and comes back another day when there are no more.</summary>
    private void ReachHooves(int level, LocalizationEnum task, string area)
    {
        const int CarrotsForOne = 5;
        var tried = new HashSet<Horse>();
        // The level is read anew each round. If it is high enough already, nothing is awaited or
        // ridden.
        for (ReadOn(); Owner.Harmonies.Level(Hooves) < level; ReadOn())
        {
            Told(task);
            if (Owned("Carrot") < CarrotsForOne)
            {
                BuyCarrots();
            }

            RideTo(area);
            // Takes the nearest wild horse of the two breeds that is neither sick, befriended nor
            // tried before.
            var horse = SceneLoader.FindAll<Horse>()
                .Where(wild => wild is { IsWild: true, IsBefriended: false } && wild.FSM.CurrentState != HorseFSM.AIStates.Sick && !tried.Contains(wild))
                .Where(wild => wild.HorseData.Data!.Breed.Name is "Lull Cob" or "Withers Grey")
                .MinBy(wild => Vector3.Distance(wild.Transform.Position, Rider.Transform.Position));
            if (horse is null)
            {
                Quit();
                // Must stand between the two calls: Quit sets _now from the game's clock, and
                // Start begins at _now.
                _now = _now.AddHours(2);
                Start();
                continue;
            }

            // Noted before the attempt, so a horse that could not be won is not chosen again and
            // again.
            tried.Add(horse);
            Dismount().Do(BefriendingVerbs.Approach(horse), 300).Do(BefriendingVerbs.Throw(Thing("Carrot")));
            _run.Do(BefriendingVerbs.Creep(horse, Thing("Carrot"), () => horse.Wild.IsInterested), 180).Step(30);
            // The cutscene shows that the horse let the player come near. Without it there is
            // nothing to touch, and the next round tries another horse.
            _run.Do(Level<CutsceneManager>().IsInCutscene ? BefriendingVerbs.Touch() : [], 60);
        }
    }

    private void BuyCarrots()
    {
        const int Price = 8;
        RideTo("Wornstone").TalkTo("Tobit").Tap(LocalizationEnum.SHOP_SHOW_ME).Step(60).Choose("Carrot").Choose("Carrot");
        // Counts from 1 because one carrot is chosen already. With 48 coins, 48 / 8 = 6, so "+" is
        // tapped five times; with 200 the limit of 12 holds and it is tapped eleven times.
        for (var count = 1; count < Math.Min(12, Owner.Currency.Soft / Price); count++)
        {
            _run.Tap("+");
        }

        _run.Pay();
    }
}
