namespace Bramblemane.Game;

/// <summary>The player rides another horse from now on.</summary>
public sealed class EventHorseActiveChangedNode : FlowBaseEventManagerNode<Horse.SetActiveEvent>
{
    public RunnerOutput OnEvent;

    protected override void HandleEvent(Horse.SetActiveEvent ev) => ExecutePort(OnEvent);
}
