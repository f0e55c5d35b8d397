namespace Bramblemane.Game;

/// <summary>
/// Checks for the items that the task wants brought, or takes them. Items that stand at the player's home are not
/// touched.
/// </summary>
public sealed class TaskItemsNode : TaskBaseNode
{
    public RunnerOutput OnEnough;
    public RunnerOutput OnTooFew;

    /// <summary>The player owns enough, but some of them stand at home.</summary>
    public RunnerOutput OnSetDown;

    private AssetDBEntryAsset Item => Runner.Task.TaskItem ?? throw NodeError(Runner.Task, "has no taskItem.");

    private bool HasEnough => User.CountSpare(Item) >= Runner.Task.ItemCount;

    [RunnerInput]
    public void Ask()
    {
        if (HasEnough)
        {
            ExecutePort(OnEnough);
            return;
        }

        ExecutePort(User.Items.HasItem(Item, Runner.Task.ItemCount) ? OnSetDown : OnTooFew);
    }

    [RunnerInput]
    public void Take() => ExecutePort(HasEnough && User.Items.TakeItem(Item, Runner.Task.ItemCount) ? OnEnough : OnTooFew);
}
