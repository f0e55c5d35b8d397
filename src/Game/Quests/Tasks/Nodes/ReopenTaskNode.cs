namespace Bramblemane.Game;

/// <summary>
/// Opens the earlier task again in which the player gets what this one needs, so that the tracker says how to get it once
/// more.
/// </summary>
public sealed class ReopenTaskNode : TaskBaseNode
{
    /// <summary>Its description.</summary>
    [Required]
    public LocalizationKey? Task;

    [RunnerInput]
    public void Run()
    {
        var earlier = Runner.Quest.Tasks.Find(task => task.DescriptionKey == Task!.Key) ?? throw NodeError(Runner.Quest, "has no task", Task!.Key);
        User.Quests2.HideTask(Runner.Quest, Runner.Task);
        User.Quests2.UnfinishTask(Runner.Quest, earlier, force: true);
    }
}
