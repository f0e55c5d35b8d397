namespace Bramblemane.Game;

/// <summary>Goes on after some time, which stands still while the game is paused.</summary>
public sealed class WaitForSecondsNode : FlowRunnerNode
{
    public Input<float> Seconds;

    [Later]
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void OnRun() => ContinuePortAfter(Wait.Seconds(Seconds.Read()), OnComplete);
}

/// <summary>Goes on some steps later.</summary>
public sealed class WaitForFramesNode : FlowRunnerNode
{
    public Input<int> Frames = 1;

    [Later]
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void OnRun()
    {
        var last = Clock.Step + Frames.Read();
        ContinuePortAfter(Wait.Until(() => Clock.Step >= last), OnComplete);
    }
}

/// <summary>Goes on when this step has been drawn.</summary>
public sealed class WaitForEndOfFrameNode : FlowRunnerNode
{
    [Later]
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void OnRun() => ContinuePortAfter(Wait.EndOfStep, OnComplete);
}
