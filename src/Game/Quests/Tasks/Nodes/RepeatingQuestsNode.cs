namespace Bramblemane.Game;

/// <summary>Looks after all quests of some kinds that come back.</summary>
public sealed class RepeatingQuestsNode : FlowRunnerNode
{
    private readonly Injected<Quest2Manager> _quest2Manager = new();
    private readonly Injected<DatabaseManager> _databaseManager = new();

    [Required]
    public QuestType[] Types = [];

    /// <summary>With one, only its quests are meant.</summary>
    public HappeningAsset? Happening;

    /// <summary>How many may be offered at once, chosen by chance; 0 for all.</summary>
    public int Most;

    private List<Quest2Asset> Quests =>
        [.. _databaseManager.Required.Quests.AllQuests.Where(quest => Types.Contains(quest.Type) && (Happening is null || quest.TimedEvent == Happening))];

    /// <summary>They begin anew, finished or not.</summary>
    [RunnerInput]
    public void Reset() => Quests.ForEach(User.Quests2.ResetQuest);

    /// <summary>Offers those whose time has come.</summary>
    [RunnerInput]
    public void Offer()
    {
        var quests = Quests;
        var left = Most > 0 ? Most - quests.Count(quest => !User.Quests2.IsQuestWaiting(quest)) : quests.Count;
        if (Most > 0)
        {
            quests.Shuffle();
        }

        foreach (var quest in quests.TakeWhile(_ => left > 0))
        {
            left -= _quest2Manager.Required.TryOffer(quest) ? 1 : 0;
        }
    }
}
