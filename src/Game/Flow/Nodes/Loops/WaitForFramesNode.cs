/*
 * Fixes a target step on arrival, such as 103 for step 100 and 3 Frames, and goes on once the
 * clock reaches it.
 */
namespace Bramblemane.Game;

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
