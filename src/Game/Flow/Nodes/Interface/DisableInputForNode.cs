/*
 * Holds input back and goes on through OnComplete after some clock steps or seconds, depending on
 * the port that runs.
 */
namespace Bramblemane.Game;

/// <summary>Takes the player's input away for a while.</summary>
public sealed class DisableInputForNode : FlowRunnerNode
{
    public Input<int> Frames = 1;
    public Input<float> Seconds = 1;

    [Later]
    public RunnerOutput OnComplete;

    [RunnerInput]
    public void OnForFrames()
    {
        // At step 100 with 3 frames the wait ends at step 103; with 0 it is over at the first
        // test.
        var last = Clock.Step + Frames.Read();
        ContinuePortAfter(Wait.Until(() => Clock.Step >= last), OnComplete, withoutInput: true);
    }

    [RunnerInput]
    public void OnForSeconds() => ContinuePortAfter(Wait.Seconds(Seconds.Read()), OnComplete, withoutInput: true);
}
