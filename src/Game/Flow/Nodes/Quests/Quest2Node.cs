namespace Bramblemane.Game;

/// <summary>Offers, starts, ends and resets a quest, and tells where it stands.</summary>
public sealed class Quest2Node : FlowRunnerNode
{
    private readonly Injected<Quest2Manager> _quest2Manager = new();

    public Input<Quest2Asset> Quest;
    public RunnerOutput OnReset;

    /// <summary>What the quest's conditional graph answers; true when it has none.</summary>
    [Output]
    public bool IsConditional => _quest2Manager.Required.QueryConditional(GetQuest());

    /// <summary>Nobody who plays in it is needed by another quest.</summary>
    [Output]
    public bool IsActorsAvailable => _quest2Manager.Required.IsQuestActorsAvailable(GetQuest());

    [Output]
    public new FlowGraphQuest2? Graph => GetQuest().Graph;

    [Output]
    public bool IsWaiting => User.Quests2.IsQuestWaiting(GetQuest());

    [Output]
    public bool IsAvailable => User.Quests2.IsQuestAvailable(GetQuest());

    [Output]
    public bool IsActive => User.Quests2.IsQuestActive(GetQuest());

    [Output]
    public bool IsFinished => User.Quests2.IsQuestFinished(GetQuest());

    [RunnerInput]
    public void Available() => User.Quests2.AvailableQuest(GetQuest());

    /// <summary>A quest that is announced starts when the player accepts it, which may be never.</summary>
    [RunnerInput]
    public void Start()
    {
        var (quest, quests) = (GetQuest(), User.Quests2);
        if (quest.Hidden || quest.HideQuestStartedDisplay)
        {
            quests.StartQuest(quest);
        }
        else
        {
            _quest2Manager.Required.RequestStartQuest(quest, () => quests.StartQuest(quest), null);
        }
    }

    [RunnerInput]
    public void ResetToWaiting()
    {
        User.Quests2.ResetQuest(GetQuest());
        ExecutePort(OnReset);
    }

    [RunnerInput]
    public void ForceFinish() => User.Quests2.ForceFinishQuest(GetQuest());

    private Quest2Asset GetQuest() => Quest.Read() ?? throw NodeError("Quest is not specified.");
}
