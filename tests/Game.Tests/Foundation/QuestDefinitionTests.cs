/*
 * Checks how quests are grouped, ordered, counted, brought forward and described. Rules of the
 * asset alone need no player or only a few lines of content; the rest start a PlayerRun in a fresh
 * folder, begin quests through the user's Quests2 and read the outcome back from it or from the
 * task.
 */
namespace Bramblemane.Game.Tests;

public class QuestDefinitionTests : PlayerTests
{
    /// <summary>
    /// The groups overlap: EventDailyQuest is both daily and of an event, EventQuest is of an event
    /// and a side feature, and a weekly quest falls into none of the three.
    /// </summary>
    [Theory]
    [InlineData(QuestType.MainQuest, false, false, false)]
    [InlineData(QuestType.AnimalQuest, true, false, false)]
    [InlineData(QuestType.EngagementWeekly, false, false, false)]
    [InlineData(QuestType.EventQuest, false, true, true)]
    [InlineData(QuestType.EventDailyQuest, true, false, true)]
    public void Kinds_of_quest_fall_into_groups(QuestType type, bool isDaily, bool isSide, bool isEvent)
    {
        var quest = new Quest2Asset { Type = type };

        Assert.Equal((isDaily, isSide, isEvent), (quest.IsDailyQuest(), quest.IsSideFeatureEventQuest(), quest.IsEventQuest()));
    }

    [Fact]
    public void Important_quests_stand_first_and_equal_ones_as_they_were_written()
    {
        using var run = GameRun.OfEmptyScene();
        // The entry "every" gives the others their kind and shared values and is not listed as a
        // quest itself. Names b and a stand against the alphabet, so sorting equal priorities by
        // name would fail here.
        SmallContent.Use("""
            every: {is: Quest2Asset, type: SideQuest, title: APP_OK}
            b: {guid: 00000000-0000-0000-0000-000000000001}
            a: {guid: 00000000-0000-0000-0000-000000000002}
            urgent: {guid: 00000000-0000-0000-0000-000000000003, priority: 200}
            """);

        Assert.Equal(["urgent", "b", "a"], new Quest2DBAsset().AllQuests.Select(quest => quest.Name));
    }

    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 7)]
    public void Counting_past_the_target_never_blocks_a_task(bool isCapped, int shown)
    {
        using var player = new PlayerRun(NewFolder(), content: TestContent.Text);
        var (quests, quest) = (player.User.Quests2, Assets.Get<Quest2Asset>("Count"));
        var counter = (Quest2CounterTaskAsset)quest.Tasks[0];
        // One flag drives two settings: the cap decides whether 7 is shown as 3, the target, and
        // ClearOnReset decides whether a reset brings the value to 0 or leaves it at 7.
        counter.CapValueAtTarget = counter.ClearOnReset = isCapped;
        quests.StartQuest(quest);

        Core.Get<StorageParametersManager>()!.SetValue(Assets.Get<StorageParameterInt>("Permanent"), 7);
        quests.FinishTask(quest, counter);
        // The quest is finished in both cases, so a count of 7 against a target of 3 must not be
        // taken for an unmet task.
        Assert.Equal((shown, true), (counter.Value, quests.IsQuestFinished(quest)));

        quest.ResetTasks();
        Assert.Equal(isCapped ? 0 : 7, counter.Value);
    }

    [Fact]
    public void A_place_brings_its_quest_forward_until_it_is_finished()
    {
        using var player = new PlayerRun(NewFolder(), content: TestContent.Text);
        var (quests, errand, chore) = (player.User.Quests2, Assets.Get<Quest2Asset>("Errand"), Assets.Get<Quest2Asset>("Chore"));
        quests.StartQuest(errand);
        quests.StartQuest(chore);

        Assert.Same(errand, Enter(errand));
        Assert.Same(chore, Enter(chore));
        quests.ForceFinishQuest(errand);
        // Entering the place of a finished quest changes nothing, so the chore chosen before stays
        // current.
        Assert.Same(chore, Enter(errand));

        Quest2Asset? Enter(Quest2Asset quest)
        {
            // The component acts when it starts, so the game has to play for a moment before the
            // current quest is read.
            SceneObject.Create("place").Add<SelectQuestOnStart>().QuestToSelect = quest;
            player.Play(0.1f);
            return quests.GetCurrentQuest();
        }
    }

    [Fact]
    public void A_task_shows_its_item_by_name_and_its_horse_by_picture()
    {
        using var player = new PlayerRun(NewFolder());
        Assets.Get<Template>("Menu Level").Instantiate();
        var (task, profile) = (Assets.Get<Quest2Asset>("Pedlar's Map").Tasks[0], Assets.Get<TaskContextualHorseProfile>("The horse of a task"));
        var horse = player.User.Horses.Active!;
        Assert.Equal("Pedlar's map: visit the crosses.", task.Description);
        // Without a horse assigned to the task there is no picture, and the answer is null.
        Assert.Null(profile.ScreenshotByTask(task));

        player.User.TaskHorses.AddTaskHorse(task, horse);

        var picture = Assert.IsType<HorseScreenshotterAsset>(profile.ScreenshotByTask(task));
        Assert.Same(horse, picture.Entry);
        // Asking twice gives the same picture object, so a second request for the same horse does
        // not make another one.
        Assert.Same(picture, profile.ScreenshotByTask(task));
    }
}
