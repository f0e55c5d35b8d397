namespace Bramblemane.Game;

/// <summary>The quests tab of the game menu. The quest that is chosen here is the one that the tracker follows.</summary>
[OnRectangle]
public sealed class QuestsGameMenu : Component
{
    /// <summary>Other kinds are not listed.</summary>
    private static readonly QuestType[] ListedTypes =
    [
        QuestType.MainQuest, QuestType.FeatureQuest, QuestType.SideQuest, QuestType.EventQuest,
        QuestType.EventDailyQuest, QuestType.DailyQuest, QuestType.AnimalQuest, QuestType.TinyTales,
    ];

    private readonly Dictionary<Quest2Asset, QuestMenuItem> _questMenuByQuest = [];

    [Authored]
    [Required]
    private Transform _questItemsParent = null!;

    [Authored]
    [Required]
    private Template _templateQuest = null!;

    /// <summary>Shown once a quest is selected.</summary>
    [Authored]
    [Required]
    private SceneObject _details = null!;

    [Authored]
    [Required]
    private SceneObject _emptyNote = null!;

    [Authored]
    [Required]
    private Label _header = null!;

    [Authored]
    [Required]
    private Label _body = null!;

    [Authored]
    [Required]
    private Transform _tasksParent = null!;

    [Authored]
    [Required]
    private Template _templateQuestTask = null!;

    [Authored]
    [Required]
    private SceneObject _rewardsParent = null!;

    [Authored]
    [Required]
    private Transform _rewardsContainer = null!;

    [Authored]
    [Required]
    private Template _templateQuestReward = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private Quest2Manager _quest2Manager = null!;

    [Inject]
    private DialogueManager _dialogueManager = null!;

    private Quest2Asset? _startingQuest;
    private Quest2Asset? _selectedQuest;
    private bool _isInitialized;

    private Quests2Controller Quests => _userManager.LocalUser.Quests2;

    public void SetStartingQuest(Quest2Asset? quest)
    {
        _startingQuest = quest;
        if (_isInitialized)
        {
            SelectQuest(quest);
        }
    }

    /// <summary>Nothing happens for a quest that is not listed.</summary>
    public void SelectQuest(Quest2Asset? quest)
    {
        if (quest is null || quest == _selectedQuest || !_questMenuByQuest.ContainsKey(quest))
        {
            return;
        }

        _selectedQuest = quest;
        foreach (var (listed, entry) in _questMenuByQuest)
        {
            entry.SetActive(listed == quest);
        }

        Show(quest);
        Quests.SetCurrentQuest(quest);
    }

    protected override void OnStart()
    {
        var listed = _quest2Manager.GetQuests(waiting: false, available: false, active: true, finished: false)
            .Where(quest => !quest.Hidden && ListedTypes.Contains(quest.Type))
            .OrderBy(quest => Array.IndexOf(ListedTypes, quest.Type))
            .ThenByDescending(quest => Quests.GetRecentlyChanged().FirstOrDefault(change => change.Quest == quest)?.When);
        foreach (var quest in listed)
        {
            _questMenuByQuest[quest] = _templateQuest.Instantiate(_questItemsParent).Require<QuestMenuItem>();
            _questMenuByQuest[quest].Setup(quest, () => SelectQuest(quest));
        }

        _isInitialized = true;
        _details.ActiveSelf = false;
        _emptyNote.ActiveSelf = _questMenuByQuest.Count == 0;

        // The quest of a line that was just ticked off may be over, and the next one not chosen yet.
        SelectQuest(_startingQuest is not null && _questMenuByQuest.ContainsKey(_startingQuest)
            ? _startingQuest
            : Quests.GetCurrentQuest() ?? _questMenuByQuest.Keys.FirstOrDefault());
    }

    protected override void OnDestroy()
    {
        // The menu opens on this tab for as long as any news is unseen, and finished quests have no page on which to see theirs.
        foreach (var change in Quests.GetRecentlyChanged())
        {
            change.Seen = true;
        }
    }

    private void Show(Quest2Asset quest)
    {
        _details.ActiveSelf = true;
        _header.Text = _dialogueManager.FilterReplaceKeys(quest.Title);
        _body.Text = _dialogueManager.FilterReplaceKeys(quest.Description);
        _rewardsParent.ActiveSelf = true;
        _rewardsParent.ActiveSelf = UIQuestRewardItem.Fill(_rewardsContainer, _templateQuestReward, quest);
        _tasksParent.ClearChildren();
        foreach (var task in quest.Tasks.Where(task => Quests.IsTaskVisible(quest, task)))
        {
            var unseen = Quests.IsUnseenRecentlyChanged(quest, task, setToSeen: true);
            _templateQuestTask.Instantiate(_tasksParent).Require<QuestMenuTask>().Setup(quest, task, unseen);
        }
    }
}
