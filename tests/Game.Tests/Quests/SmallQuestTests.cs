using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>A saved player takes each quest beside the story and does what its tasks ask. The walks between are spared.</summary>
public sealed class SmallQuestTests : IDisposable
{
    private const string WetfootMeadow = "Wetfoot Meadow";
    private const string Wornstone = "Wornstone";
    private const string Stable = "Stable at Lastgate";
    private const int MostTurns = 30;

    private readonly DirectoryInfo _profile = Directory.CreateTempSubdirectory("bramblemane-");

    /// <summary>The route begins where the quest is given, and goes on whenever nothing is left to do in an area.</summary>
    [Theory]
    [InlineData("Mina's Measure", Wornstone)]
    [InlineData("A Day Off", Wornstone)]
    [InlineData("Two Opinions, One Foal", Wornstone, Stable, Wornstone)]
    [InlineData("The Free Sample", WetfootMeadow)]
    [InlineData("Good Morning, Horse", Wornstone)]
    [InlineData("A Gate in the Wind", "Mutterwood")]
    [InlineData("Weather Report", "The Withers")]
    [InlineData("Salt the Stone", Wornstone)]
    [InlineData("Lost Property", Wornstone)]
    [InlineData("Three Mouths", Stable)]
    [InlineData("Made by Hand", Stable)]
    [InlineData("Looking In", Wornstone)]
    [InlineData("Ten Errands", Stable)]
    [InlineData("Five Days Off", Stable)]
    [InlineData("Three Things in the Yard", "Lastgate")]
    [InlineData("What the Stone Says", Wornstone, WetfootMeadow, Wornstone)]
    [InlineData("Hale and the Small Horse", "Low Tidings")]
    [InlineData("The Coat Posy Didn't Sew", Wornstone, "The Withers", Wornstone)]
    [InlineData("The Third Chair", "Lastgate", Wornstone, "Lastgate", Wornstone, "Lastgate")]
    [InlineData("A Stone Called Gerald", "Low Tidings")]
    [InlineData("Kit's Count", Wornstone, WetfootMeadow, "Mutterwood", "Low Tidings", "The Withers", Wornstone)]
    [InlineData("Fourteen Windsocks", "The Withers")]
    [InlineData("The Far Hay Rack", WetfootMeadow, "Lastgate", WetfootMeadow)]
    [InlineData("The Mouse Door", Wornstone)]
    [InlineData("A Letter to Nobody", "Low Tidings")]
    [InlineData("The Ring That Moves", "Mutterwood")]
    [InlineData("Seven Minutes Slow", "Upper Hum")]
    [InlineData("The Gate Without a Fence", "The Withers")]
    public void It_is_offered_in_its_time_and_can_be_finished(string name, params string[] route)
    {
        GameRun.MakePlayer("Mid game", _profile.FullName);
        using var run = Play(Stable, _profile.FullName);
        var quest = Quest(name);
        Assert.True(Quests.IsQuestWaiting(quest));
        SkipTo(quest);
        Queue<string> areas = new(route);
        ReadThrough(ReadThrough(run).Travel(areas.Dequeue()));
        if (quest.Type == QuestType.DailyQuest)
        {
            // Which dailies are dealt is left to chance.
            Level<Quest2Manager>().TryOffer(quest);
        }

        if (quest.QuestGiver is { } giver)
        {
            ReadThrough(run.AskAbout(name, giver.Name));
        }

        Assert.False(Quests.IsQuestWaiting(quest) || Quests.IsQuestAvailable(quest));
        for (var turn = 0; turn < MostTurns && !Quests.IsQuestFinished(quest); turn++)
        {
            var task = quest.Tasks.First(task => !Quests.IsTaskFinished(quest, task));
            if (!TryDo(run.Picture($"{name} {turn}"), quest, task))
            {
                run.Travel(areas.Dequeue());
            }

            ReadThrough(run.Step(20));
        }

        Assert.Empty(quest.Tasks.Where(task => !Quests.IsTaskFinished(quest, task)).Select(task => task.Description));
        Assert.True(Quests.IsQuestFinished(quest));
    }

    [Fact]
    public void The_wishes_of_all_six_gift_friends_lead_to_their_eighteen_recipes()
    {
        using var run = Play(Stable);
        var friends = Assets.AllOf<ActorProfile>().Where(actor => actor.FriendLevel is not null).ToArray();
        foreach (var friend in friends)
        {
            Owner.NPCFriends.Add(friend);
            for (var granted = 0; granted < 9; granted++)
            {
                Level<NPCFriendsManager>().SetQuestResources(friend);
                foreach (var (item, count) in Owner.NPCFriends.QuestRecources(friend)!)
                {
                    Owner.Items.AddItem(item, count);
                }

                Assert.True(Level<NPCFriendsManager>().GiveRewards(friend));
            }
        }

        var recipes = friends.SelectMany(friend => friend.FriendLevel!.Levels).Select(level => level.RecipeReward).OfType<AssetDBEntryAsset>();
        Assert.Equal(18, recipes.Distinct().Count(recipe => Owner.Items.NumberOfItem(recipe) == 1));
    }

    public void Dispose() => _profile.Delete(recursive: true);

    private static GameRun ReadThrough(GameRun run) => run.Do(StoryVerbs.ReadThrough(), 120);

    /// <summary>Finishes what the quest comes after, and whatever else would keep its giver busy.</summary>
    private static void SkipTo(Quest2Asset quest)
    {
        Level<Quest2Manager>().DiscardCreatingFlowGraphs = true;
        Array.ForEach(quest.After, Finish);
        if (quest.QuestGiver is not null)
        {
            var others = Assets.AllOf<Quest2Asset>().Where(other => other != quest && other.QuestGiver == quest.QuestGiver).ToList();
            others.FindAll(other => !Quests.IsQuestWaiting(other)).ForEach(Finish);
            others.FindAll(other => other.Type == QuestType.DailyQuest).ForEach(Quests.ForceFinishQuest);
        }

        static void Finish(Quest2Asset earlier)
        {
            if (!Quests.IsQuestFinished(earlier))
            {
                Array.ForEach(earlier.After, Finish);
                Quests.ForceFinishQuest(earlier);
            }
        }
    }

    /// <summary>False when the task lies in another area.</summary>
    private static bool TryDo(GameRun run, Quest2Asset quest, Quest2BaseTaskAsset task)
    {
        if (task.QuestObjective is { } objective)
        {
            var thing = Shown<QuestObjectiveAgent>()
                .FirstOrDefault(agent => agent.Get<QuestObjectiveBehaviour>()!.QuestObjective == objective && agent.CanActivate)?.SceneObject;
            return thing is not null && Do(() => run.JumpTo(thing.Name).Picture(thing.Name).TalkTo(thing));
        }

        if (task.Actor is { } actor)
        {
            return Shown<ActorBehaviour>().Any(person => person.Actor == actor) && Do(() => Talk(run.AskAbout(quest.Name, actor.Name), task));
        }

        if (task.Area is { } area)
        {
            var marker = Shown<QuestAreaMarker>()
                .FirstOrDefault(marker => marker.Area == area && (task as Quest2CounterTaskAsset)?.HasCounted(marker.Number) != true);
            if (marker is null || task.DoneBy!.FindNode<OpenTaskNode>()!.OnArrived.IsConnected)
            {
                return marker is not null && Do(() => run.JumpTo(marker.SceneObject.Name, aside: 0));
            }
        }

        return Do(() => UseFeature(run, task.DoneBy!.Name));

        static bool Do(Action deed)
        {
            deed();
            return true;
        }
    }

    private static void Talk(GameRun run, Quest2BaseTaskAsset task)
    {
        if (task.DoneBy!.FindNodes<Dialogue2OptionNode>().FirstOrDefault() is { } answer)
        {
            run.Step(90).Picture(task.DoneBy.Name).Tap(answer.Text.Read()!.Text);
        }
    }

    /// <summary>What a feature quest teaches is done in its screens. For what is merely counted, the event stands in.</summary>
    private static void UseFeature(GameRun run, string doneBy)
    {
        switch (doneBy)
        {
            case "Dressing a horse":
                run.Open(LocalizationEnum.HUD_MENU).Open(LocalizationEnum.MENU_TACK).Step(40);
                var stage = (RectTransform)Shown<DragAccessoryHelper>().Single().Transform;
                run.Hold(Widget.FindPlace(Thing("Iron shoes").HumanName)!.Value).Step(10).MoveTo(stage.WorldRect.Center).LetGo();
                break;
            case "Changing horses":
                run.Open(LocalizationEnum.MENU_HERD).Open("Frostdrift").Open(LocalizationEnum.HERD_RIDE);
                break;
            case "Sending a horse foraging":
                ReadThrough(run.Open(LocalizationEnum.MENU_HERD).Open("Mistmane").Open(LocalizationEnum.HERD_RIDE));
                run.Open(LocalizationEnum.MENU_HERD).TapOnCard("Frostdrift", "animal/trips/send foraging").Open(Assets.Get<SceneAsset>("Mutterwood").HumanName);
                break;
            case "Collecting finds":
                PassMinutes(6);
                run.Open(LocalizationEnum.MENU_HERD).TapOnCard("Frostdrift", "animal/trips/on a trip").Open("collect");
                break;
            case "Expecting a foal":
                run.TalkTo("straw corner").Step(30).Open("first parent").Open("Saltskip").Open(LocalizationEnum.HERD_CHOOSE);
                run.Open("second parent").Open("Frostdrift").Open(LocalizationEnum.HERD_CHOOSE).Open("blanket").Choose("Shared blanket").Open("make");
                break;
            case "Naming a foal":
                PassMinutes(Herd.FetusToFoalTime + 1);
                run.Step(120).TalkTo("straw corner").Step(30).TakeTheName();
                break;
            case "Collecting the sample":
                run.Tap(LocalizationEnum.STORE_TITLE).WaitFor<TutorialButtonWindow>().Tap(LocalizationEnum.STORE_TAB_CURRENCY).WaitFor<TutorialButtonWindow>();
                run.Tap(LocalizationEnum.PRODUCT_FREE_GEMS).Tap(LocalizationEnum.STORE_CLAIM).Tap(LocalizationEnum.APP_OK).WaitFor<TutorialButtonWindow>();
                run.Tap(LocalizationEnum.STORE_TAB_ITEMS).WaitFor<TutorialButtonWindow>().Tap(Thing("Red satchel").HumanName).Step(40).Tap("pay gems");
                run.WaitUntilClosed<IAPBuyWindow>();
                break;
            case "Brushing":
                EventManager<Horse.InteractionEvent>.Invoke(new(Horse.InteractionEvent.EventType.Brush, OwnHorse));
                break;
            case "Treating" or "Feeding":
                EventManager<Horse.InteractionEvent>.Invoke(new(Horse.InteractionEvent.EventType.Treat, OwnHorse));
                break;
            case "Searching":
                EventManager<Player.PlayerLootedContainer>.Invoke(new(Thing("Hollow stump").Tags));
                break;
            case "Crafting anything":
                EventManager<Player.CraftedItemEvent>.Invoke(new(Thing("Beet biscuit"), Success: true));
                break;
            case "Finishing dailies":
                Quests.ResetQuest(Quest("Somebody Wild"));
                Quests.ForceFinishQuest(Quest("Somebody Wild"));
                break;
            case "Collecting a whole trip":
                EventManager<Animal.ForagingEvent>.Invoke(new(Assets.Get<SceneAsset>("Mutterwood"), Started: false, ReceivedRewards: true, 1));
                break;
            case "Setting things down":
                var piece = SceneLoader.FindAll<GridObject>().First();
                EventManager<Homestead.Decorated>.Invoke(new(piece, "", Homestead.Decorated.Action.Placed));
                break;
            default:
                throw new InvalidOperationException($"Nobody knows how to do \"{doneBy}\".");
        }
    }
}
