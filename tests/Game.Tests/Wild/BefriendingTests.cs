/*
 * Plays the winning of wild animals from the approach to the cut-scene, step by step as a player
 * would, with pictures along the way. The course is the same throughout: a treat is thrown, the
 * animal is interested while it eats, then alerted as it looks up, and coming closer at the wrong
 * moment makes it panic. The tests cover success, fright, refused treats, noise, clicks and
 * interruptions. They read the state from the animal's Wild part, the manager and the owner's
 * data, and WatchTheCutscene plays the shared ending up to the rewards.
 */
using static Bramblemane.Game.BefriendingVerbs;
using static Bramblemane.Game.Tests.Meadow;
using static Bramblemane.Game.Tests.Wilderness;

namespace Bramblemane.Game.Tests;

public class BefriendingTests : PlayerTests
{
    [Fact]
    public void A_horse_of_the_meadow_is_frightened_once_then_won_and_is_in_the_herd_after_a_restart()
    {
        // Both runs get the same options, and with them the same profile folder, so the second one
        // continues the first.
        var options = new RunOptions { SceneName = "Wetfoot Meadow", ProfileFolder = NewFolder() };
        int wildOnes;
        using (var run = Begin(options))
        {
            ReturnToTheClearing();
            // Takes the wild horse nearest to the rider, because the ones in the meadow are placed
            // by the game and not by the test.
            var horse = SceneLoader.FindAll<Horse>().Where(horse => horse.IsWild)
                .MinBy(horse => Vector3.Distance(horse.Transform.Position, Rider.Transform.Position))!;
            var (wild, apple) = (horse.Wild, Carry("Windfall apple"));
            run.Do(Approach(horse), 60).Step(40).Picture("horse 01 approach").Tap(LocalizationEnum.WILD_BEFRIEND).Step(90).Picture("horse 02 treats");
            run.Tap(apple.HumanName).Step(30).Picture("horse 03 throw").StepUntil(() => wild.IsInterested).Step(50).Picture("horse 04 eats");
            run.StepUntil(() => !wild.IsInterested).Step(25).Picture("horse 05 ears").StepUntil(() => wild.IsAlerted).Step(50).Picture("horse 06 stares");
            // Creeps on while the horse is alerted, which is the wrong moment, and so causes
            // exactly one fright. The second attempt further down moves while it is interested and
            // wins.
            run.Do(Creep(horse, apple, dares: () => wild.IsAlerted), 60).Step(20).Picture("horse 07 fright");
            Assert.Equal((true, 1), (wild.IsPanicking, wild.CounterFails));

            // Waits for the panic to end before coming near again. The whole course is repeated,
            // as the first treat does not count towards the second attempt.
            run.StepUntil(() => !wild.IsPanicking).Do(Approach(horse), 60).Do(Throw(apple)).Do(Creep(horse, apple, () => wild.IsInterested), 60);
            WatchTheCutscene(run, "horse");
            Assert.Equal((true, 30), (wild.IsDocile, Owner.Harmonies.Reputation(wild.Breed.Harmony)));
            // The hint on how to talk to the horse is up once it is docile and has to be gone when
            // the player has talked to it.
            Assert.Single(SceneLoader.FindAll<PressGestureTutorial>());

            run.TalkTo(horse.SceneObject).Step(30).Picture("horse 13 new friend").Tap(LocalizationEnum.WILD_TAKE_HOME).Step(40).Picture("horse 14 naming");
            Assert.Empty(SceneLoader.FindAll<PressGestureTutorial>());
            run.Do(Name()).Step(5).AssertPlayable();
            // Counted after the horse has joined the herd. The same number at the next start means
            // the horse was neither left behind as a wild one nor replaced by another.
            wildOnes = SceneLoader.FindAll<Horse>().Count(other => other.IsWild);
        }

        using var later = Begin(options);
        Assert.Equal([AnimalSourceType.Given, AnimalSourceType.Befriended], Owner.Horses.Befriended.Select(horse => horse.Source));
        Assert.Equal(wildOnes, SceneLoader.FindAll<Horse>().Count(horse => horse.IsWild));
    }

    [Theory]
    [InlineData("Hum Alpaca", "Windfall apple")]
    [InlineData("Hedgepig", "Wild strawberry")]
    [InlineData("Jackdaw", "Windfall apple")]
    public void Other_kinds_are_won_in_the_same_way(string breed, string food)
    {
        using var run = Enter();
        // Met 12 ahead and not right beside the rider, so that the approach is played as well.
        var (animal, treat) = (Meet(breed, ahead: 12), Carry(food));
        var wild = animal.Wild;
        run.Do(Approach(animal)).Do(Throw(treat)).StepUntil(() => wild.IsInterested).Step(80).Picture($"{breed} 04 eats");
        run.StepUntil(() => !wild.IsInterested).Step(25).Picture($"{breed} 05 ears").StepUntil(() => wild.IsAlerted).Step(50).Picture($"{breed} 06 stares");
        // Dares whenever the animal is not eating, which leads to the fright the test wants; the
        // attempt below uses the opposite condition.
        run.Do(Creep(animal, treat, dares: () => !wild.IsInterested), 60).Step(25).Picture($"{breed} 07 fright");
        Assert.True(wild.IsPanicking);

        run.StepUntil(() => !wild.IsPanicking).Do(Approach(animal)).Do(Throw(treat)).Do(Creep(animal, treat, () => wild.IsInterested), 60);
        WatchTheCutscene(run, breed);
        run.TalkTo(animal.SceneObject).Step(30).Picture($"{breed} 13 new friend");
        // A horse first asks to be taken home, while other animals go straight to being named.
        if (animal is Horse)
        {
            run.Tap(LocalizationEnum.WILD_TAKE_HOME).Step(20);
        }

        run.Do(Name()).Step(30);
        // The wild animal leaves the world when it joins, so it is recognised by breed from here
        // on: the last horse in the herd, or the active companion.
        Assert.False(animal.SceneObject.IsAlive());
        Assert.Equal(wild.Breed.Id, animal is Horse ? Owner.Horses.Befriended[^1].HorseModel.BreedId : Owner.Companions.Active!.CompanionModel.BreedId);
    }

    [Theory]
    [InlineData("Mutterwood Pinto")]
    [InlineData("Chalk fox")]
    public void A_refused_treat_drives_the_animal_off_and_is_remembered(string breed)
    {
        using var run = Enter();
        // Carries two carrots, so that after one refused throw exactly one is left and the menu
        // still has a carrot to show.
        var (animal, carrot) = (Meet(breed), Carry("Carrot", 2));
        var failures = 0;
        Rider.Listen<Animal.BefriendingFailedEvent>(_ => failures++);
        // Has to listen before the throw. Unheard is empty at the end if the sound of failing was
        // played.
        using var ears = new Ears("AnimalBefriendingFailed OnEvent");
        run.Do(Throw(carrot)).Step(110).Picture($"{breed} refuses").StepUntil(() => failures > 0).StepUntil(() => !animal.Wild.IsPanicking);
        // Comes back after the panic to open the treats again. The carrot is now marked as hated,
        // while the apple, which was not tried, stays unknown: one refusal tells nothing about
        // other treats.
        run.Do(Approach(animal)).Do(LookForTreats()).Step(20).Picture($"{breed} is known");

        Assert.Equal((1, 1), (failures, Owner.Items.NumberOfItem(carrot)));
        Assert.Empty(ears.Unheard);
        Assert.Equal(ContextMenuItem.TreatPreference.Hate, SceneLoader.FindAll<ContextMenuItem>().First().Preference(carrot));
        Assert.Equal(ContextMenuItem.TreatPreference.Unknown, SceneLoader.FindAll<ContextMenuItem>().First().Preference(Apple));
    }

    [Theory]
    [InlineData("Lull Cob")]
    [InlineData("Jackdaw")]
    public void A_treat_lasts_while_it_is_eaten_and_a_twig_ends_the_meal_where_a_step_does_not(string breed)
    {
        using var run = Enter();
        var wild = Meet(breed).Wild;
        var marks = new List<int>();
        Rider.Listen<Animal.AnimalScaredIndicatorPopupEvent>(popup => marks.Add(popup.IndicatorIndex));
        using var ears = new Ears("AnimalScaredIndicatorPopup OnEvent, Alignment: Center");
        run.Do(Throw(Carry("Windfall apple"))).StepUntil(() => wild.IsInterested).Step(30);
        // Raises the noise of a step directly, at the rider's place. The meal goes on and no
        // points are added, in contrast to the branch below.
        EventManager<World.NoiseEvent>.Invoke(new(NoiseType.WalkStep, Rider.SceneObject));
        Assert.Equal((true, 0), (wild.IsInterested, wild.Points));

        // Puts a branch under the rider's feet. It cracks within three steps, adds 45 points and
        // ends the meal at once.
        Assets.Get<Template>("Dry branch").Instantiate(Rider.Transform.Position, Quaternion.Identity);
        run.Step(3);
        // Remembers how much was eaten when the twig cracked. The value must be the same once the
        // animal is alerted, so an interrupted treat is not eaten any further.
        var left = wild.BaitController.TreatThrower!.BaitEatingProgress;
        Assert.Equal((false, 45), (wild.IsInterested, wild.Points));

        run.StepUntil(() => wild.IsAlerted).Step(30).Picture($"{breed} heard a twig");
        Assert.Equal(left, wild.BaitController.TreatThrower.BaitEatingProgress);
        Assert.Equal([0, 1], marks);
        Assert.Empty(ears.Unheard);

        // The old treat has to be given up before another can be thrown; 60 is the limit for that
        // wait.
        run.StepUntil(() => !wild.BaitController.HaveSelectedBait, 60).Do(Throw(Apple));
        Assert.Equal((true, 7), (wild.BaitController.HaveSelectedBait, Owner.Items.NumberOfItem(Apple)));
    }

    [Fact]
    public void The_darkest_horse_is_won_by_night()
    {
        using var run = Enter();
        // Sets the game time to 20:00 before the horse is met, so the test does not depend on the
        // hour the run happens to start with.
        var time = GameLevel.Instance!.Get<GameTimeManager>()!;
        (time.OverrideRelativeTime, time.RelativeTimeOverride) = (true, new TimeManager.Time(20, 0));
        var (horse, treat) = (Meet("Nightjar", ahead: 10), Carry("Bilberry"));
        // The glowing mark is a child object of the horse. It is active while the horse is wild
        // and must be off as soon as it is docile.
        var (wild, rune) = (horse.Wild, horse.Transform.Find("skill/mark")!.SceneObject);
        run.Step(60).Picture("night 01 rune");
        Assert.True(rune.IsActive);

        run.Do(Throw(treat)).StepUntil(() => wild.IsInterested).Step(60).Picture("night 04 eats");
        run.StepUntil(() => !wild.IsInterested).Step(20).Picture("night 05 ears").StepUntil(() => wild.IsAlerted).Step(50).Picture("night 06 stares");
        WatchTheCutscene(run.Do(Creep(horse, treat, () => wild.IsInterested), 60), "night");
        Assert.Equal((true, false), (wild.IsDocile, rune.IsActive));
    }

    [Fact]
    public void A_rider_gets_off_to_throw_and_the_own_horse_does_not_hide_the_wild_one()
    {
        using var run = Enter();
        // Places the own horse next to the rider and mounts it, so the throw has to begin with
        // getting off.
        OwnHorse.Mover.TeleportTo(Beside(1, 0), out _);
        Rider.Horse.Mount(OwnHorse);
        var horse = Meet("Lull Cob", ahead: 9);
        run.Step(120).Do(Throw(Carry("Windfall apple"))).Step(60).Picture("rider throws");
        Assert.False(Rider.Horse.IsMounted);
        // Compares horizontal screen positions, as the camera is what matters here: more than 300
        // apart means that the own horse does not stand in front of the wild one.
        Assert.True(Math.Abs(OnScreen(OwnHorse.Transform.Position).X - OnScreen(horse.Transform.Position).X) > 300);
    }

    [Fact]
    public void A_horse_with_thin_nerves_is_gone_after_its_third_fright()
    {
        using var run = Enter();
        var horse = Meet("Nightjar");
        for (var fright = 0; fright < 3; fright++)
        {
            // Checked before each fright, so the horse must outlast the first and the second; it
            // may be gone only after the third.
            Assert.True(horse.SceneObject.IsAlive());
            Rider.Controller.TeleportTo(horse.Transform.Position + Vector3.UnitX * 3);
            // The wait also ends when the horse no longer exists. After the third fright it is
            // removed, and waiting for its panic to end alone might not finish.
            run.StepUntil(() => horse.Wild.IsPanicking).StepUntil(() => !horse.Wild.IsPanicking || !horse.SceneObject.IsAlive()).Step(2);
        }

        Assert.False(horse.SceneObject.IsAlive());
    }

    [Fact]
    public void Clicks_on_the_ground_and_on_trees_wait_while_the_animal_looks_up_and_never_cost_the_treat()
    {
        using var run = Enter();
        var wild = Meet("Lull Cob").Wild;
        var tree = Assets.Get<Template>("Apple tree to shake").Instantiate(Beside(3, 2), Quaternion.Identity);
        var shaken = 0;
        // Counts talks with this one tree, so other conversations do not matter.
        Rider.Listen<Player.TalkedToNPCEvent>(talked => shaken += talked.NPC == tree ? 1 : 0);
        run.Do(Throw(Carry("Windfall apple"))).StepUntil(() => wild.IsInterested).StepUntil(() => wild.IsAlerted);
        var place = Rider.Transform.Position;
        // Both clicks fall in the time when the animal looks up. The rider must not have moved at
        // all, which is why the position is compared exactly and not within a range.
        run.Tap(OnScreen(Beside(2, 3))).Step(20).TapOn(tree).Step(20);
        Assert.Equal((place, 0, true), (Rider.Transform.Position, wild.Points, wild.IsAlerted));

        wild.SetupAnxiety(float.MaxValue);
        // Once the animal is eating again the click on the tree is obeyed. Walking off to shake it
        // neither ends the befriending nor loses the treat.
        run.StepUntil(() => wild.IsInterested).TapOn(tree).StepUntil(() => shaken > 0);
        Assert.Equal((true, true), (wild.IsPlayerBefriending, wild.BaitController.HaveSelectedBait));
    }

    [Fact]
    public void Giving_up_beside_the_shyest_horse_is_no_failure()
    {
        using var run = Enter();
        var horse = Meet("Nightjar");
        var failures = 0;
        Rider.Listen<Animal.BefriendingFailedEvent>(_ => failures++);
        run.Do(Throw(Carry("Bilberry"))).StepUntil(() => horse.Wild.IsInterested);
        Rider.Controller.TeleportTo(horse.Transform.Position + (Vector3.UnitX * 3.3f));
        // The rider stands close enough to scare the horse, but has given up just before. The
        // horse still panics, and neither the event nor the counter may record a failure.
        run.Press(Key.Escape).StepUntil(() => horse.Wild.IsPanicking).StepUntil(() => !horse.Wild.IsPanicking).Step(2);
        Assert.Equal((0, 0), (failures, horse.Wild.CounterFails));

        // The same distance again, without giving up first. Now the fright counts once in both,
        // which shows that the zeros above came from Escape and not from the distance.
        Rider.Controller.TeleportTo(horse.Transform.Position + (Vector3.UnitX * 3.3f));
        run.StepUntil(() => horse.Wild.IsPanicking);
        Assert.Equal((1, 1), (failures, horse.Wild.CounterFails));
    }

    [Theory]
    [InlineData("walks off")]
    [InlineData("presses Escape")]
    [InlineData("clicks aside and on the own horse")]
    [InlineData("switched off")]
    [InlineData("destroyed")]
    [InlineData("destroyed in the cut-scene")]
    [InlineData("travels in the cut-scene")]
    [InlineData("window before the cut-scene")]
    public void Whatever_interrupts_the_player_can_play_on(string interruption)
    {
        using var run = Enter();
        var horse = (Horse)Meet("Lull Cob");
        // Each case begins in the middle of the meal, with the treat on the ground and befriending
        // under way.
        run.Do(Throw(Carry("Windfall apple"))).StepUntil(() => horse.Wild.IsInterested);
        switch (interruption)
        {
            // Going out of range sends the horse back to grazing and its trigger radius is 10
            // again.
            case "walks off":
                var away = Beside(0, -12);
                run.Do(Verbs.GoTo(() => away));
                Assert.Equal((HorseFSM.AIStates.Gracing, 10), (horse.FSM.CurrentState, horse.Wild.TriggerRadius));
                break;
            // Escape ends the attempt but not the nearness: the horse grazes and is still the
            // current animal, so the player could begin again on the spot.
            case "presses Escape":
                run.Press(Key.Escape).Step(30).Picture("given up");
                Assert.Equal((HorseFSM.AIStates.Gracing, horse), (horse.FSM.CurrentState, Befriending.ActiveBefriendingAnimal));
                Assert.Equal(BefriendingManager.BefriendingState.InsideTriggerNotBefriending, Befriending.State);
                break;
            // A click on the ground during the meal is obeyed, to within 0.5 of the spot, and
            // befriending goes on. Mounting the own horse is what ends it.
            case "clicks aside and on the own horse":
                OwnHorse.Mover.TeleportTo(Beside(3, 6), out _);
                var aside = Beside(2, 3);
                horse.Wild.SetupAnxiety(float.MaxValue);
                run.Step(60).Tap(OnScreen(aside)).Step(240);
                Assert.InRange(Vector3.Distance(aside, Rider.Transform.Position), 0, 0.5f);
                Assert.True(horse.Wild.IsPlayerBefriending);

                run.TapOn(OwnHorse.SceneObject).Step(5).Picture("z1").Step(100).Picture("z2").StepUntil(() => Rider.Horse.IsMounted);
                Assert.Equal(HorseFSM.AIStates.Gracing, horse.FSM.CurrentState);
                break;
            // An animal that is switched off is dropped as the current one. Switched on again
            // beside the rider, it is found anew and grazes instead of carrying on with the meal.
            case "switched off":
                horse.SceneObject.ActiveSelf = false;
                run.Step(2);
                Assert.Null(Befriending.ActiveBefriendingAnimal);
                horse.SceneObject.ActiveSelf = true;
                run.Step(3);
                Assert.Equal((HorseFSM.AIStates.Gracing, horse), (horse.FSM.CurrentState, Befriending.ActiveBefriendingAnimal));
                break;
            case "destroyed":
                horse.SceneObject.Destroy();
                break;
            // Activating the horse while it eats starts the cut-scene. It is destroyed 60 steps
            // in, before the touch, so no reputation may be earned for it.
            case "destroyed in the cut-scene":
                horse.NPCAgent.Activate();
                run.Step(60);
                horse.SceneObject.Destroy();
                run.Do(Touch());
                Assert.Equal(0, Owner.Harmonies.Reputation(horse.Wild.Breed.Harmony));
                break;
            // Leaves for another scene while the cut-scene runs, then waits for the area and walks
            // on foot there, so nothing of the scene may hold the player back.
            case "travels in the cut-scene":
                horse.NPCAgent.Activate();
                run.Step(60);
                Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>("Wetfoot Meadow"));
                run.WaitForArea().OnFoot();
                ReturnToTheClearing();
                break;
            // The remaining case, "window before the cut-scene": a dialogue is already open when
            // the cut-scene starts. It is closed first and the touch must still work afterwards.
            default:
                GameLevel.Instance!.Get<DialogueManager>()!.ShowInformation("", "", "Close", null, showBackground: true);
                horse.NPCAgent.Activate();
                run.Step(60).Tap("Close").Do(Touch());
                break;
        }

        // Holds for all cases: the player has control again, and no thrower is left over in the
        // world.
        run.AssertPlayable();
        Assert.Empty(SceneLoader.FindAll<TreatThrower>());
    }

    [Fact]
    public void A_horse_that_was_won_outlasts_a_new_deal_and_quitting_while_it_is_named()
    {
        var options = new RunOptions { SceneName = "Wetfoot Meadow", ProfileFolder = NewFolder() };
        string look;
        using (var run = Begin(options))
        {
            var horse = SceneLoader.FindAll<Horse>().First(horse => horse.IsWild);
            Rider.Controller.TeleportTo(horse.Transform.Position + (Vector3.UnitX * 7));
            run.Win(horse).Step(30);
            // Forces all spawns to be dealt again, even those in view, between winning the horse
            // and touching it. The next steps use the same horse object, so it has to survive
            // this.
            GameLevel.Instance!.Get<SpawnAreaController>()!.DistributeAllSpawns(outsideCamOnly: false, forceRespawn: true, forceRespawnDistribution: true);
            run.Do(Touch()).TalkTo(horse.SceneObject).Tap(LocalizationEnum.WILD_TAKE_HOME).Step(30);
            // Described before the run ends, while the horse still exists. The run is then closed
            // during naming, so the horse has not joined the herd yet.
            look = DescribeLook(horse);
        }

        using var later = Begin(options);
        // Exactly one docile horse is back, looking the same, and the herd still holds one horse.
        // The unfinished adoption neither lost the horse nor counted it.
        Assert.Equal(look, DescribeLook(Assert.Single(SceneLoader.FindAll<Horse>(), horse => horse.Wild.IsDocile)));
        Assert.Single(Owner.Horses.Befriended);
    }

    /// <summary>
    /// Expects the animal to be won already, or the first wait has nothing to wait for. The clock
    /// stands still for the length of the cut-scene: scale 0 marks its start and a scale above 0
    /// its end. In between it waits until the scene asks for the touch, since a tap before that
    /// would come too early. The picture numbers 08 to 12 fit between those the callers take.
    /// </summary>
    private static void WatchTheCutscene(GameRun run, string name)
    {
        run.StepUntil(() => Clock.Scale == 0).Step(70).Picture($"{name} 08 comes");
        run.StepUntil(() => SceneLoader.FindAll<BefriendScene>().First().IsWaitingForTouch).Step(35).Picture($"{name} 09 hand");
        run.Tap(Thumb).Step(80).Picture($"{name} 10 touch").Step(70).Picture($"{name} 11 friends");
        run.StepUntil(() => Clock.Scale > 0).Step(70).Picture($"{name} 12 docile").SeeRewards();
    }
}
