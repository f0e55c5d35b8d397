namespace Bramblemane.Game;

/// <summary>What somebody has for the player; where several apply, the highest shows.</summary>
public enum NPCInteractionType
{
    None,
    Exit,
    TalkAvailable,
    TaskCantBeCompleted,
    GiftRequestFinished,
    GiftRequestOpen,
    IsDailyQuestTaskObjective,
    DailyQuestTaskEnabled,
    DailyQuestAvailable,
    IsQuestTaskObjective,
    QuestTaskEnabled,
    QuestAvailable,
    Vendor,
}
