namespace Bramblemane.Game;

/// <summary>The map of the whole country opens or closes.</summary>
public sealed class EventOverworldNode : FlowBaseEventManagerNode<Scenes.OverworldMapChangedEvent>
{
    public RunnerOutput OnOpen;
    public RunnerOutput OnClose;

    protected override void HandleEvent(Scenes.OverworldMapChangedEvent ev) => ExecutePort(ev.Opened ? OnOpen : OnClose);
}
