namespace Bramblemane.Game;

/// <summary>The daily quest that was started last.</summary>
public sealed class Quest2DailyQuestNode : FlowBaseNode
{
    [Output]
    public bool Has => Get is not null;

    [Output]
    public Quest2Asset? Get => User.Quests2.GetDailyQuest();
}
