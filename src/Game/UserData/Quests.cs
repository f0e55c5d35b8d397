/*
 * Keeps the saved progress of quests and moves it along. A quest has an entry once it was offered,
 * and the entry goes from Waiting to Active to Finished; its tasks count as done when their ids
 * are missing from UnfinishedTasks. On loading, the view first drops entries that are over, then
 * the controller brings entries of an older task version up to date. After that, callers start
 * quests and finish, open, hide or disable tasks through the controller, which writes the entry,
 * marks the monitor and then raises the events, so that listeners already see the new state.
 */
using static Bramblemane.Game.AnalyticsConstants;

namespace Bramblemane.Game;

/// <summary>How far the player is with each quest that was ever offered.</summary>
public sealed class Quests2Model
{
    /// <summary>
    /// Holds at most one entry for a quest, since GetOrCreateEntry adds one only after GetEntry has
    /// found none.
    /// </summary>
    public List<QuestEntry> Quests = [];

    /// <summary>The one the player follows; empty for none.</summary>
    public string CurrentQuestId = "";

    /// <summary>The daily quest begun last; empty for none.</summary>
    public string DailyQuestId = "";

    /// <summary>
    /// Waiting comes first and is thereby the state of a new entry, until StartQuest sets another.
    /// </summary>
    public enum QuestState
    {
        /// <summary>Offered and not begun.</summary>
        Waiting,
        Active,
        Finished,
    }

    /// <summary>
    /// The three lists hold task ids. Being hidden or disabled has an effect only while the id is
    /// in UnfinishedTasks too.
    /// </summary>
    public sealed class QuestEntry
    {
        public string Id = "";
        public QuestState State;

        /// <summary>Every other task of the quest is done.</summary>
        public List<string> UnfinishedTasks = [];

        /// <summary>
        /// Finishing a task leaves its id here and in HiddenTasks, so a task that is opened again
        /// by UnfinishTask is as disabled or hidden as before.
        /// </summary>
        public List<string> DisabledTasks = [];
        public List<string> HiddenTasks = [];

        /// <summary>The version of the tasks that the entry knows.</summary>
        public int Version;
    }
}

/// <summary>Something that happened to a quest in this run, until the player has seen it.</summary>
public sealed class Quest2RecentlyChanged(Quest2Asset quest, Quest2BaseTaskAsset? task, DateTime when)
{
    public Quest2Asset Quest => quest;

    /// <summary>Null for the quest itself.</summary>
    public Quest2BaseTaskAsset? Task => task;

    public DateTime When => when;

    /// <summary>
    /// Starts as true for hidden quests, and is otherwise set by IsUnseenRecentlyChanged.
    /// </summary>
    public bool Seen { get; set; }
}

public class Quests2View
{
    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private TimeManager _timeManager = null!;

    [Inject]
    private HappeningManager _happeningManager = null!;

    protected Quests2View(Quests2Model model)
    {
        // Must come first: the clean-up below already needs the database and the happenings.
        this.Inject();
        Model = model;
        // Runs from the end, because DropWhatIsOver may remove the entry at this index and would
        // shift those after it.
        for (var index = model.Quests.Count - 1; index >= 0; index--)
        {
            DropWhatIsOver(model.Quests[index]);
        }

        // An id that the database no longer has becomes the empty one that stands for none. Only
        // the database is asked here, not the entries.
        model.CurrentQuestId = Known(model.CurrentQuestId);
        model.DailyQuestId = Known(model.DailyQuestId);
    }

    /// <summary>
    /// A new list on each read, so it does not follow later changes, and quests may be added or
    /// reset while a caller goes through it.
    /// </summary>
    public IReadOnlyList<string> Quests => Model.Quests.ConvertAll(entry => entry.Id);

    protected Quests2Model Model { get; }

    protected DateTime Now => _timeManager.UtcNow();

    /// <summary>
    /// Null for a quest that was never offered, or that was reset since.
    /// </summary>
    public Quests2Model.QuestEntry? GetEntry(Quest2Asset quest) => Model.Quests.Find(entry => entry.Id == quest.Id);

    /// <summary>It has not been offered yet.</summary>
    public bool IsQuestWaiting(Quest2Asset quest) => GetEntry(quest) is null;

    /// <summary>
    /// The state Waiting needs an entry, while IsQuestWaiting is true only without one; the two are
    /// never true together.
    /// </summary>
    public bool IsQuestAvailable(Quest2Asset quest) => GetEntry(quest) is { State: Quests2Model.QuestState.Waiting };

    public bool IsQuestActive(Quest2Asset quest) => GetEntry(quest) is { State: Quests2Model.QuestState.Active };

    public bool IsQuestFinished(Quest2Asset quest) => GetEntry(quest) is { State: Quests2Model.QuestState.Finished };

    /// <summary>
    /// An entry whose quest is not in the database has no type and so matches no kind.
    /// </summary>
    public bool IsUnderWay(QuestType kind) => Model.Quests.Exists(entry => entry.State == Quests2Model.QuestState.Active && FindQuest(entry.Id)?.Type == kind);

    /// <summary>
    /// Without an entry the comparison is null == false, which is false, so nothing is finished in
    /// a quest that was never offered. With an entry, a missing id is enough: with UnfinishedTasks
    /// [b], task a is finished and b is not.
    /// </summary>
    public bool IsTaskFinished(Quest2Asset quest, Quest2BaseTaskAsset task) => GetEntry(quest)?.UnfinishedTasks.Contains(task.Id) == false;

    /// <summary>
    /// IsOpen is true only when there is an entry, which is why GetEntry cannot give null after it.
    /// </summary>
    public bool IsTaskVisible(Quest2Asset quest, Quest2BaseTaskAsset task) => IsOpen(quest, task) && !GetEntry(quest)!.HiddenTasks.Contains(task.Id);

    public bool IsTaskEnabled(Quest2Asset quest, Quest2BaseTaskAsset task) => IsOpen(quest, task) && !GetEntry(quest)!.DisabledTasks.Contains(task.Id);

    /// <summary>What the player can do for the quest now: none unless it is under way.</summary>
    public IEnumerable<Quest2BaseTaskAsset> GetOpenTasks(Quest2Asset quest) =>
        IsQuestActive(quest) ? quest.Tasks.Where(task => IsTaskVisible(quest, task) && IsTaskEnabled(quest, task)) : [];

    public Quest2Asset? GetCurrentQuest() => FindQuest(Model.CurrentQuestId);

    public Quest2Asset? GetDailyQuest() => FindQuest(Model.DailyQuestId);

    /// <summary>
    /// Gives null instead of failing, because saved ids may name quests that the database does not
    /// hold.
    /// </summary>
    protected Quest2Asset? FindQuest(string id) => _databaseManager.Quests.TryGetById(id, out var quest) ? quest : null;

    private string Known(string id) => FindQuest(id) is null ? "" : id;

    /// <summary>
    /// A quest that is Waiting counts too, so its tasks can be visible and enabled before it
    /// starts. GetOpenTasks therefore asks for an active quest besides.
    /// </summary>
    private bool IsOpen(Quest2Asset quest, Quest2BaseTaskAsset task) =>
        GetEntry(quest) is { State: not Quests2Model.QuestState.Finished } entry && entry.UnfinishedTasks.Contains(task.Id);

    /// <summary>Quests that are no longer written, and those of a happening that has passed.</summary>
    private void DropWhatIsOver(Quests2Model.QuestEntry entry)
    {
        if (FindQuest(entry.Id) is not { } quest)
        {
            // No event here, as there is no quest left that it could name.
            Model.Quests.Remove(entry);
        }
        else if (quest.IsEventQuest() && !_happeningManager.IsHappeningActive(quest.TimedEvent))
        {
            // The event goes out while the object is still being constructed: the controller's own
            // constructor body has not run yet, so its monitor is not set.
            quest.ResetTasks();
            Model.Quests.Remove(entry);
            EventManager<Quest2.ChangedEvent>.Invoke(new(quest, Quest2.ChangedEvent.EventType.Reset, ForceChanged: false));
        }
    }
}

/// <summary>
/// Moves quests and their tasks along, and raises the events about it. What a quest does meanwhile is up to its graphs.
/// </summary>
public sealed class Quests2Controller : Quests2View
{
    private readonly DataMonitor _monitor;

    /// <summary>The newest first.</summary>
    private readonly List<Quest2RecentlyChanged> _recentlyChanged = [];

    /// <summary>
    /// The base constructor has already dropped what is over, so only entries that stay are
    /// compared with the versions of their tasks.
    /// </summary>
    public Quests2Controller(Quests2Model model, DataMonitor monitor)
        : base(model)
    {
        _monitor = monitor;
        // Goes through a copy, because BringUpToDate can finish a quest and raise events, and a
        // listener that offers or resets a quest would change the list during the loop.
        foreach (var entry in model.Quests.ToArray())
        {
            if (FindQuest(entry.Id) is { } quest && VersionOf(quest) > entry.Version)
            {
                BringUpToDate(entry, quest);
                // Needed even when no task changed, since the entry's version has been raised.
                monitor.SetChanged();
            }
        }
    }

    public bool HasUnseenRecentlyChanged => _recentlyChanged.Exists(change => !change.Seen);

    /// <summary>
    /// The list itself and not a copy; Remember goes on changing it.
    /// </summary>
    public IReadOnlyList<Quest2RecentlyChanged> GetRecentlyChanged() => _recentlyChanged;

    /// <summary>Whether the player has still to see that this happened, to the quest itself without a task.</summary>
    public bool IsUnseenRecentlyChanged(Quest2Asset quest, Quest2BaseTaskAsset? task, bool setToSeen)
    {
        // Remember keeps one change for each pair of quest and task, so the first match is the
        // only one. No match, or one already seen, gives false.
        if (_recentlyChanged.Find(change => change.Quest == quest && change.Task == task) is not { Seen: false } unseen)
        {
            return false;
        }

        // Seen is false at this point, so passing false for setToSeen only asks, and passing true
        // makes the next call answer false.
        unseen.Seen = setToSeen;
        return true;
    }

    /// <summary>
    /// A quest that is already waiting raises both events again. Unlike a start, an offer is not
    /// put among the recent changes.
    /// </summary>
    public void AvailableQuest(Quest2Asset quest)
    {
        if (!IsQuestActive(quest) && !IsQuestFinished(quest))
        {
            GetOrCreateEntry(quest).State = Quests2Model.QuestState.Waiting;
            _monitor.SetChanged();
            Tell(quest, Quest2.ChangedEvent.EventType.Available);
            Tell(quest, Quest2.ChangedEvent.EventType.Changed);
        }
    }

    public void StartQuest(Quest2Asset quest, bool force = false)
    {
        // Force does not get past this check: a finished quest stays finished until ResetQuest. It
        // is only handed on with the events.
        if (IsQuestActive(quest) || IsQuestFinished(quest))
        {
            return;
        }

        // A quest that was never offered gets its entry here, so calling AvailableQuest first is
        // not required.
        GetOrCreateEntry(quest).State = Quests2Model.QuestState.Active;
        if (quest.IsDailyQuest())
        {
            Model.DailyQuestId = quest.Id;
        }

        _monitor.SetChanged();
        // Comes before the events, so that listeners who ask for unseen changes find this one. The
        // null stands for the quest itself.
        Remember(quest, null);
        Report(Events.Quests.Start, quest);
        Tell(quest, Quest2.ChangedEvent.EventType.Started, force);
        Tell(quest, Quest2.ChangedEvent.EventType.Changed, force);
    }

    /// <summary>A counter that has not reached its target keeps its task open, unless forced.</summary>
    public void FinishTask(Quest2Asset quest, Quest2BaseTaskAsset task, bool force = false)
    {
        // A task that is already finished ends here too, so its event and report are not repeated
        // by a second call.
        if (ActiveEntry(quest, task) is not { } entry
            || !entry.UnfinishedTasks.Contains(task.Id)
            || (!force && task is Quest2CounterTaskAsset { IsReached: false }))
        {
            return;
        }

        entry.UnfinishedTasks.RemoveAll(id => id == task.Id);
        // Judged by the tasks that the quest has now. With tasks a, b and c and only c open,
        // finishing c makes this true.
        var isQuestDone = quest.Tasks.TrueForAll(other => !entry.UnfinishedTasks.Contains(other.Id));
        // The state is set before any event, so a listener to the last task's event already finds
        // the quest finished.
        entry.State = isQuestDone ? Quests2Model.QuestState.Finished : entry.State;
        Changed(quest, task, Quest2.TaskChangedEvent.EventType.Finished, force);
        AnalyticsHelper.Event(
            Events.Quests.Progress,
            (Keys.Id, quest.Id),
            (Keys.Type, quest.Type.ToString()),
            (Keys.Name, task.Description),
            (Keys.Value, quest.GetTaskIndex(task)));
        // After the last task listeners hear the task's Finished, then Changed, then the quest's
        // Finished and Changed again.
        if (isQuestDone)
        {
            TellFinished(quest, force);
        }
    }

    /// <summary>Opens a task again, as when what was gathered is given away.</summary>
    public void UnfinishTask(Quest2Asset quest, Quest2BaseTaskAsset task, bool force = false)
    {
        // Works only while the quest is active. Once its last task has finished it, no task can be
        // opened again this way, even with force.
        if (ActiveEntry(quest, task) is { } entry
            && !entry.UnfinishedTasks.Contains(task.Id)
            && (force || task is not Quest2CounterTaskAsset { IsReached: true }))
        {
            entry.UnfinishedTasks.Add(task.Id);
            Changed(quest, task, Quest2.TaskChangedEvent.EventType.Unfinished);
        }
    }

    public void ShowTask(Quest2Asset quest, Quest2BaseTaskAsset task)
    {
        // Remove tells whether the task was hidden, so showing a visible task raises nothing.
        if (ActiveEntry(quest, task) is { } entry && entry.HiddenTasks.Remove(task.Id))
        {
            Changed(quest, task, Quest2.TaskChangedEvent.EventType.Show);
        }
    }

    public void HideTask(Quest2Asset quest, Quest2BaseTaskAsset task)
    {
        // Only an open and visible task can be hidden, which keeps its id from being listed twice;
        // one Remove in ShowTask is then enough.
        if (ActiveEntry(quest, task) is { } entry && IsTaskVisible(quest, task))
        {
            entry.HiddenTasks.Add(task.Id);
            Changed(quest, task, Quest2.TaskChangedEvent.EventType.Hide);
        }
    }

    public void EnableTask(Quest2Asset quest, Quest2BaseTaskAsset task)
    {
        if (ActiveEntry(quest, task) is { } entry && entry.DisabledTasks.Remove(task.Id))
        {
            Changed(quest, task, Quest2.TaskChangedEvent.EventType.Enabled);
        }
    }

    public void DisableTask(Quest2Asset quest, Quest2BaseTaskAsset task)
    {
        // The same guard as in HideTask: an id that is already listed is not added again, so one
        // EnableTask undoes it.
        if (ActiveEntry(quest, task) is { } entry && IsTaskEnabled(quest, task))
        {
            entry.DisabledTasks.Add(task.Id);
            Changed(quest, task, Quest2.TaskChangedEvent.EventType.Disabled);
        }
    }

    public void ForceFinishQuest(Quest2Asset quest)
    {
        // FinishTask works only on an active quest, hence the start. For a quest that is active or
        // finished already this does nothing.
        StartQuest(quest, force: true);
        quest.Tasks.ForEach(task => FinishTask(quest, task, force: true));

        // Its only open tasks were taken out of the game, so none was left whose end could finish it.
        if (GetEntry(quest) is { State: Quests2Model.QuestState.Active, UnfinishedTasks: [] } entry)
        {
            // Reached also by a quest without tasks, for which the loop above had nothing to
            // finish.
            entry.State = Quests2Model.QuestState.Finished;
            _monitor.SetChanged();
            TellFinished(quest, force: true);
        }
    }

    /// <summary>As if the quest had never been offered.</summary>
    public void ResetQuest(Quest2Asset quest)
    {
        // The entry is gone before the event is raised, so listeners find the quest as one never
        // offered. CurrentQuestId and DailyQuestId are left as they are.
        if (GetEntry(quest) is { } entry)
        {
            quest.ResetTasks();
            Model.Quests.Remove(entry);
            _monitor.SetChanged();
            Tell(quest, Quest2.ChangedEvent.EventType.Reset);
        }
    }

    /// <summary>The quest that the player follows from now on.</summary>
    public void SetCurrentQuest(Quest2Asset? quest)
    {
        if (quest is null)
        {
            Log.E("[Quests2] Tried setting a null quest to current.");
            return;
        }

        // Choosing the same quest again raises no second Selected event.
        if (quest.Id == Model.CurrentQuestId)
        {
            return;
        }

        if (quest.Type == QuestType.MainQuest)
        {
            AnalyticsHelper.SetProperty(Property.MainQuest, quest.Id);
        }

        Model.CurrentQuestId = quest.Id;
        _monitor.SetChanged();
        Tell(quest, Quest2.ChangedEvent.EventType.Selected);
    }

    /// <summary>
    /// The caller says whether it was a main quest; the stored id is not looked up. No event is
    /// raised, unlike in SetCurrentQuest.
    /// </summary>
    public void ClearCurrentQuest(bool isMainQuest)
    {
        if (Model.CurrentQuestId.Length == 0)
        {
            return;
        }

        if (isMainQuest)
        {
            AnalyticsHelper.SetProperty(Property.MainQuest, null);
        }

        Model.CurrentQuestId = "";
        _monitor.SetChanged();
    }

    public void ClearDailyQuest()
    {
        if (Model.DailyQuestId.Length > 0)
        {
            Model.DailyQuestId = "";
            _monitor.SetChanged();
        }
    }

    /// <summary>
    /// The highest version among the tasks: 1, 3 and 2 give 3. The appended 0 is the answer for a
    /// quest without tasks, where Max alone would throw.
    /// </summary>
    private static int VersionOf(Quest2Asset quest) => quest.Tasks.Select(task => task.Version).Append(0).Max();

    private static void Tell(Quest2Asset quest, Quest2.ChangedEvent.EventType type, bool force = false) =>
        EventManager<Quest2.ChangedEvent>.Invoke(new(quest, type, force));

    private static void TellFinished(Quest2Asset quest, bool force)
    {
        Report(Events.Quests.Finish, quest);
        Tell(quest, Quest2.ChangedEvent.EventType.Finished, force);
        Tell(quest, Quest2.ChangedEvent.EventType.Changed, force);
    }

    private static void Report(string name, Quest2Asset quest) =>
        AnalyticsHelper.Event(name, (Keys.Id, quest.Id), (Keys.Type, quest.Type.ToString()));

    /// <summary>
    /// The quest has other tasks than when it was begun. New ones count from the first that is still open, so that nobody
    /// is sent back; small quests are simply over.
    /// </summary>
    private void BringUpToDate(Quests2Model.QuestEntry entry, Quest2Asset quest)
    {
        // -1 when no task of the quest is open any more, either because it is finished or because
        // its open tasks were taken out.
        var firstOpen = quest.Tasks.FindIndex(task => entry.UnfinishedTasks.Contains(task.Id));
        foreach (var ids in new[] { entry.UnfinishedTasks, entry.HiddenTasks, entry.DisabledTasks })
        {
            // Ids of tasks that the quest no longer has could never be finished, so all three
            // lists lose them.
            ids.RemoveAll(id => !quest.Tasks.Exists(task => task.Id == id));
        }

        // Kept before the version is overwritten, since it decides below which tasks are new.
        var known = entry.Version;
        entry.Version = VersionOf(quest);
        if (quest.Type is QuestType.DailyQuest or QuestType.DailySubQuest or QuestType.AnimalQuest || firstOpen < 0)
        {
            // For an entry that is already finished this changes nothing; only its version has
            // moved on.
            ForceFinishQuest(quest);
            return;
        }

        // With known version 1 and tasks a (1, done), b (2), c (1, open) and d (2), firstOpen is
        // 2. So d is opened, while b lies before c, stays out of UnfinishedTasks and thus counts
        // as finished.
        Enter(entry, quest.Tasks.Skip(firstOpen).Where(task => task.Version > known));
    }

    /// <summary>Opens tasks as they are written to start.</summary>
    private static void Enter(Quests2Model.QuestEntry entry, IEnumerable<Quest2BaseTaskAsset> tasks)
    {
        // The filter runs as the loop goes on, so an id that occurs twice among the tasks is
        // opened once.
        foreach (var task in tasks.Where(task => !entry.UnfinishedTasks.Contains(task.Id)))
        {
            entry.UnfinishedTasks.Add(task.Id);
            if (task.StartHidden)
            {
                entry.HiddenTasks.Add(task.Id);
            }

            if (task.StartDisabled)
            {
                entry.DisabledTasks.Add(task.Id);
            }
        }
    }

    /// <summary>
    /// A new entry starts as Waiting with all tasks open and with today's version, so that only
    /// later versions bring it up to date. Marking the monitor is left to the caller.
    /// </summary>
    private Quests2Model.QuestEntry GetOrCreateEntry(Quest2Asset quest)
    {
        if (GetEntry(quest) is { } known)
        {
            return known;
        }

        var entry = new Quests2Model.QuestEntry { Id = quest.Id, Version = VersionOf(quest) };
        Enter(entry, quest.Tasks);
        Model.Quests.Add(entry);
        return entry;
    }

    /// <summary>Null unless the quest is under way and the task is one of it.</summary>
    private Quests2Model.QuestEntry? ActiveEntry(Quest2Asset quest, Quest2BaseTaskAsset task)
    {
        if (!quest.HasTask(task))
        {
            Log.OE(quest, "[Quests2] Task", task.Name, "is not part of", quest.Title);
            return null;
        }

        // Callers get the same null for a task of another quest and for a quest that is not
        // active, and do nothing in both cases; only the first is logged.
        return IsQuestActive(quest) ? GetEntry(quest) : null;
    }

    /// <summary>
    /// The common end of every change to a task. The entry must be written before the call, because
    /// listeners read it during the events.
    /// </summary>
    private void Changed(Quest2Asset quest, Quest2BaseTaskAsset task, Quest2.TaskChangedEvent.EventType type, bool force = false)
    {
        _monitor.SetChanged();
        Remember(quest, task);
        EventManager<Quest2.TaskChangedEvent>.Invoke(new(quest, task, type));
        Tell(quest, Quest2.ChangedEvent.EventType.Changed, force);
    }

    private void Remember(Quest2Asset quest, Quest2BaseTaskAsset? task)
    {
        // Drops the earlier change of the same quest and task, so the newest takes its place at
        // the front and may be unseen again.
        _recentlyChanged.RemoveAll(change => change.Quest == quest && change.Task == task);
        _recentlyChanged.Insert(0, new Quest2RecentlyChanged(quest, task, Now) { Seen = quest.Hidden });
    }
}
