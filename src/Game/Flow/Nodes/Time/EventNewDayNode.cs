namespace Bramblemane.Game;

/// <summary>Midnight has passed, and what is kept by the day or the week has been forgotten.</summary>
public sealed class EventNewDayNode : FlowBaseEventManagerNode<Time.NewDayEvent>
{
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Time.NewDayEvent ev) => ExecutePort(OnEvent);
}
