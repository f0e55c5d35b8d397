namespace Bramblemane.Game;

/// <summary>Asks for what the task wants brought, or takes it.</summary>
public sealed class TaskItemsNode : TaskBaseNode
{
    public RunnerOutput OnEnough;
    public RunnerOutput OnTooFew;

    private AssetDBEntryAsset Item => Runner.Task.TaskItem ?? throw NodeError(Runner.Task, "has no taskItem.");

    [RunnerInput]
    public void Ask() => ExecutePort(User.Items.HasItem(Item, Runner.Task.ItemCount) ? OnEnough : OnTooFew);

    [RunnerInput]
    public void Take() => ExecutePort(User.Items.TakeItem(Item, Runner.Task.ItemCount) ? OnEnough : OnTooFew);
}
