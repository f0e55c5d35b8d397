namespace Bramblemane.Game;

/// <summary>Starts a stored timer and goes on each time one of its durations has passed, the shortest first.</summary>
public sealed class TimerNode : StorageParameterNode<StorageParameterTimer>
{
    [Later]
    public TimerDurationNode[] OnTimer = [];

    [Output]
    public StorageParameterTimer? TimerParameter => Parameter.Read();

    [RunnerInput]
    public void Start()
    {
        var parameter = GetParameter();
        Storage.TryGetValue(parameter, out var timer);
        timer.Start();
        Storage.SetValue(parameter, timer);
        var waiting = OnTimer.Select(node => (Node: node, Duration: node.Duration.Read())).OrderBy(entry => entry.Duration);
        GetFlowState().StartRoutine(CoWait(GetFlowNeedle(), timer, new Queue<(TimerDurationNode, float)>(waiting)));
    }

    /// <summary>One duration a step. Pausing or stopping the stored timer acts on this wait at once.</summary>
    private static IEnumerator<Wait?> CoWait(FlowNeedle needle, Timer timer, Queue<(TimerDurationNode Node, float Duration)> waiting)
    {
        while (timer.IsStarted && waiting.TryPeek(out var next))
        {
            if (timer.HasPassedDuration(next.Duration))
            {
                waiting.Dequeue();
                next.Node.Continue(needle);
            }

            yield return null;
        }
    }
}

/// <summary>One of the durations of a <see cref="TimerNode"/>, in seconds, and where to go when it has passed.</summary>
public sealed class TimerDurationNode : FlowRunnerNode
{
    public Input<float> Duration;
    public RunnerOutput OnTimer;

    public void Continue(FlowNeedle needle) => ContinuePort(needle, OnTimer);
}

/// <summary>Acts on a stored timer that has been started before; the chain ends here.</summary>
public sealed class TimerControll : StorageParameterNode<StorageParameterTimer>
{
    /// <summary>By how many seconds <see cref="MoveTimer"/> puts the timer forward.</summary>
    public Input<float> Duration;

    [RunnerInput]
    public void Pause() => Change(timer => timer.Pause());

    [RunnerInput]
    public void UnPause() => Change(timer => timer.UnPause());

    [RunnerInput]
    public void Stop() => Change(timer => timer.Stop());

    [RunnerInput]
    public void MoveTimer()
    {
        var seconds = Duration.Read();
        Change(timer => timer.MoveTimer(seconds));
    }

    private void Change(Action<Timer> change)
    {
        var parameter = GetParameter();
        if (Storage.TryGetValue(parameter, out var timer))
        {
            change(timer);
            Storage.SetValue(parameter, timer);
        }
    }
}
