namespace Bramblemane.Game;

/// <summary>Begins when another graph runs this one.</summary>
public sealed class SubGraphEnterNode : FlowEntryNode
{
    public RunnerOutput OnEnter;

    public void Enter(FlowSubNeedle needle) => ContinuePort(needle, OnEnter);
}
