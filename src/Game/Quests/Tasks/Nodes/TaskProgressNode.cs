namespace Bramblemane.Game;

/// <summary>Moves the task along, and finishes it when there is nothing left to count.</summary>
public sealed class TaskProgressNode : TaskBaseNode
{
    /// <summary>One more is done. Each place and each thing counts once.</summary>
    [RunnerInput]
    public void Count()
    {
        if (Runner.Task is Quest2CounterTaskAsset counter)
        {
            counter.Count(GetFlowNeedle().IsNeedle<FlowDataNeedle<OpenTaskNode.Spot>>()?.Data.Number);
        }

        User.Quests2.FinishTask(Runner.Quest, Runner.Task);
    }

    /// <summary>As many are done as the player owns of the task's item.</summary>
    [RunnerInput]
    public void CountItems()
    {
        var owned = User.Items.NumberOfItem(Runner.Task.TaskItem ?? throw NodeError(Runner.Task, "has no taskItem."));
        (Runner.Task as Quest2CounterTaskAsset)?.SetCount(owned);
        if (owned > 0)
        {
            User.Quests2.FinishTask(Runner.Quest, Runner.Task);
        }
    }
}
