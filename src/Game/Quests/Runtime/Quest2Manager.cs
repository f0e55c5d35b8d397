namespace Bramblemane.Game;

/// <summary>Runs the graphs of the player's quests for as long as an area lasts, pays finished quests, and answers questions about them.</summary>
public sealed partial class Quest2Manager : Component, IInjectable
{
    private readonly Dictionary<Quest2Asset, FlowGraphQuest2RunnerBehaviour> _loaders = [];
    private readonly Dictionary<Quest2Asset, FlowGraphQuest2RunnerBehaviour> _graphs = [];
    private readonly Dictionary<Quest2Asset, FlowGraphQuest2RunnerBehaviour> _debugFinishQuestGraphs = [];

    [Authored]
    [Required]
    [Opens<QuestStartWindow>]
    private WindowHandle _handleStartQuest = null!;

    [Authored]
    [Required]
    [Opens<QuestFinishedWindow>]
    private WindowHandle _handleFinishedQuest = null!;

    /// <summary>Runs in every area after the quests' own loaders, and deals the quests that come back.</summary>
    [Authored]
    private FlowGraph? _calendarGraph;

    [Inject]
    private DatabaseManager _databaseManager = null!;

    [Inject]
    private UserManager _userManager = null!;

    [Inject]
    private UIManager _uiManager = null!;

    [Inject]
    private BackendManager _backendManager = null!;

    [Inject]
    private HappeningManager _happeningManager = null!;

    [Inject]
    private HarmonyManager _harmonyManager = null!;

    [Inject]
    private NPCFriendsManager _npcFriendsManager = null!;

    /// <summary>For testers who finish a chain of quests by force: rewards are given, but no graph runs and no window opens.</summary>
    public bool DiscardCreatingFlowGraphs { get; set; }

    /// <summary>The player's quests by state, as reports of errors tell them.</summary>
    public string DebugQuests { get; private set; } = "";

    private User User => _userManager.LocalUser;

    public void OnBindComplete()
    {
        this.Listen<Scenes.ChangedEvent>(OnSceneChanged);
        this.Listen<Quest2.ChangedEvent>(OnQuestChanged);
        this.Listen<StorageParameters.ChangedEvent>(OnTaskUpdate);
        ReportQuests();
    }

    /// <summary>Offers the quest in a window. Closed with the back key, it calls neither action.</summary>
    public void RequestStartQuest(Quest2Asset quest, Action? onStartQuest, Action? onMaybeLater) =>
        _uiManager.OpenWindow<QuestStartWindow>(_handleStartQuest, window =>
        {
            window.OnStartQuest = onStartQuest;
            window.OnMaybeLater = onMaybeLater;
            window.Setup(quest);
        });

    /// <summary>
    /// Makes a waiting quest available if its time has come: what it comes after is finished, its happening runs, its condition holds
    /// and, unless it is a main or a feature quest, its people are free. One that nobody gives simply starts. False when nothing changed.
    /// </summary>
    public bool TryOffer(Quest2Asset quest)
    {
        var quests = User.Quests2;
        if (!quests.IsQuestWaiting(quest)
            || !quest.After.All(quests.IsQuestFinished)
            || (quest.TimedEvent is { } happening && !_happeningManager.IsHappeningActive(happening))
            || (quest.Type is not (QuestType.MainQuest or QuestType.FeatureQuest) && !IsQuestActorsAvailable(quest))
            || !QueryConditional(quest))
        {
            return false;
        }

        if (quest.QuestGiver is null)
        {
            quests.StartQuest(quest);
        }
        else
        {
            quests.AvailableQuest(quest);
        }

        return true;
    }

    public bool QueryConditional(Quest2Asset quest) => QueryConditional(quest.ConditionalGraph, quest.ConditionalGraphOverrides);

    /// <summary>True without a graph.</summary>
    public bool QueryConditional(FlowConditionalGraph? graph, FlowOverrides overrides) =>
        graph is null || FlowGraphManualRunner.Ask(graph, SceneObject, overrides);

    public void RunDebugFinishQuestGraphs(Quest2Asset quest) =>
        Run(_debugFinishQuestGraphs, quest, quest.DebugFinishQuestGraph, quest.DebugFinishQuestOverrides);

    private void OnSceneChanged(Scenes.ChangedEvent changed)
    {
        if (changed.Type != Scenes.ChangedEvent.EventType.Loaded || User is not { IsLoaded: true })
        {
            return;
        }

        var all = _databaseManager.Quests.AllQuests;
        foreach (var quest in all.Where(quest => !User.Quests2.IsQuestFinished(quest)))
        {
            Run(_loaders, quest, quest.LoaderGraph, quest.LoaderGraphOverrides);
        }

        foreach (var quest in all.Where(User.Quests2.IsQuestActive))
        {
            Run(_graphs, quest, quest.Graph, quest.GraphOverrides)?.Resumed();
        }

        if (_calendarGraph is not null && Get<FlowGraphAddComponentBehaviour>()?.Target != _calendarGraph)
        {
            SceneObject.Add<FlowGraphAddComponentBehaviour>().Init(_calendarGraph);
        }
    }

    private void OnQuestChanged(Quest2.ChangedEvent changed)
    {
        ReportQuests();
        var quest = changed.Quest;
        switch (changed.Type)
        {
            case Quest2.ChangedEvent.EventType.Reset:
                Stop(_loaders, quest);
                Stop(_graphs, quest);
                break;
            case Quest2.ChangedEvent.EventType.Started when !DiscardCreatingFlowGraphs:
                Run(_graphs, quest, quest.Graph, quest.GraphOverrides)?.Started();
                break;
            case Quest2.ChangedEvent.EventType.Finished:
                GiveQuestReward(quest);
                if (!DiscardCreatingFlowGraphs)
                {
                    Finish(quest, changed.ForceChanged);
                }

                break;
        }
    }

    private void OnTaskUpdate(StorageParameters.ChangedEvent changed)
    {
        foreach (var quest in GetQuests(waiting: false, available: false, active: true, finished: false))
        {
            if (quest.Tasks.OfType<Quest2CounterTaskAsset>().FirstOrDefault(task => task.StorageParameterGUID == changed.StorageParameter.Id) is { } task)
            {
                EventManager<Quest2.TaskChangedEvent>.Invoke(new(quest, task, Quest2.TaskChangedEvent.EventType.Changed, changed.PreviousIntValue));
            }
        }
    }

    /// <summary>Null when there is no graph or it runs already.</summary>
    private FlowGraphQuest2RunnerBehaviour? Run(
        Dictionary<Quest2Asset, FlowGraphQuest2RunnerBehaviour> runners, Quest2Asset quest, FlowGraph? graph, FlowOverrides overrides)
    {
        if (graph is null || runners.ContainsKey(quest))
        {
            return null;
        }

        // Known before it starts, since its first nodes may change the quest.
        var runner = runners[quest] = SceneObject.Add<FlowGraphQuest2RunnerBehaviour>();
        runner.Setup(quest, graph, overrides);
        return runner;
    }

    private static void Stop(Dictionary<Quest2Asset, FlowGraphQuest2RunnerBehaviour> runners, Quest2Asset quest)
    {
        if (runners.Remove(quest, out var runner))
        {
            // It would hear events until the end of the frame.
            runner.Enabled = false;
            runner.Destroy();
        }
    }

    private void Finish(Quest2Asset quest, bool isForced)
    {
        if (_graphs.TryGetValue(quest, out var runner))
        {
            // The events on which it would have given the player back will not reach it any more.
            FlowHold.ReleaseAll(runner);
            runner.Finished();
            runner.Enabled = false;
        }

        if (!quest.Hidden && !quest.HideQuestFinishedDisplay && !isForced)
        {
            _uiManager.OpenWindow<QuestFinishedWindow>(_handleFinishedQuest, window => window.Setup(quest));
        }
    }

    private void GiveQuestReward(Quest2Asset quest)
    {
        var rewards = quest.Rewards;
        if (rewards is { Harmony: { } harmony, HarmonyPoints: > 0 })
        {
            _harmonyManager.AddReputation(harmony, rewards.HarmonyPoints, ignoreBoost: false);
        }

        if (rewards is { Actor: { } actor, FriendshipPoints: > 0 })
        {
            _npcFriendsManager.AddFriendshipPoints(actor, rewards.FriendshipPoints, ignoreBoost: false);
        }

        User.ShowCredited(rewards.SoftCurrency, rewards.HardCurrency, rewards.Items.Select(reward => (reward.Item!, reward.Count)));
        if (_backendManager.IsConnected)
        {
            User.RewardPackage.Collect(quest);
        }
    }

    private void ReportQuests()
    {
        DebugQuests = Group("Available:", GetQuests(waiting: false, available: true, active: false, finished: false))
            + Group("Active:", GetQuests(waiting: false, available: false, active: true, finished: false))
            + Group("Finished:", GetQuests(waiting: false, available: false, active: false, finished: true));
        CrashReportHelper.SetCustomKey("quests", DebugQuests);

        static string Group(string label, IReadOnlyList<Quest2Asset> quests) =>
            quests.Count == 0 ? "" : $"{label}{string.Concat(quests.Select(quest => quest.Name + ","))}\n";
    }
}
