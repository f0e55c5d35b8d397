namespace Bramblemane.Game;

/// <summary>The quest that the player follows.</summary>
public sealed class Quest2CurrentQuestNode : FlowBaseNode
{
    [Output]
    public bool Has => Get is not null;

    [Output]
    public Quest2Asset? Get => User.Quests2.GetCurrentQuest();
}
