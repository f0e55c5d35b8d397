namespace Bramblemane.Game;

/// <summary>A task has changed: the one that is named, any, or one that fits a description.</summary>
public sealed class EventQuest2TaskNode : FlowBaseEventManagerNode<Quest2.TaskChangedEvent>
{
    public Input<Quest2Asset> Quest;
    public Input<Quest2BaseTaskAsset> Task;

    /// <summary>With it the other four do not matter.</summary>
    public Quest2TaskFilterNode? AnyFilter;

    public bool AnyQuest;
    public bool AnyTask;
    public RunnerOutput OnFinished;
    public RunnerOutput OnUnfinished;
    public RunnerOutput OnShow;
    public RunnerOutput OnHide;
    public RunnerOutput OnEnabled;
    public RunnerOutput OnDisabled;

    /// <summary>Every event but a change of the count compares with 0, so a counter that finishes has increased too.</summary>
    public RunnerOutput OnCounterIncreased;

    public RunnerOutput OnCounterDecreased;

    /// <summary>Runs last, for every change.</summary>
    public RunnerOutput OnChanged;

    protected override void HandleEvent(Quest2.TaskChangedEvent ev)
    {
        if (!IsMeant(ev.Quest, ev.Task))
        {
            return;
        }

        ExecutePort(ev.Type switch
        {
            Quest2.TaskChangedEvent.EventType.Finished => OnFinished,
            Quest2.TaskChangedEvent.EventType.Unfinished => OnUnfinished,
            Quest2.TaskChangedEvent.EventType.Show => OnShow,
            Quest2.TaskChangedEvent.EventType.Hide => OnHide,
            Quest2.TaskChangedEvent.EventType.Enabled => OnEnabled,
            Quest2.TaskChangedEvent.EventType.Disabled => OnDisabled,
            _ => default,
        });
        if (ev.Task is Quest2CounterTaskAsset { Value: var count } && count != ev.PreviousIntValue)
        {
            ExecutePort(count > ev.PreviousIntValue ? OnCounterIncreased : OnCounterDecreased);
        }

        ExecutePort(OnChanged);
    }

    protected override void Check(ContentCheck check) => Quest2TaskNode.CheckTask(check, NodeName, Quest, Task);

    private bool IsMeant(Quest2Asset quest, Quest2BaseTaskAsset task) => AnyFilter?.RunFilter(quest, task)
        ?? ((AnyQuest || quest == (Quest.Read() ?? throw NodeError("Quest is not specified")))
            && (AnyTask || task == (Task.Read() ?? throw NodeError("Quest Task is not specified"))));
}
