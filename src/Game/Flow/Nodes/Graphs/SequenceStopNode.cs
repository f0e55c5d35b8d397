namespace Bramblemane.Game;

/// <summary>Gives the turn back, then goes on with the needle that asked for it.</summary>
public sealed class SequenceStopNode : FlowRunnerNode
{
    public RunnerOutput OnContinue;

    [RunnerInput]
    public void Stop()
    {
        var turn = GetFlowNeedle().IsNeedle<SequenceStartNode.SequenceFlowNeedle>() ?? throw NodeError("Needle was not a Sequence Needle.");
        turn.Dispose();
        ContinuePort(turn.Parent!, OnContinue);
    }
}
