namespace Bramblemane.Game;

/// <summary>The world comes into full view or is covered.</summary>
public sealed class EventGameModeNode : FlowBaseEventManagerNode<UI.ScreenFreeEvent>
{
    public RunnerOutput OnGame;
    public RunnerOutput OnNotGame;

    protected override void HandleEvent(UI.ScreenFreeEvent ev) => ExecutePort(ev.IsFree ? OnGame : OnNotGame);
}
