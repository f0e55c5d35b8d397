namespace Bramblemane.Game;

/// <summary>The map of the area opens or closes.</summary>
public sealed class EventLevelMapNode : FlowBaseEventManagerNode<LevelMap.LevelMapEvent>
{
    public RunnerOutput Open;
    public RunnerOutput Close;

    protected override void HandleEvent(LevelMap.LevelMapEvent ev) => ExecutePort(ev.Open ? Open : Close);
}
