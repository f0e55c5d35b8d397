namespace Bramblemane.Game;

/// <summary>Makes a thing of the world the one that tasks of quests point at.</summary>
public sealed class QuestObjectiveBehaviour : Component
{
    [Authored]
    [Required]
    public QuestObjective? QuestObjective { get; private set; }
}
