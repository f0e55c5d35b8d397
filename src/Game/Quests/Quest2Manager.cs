namespace Bramblemane.Game;

/// <summary>Runs the graphs of the player's quests.</summary>
public sealed class Quest2Manager : Component
{
    public IReadOnlyList<Quest2Asset> GetQuests(bool waiting, bool available, bool active, bool finished) => [];

    /// <summary>What <paramref name="quest"/> wants of the player at this person.</summary>
    public NPCInteractionType GetQuestNpcInteractionType(Quest2Asset quest, ActorProfile actor) => NPCInteractionType.None;

    /// <summary>What <paramref name="quest"/> wants of the player at this thing.</summary>
    public NPCInteractionType GetQuestNpcInteractionType(Quest2Asset quest, QuestObjective objective) => NPCInteractionType.None;
}
