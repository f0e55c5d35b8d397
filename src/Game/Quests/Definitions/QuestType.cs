namespace Bramblemane.Game;

/// <summary>The kind of a quest. Each has exactly one; readers ask for several at once.</summary>
[Flags]
public enum QuestType
{
    Undefined = 0,
    MainQuest = 1,
    DailyQuest = 2,
    FeatureQuest = 4,
    SideQuest = 8,
    EngagementDaily = 16,
    EngagementWeekly = 32,
    EngagementTimed = 64,
    DailySubQuest = 128,
    AnimalQuest = 256,
    EventQuest = 512,
    EventDailyQuest = 1024,
    TinyTales = 2048,
}
