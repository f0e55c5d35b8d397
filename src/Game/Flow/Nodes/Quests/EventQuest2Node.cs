namespace Bramblemane.Game;

/// <summary>A quest has changed: the one that is named, any, or one that fits a description.</summary>
public sealed class EventQuest2Node : FlowBaseEventManagerNode<Quest2.ChangedEvent>
{
    public Input<Quest2Asset> Quest;

    /// <summary>With it the other two do not matter.</summary>
    public Quest2FilterNode? AnyFilter;

    public bool AnyQuest;
    public RunnerOutput OnAvailable;
    public RunnerOutput OnStarted;
    public RunnerOutput OnFinished;
    public RunnerOutput OnChanged;
    public RunnerOutput OnReset;

    protected override void HandleEvent(Quest2.ChangedEvent ev)
    {
        if (ev.Quest is not { } quest || !IsMeant(quest))
        {
            return;
        }

        ExecutePort(ev.Type switch
        {
            Quest2.ChangedEvent.EventType.Available => OnAvailable,
            Quest2.ChangedEvent.EventType.Started => OnStarted,
            Quest2.ChangedEvent.EventType.Finished => OnFinished,
            Quest2.ChangedEvent.EventType.Changed => OnChanged,
            Quest2.ChangedEvent.EventType.Reset => OnReset,
            _ => default,
        });
    }

    private bool IsMeant(Quest2Asset quest) =>
        AnyFilter?.RunFilter(quest) ?? (AnyQuest || quest == (Quest.Read() ?? throw NodeError("Quest is not specified.")));
}
