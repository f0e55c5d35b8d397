namespace Bramblemane.Game;

/// <summary>Goes on when this step has been drawn.</summary>
public sealed class WaitForEndOfFrameNode : FlowRunnerNode
{
    [Later]
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void OnRun() => ContinuePortAfter(Wait.EndOfStep, OnComplete);
}
