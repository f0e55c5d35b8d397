/*
 * Carries quest and task changes as plain values with no Used flag, so a handler cannot claim one.
 * An omitted PreviousIntValue arrives as 0, just like a real earlier 0.
 */
namespace Bramblemane.Game;

/// <summary>The player's quests and their tasks.</summary>
public static class Quest2
{
    /// <summary>
    /// ForceChanged has no default, so code that constructs the event must choose it.
    /// </summary>
    public record struct ChangedEvent(Quest2Asset Quest, ChangedEvent.EventType Type, bool ForceChanged)
    {
        public enum EventType
        {
            Available,
            Started,
            Finished,
            Changed,
            Reset,
            Selected,
        }
    }

    /// <summary>Always comes before the quest's own <see cref="ChangedEvent"/>.</summary>
    public record struct TaskChangedEvent(
        Quest2Asset Quest, Quest2BaseTaskAsset Task, TaskChangedEvent.EventType Type, int PreviousIntValue = 0)
    {
        public enum EventType
        {
            Finished,
            Unfinished,
            Show,
            Hide,
            Enabled,
            Disabled,
            Changed,
        }
    }
}
