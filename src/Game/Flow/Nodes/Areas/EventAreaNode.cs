namespace Bramblemane.Game;

/// <summary>The player travels; each end of the way counts only if it is named.</summary>
public sealed class EventAreaNode : FlowBaseEventManagerNode<Scenes.ChangedEvent>
{
    public Input<SceneAsset> From;
    public Input<SceneAsset> To;

    /// <summary>The old area still stands.</summary>
    public RunnerOutput OnWillChange;

    /// <summary>The new area stands, behind the loading screen.</summary>
    public RunnerOutput OnLoaded;

    /// <summary>The player sees the new area.</summary>
    public RunnerOutput OnChanged;

    protected override void HandleEvent(Scenes.ChangedEvent ev)
    {
        if ((From.Read() is { } from && from != ev.From) || (To.Read() is { } to && to != ev.To))
        {
            return;
        }

        switch (ev.Type)
        {
            case Scenes.ChangedEvent.EventType.WillChange:
                ExecutePort(OnWillChange);
                break;
            case Scenes.ChangedEvent.EventType.Loaded:
                ExecutePort(OnLoaded);
                break;
            case Scenes.ChangedEvent.EventType.Complete:
                ExecutePort(OnChanged);
                break;
        }
    }
}
