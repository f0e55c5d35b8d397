/*
 * Takes quests as a saved player would and carries out their tasks until they are finished.
 * TakeAndFinish makes the player, clears the way to the quest, has it given and hands over to
 * Finish, which takes the first open task in turn. TryDo decides from the task whether to touch a
 * thing, talk to somebody, go to a place or use a feature, and when the task lies elsewhere Finish
 * travels there and tries again. The remaining tests use the same helpers or check single rules
 * about animals, scarves and gifts.
 */
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>A saved player takes each quest beside the story and does what its tasks ask. The walks between are spared.</summary>
public sealed class SmallQuestTests : IDisposable
{
    private const string WetfootMeadow = "Wetfoot Meadow";
    private const string Wornstone = "Wornstone";
    private const string Stable = "Stable at Lastgate";
    private const string Kitchen = "Kitchen at Lastgate";
    /// <summary>
    /// Bounds the loop in Finish. A quest that does not move on then fails with a list of its open
    /// tasks instead of running for ever.
    /// </summary>
    private const int MostTurns = 30;
    private const int DaysUntilTheLamps = 28;

    /// <summary>
    /// xUnit creates the class anew for each case, so no case sees the saved player of another.
    /// </summary>
    private readonly DirectoryInfo _profile = Directory.CreateTempSubdirectory("bramblemane-");
    /// <summary>
    /// Set by TakeAndFinish alone and closed in Dispose. Tests that open a run themselves close it
    /// themselves.
    /// </summary>
    private GameRun? _run;
    /// <summary>
    /// Read when TakeAndFinish opens the run, so a test that needs another day has to set it before
    /// that call.
    /// </summary>
    private int _day;

    /// <summary>
    /// The area is where the player is taken before the quest is begun. From there on the tasks
    /// themselves decide where to go.
    /// </summary>
    [Theory]
    [InlineData("Mina's Measure", Wornstone)]
    [InlineData("A Day Off", Wornstone)]
    [InlineData("Two Opinions, One Foal", Wornstone)]
    [InlineData("The Free Sample", WetfootMeadow)]
    [InlineData("Good Morning, Horse", Wornstone)]
    [InlineData("A Gate in the Wind", "Mutterwood")]
    [InlineData("Weather Report", "The Withers")]
    [InlineData("Salt the Stone", Wornstone)]
    [InlineData("Lost Property", Wornstone)]
    public void Feature_quests_and_dailies_can_be_finished(string name, string area) => TakeAndFinish(name, area);

    [Theory]
    [InlineData("What the Stone Says", Wornstone)]
    [InlineData("Hale and the Small Horse", "Low Tidings")]
    [InlineData("The Coat Posy Didn't Sew", Wornstone)]
    [InlineData("The Third Chair", "Lastgate")]
    [InlineData("Kit's Count", Wornstone)]
    [InlineData("Fourteen Windsocks", "The Withers")]
    [InlineData("The Far Hay Rack", WetfootMeadow)]
    public void Side_quests_can_be_finished(string name, string area) => TakeAndFinish(name, area);

    [Theory]
    [InlineData("Two Wrens", WetfootMeadow)]
    [InlineData("The Other Boot", WetfootMeadow)]
    [InlineData("Odila's second letter", Kitchen)]
    [InlineData("Odila's third letter", Kitchen)]
    [InlineData("The Mouse Door", Wornstone)]
    [InlineData("A Letter to Nobody", "Low Tidings")]
    [InlineData("The Ring That Moves", "Mutterwood")]
    [InlineData("Seven Minutes Slow", "Upper Hum")]
    [InlineData("The Gate Without a Fence", "The Withers")]
    public void Tiny_tales_can_be_found(string name, string area) => TakeAndFinish(name, area);

    [Theory]
    [InlineData("A Jar for the Prudence")]
    [InlineData("One More Candle")]
    public void The_quests_of_the_lamps_can_be_finished(string name)
    {
        _day = DaysUntilTheLamps;
        TakeAndFinish(name, "Low Tidings");
    }

    [Fact]
    public void Every_place_that_a_horse_may_want_to_go_to_can_be_reached()
    {
        using var run = Play(WetfootMeadow);
        // All rides are done in one run, and each is finished before the next begins. A ride
        // therefore starts wherever the last one has ended.
        foreach (var ride in Assets.AllOf<Quest2Asset>().Where(quest => quest.Type == QuestType.AnimalQuest))
        {
            Quests.StartQuest(ride);
            Finish(run, ride);
        }
    }

    /// <summary>
    /// The days lie 28 apart, and a different scarf is expected on each of them.
    /// </summary>
    [Theory]
    [InlineData(0, "Gate green scarf")]
    [InlineData(28, "Regatta scarf")]
    [InlineData(56, "Plum and copper scarf")]
    public void The_season_s_colours_count_once_they_were_worn_over_night(int day, string scarf)
    {
        GameRun.MakePlayer("Two gates open", _profile.FullName);
        using var run = Play(Stable, _profile.FullName, day).Step(60);
        Assert.Equal(1, Owned(scarf));
        bool IsDone() => Quests.IsQuestFinished(Quest("The Season's Colours"));

        // A whole day goes by before the scarf is put on. Owning it for a night must not be
        // enough.
        PassMinutes(24 * 60);
        run.Step(120);
        Owner.Customization.SetCustomization(Thing(scarf));
        Owner.Customization.SetCustomization(Thing(scarf));
        run.Step(120);
        // Wearing it is not enough either. Only the day that passes after this check may finish
        // the quest.
        Assert.False(IsDone());

        PassMinutes(24 * 60);
        run.StepUntil(IsDone);
    }

    [Fact]
    public void Animals_that_a_quest_brings_or_asks_for_have_a_place_of_their_own()
    {
        // This run belongs to the field and is closed in Dispose, which is why there is no using
        // here.
        var run = TakeAndFinish("A Stone Called Gerald", "Low Tidings");
        // Counted after Gerald's quest and before the next, so the one place more belongs to the
        // horse that Pedlar's Map brings.
        var places = Owned("Horse place");
        Quests.StartQuest(Quest("Pedlar's Map"));
        Finish(run, Quest("Pedlar's Map"));
        Assert.Single(Owner.Companions.Befriended, companion => companion.Name == "Gerald");
        Assert.Equal((1, places + 1), (Owner.Horses.GetCount(Assets.Get<HorseBreed>("Fair Spot")), Owned("Horse place")));

        // Fills up the free places. If there is one again after the next quest has started, that
        // quest must have brought it.
        while (Level<BefriendingManager>().HasEmptyHorseSlots)
        {
            Own(NewHorse());
        }

        Quests.StartQuest(Quest("Two Opinions, One Foal"));
        Assert.True(Level<BefriendingManager>().HasEmptyHorseSlots);
    }

    [Theory]
    [InlineData("After the story", "Skipstone")]
    [InlineData("Mid game", "Kitchen hen")]
    public void Gerald_comes_along_with_whoever_has_no_companion_along(string player, string companion)
    {
        GameRun.MakePlayer(player, _profile.FullName);
        using var run = Play("Low Tidings", _profile.FullName);
        var gerald = Quest("A Stone Called Gerald");
        Quests.StartQuest(gerald);
        // The last task is left out, as it is the talk with Hale and has to be played for the
        // companion to be handed over.
        gerald.Tasks.SkipLast(1).ToList().ForEach(task => Quests.FinishTask(gerald, task, force: true));
        ReadThrough(run.Step(10).AskAbout(gerald.Name, "Hale"));
        Assert.True(Quests.IsQuestFinished(gerald));
        // Single also makes sure that only one animal is out, so a companion who was already along
        // is not joined by a second.
        Assert.Equal(Assets.Get<CompanionBreed>(companion), Shown<BasePet>().Single().Require<CompanionData>().Data!.Breed);
    }

    [Fact]
    public void A_best_friend_s_breakfast_is_not_ticked_off_by_itself()
    {
        using var run = Play(Wornstone);
        var (morning, horse) = (Quest("Good Morning, Horse"), Owner.Horses.Active!);
        // The friendship is raised before the quest starts, so that a task satisfied by it would
        // be ticked off within the next steps.
        Owner.Horses.AddFriendship(horse, 701, null);
        Quests.StartQuest(morning);
        run.Step(10);
        Assert.False(Quests.IsTaskFinished(morning, morning.Tasks[1]));
    }

    [Fact]
    public void Animals_that_grew_up_or_were_bought_count_like_those_that_were_won()
    {
        using var run = Play(Wornstone);
        var (dayOff, owls, own) = (Quest("A Day Off"), Quest("The Owl's Tenancy"), Owner.Horses.Active!);
        Quests.StartQuest(dayOff);
        Quests.StartQuest(owls);
        Quests.FinishTask(owls, owls.Tasks[0]);
        // Set back by the time a foal needs to be born, so it can be claimed at once, one tick
        // after it was due.
        var bred = Core.Get<TimeManager>()!.UtcNow().AddMinutes(-Herd.FetusToFoalTime).Ticks;
        Owner.Horses.ClaimFoal(Owner.Horses.AddFoal(NewHorse().Model, bred, new HorseGenealogy(own, own)), "Foal", bred + 1);
        run.Step(10);
        // A foal is not yet an animal that counts, and no companion has come, so both tasks must
        // still be open.
        Assert.Equal((false, false), (Quests.IsTaskFinished(dayOff, dayOff.Tasks[0]), Quests.IsTaskFinished(owls, owls.Tasks[1])));

        // The foal grows up and a companion is bought. Neither was won by befriending, and both
        // must count.
        PassMinutes(Herd.FoalToAdultTime);
        Core.Get<CompanionManager>()!.AddCompanion(Assets.Get<CompanionBreed>("Hedgepig"), "", AnimalSourceType.Bought);
        run.Step(10);
        Assert.Equal((true, true), (Quests.IsTaskFinished(dayOff, dayOff.Tasks[0]), Quests.IsTaskFinished(owls, owls.Tasks[1])));
    }

    [Fact]
    public void Nine_days_of_wishes_bring_all_eighteen_recipes_of_the_gift_friends()
    {
        using var run = Play(Stable);
        var friends = Assets.AllOf<ActorProfile>().Where(actor => actor.FriendLevel is not null).ToList();
        friends.ForEach(friend => Owner.NPCFriends.Add(friend));
        for (var day = 0; day < 9; day++)
        {
            foreach (var friend in friends)
            {
                // The order matters: the wish has to be set before it can be read, and what is
                // wished for must be in the bag before the reward is given.
                Level<NPCFriendsManager>().TrySetQuestResources(friend);
                Owner.NPCFriends.QuestRecources(friend)!.ToList().ForEach(wanted => Owner.Items.AddItem(wanted.Key, wanted.Value));
                Level<NPCFriendsManager>().GiveRewards(friend);
            }

            // A day has to pass before there is a new wish, and the steps let the game notice it.
            PassMinutes(24 * 60);
            run.Step(120);
        }

        // Levels without a recipe give null here, which OfType leaves out.
        var recipes = friends.SelectMany(friend => friend.FriendLevel!.Levels).Select(level => level.RecipeReward).OfType<AssetDBEntryAsset>();
        // Exactly one of each is asked for. A recipe that was given twice would drop out of the
        // count and leave it below 18.
        Assert.Equal(18, recipes.Distinct().Count(recipe => Owner.Items.NumberOfItem(recipe) == 1));
    }

    /// <summary>
    /// The run is closed before its folder is deleted, because it still works with the files in
    /// there. Tests that never set the field have nothing to close.
    /// </summary>
    public void Dispose()
    {
        _run?.Dispose();
        _profile.Delete(recursive: true);
    }

    private static void Finish(GameRun run, Quest2Asset quest)
    {
        // A journey to another area uses up a turn as well, so a quest may need up to two turns
        // for a task.
        for (var turn = 0; turn < MostTurns && !Quests.IsQuestFinished(quest); turn++)
        {
            // Tasks are done in the order of the quest. As long as the quest is not finished one
            // of them must be open, or First throws.
            var task = quest.Tasks.First(task => !Quests.IsTaskFinished(quest, task));
            // A hidden quest is not shown to the player, so nothing is expected to lead to it. Any
            // other is made current first, because the check looks at the quest being followed.
            if (!quest.Hidden)
            {
                Quests.SetCurrentQuest(quest);
                run.Step(3).AssertLed();
            }

            // Nothing has been done when this is false. The task is tried again in the next turn,
            // after the journey.
            if (!TryDo(run, quest, task))
            {
                run.Travel(Ways.FindArea(task)!.Name);
            }

            run.Step(20);
            // The window of a special item lies over everything else and has to be tapped away
            // before the story can be read on.
            if (Shown<SpecialItemWindow>().Any())
            {
                run.Step(60).Tap(new Vector2(100, 100));
            }

            ReadThrough(run);
        }

        // Comes before the check of the quest itself, so that a failure names the tasks that were
        // left.
        Assert.Empty(quest.Tasks.Where(task => !Quests.IsTaskFinished(quest, task)).Select(task => task.Description));
        Assert.True(Quests.IsQuestFinished(quest));
    }

    private static GameRun ReadThrough(GameRun run) => run.Do(StoryVerbs.ReadThrough(), 120);

    /// <summary>Finishes what the quest comes after, and whatever else would keep its giver busy.</summary>
    private static void SkipTo(Quest2Asset quest)
    {
        SkipWhatComesBefore(quest);
        var others = Assets.AllOf<Quest2Asset>().Where(other => other != quest && other.QuestGiver is { } giver && giver == quest.QuestGiver);
        // Quests that are still waiting do not occupy the giver and are left alone, except
        // dailies, which may be dealt at any time. The filter runs along with the loop, so a quest
        // that is set free by finishing an earlier one is caught if it comes later.
        foreach (var other in others.Where(other => !Quests.IsQuestFinished(other) && (!Quests.IsQuestWaiting(other) || other.Type == QuestType.DailyQuest)))
        {
            Quests.ForceFinishQuest(other);
        }
    }

    /// <summary>False when the task lies in another area.</summary>
    private static bool TryDo(GameRun run, Quest2Asset quest, Quest2BaseTaskAsset task)
    {
        if (task.QuestObjective is { } objective)
        {
            // Several things may belong to the same objective, and some may be used up already.
            // The first that can still be activated is taken, and if there is none the answer is
            // false.
            var thing = Shown<QuestObjectiveAgent>()
                .FirstOrDefault(agent => agent.Get<QuestObjectiveBehaviour>()!.QuestObjective == objective && agent.CanActivate)?.SceneObject;
            // Checks along the way that a sign is shown over a thing exactly when it can be
            // activated.
            Assert.All(Shown<QuestObjectiveAgent>().Where(agent => agent.Get<QuestObjectiveBehaviour>()!.QuestObjective == objective), agent =>
                Assert.Equal(agent.CanActivate, agent.Get<QuestObjectiveOverheadSign>()!.CurrentState != NPCInteractionType.None));
            return thing is not null && Do(() => run.JumpTo(thing.Name).Picture(thing.Name).TalkTo(thing));
        }

        // A task about a horse names an actor too, but nobody who could be asked. It goes on to
        // the cases below.
        if (task.Actor is { } actor and not TaskContextualHorseProfile)
        {
            return Shown<ActorBehaviour>().Any(person => person.Actor == actor) && Do(() => Talk(run.AskAbout(quest.Name, actor.Name), task));
        }

        if (task.Area is { } area)
        {
            // For a task that counts places, markers that have been counted are passed over. After
            // the first cross, for example, another one is looked for.
            var marker = Shown<QuestAreaMarker>()
                .FirstOrDefault(marker => marker.Area == area && (task as Quest2CounterTaskAsset)?.HasCounted(marker.Number) != true);
            // Arriving is enough only if the task's graph reacts to it. Where the marker is here
            // but arriving does nothing, the feature below has to be used.
            if (marker is null || task.DoneBy!.FindNode<OpenTaskNode>()!.OnArrived.IsConnected)
            {
                return marker is not null && Do(() => run.JumpTo(marker.SceneObject.Name, aside: 0));
            }
        }

        return Do(() => UseFeature(run, task.DoneBy!.Name));

        // Turns a deed into a true answer, so that it can stand behind a condition and run only
        // when that holds.
        static bool Do(Action deed)
        {
            deed();
            return true;
        }
    }

    private static void Talk(GameRun run, Quest2BaseTaskAsset task)
    {
        // Where the talk asks for an answer, the first one is chosen. Without a question there is
        // nothing to do, as Finish reads the rest.
        if (task.DoneBy!.FindNodes<Dialogue2OptionNode>().FirstOrDefault() is { } answer)
        {
            run.Step(90).Picture(task.DoneBy.Name).Tap(answer.Text.Read()!.Text);
        }
    }

    /// <summary>What a feature quest teaches is done in its screens. For what is merely counted, the event stands in.</summary>
    private static void UseFeature(GameRun run, string doneBy)
    {
        // Chosen by the name of the graph that completes the task, so a renamed graph needs its
        // case renamed too.
        switch (doneBy)
        {
            case "Dressing a horse":
                run.Open(LocalizationEnum.HUD_MENU).Open(LocalizationEnum.MENU_TACK).Step(40);
                var stage = (RectTransform)Shown<DragAccessoryHelper>().Single().Transform;
                // Drags the shoes onto the middle of the horse's stage. The short wait after the
                // press comes before the movement, so it is taken as holding and not as a tap.
                run.Hold(Widget.FindPlace(Thing("Iron shoes").HumanName)!.Value).Step(10).MoveTo(stage.WorldRect.Center).LetGo();
                break;
            case "Changing horses":
                run.Open(LocalizationEnum.MENU_HERD).Open("Frostdrift").Open(LocalizationEnum.HERD_RIDE);
                break;
            case "Sending a horse foraging":
                var line = Shown<QuestListItem>().Single(line => line.SceneObject.Name == new LocalizationKey(LocalizationEnum.QUEST_DAY_OFF_SEND).Text);
                // The line of this task must be framed in the list before the player does what it
                // asks.
                Assert.True(line.SceneObject.GetInChildren<QuestTaskIcon>()!.Transform.Find("frame")!.SceneObject.IsActive);
                // Another horse is ridden first, so Frostdrift is not the one under the player
                // when it is sent away.
                ReadThrough(run.Open(LocalizationEnum.MENU_HERD).Open("Mistmane").Open(LocalizationEnum.HERD_RIDE));
                run.Open(LocalizationEnum.MENU_HERD).TapOnCard("Frostdrift", "animal/trips/send foraging");
                run.Open(Assets.Get<SceneAsset>("Mutterwood").HumanName);
                break;
            case "Collecting finds":
                // Lets the trip go on for six minutes before the finds are collected.
                PassMinutes(6);
                run.Open(LocalizationEnum.MENU_HERD).TapOnCard("Frostdrift", "animal/trips/on a trip").Open("collect");
                break;
            case "Expecting a foal":
                run.TalkTo("straw corner").Step(30).Open("first parent").Open("Saltskip").Open(LocalizationEnum.HERD_CHOOSE);
                run.Open("second parent").Open("Frostdrift").Open(LocalizationEnum.HERD_CHOOSE).Open("blanket").Choose("Shared blanket").Open("make");
                run.Open(LocalizationEnum.APP_OK);
                break;
            case "Naming a foal":
                // One minute more than a foal needs, so that it is surely there when the corner is
                // opened.
                PassMinutes(Herd.FetusToFoalTime + 1);
                run.Step(120).TalkTo("straw corner").Step(30).TakeTheName();
                break;
            case "Collecting the sample":
                // The tutorial moves from button to button, and each wait lets it catch up before
                // the next tap. The gems are claimed first, because the satchel is paid for with
                // gems.
                run.Tap(LocalizationEnum.STORE_TITLE).WaitFor<TutorialButtonWindow>().Tap(LocalizationEnum.STORE_TAB_CURRENCY);
                run.WaitFor<TutorialButtonWindow>();
                run.Tap(LocalizationEnum.PRODUCT_FREE_GEMS).Tap(LocalizationEnum.STORE_CLAIM).Tap(LocalizationEnum.APP_OK).WaitFor<TutorialButtonWindow>();
                run.Tap(LocalizationEnum.STORE_TAB_ITEMS).WaitFor<TutorialButtonWindow>().Tap(Thing("Red satchel").HumanName).Step(40).Tap("pay gems");
                run.WaitUntilClosed<IAPBuyWindow>();
                break;
            case "Brushing":
                EventManager<Horse.InteractionEvent>.Invoke(new(Horse.InteractionEvent.EventType.Brush, OwnHorse));
                break;
            case "Searching":
                // The event carries the tags of the container, so a task about searching is
                // counted by them and not by a real stump.
                EventManager<Player.PlayerLootedContainer>.Invoke(new(Thing("Hollow stump").Tags));
                break;
            default:
                // A new feature task without a case of its own fails here by name instead of using
                // up all turns.
                throw new InvalidOperationException($"Nobody knows how to do \"{doneBy}\".");
        }
    }

    /// <summary>Begins where the quest is given, and goes on to wherever the arrow leads.</summary>
    private GameRun TakeAndFinish(string name, string area)
    {
        // The saved player has to be in the folder before the run opens, since Play starts from
        // what it finds there.
        GameRun.MakePlayer("Mid game", _profile.FullName);
        _run = Play(Stable, _profile.FullName, _day);
        var quest = Quest(name);
        // Checked before anything is skipped: a quest that comes after others must still be
        // waiting for them. One that comes after nothing has no such time.
        Assert.True(quest.After.Length == 0 || Quests.IsQuestWaiting(quest), $"\"{name}\" is offered before its time.");
        // Has to come after that check, as it finishes the very quests that were being waited for.
        SkipTo(quest);
        ReadThrough(ReadThrough(_run).Travel(area));
        if (quest.Type == QuestType.DailyQuest)
        {
            // The horse has had today's treat already.
            Owner.Horses.SetLastTimeEmote(Owner.Horses.Active!, (int)EmotePlayerHorseType.Treat);

            // Which dailies are dealt is left to chance.
            Level<Quest2Manager>().TryOffer(quest);
        }

        if (quest.QuestGiver is { } giver)
        {
            // The giver must offer this quest and no other, which holds only because SkipTo has
            // finished what else the giver had.
            Assert.Equal(quest, Level<QuestTaskManager>().FindOffer(giver));
            ReadThrough(_run.AskAbout(name, giver.Name));
        }

        // Holds for quests without a giver as well, which nobody hands over and which must have
        // started by themselves by now.
        Assert.True(Quests.IsQuestActive(quest));
        Finish(_run, quest);
        return _run;
    }
}
