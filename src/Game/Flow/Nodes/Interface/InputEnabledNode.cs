namespace Bramblemane.Game;

/// <summary>Takes the player's input away until a graph gives it back, at the latest until this one ends. It is counted.</summary>
public sealed class InputEnabledNode : FlowRunnerNode
{
    [RunnerInput]
    public void Enable() => FlowHold.Release(GetFlowState(), FlowHold.Kind.Input);

    [RunnerInput]
    public void Disable() => HoldInput();
}
