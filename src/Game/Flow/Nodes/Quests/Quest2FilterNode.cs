namespace Bramblemane.Game;

/// <summary>Describes the quests that another node cares about; whatever is left out fits every quest.</summary>
public sealed class Quest2FilterNode : FlowBaseNode
{
    private readonly Injected<Quest2Manager> _quest2Manager = new();

    public Input<Quest2Asset>[] ExcludeQuests = [];
    public QuestType? Type;
    public QuestStatus Status;

    /// <summary>Whether nobody who plays in it is needed by another quest.</summary>
    public bool? ActorsAvailable;

    /// <summary>What its conditional graph must answer; one without answers true.</summary>
    public bool? ConditionalIs;

    public enum QuestStatus
    {
        Any,
        Waiting,
        Available,
        Active,
        Finished,
    }

    /// <summary>The conditional graph comes last, so that it is asked only of quests that fit otherwise.</summary>
    public bool RunFilter(Quest2Asset quest) =>
        QueryIgnore(quest)
        && (Type is null || Type == quest.Type)
        && HasStatus(quest)
        && (ActorsAvailable is null || ActorsAvailable == _quest2Manager.Required.IsQuestActorsAvailable(quest))
        && (ConditionalIs is null || ConditionalIs == _quest2Manager.Required.QueryConditional(quest));

    /// <summary>True when the quest is not excluded.</summary>
    public bool QueryIgnore(Quest2Asset quest) => Array.TrueForAll(ExcludeQuests, excluded => excluded.Read() != quest);

    private bool HasStatus(Quest2Asset quest) => Status switch
    {
        QuestStatus.Waiting => User.Quests2.IsQuestWaiting(quest),
        QuestStatus.Available => User.Quests2.IsQuestAvailable(quest),
        QuestStatus.Active => User.Quests2.IsQuestActive(quest),
        QuestStatus.Finished => User.Quests2.IsQuestFinished(quest),
        _ => true,
    };
}
