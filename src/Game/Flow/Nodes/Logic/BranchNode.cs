/*
 * Reads the condition once per run and fires exactly one of the two ports.
 */
namespace Bramblemane.Game;

/// <summary>Goes one of two ways.</summary>
public sealed class BranchNode : FlowRunnerNode
{
    public Input<bool> Condition;
    public RunnerOutput IfTrue;
    public RunnerOutput IfFalse;

    [RunnerInput]
    public void OnRun() => ExecutePort(Condition.Read() ? IfTrue : IfFalse);
}
