namespace Bramblemane.Game;

/// <summary>One of the durations of a <see cref="TimerNode"/>, in seconds, and where to go when it has passed.</summary>
public sealed class TimerDurationNode : FlowRunnerNode
{
    public Input<float> Duration;
    public RunnerOutput OnTimer;

    public void Continue(FlowNeedle needle) => ContinuePort(needle, OnTimer);
}
