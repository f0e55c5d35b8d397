namespace Bramblemane.Game;

/// <summary>A quest as it is written. How far the player has come with it is kept among the player's data.</summary>
public sealed class Quest2Asset : IdentifiedAsset
{
    public QuestType Type;

    /// <summary>The higher one stands first.</summary>
    public int Priority = 100;

    public RewardData Rewards = new();

    /// <summary>Who offers it.</summary>
    public ActorProfile? QuestGiver;

    /// <summary>Others who take part, and are not available for other quests meanwhile.</summary>
    public ActorProfile[] QuestActors = [];

    /// <summary>It is offered only when these are finished.</summary>
    [Acyclic]
    public Quest2Asset[] After = [];

    /// <summary>What its giver says before it starts.</summary>
    public LocalizationKey[] Offer = [];

    /// <summary>Runs while the quest is under way.</summary>
    public FlowGraphQuest2? Graph;

    public FlowOverrides GraphOverrides = new();

    /// <summary>Runs whenever a place of the world is entered, until the quest is finished.</summary>
    public FlowGraph? LoaderGraph;

    public FlowOverrides LoaderGraphOverrides = new();

    /// <summary>Says whether the quest may be offered; without one it always may.</summary>
    public FlowConditionalGraph? ConditionalGraph;

    public FlowOverrides ConditionalGraphOverrides = new();

    /// <summary>Brings the world to where the quest would have left it, when a tester finishes it by force.</summary>
    public FlowGraph? DebugFinishQuestGraph;

    public FlowOverrides DebugFinishQuestOverrides = new();

    /// <summary>Runs without the player's notice: in no list and with no window.</summary>
    public bool Hidden;

    public bool HideQuestStartedDisplay;

    public bool HideQuestFinishedDisplay;

    /// <summary>The player may put it off.</summary>
    public bool AllowMaybeLater;

    /// <summary>When it is done, the list goes on to the next quest.</summary>
    public bool NoQuestFollows = true;

    /// <summary>For the adventure pass.</summary>
    public int PointsReward;

    /// <summary>The happening an event quest belongs to.</summary>
    public HappeningAsset? TimedEvent;

    public List<Quest2BaseTaskAsset> Tasks = [];

    [Required, Authored]
    private LocalizationKey? _title;

    [Authored]
    private LocalizationKey? _description;

    public string Title => _title?.Text ?? "";

    public string Description => _description?.Text ?? "";

    public int APPointsReward => PointsReward;

    public string RewardBundleId => $"qr_{Id}";

    public bool IsDailyQuest() =>
        Type is QuestType.DailyQuest or QuestType.EngagementDaily or QuestType.AnimalQuest or QuestType.EventDailyQuest;

    public bool IsSideFeatureEventQuest() => Type is QuestType.FeatureQuest or QuestType.SideQuest or QuestType.EventQuest;

    public bool IsEventQuest() => (Type & (QuestType.EventQuest | QuestType.EventDailyQuest)) != 0;

    public bool HasTask(Quest2BaseTaskAsset task) => Tasks.Contains(task);

    /// <summary>-1 for a task of another quest.</summary>
    public int GetTaskIndex(Quest2BaseTaskAsset task) => Tasks.IndexOf(task);

    /// <summary>Everything is to do again, and the values that the quest's graphs have changed are as they were written.</summary>
    public void ResetTasks()
    {
        Tasks.ForEach(task => task.Reset());
        GraphOverrides.Restore();
        LoaderGraphOverrides.Restore();
        ConditionalGraphOverrides.Restore();
        DebugFinishQuestOverrides.Restore();
    }

    protected override void Check(ContentCheck check)
    {
        check.Require(Type != QuestType.Undefined && Enum.IsDefined(Type), nameof(Type), "Quest has invalid type.");
        check.Require(Tasks.TrueForAll(task => task is not null), nameof(Tasks), "Null task in Quest.");
        check.Require(!IsEventQuest() || TimedEvent is not null, nameof(TimedEvent), "must name the happening of an event quest");
        QuestCheck.Run(this, check);
    }

    public sealed class RewardData : IBackendReward
    {
        [Authored]
        private int _sc;

        [Authored]
        private int _hc;

        public Harmony? Harmony;

        public int HarmonyPoints;

        /// <summary>Whose friendship grows.</summary>
        public ActorProfile? Actor;

        public int FriendshipPoints;

        public RewardItem[] Items = [];

        public int SoftCurrency
        {
            get => _sc;
            set => _sc = value;
        }

        public int HardCurrency
        {
            get => _hc;
            set => _hc = value;
        }

        bool IBackendReward.HasItems => Items.Length > 0;

        void IBackendReward.ClearItems() => Items = [];
    }

    public sealed class RewardItem
    {
        [Required]
        public AssetDBEntryAsset? Item;

        public int Count = 1;
    }
}
