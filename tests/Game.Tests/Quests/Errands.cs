namespace Bramblemane.Game.Tests;

/// <summary>What the tests of quests, talks and harmony share.</summary>
internal static class Errands
{
    /// <summary>The sixteenth day of a scarf; no other happening and no boost runs.</summary>
    public static readonly DateTime Morning = new(2026, 3, 12, 9, 0, 0, DateTimeKind.Utc);

    public static Quests2Controller Quests => Meadow.Owner.Quests2;

    public static Harmony Hooves => Assets.Get<Harmony>("Hooves");

    public static (int Coins, int Gems) Purse => (Meadow.Owner.Currency.Soft, Meadow.Owner.Currency.Hard);

    /// <summary>The lines of the tracker as they read.</summary>
    public static string Tracked => string.Join(" | ", Shown<QuestListItem>().Select(line => TextOf(line.SceneObject)));

    public static T Level<T>()
        where T : Component => GameLevel.Instance!.Get<T>()!;

    public static Quest2Asset Quest(string name) => Assets.Get<Quest2Asset>(name);

    public static AssetDBEntryAsset Thing(string name) => Assets.Get<AssetDBEntryAsset>(name);

    public static int Owned(string item) => Meadow.Owner.Items.NumberOfItem(Thing(item));

    public static IEnumerable<T> Shown<T>()
        where T : Component => SceneLoader.FindAll<T>().Where(part => part.IsActiveAndEnabled);

    public static string TextOf(SceneObject part) =>
        string.Join(' ', part.GetAllInChildren<Label>().Select(label => label.Text).Where(text => text.Length > 0));

    public static GameRun Play(string area, string? profile = null, double days = 0) =>
        GameRun.OfStart(new RunOptions { SceneName = area, ProfileFolder = profile ?? Profile.DefaultFolder, TestStart = Morning.AddDays(days) })
            .WaitForArea()
            .Arrive();

    public static GameRun Travel(this GameRun run, string area)
    {
        Core.Get<SceneManager>()!.SwitchTo(Assets.Get<SceneAsset>(area));
        return run.WaitForArea(area).Arrive();
    }

    /// <summary>Spares the walk, which other tests prove.</summary>
    public static GameRun JumpTo(this GameRun run, string name, float aside = 2)
    {
        var place = Verbs.Find(name)!.Transform;
        Meadow.Rider.Controller.TeleportTo(place.Position + (place.Forward * aside));
        return run.Step(10);
    }

    /// <summary>Turns to somebody and chooses the quest among the answers.</summary>
    public static GameRun AskAbout(this GameRun run, string quest, string person)
    {
        var title = Quest(quest).Title;
        return run.JumpTo(person).TalkTo(person).Tap(title);
    }

    public static GameRun Take(this GameRun run, string quest)
    {
        // The offer takes no answer in its first moment.
        run.AskAbout(quest, Quest(quest).QuestGiver!.Name).Answer(LocalizationEnum.QUEST_START).Step(20);
        return (Shown<QuestStartWindow>().Any() ? run.Tap(LocalizationEnum.QUEST_START) : run).Step(120);
    }

    /// <summary>Finishes what the quest comes after, without its scenes and windows.</summary>
    public static void SkipWhatComesBefore(Quest2Asset quest)
    {
        Level<Quest2Manager>().DiscardCreatingFlowGraphs = true;
        foreach (var earlier in quest.After.Where(earlier => !Quests.IsQuestFinished(earlier)))
        {
            SkipWhatComesBefore(earlier);
            Quests.ForceFinishQuest(earlier);
        }
    }

    /// <summary>The tracker names the first open task of its quest, and if that has a place, the arrow leads to it or to a way there.</summary>
    public static GameRun AssertLed(this GameRun run)
    {
        var task = Quests.GetOpenTasks(Quests.GetCurrentQuest()!).First();
        var words = Level<DialogueManager>().FilterReplaceKeys(task.Description);
        run.StepUntil(() => Tracked.Contains(words, StringComparison.Ordinal), what: $"the tracker to say \"{words}\"");
        return task is { Area: null, QuestObjective: null, Actor: null or TaskContextualHorseProfile }
            ? run
            : run.StepUntil(() => SceneLoader.FindAll<QuestGoals>().Single().Open.Any(), mostSeconds: 2, $"the arrow to lead to \"{words}\"");
    }

    /// <summary>Long enough for everything to be saved and credited.</summary>
    public static GameRun Settle(this GameRun run) => run.Step(60 * 15);

    /// <summary>The profile as a power cut would leave it now.</summary>
    public static string CopyAsAfterCrash(string profile)
    {
        var copy = Path.Combine(profile, "..", "crashed");
        foreach (var file in Directory.GetFiles(profile, "*", SearchOption.AllDirectories).Where(file => !file.EndsWith("in-use", StringComparison.Ordinal)))
        {
            var target = Path.Combine(copy, Path.GetRelativePath(profile, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target);
        }

        return copy;
    }

    /// <summary>Waves away the news of a new season.</summary>
    private static GameRun Arrive(this GameRun run)
    {
        run.Step(60);
        return Shown<AdventurePassPromoWindow>().Any() ? run.Press(Key.Escape).Step(60) : run;
    }
}

/// <summary>For tests that start the game more than once on one profile.</summary>
public abstract class RestartTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("bramblemane-");

    /// <summary>The account's welcome gift is in the purse from the second start on.</summary>
    protected string Home
    {
        get
        {
            var profile = Path.Combine(_folder.FullName, "profile");
            if (!Directory.Exists(profile))
            {
                Errands.Play("Stable at Lastgate", profile, days: -8).Dispose();
            }

            return profile;
        }
    }

    public void Dispose()
    {
        _folder.Delete(recursive: true);
        GC.SuppressFinalize(this);
    }
}
