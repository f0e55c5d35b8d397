/*
 * Passes a task only when its class and its status both fit; the quest matters for the status
 * alone.
 */
namespace Bramblemane.Game;

/// <summary>Describes the tasks that another node cares about; whatever is left out fits every task.</summary>
public sealed class Quest2TaskFilterNode : FlowBaseNode
{
    private readonly Injected<Quest2Manager> _quest2Manager = new();

    public Quest2Manager.TaskType Type;
    public Quest2Manager.TaskStatus Status;

    /// <summary>
    /// The class is tested first, so the manager is asked only about tasks that pass it.
    /// </summary>
    public bool RunFilter(Quest2Asset quest, Quest2BaseTaskAsset task) =>
        IsOfType(task) && (Status == Quest2Manager.TaskStatus.None || Status == _quest2Manager.Required.GetTaskStatus(quest, task));

    /// <summary>
    /// Derived classes match too, and a Type without its own arm fits any task.
    /// </summary>
    private bool IsOfType(Quest2BaseTaskAsset task) => Type switch
    {
        Quest2Manager.TaskType.Task => task is Quest2TaskAsset,
        Quest2Manager.TaskType.CounterTask => task is Quest2CounterTaskAsset,
        Quest2Manager.TaskType.NPCTask => task is Quest2NPCTaskAsset,
        _ => true,
    };
}
