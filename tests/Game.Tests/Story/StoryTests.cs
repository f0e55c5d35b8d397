using System.Globalization;
using static Bramblemane.Game.Tests.Errands;
using static Bramblemane.Game.Tests.Meadow;

namespace Bramblemane.Game.Tests;

/// <summary>
/// A new player plays the story by the mouse alone: nothing is given, set or skipped. The game is started anew after each quest
/// and once inside each. BRAMBLEMANE_STORY=folder keeps the profile after each quest there, and goes on from the last one kept.
/// </summary>
public sealed partial class StoryTests : IDisposable
{
    private static readonly string? KeptFolder = Environment.GetEnvironmentVariable("BRAMBLEMANE_STORY");

    private readonly DirectoryInfo _profile = Directory.CreateTempSubdirectory("bramblemane-");
    private GameRun _run = null!;
    private DateTime _now = FirstEvening;

    /// <summary>It is night in the Lull.</summary>
    private static DateTime FirstEvening => Morning.AddMinutes(30);

    private (string Quest, Action Play)[] Story =>
    [
        ("Kettle, Horse, Gate", KettleHorseGate),
        ("Round the Dribble", RoundTheDribble),
        ("A Stone with a Dip in It", AStoneWithADipInIt),
        ("Lastgate", Lastgate),
        ("Someone at the Gate", SomeoneAtTheGate),
        ("The Owl's Tenancy", TheOwlsTenancy),
        ("Flour for Fish", FlourForFish),
        .. Ending,
    ];

    [Fact]
    public void A_new_player_plays_the_story_from_the_age_gate_on() => Play(Story);

    [Fact]
    public void A_saved_player_with_two_gates_open_plays_the_story_to_its_end()
    {
        GameRun.MakePlayer("Two gates open", _profile.FullName);
        Play(Ending);
    }

    private void Play((string Quest, Action Play)[] chapters)
    {
        foreach (var (quest, play) in chapters[LoadKept(chapters)..])
        {
            Start();
            play();
            _run.StepUntil(() => Quests.IsQuestFinished(Quest(quest)), what: $"the end of {quest}").Step(90).Picture($"{quest} is finished");
            ReadOn();
            Assert.Empty(ErrandsToClosedPlaces);
            Quit();
            Keep(quest);
            TestContext.Current.TestOutputHelper!.WriteLine($"{quest}: done after {(_now - FirstEvening).TotalMinutes:F1} minutes");
        }
    }

    /// <summary>What may be dealt today, or any day from now on, must be within the player's reach.</summary>
    private static IEnumerable<string> ErrandsToClosedPlaces =>
        from quest in Assets.AllOf<Quest2Asset>()
        where quest.Type is not (QuestType.MainQuest or QuestType.FeatureQuest or QuestType.SideQuest) && quest.After.All(Quests.IsQuestFinished)
        from task in quest.Tasks
        where task is not { Area: null, QuestObjective: null, Actor: null or TaskContextualHorseProfile } && Ways.FindArea(task) is null
        select $"{quest.Name}: {task.Description}";

    public void Dispose()
    {
        _run?.Dispose();
        _profile.Delete(recursive: true);
    }

    private static bool Shows(LocalizationEnum key) => Widget.FindPlace(new LocalizationKey(key).Text) is not null;

    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target, overwrite: true);
        }
    }

    private void Start()
    {
        _run = GameRun.OfStart(new RunOptions { ProfileFolder = _profile.FullName, TestStart = _now });
        if (_now == FirstEvening)
        {
            StartUpTests.TellAge(_run).Tap(LocalizationEnum.GIFT_TAKE).Tap(LocalizationEnum.MENU_PLAY).Tap(LocalizationEnum.MENU_INFO_GO_ON);
        }
        else
        {
            for (_run.WaitForArea("Main Menu").Step(60); !Shows(LocalizationEnum.MENU_PLAY); _run.Step(30))
            {
                _run.Tap("close");
            }

            _run.Tap(LocalizationEnum.MENU_PLAY);
        }

        _run.StepUntil(() => GameLevel.IsValid, what: "the world").WaitForArea().Step(60);
    }

    private void Quit()
    {
        _now = Clock.UtcNow;
        var run = _run;
        _run = null!;
        run.Dispose();
    }

    private void Restart()
    {
        Quit();
        Start();
        ReadOn();
    }

    /// <summary>The first dawn is explained in a window, which would come up in the middle of anything.</summary>
    private void SeeDawn()
    {
        var minutesLeft = Level<GameTimeManager>().TimeLeftUntilTimeChange().MinutesSinceMidnight;
        Quit();
        _now = _now.AddMinutes(Math.Max(0, minutesLeft - 2));
        Start();
        _run.StepUntil(() => IsDay, mostSeconds: 120).Step(60 * 10);
        ReadOn();
    }

    /// <summary>The tracker must come to say that this is the thing to do.</summary>
    private GameRun Told(LocalizationEnum task)
    {
        var text = new LocalizationKey(task).Text;
        return ReadOn().StepUntil(() => Tracked.Contains(text, StringComparison.Ordinal), what: $"the tracker to say \"{text}\"")
            .AssertLed()
            .Picture($"{task}");
    }

    /// <summary>Reads through lines, and waves away whatever else comes up: rewards, levels and news.</summary>
    private GameRun ReadOn() => _run.Do(StoryVerbs.ReadThrough(), 120);

    /// <summary>By the signposts and doors to which the arrow points.</summary>
    private GameRun RideTo(string area) => ReadOn().Do(StoryVerbs.Travel(Assets.Get<SceneAsset>(area)), 900);

    /// <summary>Turns to somebody and chooses the quest among the answers.</summary>
    private GameRun Ask(string person) => _run.StepUntil(() => Verbs.Find(person) is not null, what: person)
        .Do(StoryVerbs.RideUpTo(Verbs.Find(person)!), 180)
        .TalkTo(person)
        .Tap(Quests.GetCurrentQuest()!.Title);

    private GameRun GoInto(string area, int number = 0)
    {
        var marker = SceneLoader.FindAll<QuestAreaMarker>().Single(marker => marker.Area.Name == area && marker.Number == number);
        return _run.Do(Verbs.GoTo(marker.SceneObject, near: 1).TakeWhile(_ => Screens.IsScreenFree), 180).LetGo();
    }

    private GameRun Mount() => Rider.Horse.IsMounted ? _run : _run.Tap(LocalizationEnum.HUD_WHISTLE).Step(120).Do(Verbs.Mount(), 60);

    /// <summary>Beside a shy animal, the rider gets off with the first treat.</summary>
    private GameRun Dismount() => Rider.Horse.IsMounted && Level<BefriendingManager>().ActiveBefriendingAnimal is null
        ? _run.Tap(LocalizationEnum.HUD_DISMOUNT).Step(120)
        : _run;

    private void Keep(string quest)
    {
        if (KeptFolder is not null)
        {
            Copy(_profile.FullName, Path.Combine(KeptFolder, quest));
            File.WriteAllText(Path.Combine(KeptFolder, quest, "now"), $"{_now.Ticks}");
        }
    }

    /// <summary>How many quests lie behind the player.</summary>
    private int LoadKept((string Quest, Action Play)[] chapters)
    {
        var last = Array.FindLastIndex(chapters, part => KeptFolder is not null && Directory.Exists(Path.Combine(KeptFolder, part.Quest)));
        if (last >= 0)
        {
            Copy(Path.Combine(KeptFolder!, chapters[last].Quest), _profile.FullName);
            _now = new DateTime(long.Parse(File.ReadAllText(Path.Combine(_profile.FullName, "now")), CultureInfo.InvariantCulture), DateTimeKind.Utc);
        }

        return last + 1;
    }
}
