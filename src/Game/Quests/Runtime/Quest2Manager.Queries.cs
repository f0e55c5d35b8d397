/*
 * Answers questions about the player's quests without changing them: which are in a given state,
 * whether people are free, and which marker a person or thing should carry. The state comes from
 * the user's Quests2 and the quests themselves from the database. GetQuests copes with a user who
 * is not loaded; the marker and task queries read Quests2 directly and need one.
 */
namespace Bramblemane.Game;

public sealed partial class Quest2Manager
{
    /// <summary>
    /// GetTaskStatus tests from Finished down to Visible and takes the first that fits; Inactive is
    /// what remains, and None is not returned.
    /// </summary>
    public enum TaskStatus
    {
        None,
        Inactive,
        Visible,
        Enabled,
        Finished,
    }

    public enum TaskType
    {
        None,
        Task,
        CounterTask,
        NPCTask,
    }

    /// <summary>In the order in which the player met them. A waiting quest has no entry, so none is ever among them.</summary>
    public IReadOnlyList<Quest2Asset> GetQuests(bool waiting, bool available, bool active, bool finished)
    {
        if (User is not { IsLoaded: true, Quests2: var quests })
        {
            return [];
        }

        // Ids for which GetQuestById finds no quest are dropped by OfType. A quest passes if any
        // one of the requested states fits.
        return [.. quests.Quests.Select(GetQuestById).OfType<Quest2Asset>().Where(quest =>
            (available && quests.IsQuestAvailable(quest)) || (active && quests.IsQuestActive(quest)) || (finished && quests.IsQuestFinished(quest)))];
    }

    public Quest2Asset? GetQuestById(string? id) => string.IsNullOrEmpty(id) ? null : _databaseManager.Quests.GetById(id);

    /// <summary>Whether no open quest but <paramref name="except"/> occupies the actor.</summary>
    public bool IsActorAvailable(ActorProfile actor, Quest2Asset? except = null) =>
        !GetQuests(waiting: false, available: true, active: true, finished: false)
            .Any(quest => quest != except && (quest.QuestGiver == actor || quest.QuestActors.Contains(actor)));

    /// <summary>
    /// A missing giver or actor counts as free, and the quest itself is left out so that it cannot
    /// block its own people.
    /// </summary>
    public bool IsQuestActorsAvailable(Quest2Asset quest) =>
        quest.QuestActors.Prepend(quest.QuestGiver).All(actor => actor is null || IsActorAvailable(actor, quest));

    /// <summary>What <paramref name="quest"/> wants of the player at this person.</summary>
    public NPCInteractionType GetQuestNpcInteractionType(Quest2Asset quest, ActorProfile actor)
    {
        var quests = User.Quests2;
        // Before the quest is active only its giver carries a marker, and only while it is
        // available.
        if (!quests.IsQuestActive(quest))
        {
            return quest.QuestGiver != actor || !quests.IsQuestAvailable(quest) ? NPCInteractionType.None
                : IsStory(quest) ? NPCInteractionType.QuestAvailable
                : NPCInteractionType.DailyQuestAvailable;
        }

        // Several tasks may share one person. Max picks the marker with the highest enum value, so
        // the order of NPCInteractionType's values sets the priority. DefaultIfEmpty keeps Max
        // from throwing when no task matches. A visible task that is not yet enabled gives no
        // marker if its actor is the objective.
        return quest.Tasks
            .Where(task => task.Actor == actor && quests.IsTaskVisible(quest, task))
            .Select(task => (quests.IsTaskEnabled(quest, task), task.ActorIsQuestObjective) switch
            {
                (true, true) => AsObjective(quest),
                (true, false) => IsStory(quest) ? NPCInteractionType.QuestTaskEnabled : NPCInteractionType.DailyQuestTaskEnabled,
                (false, false) => NPCInteractionType.TaskCantBeCompleted,
                _ => NPCInteractionType.None,
            })
            .DefaultIfEmpty()
            .Max();
    }

    /// <summary>What <paramref name="quest"/> wants of the player at this thing.</summary>
    public NPCInteractionType GetQuestNpcInteractionType(Quest2Asset quest, QuestObjective objective) =>
        User.Quests2.GetOpenTasks(quest).Any(task => task.QuestObjective == objective) ? AsObjective(quest) : NPCInteractionType.None;

    /// <summary>
    /// Looks only at the quest the player follows, so an item needed by another active quest gives
    /// false.
    /// </summary>
    public bool IsItemUsedByCurrentQuest(AssetDBEntryAsset taskItem) =>
        User.Quests2.GetCurrentQuest() is { } quest && User.Quests2.GetOpenTasks(quest).Any(task => task.TaskItem == taskItem);

    /// <summary>A hidden task that is enabled counts as enabled.</summary>
    public TaskStatus GetTaskStatus(Quest2Asset quest, Quest2BaseTaskAsset task) =>
        User.Quests2.IsTaskFinished(quest, task) ? TaskStatus.Finished
        : User.Quests2.IsTaskEnabled(quest, task) ? TaskStatus.Enabled
        : User.Quests2.IsTaskVisible(quest, task) ? TaskStatus.Visible
        : TaskStatus.Inactive;

    /// <summary>
    /// Decides between the story markers and the daily ones for all the marker queries here.
    /// </summary>
    private static bool IsStory(Quest2Asset quest) => quest.Type == QuestType.MainQuest || quest.IsSideFeatureEventQuest();

    private static NPCInteractionType AsObjective(Quest2Asset quest) =>
        IsStory(quest) ? NPCInteractionType.IsQuestTaskObjective : NPCInteractionType.IsDailyQuestTaskObjective;
}
