namespace Bramblemane.Game;

/// <summary>One way of a <see cref="RandomOutcomeNode"/> and how often it is taken, measured against the others.</summary>
public sealed class RandomOutcomeWeightNode : FlowRunnerNode
{
    public Input<int> Weight = 100;
    public Input<bool> Condition = true;
    public RunnerOutput Run;

    public int ConditionalWeight => !Condition.IsConnected || Condition.Read() ? Weight.Read() : 0;

    public void Execute() => ExecutePort(Run);
}
