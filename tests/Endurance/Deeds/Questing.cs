/*
 * Works through side quests without a graph, one quest at a call. The first unfinished one is
 * started if need be and its open tasks are finished in turn. Count and books come from the
 * finished quests alone, so a quest under way adds nothing yet.
 */
using Bramblemane.Game;

namespace Bramblemane.Endurance;

/// <summary>Ticks off the tasks of a quest beside the story, whose reward the server has to pay.</summary>
internal sealed class Questing() : Deed("quests", Shopping.Village)
{
    public override int Count => Finished.Count();

    public override IEnumerable<Entry> Entries => Finished.Select(quest => quest.Rewards).SelectMany(rewards => rewards.Items
        .Select(reward => new Entry(reward.Item!.Name, reward.Count))
        .Concat([Entry.Coins(rewards.SoftCurrency), Entry.Gems(rewards.HardCurrency)]));

    public override bool CanDo => Next is not null;

    /// <summary>Those with a graph of their own may give more than their reward.</summary>
    private static IEnumerable<Quest2Asset> All => Assets.AllOf<Quest2Asset>().Where(quest => quest is { Type: QuestType.SideQuest, Graph: null });

    private static IEnumerable<Quest2Asset> Finished => All.Where(User.Quests2.IsQuestFinished);

    private static Quest2Asset? Next => All.Except(Finished).FirstOrDefault();

    public override IEnumerable<string> Do()
    {
        var (quest, quests) = (Next!, User.Quests2);
        // A quest may already be active from an earlier call that was cut short; it then goes on
        // with the tasks that are left.
        if (!quests.IsQuestActive(quest))
        {
            quests.StartQuest(quest);
        }

        // The query is lazy: a task is checked and finished only after the story steps of the one
        // before have run, so one that got finished meanwhile is skipped.
        return quest.Tasks.Where(task => !quests.IsTaskFinished(quest, task)).SelectMany(task =>
        {
            quests.FinishTask(quest, task, force: task is Quest2CounterTaskAsset);
            return StoryVerbs.ReadThrough();
        });
    }

    /// <summary>
    /// An active quest whose tasks are all finished is stuck, as Do would find no task to finish in
    /// it.
    /// </summary>
    public override string? FindMistake() =>
        All.Where(User.Quests2.IsQuestActive).FirstOrDefault(quest => quest.Tasks.All(task => User.Quests2.IsTaskFinished(quest, task))) is { } stuck
            ? $"{stuck.Name} has no task left and is not finished."
            : null;
}
