namespace Bramblemane.Game;

/// <summary>Day breaks or night falls in the world.</summary>
public sealed class EventTimeOfDayChangedNode : FlowBaseEventManagerNode<GameTimeOfDay.ChangedEvent>
{
    public RunnerOutput ToDayTime;
    public RunnerOutput ToNightTime;

    protected override void HandleEvent(GameTimeOfDay.ChangedEvent ev) => ExecutePort(ev.ToDayTime ? ToDayTime : ToNightTime);
}
