namespace Bramblemane.Game;

/// <summary>The tracker's panel for the current quest. It also chooses the next one to follow.</summary>
public sealed class QuestListContentCurrent : QuestListContent
{
    /// <summary>Other kinds are followed only when they start, or when the player chooses them.</summary>
    private static readonly QuestType[] PreferredTypes =
        [QuestType.MainQuest, QuestType.FeatureQuest, QuestType.SideQuest, QuestType.EventQuest, QuestType.EventDailyQuest, QuestType.DailyQuest];

    private readonly Dictionary<Quest2BaseTaskAsset, QuestListItem> _itemByTask = [];

    /// <summary>Lines of finished tasks; the first is leaving, the others wait for their turn.</summary>
    private readonly Queue<QuestListItem> _queuedCompletedTasks = [];

    [Authored]
    [Required]
    private Transform _taskContent = null!;

    [Authored]
    [Required]
    private Template _questListItem = null!;

    [Authored]
    private SceneObject[] _wordsWithoutQuest = [];

    [Authored]
    private float _animationDuration = 1;

    [Inject]
    private Quest2Manager _quest2Manager = null!;

    [Inject]
    private UserManager _userManager = null!;

    private Tween? _pendingFinish;

    public Action? OnEmptyQuestList { get; set; }

    private Quests2Controller Quests => _userManager.LocalUser.Quests2;

    public void Initialize()
    {
        Clear();
        if (Quests.GetCurrentQuest() is not { } current)
        {
            NextQuest();
        }
        else if (!Quests.IsQuestActive(current))
        {
            QuestFinished(current);
        }
        else
        {
            SetQuest(current);
        }
    }

    public bool IsQuest(Quest2Asset quest) => quest == Quest;

    public override void SetQuest(Quest2Asset quest)
    {
        base.SetQuest(quest);
        TellWhetherEmpty();
        foreach (var task in Quests.GetOpenTasks(quest))
        {
            UpdateTask(task);
        }

        Quests.SetCurrentQuest(quest);
    }

    public override void Clear()
    {
        base.Clear();
        _pendingFinish?.Stop();
        _pendingFinish = null;
        _itemByTask.Clear();
        _queuedCompletedTasks.Clear();
        _taskContent.ClearChildren();
    }

    /// <summary>Asked for when the player looks: between two quests it would say for a moment that there is none.</summary>
    public void TellWhetherEmpty() => Array.ForEach(_wordsWithoutQuest, words => words.ActiveSelf = Quest is null);

    /// <summary>Writes all texts anew.</summary>
    public void Refresh()
    {
        if (Quests.GetCurrentQuest() is { } current)
        {
            SetQuest(current);
        }
    }

    /// <summary>Writes the lines of open tasks anew; those that are leaving go on leaving.</summary>
    public void RewriteTasks()
    {
        foreach (var (task, line) in _itemByTask)
        {
            line.Setup(Quest!, task);
        }
    }

    /// <summary>Waits while a finished quest is still leaving.</summary>
    public void NextQuest()
    {
        var next = _quest2Manager.GetQuests(waiting: false, available: false, active: true, finished: false)
            .Where(quest => !quest.Hidden && PreferredTypes.Contains(quest.Type))
            .MinBy(quest => Array.IndexOf(PreferredTypes, quest.Type));
        if (next is not null && _pendingFinish is null)
        {
            SetQuest(next);
        }
    }

    /// <summary>True when it is followed now; it does not take over from another.</summary>
    public bool QuestStarted(Quest2Asset quest)
    {
        if (Quests.GetCurrentQuest() is { } current)
        {
            return current == quest;
        }

        SetQuest(quest);
        return true;
    }

    public void QuestFinished(Quest2Asset quest)
    {
        if (Quests.GetCurrentQuest() != quest)
        {
            return;
        }

        Quests.ClearCurrentQuest(quest.Type == QuestType.MainQuest);
        if (_queuedCompletedTasks.Count == 0)
        {
            ClearAndStartNewQuest(quest);
        }
        else
        {
            _pendingFinish = new TweenSequence(this).Hold(_animationDuration).Unscaled().OnComplete(() => ClearAndStartNewQuest(quest));
        }
    }

    /// <summary>Brings the task's line to what the task is now: added, rewritten, celebrated or taken away.</summary>
    public void UpdateTask(Quest2BaseTaskAsset task)
    {
        if (Quests.GetOpenTasks(Quest!).Contains(task))
        {
            if (!_itemByTask.TryGetValue(task, out var open))
            {
                open = _itemByTask[task] = _questListItem.Instantiate(_taskContent).Require<QuestListItem>();
                open.Transform.SiblingIndex = _queuedCompletedTasks.Count + Quest!.Tasks.TakeWhile(other => other != task).Count(_itemByTask.ContainsKey);
            }

            open.Setup(Quest!, task);
        }
        else if (_itemByTask.Remove(task, out var line))
        {
            TakeAway(line, task);
        }
    }

    private void TakeAway(QuestListItem line, Quest2BaseTaskAsset task)
    {
        if (!Quests.IsTaskFinished(Quest!, task))
        {
            line.SceneObject.Destroy();
            return;
        }

        line.Setup(Quest!, task);
        _queuedCompletedTasks.Enqueue(line);
        if (_queuedCompletedTasks.Count == 1)
        {
            line.NotifyCompletion(OnLineLeft);
        }
    }

    private void OnLineLeft()
    {
        _queuedCompletedTasks.Dequeue().SceneObject.Destroy();
        if (_queuedCompletedTasks.TryPeek(out var next))
        {
            next.NotifyCompletion(OnLineLeft);
        }
    }

    /// <summary>After a quest that another follows, the panel stays empty for that one.</summary>
    private void ClearAndStartNewQuest(Quest2Asset completed)
    {
        Clear();
        if (!completed.NoQuestFollows)
        {
            return;
        }

        NextQuest();
        if (Quest is null)
        {
            OnEmptyQuestList?.Invoke();
        }
    }
}
