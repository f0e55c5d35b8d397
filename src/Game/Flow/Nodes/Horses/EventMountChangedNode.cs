namespace Bramblemane.Game;

/// <summary>The player gets into the saddle or out of it.</summary>
public sealed class EventMountChangedNode : FlowBaseEventManagerNode<Player.ChangedMountEvent>
{
    public RunnerOutput OnMounted;
    public RunnerOutput OnUnmounted;

    protected override void HandleEvent(Player.ChangedMountEvent ev) =>
        ExecutePort(ev.Type == Player.ChangedMountEvent.ChangedType.Mounted ? OnMounted : OnUnmounted);
}
