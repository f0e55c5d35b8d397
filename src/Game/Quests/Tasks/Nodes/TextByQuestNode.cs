namespace Bramblemane.Game;

/// <summary>Words that change as the story goes on, so that one talk serves a person from the first day to the last.</summary>
public sealed class TextByQuestNode : FlowBaseNode
{
    [Required]
    public LocalizationKey? First;

    /// <summary>What is said once a quest is finished, in the order of the story.</summary>
    [Required]
    public Dictionary<Quest2Asset, LocalizationKey> After = [];

    [Output]
    public LocalizationKey Text => After.Where(later => User.Quests2.IsQuestFinished(later.Key)).Select(later => later.Value).LastOrDefault(First!);
}
