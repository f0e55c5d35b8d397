namespace Bramblemane.Game;

/// <summary>Changes a task of a quest, and tells where it stands. Graphs hear of the change by <see cref="EventQuest2TaskNode"/>.</summary>
public sealed class Quest2TaskNode : FlowRunnerNode
{
    public Input<Quest2Asset> Quest;
    public Input<Quest2BaseTaskAsset> Task;

    [Output]
    public bool IsFinished => User.Quests2.IsTaskFinished(GetQuest(), GetTask());

    [Output]
    public bool IsVisible => User.Quests2.IsTaskVisible(GetQuest(), GetTask());

    [Output]
    public bool IsEnabled => User.Quests2.IsTaskEnabled(GetQuest(), GetTask());

    [Output]
    public AssetDBEntryAsset? TaskItem => GetTask().TaskItem;

    /// <summary>A counter finishes only at its target.</summary>
    [RunnerInput]
    public void Finish() => User.Quests2.FinishTask(GetQuest(), GetTask());

    [RunnerInput]
    public void Unfinish() => User.Quests2.UnfinishTask(GetQuest(), GetTask());

    [RunnerInput]
    public void Show() => User.Quests2.ShowTask(GetQuest(), GetTask());

    [RunnerInput]
    public void Hide() => User.Quests2.HideTask(GetQuest(), GetTask());

    [RunnerInput]
    public void Enable() => User.Quests2.EnableTask(GetQuest(), GetTask());

    [RunnerInput]
    public void Disable() => User.Quests2.DisableTask(GetQuest(), GetTask());

    /// <summary>For every node that names a quest and one of its tasks.</summary>
    internal static void CheckTask(ContentCheck check, string nodeName, Input<Quest2Asset> quest, Input<Quest2BaseTaskAsset> task)
    {
        if (!quest.IsConnected && !task.IsConnected && quest.Read() is { } named && task.Read() is { } own)
        {
            check.Require(named.HasTask(own), $"{nodeName}.{nameof(Task)}", $"is no task of {named.Name}");
        }
    }

    protected override void Check(ContentCheck check) => CheckTask(check, NodeName, Quest, Task);

    private Quest2Asset GetQuest() => Quest.Read() ?? throw NodeError("Quest is not specified");

    private Quest2BaseTaskAsset GetTask() => Task.Read() ?? throw NodeError("Quest Task is not specified");
}
