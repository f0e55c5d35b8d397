namespace Bramblemane.Game;

/// <summary>
/// Looks after the tasks that say themselves how they are done: shows each when those before it are finished, runs its
/// graph while it is open, and tells for which task or quest the player can turn to a person.
/// </summary>
public sealed class QuestTaskManager : Component, IInjectable
{
    private readonly List<FlowGraphTaskRunner> _runners = [];

    [Inject]
    private Quest2Manager _quest2Manager = null!;

    [Inject]
    private UserManager _userManager = null!;

    private bool _isStale;

    private User User => _userManager.LocalUser;

    public void OnBindComplete()
    {
        this.Listen<Scenes.ChangedEvent>(changed => _isStale |= changed.Type == Scenes.ChangedEvent.EventType.Loaded);
        this.Listen<Quest2.ChangedEvent>(_ => _isStale = true);
    }

    /// <summary>
    /// The open task for which the player has to talk to the actor. One for which the player lacks something comes last,
    /// and after any more important quest that the actor offers: an errand must not block the story.
    /// </summary>
    public FlowGraphTaskRunner? FindTask(ActorProfile actor)
    {
        var waiting = _runners.Where(runner => runner.AwaitsTurningTo && runner.Task.Actor == actor && runner.Task.QuestObjective is null)
            .OrderByDescending(runner => runner.Quest.Priority)
            .ToList();
        return waiting.Find(runner => runner.Task.TaskItem is not { } item || User.CountSpare(item) >= runner.Task.ItemCount)
            ?? (FindOffer(actor) is { } offer ? waiting.Find(runner => runner.Quest.Priority >= offer.Priority) : waiting.FirstOrDefault());
    }

    public FlowGraphTaskRunner? FindTask(QuestObjective objective)
    {
        foreach (var runner in _runners)
        {
            if (runner.AwaitsTurningTo && runner.Task.QuestObjective == objective)
            {
                return runner;
            }
        }

        return null;
    }

    /// <summary>The most important quest that the actor has to give.</summary>
    public Quest2Asset? FindOffer(ActorProfile actor) => _quest2Manager.GetQuests(waiting: false, available: true, active: false, finished: false)
        .Where(quest => quest.QuestGiver == actor)
        .MaxBy(quest => quest.Priority);

    /// <summary>Not within the events themselves: a task that is done as soon as it opens would end its quest before all have heard it begin.</summary>
    protected override void OnLateStep()
    {
        if (!_isStale || _quest2Manager.DiscardCreatingFlowGraphs)
        {
            return;
        }

        _isStale = false;
        var quests = _quest2Manager.GetQuests(waiting: false, available: false, active: true, finished: false);
        foreach (var quest in quests)
        {
            ShowNextTasks(quest);
        }

        var open = quests.SelectMany(quest => User.Quests2.GetOpenTasks(quest).Where(task => task.DoneBy is not null).Select(task => (quest, task))).ToList();
        foreach (var runner in _runners.ToArray().Where(runner => !open.Remove((runner.Quest, runner.Task))))
        {
            _runners.Remove(runner);
            runner.Enabled = false;
            runner.Destroy();
        }

        foreach (var (quest, task) in open)
        {
            _runners.Add(SceneObject.Add<FlowGraphTaskRunner>());
            _runners[^1].Setup(quest, task);
        }
    }

    private void ShowNextTasks(Quest2Asset quest)
    {
        if (quest.Tasks.Find(task => !User.Quests2.IsTaskFinished(quest, task)) is { DoneBy: not null, StartHidden: true } next)
        {
            User.Quests2.ShowTask(quest, next);
        }
    }
}
