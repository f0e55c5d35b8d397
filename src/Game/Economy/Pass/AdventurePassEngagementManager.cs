namespace Bramblemane.Game;

/// <summary>Keeps the tasks of the season's board in step with the quests behind them. Graphs start and renew those quests.</summary>
public sealed class AdventurePassEngagementManager : Component, IInjectable
{
    private const QuestType AllKinds = QuestType.EngagementDaily | QuestType.EngagementWeekly | QuestType.EngagementTimed;

    private readonly List<APTask> _tasks = [];

    /// <summary>Set once the tasks of the day have been renewed.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _resetDailyTasks = null!;

    /// <summary>Set once the tasks of the week have been renewed.</summary>
    [Authored]
    [Required]
    private StorageParameterBool _resetWeeklyTasks = null!;

    [Inject]
    private AdventurePassManager _adventurePassManager = null!;

    [Inject]
    private StorageParametersManager _storageParametersManager = null!;

    [Inject]
    private Quest2Manager _quest2Manager = null!;

    [Inject]
    private UserManager _userManager = null!;

    public IReadOnlyList<APTask> DailyTasks => TasksOf(QuestType.EngagementDaily);

    public IReadOnlyList<APTask> WeeklyTasks => TasksOf(QuestType.EngagementWeekly);

    public IReadOnlyList<APTask> TimedTasks => TasksOf(QuestType.EngagementTimed);

    private User User => _userManager.LocalUser;

    public void OnBindComplete()
    {
        if (!_adventurePassManager.HasInitialized)
        {
            return;
        }

        if (_adventurePassManager.HasExpired)
        {
            ForceResetPreviousEngagementTasks();
        }
        else
        {
            TryResetPreviousEngagementTasks();
            LoadEngagementTasks(AllKinds);
        }

        this.Listen<Time.NewDayEvent>(OnNewDay);
        this.Listen<Time.NewWeekEvent>(OnNewWeek);
        this.Listen<Quest2.ChangedEvent>(OnQuestChanged);
    }

    /// <summary>False when the board has it already.</summary>
    public bool TryAddEngagementTask(Quest2Asset quest)
    {
        if (_tasks.Exists(task => task.Quest == quest))
        {
            return false;
        }

        _tasks.Add(new APTask(quest, quest.APPointsReward, User.Subscription));
        return true;
    }

    public void LoadEngagementTasks(QuestType filter)
    {
        foreach (var quest in BegunQuests(filter))
        {
            TryAddEngagementTask(quest);
        }
    }

    /// <summary>Takes a finished task's points; false when there are none to take.</summary>
    public bool Collect(APTask task)
    {
        if (!task.TryCollect())
        {
            return false;
        }

        _adventurePassManager.AddPoints(task.PointsReward);
        return true;
    }

    /// <summary>Points that were not collected within their day or week are gone; those of the season's own tasks wait.</summary>
    public void TryResetPreviousEngagementTasks()
    {
        foreach (var id in User.Subscription.GetReadyToCollectTasks())
        {
            var renewed = _quest2Manager.GetQuestById(id)?.Type switch
            {
                QuestType.EngagementDaily => _resetDailyTasks,
                QuestType.EngagementWeekly => _resetWeeklyTasks,
                _ => null,
            };
            if (renewed is not null && !_storageParametersManager.GetValueOrDefault(renewed))
            {
                User.Subscription.ResetAPTask(id);
            }
        }
    }

    /// <summary>A new season begins with a clean board.</summary>
    public void ForceResetPreviousEngagementTasks()
    {
        _storageParametersManager.SetValue(_resetDailyTasks, false);
        _storageParametersManager.SetValue(_resetWeeklyTasks, false);
        foreach (var quest in BegunQuests(AllKinds))
        {
            User.Subscription.ResetAPTask(quest.Id);
            User.Quests2.ResetQuest(quest);
        }

        User.AdventurePass.SetTasksRenewed();
    }

    private List<APTask> TasksOf(QuestType type) => _tasks.FindAll(task => task.Type == type);

    private Quest2Asset[] BegunQuests(QuestType filter) =>
        [.. _quest2Manager.GetQuests(waiting: false, available: false, active: true, finished: true).Where(quest => (quest.Type & filter) != 0)];

    private void OnNewDay(Time.NewDayEvent raised) => LoadEngagementTasks(QuestType.EngagementDaily);

    private void OnNewWeek(Time.NewWeekEvent raised) => LoadEngagementTasks(QuestType.EngagementWeekly);

    private void OnQuestChanged(Quest2.ChangedEvent changed)
    {
        if (changed.Type != Quest2.ChangedEvent.EventType.Changed && (changed.Quest.Type & AllKinds) != 0 && !TryAddEngagementTask(changed.Quest))
        {
            _tasks.Find(task => task.Quest == changed.Quest)!.TryUpdateTaskState(changed);
        }
    }
}
